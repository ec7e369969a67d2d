/*
 * Teaches the assistant to answer questions about product marking, as a side effect of being
 * imported. The figures come from the same data as the marking screen and are worked out when the
 * question is asked.
 */
import { addTopics } from '#assistant/answers/topics.ts';
import { CODE_REPORTS, MARKED_GOODS, SOLD } from '#data';
import { count, fmx, html, inStatus, sum } from '#kit';
import { reportNow } from './marking.ts';

/** How many codes the tills have reported as sold today. */
const soldToday = (): number =>
  sum(CODE_REPORTS.filter(({ t, op, st }) => t.startsWith('сегодня') && op === SOLD && st === 'ok').map(({ n }) => n));

addTopics({
  words: String.raw`маркиров честн\S+\sзнак datamatrix`,
  module: 'gov',
  answer() {
    const groups = MARKED_GOODS.filter(({ st }) => st === 'ok').map(({ n }) => n.toLowerCase());
    // Goes through reportNow first, so a report whose receipt has been checked no longer counts as
    // waiting. At zero the sentence about suppliers is left out.
    const waiting = inStatus(CODE_REPORTS.map(reportNow), 'wait');
    return {
      html: html`<p>Маркировка подключена: ${groups.join(', ')}. Сегодня кассы вывели из оборота <b>${count(soldToday(), 'код', 'кода', 'кодов')}</b>.${
        waiting > 0 && ` УПД поставщика с кодами ждут поступления: ${fmx(waiting)}.`
      }</p>
        <p>«Честный знак» работает в разрешительном режиме: касса до продажи проверяет статус кода, срок годности и запреты.</p>`,
      acts: [['Проверить код', 'go:gov.mark']],
    };
  },
});
