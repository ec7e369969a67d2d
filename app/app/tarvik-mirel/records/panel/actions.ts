/*
 * Handles what a person does with one record: marking it, changing its status, opening its further
 * actions or its history, and exporting it as JSON. The status menu changes nothing itself; its
 * items carry the type, the id and the new status to `xdStatusSet`, which hands them to
 * `xSetStatus`.
 */
import { menuHTML, openPop, pill, toast } from '#kit';
import { ENT } from '../descriptor/registry.ts';
import { xSetStatus } from '../dialogs/status.ts';
import { xGet } from '../engine/lookup.ts';
import { isMarked, type Marks, setMark, xMeta } from '../engine/meta.ts';
import { asksMore, leadsTo } from '../engine/process.ts';
import { seesNotes } from '../engine/rights.ts';
import { saveFile } from '../exchange/save-file.ts';
import { withoutSecrets } from '../exchange/secrets.ts';
import { xOpts } from '../fields/options.ts';
import { xActs } from '../list/row/menu.ts';
import { onRecord } from '../list/row/record-of.ts';
import { DB } from '../storage/database.ts';
import { cardAction, panelAction, shown } from './shown.ts';

/** Registers an action that sets or takes away a mark of the record. */
const marks = (name: string, mark: keyof Marks, set: string, taken: string): void =>
  cardAction(name, (t, id) => {
    // Read before it is set, as the new value also chooses the message.
    const on = !isMarked(t, id, mark);
    setMark(t, id, mark, on);
    // The record itself hasn't changed.
    DB.save(t, id, []);
    if (on) toast(set);
    else toast(taken, 'info');
  });

marks('xdFav', 'fav', 'Добавлено в избранное', 'Убрано из избранного');
marks('xdFollow', 'fol', 'Вы будете получать уведомления об изменениях', 'Уведомления об изменениях отключены');

onRecord('xdStatus', (t, id, button) => {
  const { status, F } = ENT[t]!;
  const r = xGet(t, id)!;
  const f = F[status!.k]!;
  const items = xOpts(f, r).map(([v, label, tone]) => {
    const now = String(v) === String(r[f.k]);
    // The present status is never barred, even if the process has no step from it to itself.
    const barred = !now && !leadsTo(t, r, String(v));
    return {
      label: pill(label, tone),
      sub: barred ? 'Недоступно из текущего статуса' : !now && asksMore(t, v) && 'Попросим уточнить детали',
      check: now,
      disabled: barred,
      a: 'xdStatusSet',
      data: { t, id, v },
    };
  });
  openPop(button, menuHTML([{ head: f.l }, ...items]), { w: 240 });
});

onRecord('xdStatusSet', (t, id, { dataset: { v = '' } }) => xSetStatus(t, id, v, { byHand: true }));

onRecord('xdMore', (t, id, button) => {
  const [, ...acts] = xActs(t, xGet(t, id)!);
  // History is a tab of the panel, so it is offered only while `shown()` gives one; the export
  // does without.
  openPop(
    button,
    menuHTML([
      ...acts,
      ...(seesNotes(t)
        ? [
            'sep' as const,
            ...(shown() ? [{ label: 'История изменений', icon: 'history', a: 'xdHistory' }] : []),
            { label: 'Экспорт карточки, JSON', icon: 'code', a: 'xdExport', data: { t, id } },
          ]
        : []),
    ]),
    { w: 260, align: 'right' },
  );
});

panelAction('xdHistory', (panel) => {
  panel.tab = 'act';
  panel.af = 'h';
});

onRecord('xdExport', (t, id) => {
  // The menu leaves this action out under the same condition, but the action checks for itself.
  if (!seesNotes(t)) return;
  const { h, c, f } = xMeta(t, id);
  // Files are listed by name, size, author and time, without their contents.
  const card = {
    record: withoutSecrets(t, xGet(t, id)!),
    history: h,
    comments: c,
    files: f.map(({ name, size, who, at }) => ({ name, size, who, at: new Date(at).toISOString() })),
  };
  // Latin and Cyrillic letters, digits, _ and - stay in the file's name, and anything else becomes
  // _: the id `A/12 б` gives `A_12_б`.
  return saveFile(`${t}-${id.replace(/[^\w\u0400-\u04FF-]/g, '_')}.json`, JSON.stringify(card, null, 2));
});
