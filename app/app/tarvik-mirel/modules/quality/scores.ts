import { AU_OBJ } from '#data';
import { hbars, html, type Markup, note, panel, scoreColor, sum } from '#kit';
import { isRecent } from '#record-types/term.ts';
import { xRows } from '#records';

/** The scores of sites that no finished check tells of, in the order of the sites. */
const BEFORE = [88, 91, 84, 79, 92, 95];

/** The sites by their mean score, the best first. */
export function rating(): { l: string; v: number; c: string }[] {
  const done = xRows('audit').filter(({ st, date }) => st === 'done' && isRecent(date, 90));
  return AU_OBJ.map((site, i) => {
    const found = done.filter(({ obj }) => obj === site).map(({ score }) => score);
    const v = found.length ? Math.round(sum(found) / found.length) : BEFORE[i];
    return { l: site, v, c: scoreColor(v, 90, 80) };
  }).sort((a, b) => b.v - a.v);
}

export const scores = (): Markup => html`<div class="grid">
  ${panel('Средняя оценка за квартал', hbars(rating(), { max: 100, fmt: (score) => `${score}%` }), { cls: 'c8' })}
  <div class="c4 short">${note(
    'spark',
    html`<b>Mirel:</b> склад Москва третий раз подряд теряет баллы на пункте «Проходы не заставлены». Предлагаю ежедневный чек-лист старшего смены в 09:00.`,
    'acc',
  )}</div>
</div>`;
