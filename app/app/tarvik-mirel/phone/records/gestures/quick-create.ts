/*
 * Opens a menu of the record types that the user may create, by group.
 */
import { A, data, html, ic, openPop } from '#kit';
import { can, creatable, ENT } from '#records';

/** Offers to create whatever the user may. */
A.mxCreate = (button) => {
  const groups = creatable().map(([group, entries]) => {
    // The type is looked up first, so `can` is asked only about known ones. A group left with none
    // loses its heading too.
    const open = entries.filter(([type]) => ENT[type] && can(type, 'create'));
    return (
      open.length > 0 &&
      html`<section><h3>${group}</h3>${open.map(
        ([t, icon, label]) => html`<button type="button"${data({ a: 'xCreateT', t })}>${ic(icon, 22)}${label}</button>`,
      )}</section>`
    );
  });
  openPop(
    button,
    html`<div class="m-create">
      <hgroup><h2>Создать</h2><p>Новая запись откроется в форме с проверкой полей</p></hgroup>${groups}
    </div>`,
  );
};
