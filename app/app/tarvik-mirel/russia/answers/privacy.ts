/*
 * Answers questions on personal data and gives the language model a line on what has to be mended.
 * Both take the faulty systems from toMend, which reads PD_SYS anew each time.
 */
import type { Topic } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { PD, PD_SYS } from '#data';
import { html } from '#kit';

/** What is wrong with the systems that hold personal data. */
const toMend = (): string =>
  PD_SYS.filter(({ ok }) => !ok)
    .map(({ n, note }) => `${n} — ${note}`)
    .join('; ');

export const privacy = {
  module: 'ru',
  answer() {
    // Empty when every system is in order; the sentence on mending then drops out, while the rest
    // stays.
    const wrong = toMend();
    return {
      html: html`<p>Мы в реестре операторов (№ ${PD.rkn}), согласия собираем отдельным документом.${wrong && ` Нужно исправить: ${wrong}.`}</p>
        <p>Об утечке сообщают в Роскомнадзор в течение 24 часов, о результатах расследования — в течение 72 часов.</p>`,
      acts: [['Персональные данные', 'go:ru.pd']],
    };
  },
} satisfies Partial<Topic>;

addContext({
  modules: ['ru'],
  text() {
    const wrong = toMend();
    return wrong && `Персональные данные, нужно исправить: ${wrong}`;
  },
});
