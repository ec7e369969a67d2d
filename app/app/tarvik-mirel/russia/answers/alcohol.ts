/*
 * Answers questions on selling alcohol: one topic gives the fixed rule on buyers' age, the other
 * the current state of ЕГАИС.
 */
import type { Topic } from '#assistant/answers/topics.ts';
import { until } from '#assistant/wording/parts.ts';
import { EG } from '#data';
import { html } from '#kit';
import { litres, soldToday } from '../egais/journal.ts';
import { newWaybills } from '../egais/waybills.ts';

export const drinkingAge = {
  module: 'pos',
  answer: () => ({
    html: html`<p>Пиво продаётся только совершеннолетним. Касса напомнит проверить паспорт или водительское удостоверение покупателя.</p>`,
    acts: [['Касса', 'go:pos.pos']],
  }),
} satisfies Partial<Topic>;

export const alcohol = {
  module: 'gov',
  // Built on each call, so the key's date, the waiting waybills and today's litres are current
  // when asked.
  answer: () => ({
    html: html`<p>ЕГАИС: УТМ работает, ключ действует до ${until(EG.key())}. Ждут ответа ${newWaybills()} ТТН, сегодня продано в розлив ${litres(soldToday())}.</p>`,
    acts: [['Открыть ЕГАИС', 'go:gov.egais']],
  }),
} satisfies Partial<Topic>;
