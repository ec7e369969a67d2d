/*
 * Answers what the cash desk accepts and when the digital rouble becomes obligatory, and gives the
 * language model the same stages along with the patent limit.
 */
import type { Topic } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { until } from '#assistant/wording/parts.ts';
import { ruDrNote, sellerOf, TAX } from '#data';
import { html, RUBN, RUBS } from '#kit';

export const till = {
  module: 'ru',
  answer() {
    const cafes = sellerOf('cafe');
    // Each entry of RU_DR pairs a starting date with a revenue, and becomes one clause of the
    // answer.
    const stages = TAX.RU_DR.map(
      ([from, revenue]) => `С ${until(from)} цифровой рубль обязателен при выручке выше ${RUBS(revenue)}`,
    );
    return {
      html: html`<p>Касса в Москве принимает наличные, карты «Мир», СБП и цифровой рубль. ${stages.join('; ')}.</p>
        <p>${cafes.n}: ${ruDrNote(cafes)}</p>`,
      acts: [['Касса', 'go:pos.pos']],
    };
  },
} satisfies Partial<Topic>;

addContext({
  modules: ['ru'],
  // Has no condition, so this line is given even when nothing needs attention.
  text() {
    const { year, psnLim } = TAX.ru();
    const stages = TAX.RU_DR.map(([from, revenue]) => `с ${until(from)} — выручка выше ${RUBS(revenue)}`);
    return `Лимит патента в ${year} году ${RUBN(psnLim)}; цифровой рубль обязателен: ${stages.join(', ')}`;
  },
});
