/*
 * Draws the page about the system's own API: code samples by language, the main methods and the
 * limits. The address and the values of one deal are put into the samples while the module loads.
 * `sample` shows a piece of code coloured, but gives its copy button the plain text, without the
 * result that may be shown below. To colour it, `coloured` splits at comments and quoted texts;
 * the capturing group puts these at the odd places.
 */
import { deal, SITE } from '#data';
import { btn, facts, fmx, html, item, type Markup, panel, panes } from '#kit';
import { methodHTML } from './request-log.ts';

/** The address of the system's own API. */
export const ADDRESS = `https://api.${SITE.holding}/v1`;

/**
 * Read once when the module loads, so a later change to the deal does not reach the samples.
 */
const { name, co, amt } = deal('D-1042');

/**
 * Inside these templates `\\` comes out as a single backslash, and `$TVK_KEY` stays as written
 * because only a dollar sign with a brace inserts a value. In the JavaScript sample, spaces
 * between digits become underscores: a sum written 1 200 000 turns into 1_200_000, which is still
 * a valid number there.
 */
const SAMPLES: [language: string, code: string][] = [
  [
    'cURL',
    `# Создать сделку в CRM
curl -X POST ${ADDRESS}/crm/deals \\
  -H "Authorization: Bearer $TVK_KEY" \\
  -H "Content-Type: application/json" \\
  -d '{
    "name": "${name}",
    "company": "${co}",
    "amount": ${amt}
  }'`,
  ],
  [
    'JavaScript',
    `import { Mirel } from '@tarvikmirel/sdk';

const mirel = new Mirel({ key: process.env.TVK_KEY });

const deal = await mirel.crm.deals.create({
  name: '${name}',
  company: '${co}',
  amount: ${fmx(amt).replace(/\s/g, '_')},
});`,
  ],
  [
    'Python',
    `import os
from tarvikmirel import Mirel

mirel = Mirel(key=os.environ["TVK_KEY"])

answer = mirel.ask("Выручка Tarvik Retail за октябрь по каналам")
print(answer.table)`,
  ],
];

/** Code with its comments and texts in colours of their own. */
const coloured = (code: string): Markup =>
  html`${code
    .split(/(#.*|"[^"]*"|'[^']*')/)
    .map((part, i) =>
      i % 2 ? html`<span class="${part.startsWith('#') ? 'muted' : 'toned ok'}">${part}</span>` : part,
    )}`;

type ApiMethod = readonly [method: string, path: string, about: string];

/**
 * The paths already begin with `/v1`, and `ADDRESS` ends with it, so joining the two would double
 * that part. The cURL sample therefore adds just `/crm/deals` to the address.
 */
const METHODS: ApiMethod[] = [
  ['GET', '/v1/dashboard', 'Ключевые показатели'],
  ['POST', '/v1/crm/deals', 'Создать сделку'],
  ['GET', '/v1/erp/stock', 'Остатки на складах'],
  ['POST', '/v1/finance/approvals/{id}', 'Согласовать платёж'],
  ['GET', '/v1/servers', 'Серверы и метрики'],
  ['POST', '/v1/trading/orders', 'Выставить ордер'],
  ['POST', '/v1/ai/ask', 'Вопрос к Mirel'],
  ['POST', '/v1/automations/{id}/run', 'Запустить сценарий'],
];

/** Code of a certain language, with a button that copies it, and what it comes to. */
export const sample = (language: string, code: string, result = ''): Markup =>
  html`<div class="sample">
    <pre>${coloured(code + result)}</pre>
    ${btn('Копировать', { cls: 'xs', a: 'copy', data: { copy: code }, about: language })}
  </div>`;

/** What can be asked of an API. */
export const methods = (of: readonly ApiMethod[], cls = ''): Markup =>
  panel(
    'Основные методы',
    of.map(([method, path, about]) =>
      item(html`${methodHTML(method)}<div><b><code>${path}</code></b><small>${about}</small></div>`),
    ),
    { cls: `methods ${cls}`, flush: true },
  );

/**
 * No result is passed to `sample` here, so what is shown and what is copied are the same text. The
 * language serves both as the label of the pane and as the description of its copy button.
 */
const examples = (): Markup =>
  panel(
    'Mirel API',
    html`<div class="stack">
      <p>Один API для всех данных холдинга: CRM, ERP, финансы, серверы, трейдинг и AI. REST и GraphQL, вебхуки, OpenAPI 3.1. Базовый адрес: <code>${ADDRESS}</code></p>
      ${panes(SAMPLES.map(([language, code]) => [language, sample(language, code)]))}
    </div>`,
    { cls: 'c7 short' },
  );

/**
 * The limits are text for the reader; nothing here counts requests against them.
 */
export const ownApi = (): Markup => html`<div class="grid roomy">
  ${examples()}
  <div class="stack c5">
    ${methods(METHODS)}
    ${panel(
      'Лимиты',
      facts([
        ['Запросов в минуту', '6 000'],
        ['Вебхуков в секунду', '200'],
        ['AI-запросов в минуту', '300'],
      ]),
    )}
  </div>
</div>`;
