// What people ask the assistant about their own work, whatever sections are closed to them.

import { addTopics, type Topic } from '#assistant/answers/topics.ts';
import { list, recordLink, until } from '#assistant/wording/parts.ts';
import { HR_DOCS, ME } from '#data';
import { count, facts, html } from '#kit';
import { isNew } from '#modules/portal/documents.ts';
import { isMyWork } from '#record-types/desk/request.ts';
import { isMyTask } from '#record-types/projects/task.ts';
import { PER, xRows } from '#records';
import { FIELD_DAYS } from './field-day.ts';

/**
 * One button for both kinds of answer, so that they lead to the same screen.
 */
const MY_DAY = ['Мой день', 'go:portal.today'] as const;

/**
 * Plain blanks part one pattern from the next, as in each `asked`, so a blank inside a phrase is
 * written `\s`; `String.raw` keeps that backslash. "мне нужно сделать" and "мне делать" both fit
 * the first pattern.
 */
const DUTIES = String.raw`мне\s(?:нужно\s|надо\s)?(?:с|по)?делать мои\sдела`;

/** Tells who works in the field of their day, where the question has one of its words. */
const aboutFieldDay = Object.entries(FIELD_DAYS).map(
  ([app, day]): Topic => ({
    words: `${DUTIES} ${day!.asked}`,
    // Read anew at each call, so a change of persona takes effect. Without a persona the app is
    // undefined and equals no key.
    when: () => PER()?.app === app,
    answer() {
      const { figures, work } = day!;
      const [[, lines]] = work;
      return {
        html: html`${facts(figures().map(([name, value]) => [name, html`<b>${value}</b>`]))}${lines().slice(0, 4)}`,
        acts: [MY_DAY],
      };
    },
  }),
);

const aboutDuties: Topic = {
  words: DUTIES,
  module: 'portal',
  // Holds for those in the field too, not just for office personas.
  when: () => !!PER(),
  answer() {
    const papers = HR_DOCS.filter(isNew).length;
    const lines = [
      ...xRows('req')
        .filter(isMyWork)
        .map(({ id, t, due }) => html`${recordLink('req', id, t)}, срок ${until(due)}`),
      ...xRows('task')
        .filter((r) => isMyTask(r) && r.st !== 'done')
        .map(({ id, t, due }) => html`${recordLink('task', id, t)}, срок ${until(due)}`),
      ...xRows('activity')
        .filter(({ who, st }) => who === ME.name && st !== 'done')
        .map(({ id, subj, co, when }) => html`${recordLink('activity', id, subj)}, ${co}: ${until(when)}`),
      ...(papers ? [`Подписать или прочитать ${count(papers, 'документ', 'документа', 'документов')}`] : []),
    ];
    // The button for the papers comes only with papers to read; otherwise `false` stands in its
    // place.
    return {
      html: lines.length ? html`<p>Вас ждут:</p>${list(lines)}` : html`<p>Всё сделано, новых дел нет.</p>`,
      acts: [MY_DAY, papers > 0 && ['Мои документы', 'go:portal.docs']],
    };
  },
};

// A courier's question can fit both kinds of topic, as both contain `DUTIES`. Those of the field
// are added first.
addTopics(...aboutFieldDay, aboutDuties);
