/*
 * Lists the work on fields, lets a user record its progress, and adds up today's hectares for the
 * figures above the machines. The table and the totals both start from worksSeen, so work on a
 * field that the user can't see is missing from both. Unfinished work stays listed however old it
 * is; finished work drops out once its date is more than seven days back. A click on the button
 * leads to A.opDone, which asks for a percentage, stores it through keepWork and redraws.
 */
import { AGRO_OPS, type FieldWork } from '#data';
import { A, btn, dDiff, fmtD, fmx, fnum, gauge, html, type Markup, panel, pill, sum, tableHTML, toast } from '#kit';
import { isToday } from '#record-types/today.ts';
import { can, guard, keptTable, xAsk, xGet, xSeen } from '#records';
import { refresh } from '#shell';

/** All of it is kept, since work that somebody has marked stays with its day. */
const keepWork = keptTable('fieldWork', AGRO_OPS, 'id');

/** The work on fields that there are. What is done goes after a week. */
const worksSeen = (): FieldWork[] =>
  AGRO_OPS.filter(({ field, date, done }) => xSeen('field', field) && (done < 100 || dDiff(date)! >= -7)).sort(
    (a, b) => dDiff(a.date)! - dDiff(b.date)!,
  );

/** How many hectares are harvested today, and how many are to be. */
export function harvest(): { done: number; planned: number } {
  const works = worksSeen().filter(isToday);
  // The area done is rounded for each work before adding: 75 ha at 50% counts as 38, not 37.5.
  // Works of today count whatever their operation is.
  return {
    done: sum(works.map(({ area, done }) => Math.round((area * done) / 100))),
    planned: sum(works.map(({ area }) => area)),
  };
}

/**
 * The right is checked against the field of this work, so a user may get the button in some rows
 * and not in others. Without the right the result is false instead of a button.
 */
const mark = ({ id, op, field }: FieldWork): Markup | false =>
  can('field', 'edit', xGet('field', field)) &&
  btn('Отметить', { cls: 'sm', icon: 'check', a: 'opDone', data: { id }, about: op });

export const fieldWork = (): Markup =>
  panel(
    'Полевые работы',
    tableHTML(
      [
        { l: 'Когда', r: ({ date }) => fmtD(date, { rel: true }) },
        { l: 'Поле', r: ({ field }) => xGet('field', field)?.n },
        { l: 'Операция', k: 'op' },
        { l: 'Площадь', r: ({ area }) => `${fnum(area)} га`, num: true },
        { l: 'Выполнено', r: ({ done }) => gauge(done, `${fmx(done)}%`, done >= 100 ? 'ok' : undefined) },
        { l: '', r: (r) => html`<div class="acts">${r.done < 100 ? mark(r) : pill('Готово', 'ok')}</div>` },
      ],
      worksSeen(),
    ),
    { sub: 'Площадь отмечается по треку техники или вручную агрономом', flush: true },
  );

A.opDone = ({ dataset: { id } }) => {
  const work = AGRO_OPS.find((one) => one.id === id);
  // The right is checked again on the click, because the button may have been drawn before the
  // rights or the work changed.
  if (!work || !guard('field', 'edit', xGet('field', work.field))) return;
  // The suggestion is one step of 20 further, capped at 100: 40 becomes 60, and 90 becomes 100
  // rather than 110.
  xAsk({
    title: work.op,
    sub: `Площадь ${fnum(work.area)} га`,
    fields: [{ k: 'done', l: 'Выполнено, %', t: 'number', min: 0, max: 100, def: Math.min(100, work.done + 20) }],
    ok: 'Сохранить',
    onOk({ done }) {
      // An emptied field counts as 0. The rest of the work is stored along with the new
      // percentage.
      keepWork(work.id, { ...work, done: done || 0 });
      refresh();
      toast(`Выполнение: ${fmx(done || 0)}%`);
    },
  });
};
