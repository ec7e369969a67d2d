/*
 * Lets somebody with the right to change the catalog choose the modules of one business. `bizMods`
 * opens a dialog with the present set ticked, `bmCh` counts again after each tick, and `bizModsOk`
 * stores the result and offers to undo it. Until then the choice lives only in the checkboxes of
 * the top dialog, so it has to be read before that closes.
 */
import { BIZ_BY } from '#data';
import { $, $$, A, btn, closeModal, html, openModal, toast, topModal } from '#kit';
import { allow, guardFields, mayChange, undoToast, xAudit } from '#records';
import { MODS } from '#shell';
import { bmCount, bmGroups } from './module-choice.ts';
import { BIZ_MODS, bizModsSave, modsOf } from './module-sets.ts';

/** Asks which modules a business has. */
A.bizMods = ({ dataset: { id = '' } }) => {
  const biz = BIZ_BY[id];
  if (!biz) return;
  const denial = () => 'Менять модули бизнеса может администратор или владелец';
  if (!allow(() => mayChange('catalog'), denial)) return;
  // A business without a stored set starts with nothing ticked.
  const now = BIZ_MODS[id] ?? [];
  const modal = openModal({
    title: `Модули ${biz.name}`,
    sub: `Сотрудники ${biz.name} увидят отмеченные модули`,
    size: 'lg',
    noFocus: true,
    body: html`<div class="stack">
      <div class="ends"><b role="status">${bmCount(modsOf(now).length)}</b><span class="muted">Данные отключённых модулей хранятся 90 дней</span></div>
      ${bmGroups(now, 'bmCh')}
    </div>`,
    foot: html`${btn('Отмена', { a: 'closeModal' })}${btn('Сохранить', { cls: 'pri', a: 'bizModsOk', data: { id } })}`,
  });
  guardFields(modal);
};

const ticked = (): string[] => $$('.body :checked', topModal()).map(({ dataset }) => dataset.id!);

A.bmCh = () => {
  $('.body [role=status]', topModal())!.textContent = bmCount(ticked().length);
};

/** What a set was before a change, with whatever has come and gone since then. */
function takenBack(before: readonly string[], changed: readonly string[], now: readonly string[]): string[] {
  // Drops a module that the change had kept or added but that has gone since. One that the change
  // itself took away comes back.
  const stays = (id: string) => now.includes(id) || !changed.includes(id);
  // With crm and hr before, hr and pos after the change, and bi added since, the result is crm,
  // hr, bi: pos goes with the change, bi stays. Had hr been removed meanwhile, it would stay away.
  return [...before.filter(stays), ...now.filter((id) => !before.includes(id) && !changed.includes(id))];
}

A.bizModsOk = ({ dataset: { id = '' } }) => {
  const chosen = ticked();
  if (!chosen.length) return toast('Оставьте хотя бы один модуль', 'warn');
  const name = BIZ_BY[id]?.name;
  // Another window may have returned the holding to the demo data.
  if (!name) return toast('Этого бизнеса больше нет', 'warn');
  // Taken at saving, not when the dialog opened, so the counts and the undo start from the set as
  // it is now.
  const before = [...(BIZ_MODS[id] ?? [])];
  // Modules that aren't there yet stay in the set: nobody could choose them.
  const mods = [...chosen, ...before.filter((one) => !MODS[one])];
  const added = mods.filter((one) => !before.includes(one)).length;
  const removed = before.filter((one) => !mods.includes(one)).length;
  BIZ_MODS[id] = [...mods];
  bizModsSave();
  closeModal(true);
  // Saving comes before this check because the order may differ even with the same modules: ticked
  // ones follow the catalog. Such a save leaves no audit entry and offers no undo.
  if (!added && !removed) return toast('Без изменений', 'info');
  xAudit('Изменил модули бизнеса', `${name}: +${added} / −${removed}`);
  const parts = [added && `подключено ${added}`, removed && `отключено ${removed}`];
  undoToast(`${name}: ${parts.filter(Boolean).join(', ')}`, () => {
    // Reads the set again when somebody clicks undo, so that later changes survive.
    BIZ_MODS[id] = takenBack(before, mods, BIZ_MODS[id] ?? []);
    bizModsSave();
    toast(`Модули ${name} возвращены`);
  });
};
