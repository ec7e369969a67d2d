import { A, html, openPop, run } from '#kit';
import { can, creatable, ENT, PER } from '#records';
import { mTiles } from '../shell/parts.ts';

/** Offers to create whatever the user may. Roles have a menu of their own, by what is near to their work. */
A.mxCreate = (button) => {
  if (PER()) return run('quickCreate', button);
  const groups = creatable().map(([group, entries]) => {
    const open = entries.filter(([type]) => ENT[type] && can(type, 'create'));
    const tiles = open.map(([t, icon, label]) => [label, icon, { a: 'xCreateT', t }] as const);
    return tiles.length > 0 && html`<h3>${group}</h3>${mTiles(tiles)}`;
  });
  const about = html`<h2>Создать</h2><p>Новая запись откроется в форме с проверкой полей</p>`;
  openPop(button, html`<div class="m-create">${about}${groups}</div>`);
};
