/*
 * Answers questions about workflows: how many are switched on, and which of those fail most. The
 * closing words of the sentence and the list under it both depend on `shaky`, so an empty list
 * goes with the statement that all work without errors.
 */
import { count, fmx, html } from '#kit';
import { xRows } from '#records';
import { list, recordLink } from '../../wording/parts.ts';
import type { Topic } from '../topics.ts';

export const aboutAutomation: Topic = {
  words: 'сценари автоматизац workflow',
  module: 'automation',
  answer() {
    const all = xRows('workflow');
    const on = all.filter((one) => one.on);
    // A workflow without runs is skipped, as its success rate says nothing yet. The ascending sort
    // lets `slice(0, 3)` pick the worst: of 99, 80, 95 and 90 it shows 80, 90 and 95. Sorting the
    // filtered copy leaves the rows' own order alone.
    const shaky = on.filter(({ runs, ok }) => runs && ok < 100).sort((a, b) => a.ok - b.ok);
    return {
      html: html`<p>Включено <b>${on.length} из ${count(all.length, 'сценария', 'сценариев', 'сценариев')}</b>${
        shaky.length ? '. Чаще других сбоят:' : ', все работают без ошибок.'
      }</p>
        ${list(shaky.slice(0, 3).map(({ id, n, ok }) => html`${recordLink('workflow', id, n)}: успешно <b>${fmx(ok)}%</b>`))}`,
      acts: [
        ['Открыть сценарии', 'go:automation'],
        ['Последние запуски', 'go:automation.runs'],
      ],
    };
  },
};
