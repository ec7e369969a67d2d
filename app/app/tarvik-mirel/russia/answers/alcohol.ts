import { addTopics } from '#assistant/answers/topics.ts';
import { until } from '#assistant/wording/parts.ts';
import { EG } from '#data';
import { html } from '#kit';
import { litres, soldToday } from '../egais/journal.ts';
import { newWaybills } from '../egais/waybills.ts';

addTopics(
  {
    words: 'алкогол пиво. пива.',
    also: 'лет. возраст подрост несовершеннолет паспорт',
    module: 'pos',
    answer: () => ({
      html: html`<p>Пиво продаётся только совершеннолетним. Касса напомнит проверить паспорт или водительское удостоверение покупателя.</p>`,
      acts: [['Касса', 'go:pos.pos']],
    }),
  },
  {
    words: 'егаис утм. ттн. алкогол пиво. пива. пивом. кег. кега. кегу. кеги. кегах.',
    unless: String.raw`лицензи стоит стоят цена цену цены не\sработает закаж закуп`,
    module: 'gov',
    answer: () => ({
      html: html`<p>ЕГАИС: УТМ работает, ключ действует до ${until(EG.key())}. Ждут ответа ${newWaybills()} ТТН, сегодня продано в розлив ${litres(soldToday())}.</p>`,
      acts: [['Открыть ЕГАИС', 'go:gov.egais']],
    }),
  },
);
