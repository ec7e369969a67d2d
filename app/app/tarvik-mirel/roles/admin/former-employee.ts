/*
 * Shows one entry about a former employee's access and handles its button. `revoked` is the state
 * both share: the entry turns from a warning into a confirmation once the action has set it.
 */
import { A, addDays, html, item, type Markup, spokenDay, tile, toast, today0 } from '#kit';
import { changeButton, demoValue, guardChange, xAudit } from '#records';
import { refresh } from '#shell';

/** Somebody who has left and could still get into the accounting program. */
const NAME = 'Олег Варламов';
const REVOKED = 'Доступ Олега Варламова к 1С отозван';

const revoked = demoValue('formerAccess', false);

export const formerEmployee = (): Markup =>
  revoked.get()
    ? item(html`${tile('check', 'ok')}<div><b>${REVOKED}</b><small>Сеансы завершены</small></div>`)
    : item(
        html`${tile('alert', 'err')}<div><b>Уволенный сотрудник с активным доступом к 1С</b><small>${NAME}, уволен ${spokenDay(addDays(today0(), -4))}. Доступ к Tarvik Mirel отозван автоматически, 1С — нет</small></div>
          ${changeButton('admin', 'Отозвать', { cls: 'sm', a: 'admFormer' })}`,
      );

A.admFormer = () => {
  // A second click ends here, so the log doesn't get the same entry twice.
  if (revoked.get() || !guardChange('admin')) return;
  // Set before `refresh`, so that what is drawn from then on reads the new value.
  revoked.set(true);
  xAudit('Отозвал доступ', `${NAME}, 1С`, 'warn');
  refresh();
  toast(`${REVOKED}, сеансы завершены`);
};
