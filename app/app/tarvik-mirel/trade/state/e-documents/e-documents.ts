/*
 * Draws the screen of electronic documents: a row of key figures above the record list of the same
 * type. The figures are counted from the rows on each drawing, apart from the fixed base added to
 * the month's signed ones.
 */
import { EDO_OPERATORS, isToSign } from '#data';
import { fmtD, html, inStatus, kpi, type Markup, once } from '#kit';
import { isRecent } from '#record-types/term.ts';
import { xRows, xView } from '#records';

/** What was signed within a month besides the documents that are known here. */
const SIGNED_BEFORE = 410;

function figures(): Markup {
  // Thousands of documents share a few dates.
  const isOfMonth = once((date: string) => isRecent(date, 30));
  const all = xRows('edoc');
  const waiting = all.filter(isToSign);
  // The last waiting row passes for the oldest, which holds while xRows gives the newest first.
  // With nothing waiting it is undefined and the tile gets no date.
  const oldest = waiting.at(-1);
  const signed = all.filter(({ st, date }) => st === 'signed' && isOfMonth(date)).length;
  return html`<div class="kpis">
    ${kpi({ label: 'Ждут вашей подписи', value: waiting.length, dl: oldest && `самый старый — ${fmtD(oldest.date, { rel: true })}`, icon: 'signature' })}
    ${kpi({ label: 'Отклонены', value: inStatus(all, 'rej'), dl: 'нужно исправить', icon: 'alert' })}
    ${kpi({ label: 'Подписано за месяц', value: SIGNED_BEFORE + signed, dl: '98% без бумаги', icon: 'check2' })}
    ${kpi({ label: 'Операторы', value: EDO_OPERATORS.length, dl: 'Диадок, СБИС, 1С-ЭДО, Такском', icon: 'plug' })}
  </div>`;
}

export const eDocuments = (): Markup => html`${figures()}${xView('edoc')}`;
