/*
 * Shows the page on the public API: a table of methods, a sample request with its answer, and the
 * supported formats. Everything is fixed text except the address, which comes from own-api.ts, and
 * the sample answer, which is filled from the marking data when the page is drawn.
 */
import { CODE_STATES } from '#data';
import { html, isoDay, type Markup, panel } from '#kit';
import { ADDRESS, methods, sample } from '#modules/integrations/own-api.ts';
import { ledBy } from './service-card.ts';

const METHODS = [
  ['GET', '/v1/stock', 'Остатки по складам и ячейкам'],
  ['POST', '/v1/orders', 'Создать заказ клиента'],
  ['GET', '/v1/prices?type=wholesale', 'Цены по виду цены'],
  ['POST', '/v1/sales/{id}/ship', 'Провести отгрузку и выписать УПД'],
  ['GET', '/v1/edo/documents?status=need', 'Документы ЭДО на подпись'],
  ['POST', '/v1/marks/check', 'Проверить код маркировки'],
  ['POST', '/v1/vsd/{id}/burn', 'Погасить ВСД в Меркурии'],
  ['GET', '/v1/epd/{id}', 'Статус ЭТрН в ГИС ЭПД'],
  ['POST', '/v1/mirel/ask', 'Спросить Mirel из своей системы'],
] as const;

const FORMATS = [
  'REST API и вебхуки: JSON, OAuth 2.0, ограничение 600 запросов в минуту',
  '1С: EnterpriseData 1.16 через веб-сервис',
  'Сайты и маркетплейсы: CommerceML и собственные API площадок',
  'ЭДО: XML-форматы ФНС для УПД, УКД и актов, ЭТрН — в формате ГИС ЭПД',
  'Маркировка: API Честного знака (ГИС МТ)',
];

/**
 * In this template `\\` prints one backslash, which continues the line in a shell. ADDRESS is
 * filled in, while $TARVIK_KEY has no braces and so stays as a shell variable.
 */
const REQUEST = `curl -X POST \\
  ${ADDRESS}/marks/check \\
  -H "Authorization: Bearer $TARVIK_KEY" \\
  -d '{"code":"0104600000000000215Ab..."}'`;

/** What the system says of that marking code. */
function answer(): string {
  // The first entry of CODE_STATES serves as the example, so it has to exist and to have an
  // `until` date; the assertion doesn't check that.
  const { prod, own, until } = CODE_STATES[0];
  return `\n\n{"status":"in_circulation","owner":"${own}",\n "product":"${prod}","expires":"${isoDay(until!)}"}`;
}

export const publicApi = (): Markup => html`<div class="grid roomy">
  ${methods(METHODS, 'c7')}
  <div class="stack c5">
    ${panel('Пример запроса', sample('cURL', REQUEST, answer()))}
    ${panel('Форматы', html`<div class="stack" style="gap:8px">${FORMATS.map((text) => ledBy('check', text))}</div>`)}
  </div>
</div>`;
