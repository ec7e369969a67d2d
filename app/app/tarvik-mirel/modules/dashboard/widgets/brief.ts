/*
 * Draws the assistant's panel from a list of findings, each made of a module id, a text and its
 * buttons. The list is built anew for each drawing: the overload and drawdown entries join it only
 * while their conditions hold. After that, brief leaves out the findings whose module is denied to
 * the user.
 */
import { BOTS, HOST, SKUS, THIRSTY } from '#data';
import { btn, count, type Data, hhmm, html, logoSVG, type Markup, panel } from '#kit';
import { xModDenied } from '#records';
import { does, link } from '#shell';
import { overloaded } from '../../infra/inference.ts';

/**
 * An action may be undefined; brief then keeps the text and leaves out that button.
 */
type Finding = [module: string, text: string, ...acts: [label: string, action: Data | undefined][]];

const ask = (q: string): Data => ({ a: 'copAsk', q });

const relief = (): Finding => [
  'infra',
  `${HOST.gpu2} перегружен третий день, очередь инференса растёт. Предлагаю вторую реплику.`,
  ['Масштабировать', does('scaleGpu')],
];

const drawdown = (): Finding => [
  'trading',
  'Сетка BTC выбрала 70% дневного лимита просадки. Плечо снижено до 2x.',
  ['Открыть риски', link('trading', 'risk')],
];

/** How many items will be sold out in three days. */
function shortage(): string {
  // Items without sales are left out first, or one with nothing in stock would pass as 0 <= 0.
  // With 4 sold, a stock of 12 counts and 13 doesn't.
  const n = SKUS.filter(({ qty, sold = 0 }) => sold > 0 && qty <= 3 * sold).length;
  const items = count(n, 'позиция закончится', 'позиции закончатся', 'позиций закончатся');
  // The leading space joins this to the sentence before it in findings.
  return n ? ` Но ${items} на складе в ближайшие 3 дня.` : '';
}

/** What the assistant has noticed, and what can be done about it. */
const findings = (): Finding[] => [
  [
    'erp',
    `Tarvik Retail растёт на 18% к прошлой неделе, драйвер — Яндекс Маркет (+31%).${shortage()}`,
    ['Сформировать заказы', does('createPO')],
    ['Открыть склад', link('erp', 'inventory')],
  ],
  [
    'holding',
    `Маржа Tarvik Logistics упала до 8,7%: топливо +${THIRSTY.more}% на маршруте ${THIRSTY.route}.`,
    ['Разобрать причины', ask('Почему упала маржа Tarvik Logistics?')],
  ],
  ...(overloaded() ? [relief()] : []),
  ...(BOTS.some(({ id, on }) => on && id === 'b1') ? [drawdown()] : []),
];

export const brief = (): Markup =>
  panel(
    html`${logoSVG(18)}Сводка Mirel`,
    html`<ol class="brief">${findings().map(
      ([module, text, ...acts]) =>
        !xModDenied(module) &&
        html`<li><p>${text}</p>${acts.map(([label, action]) => action && btn(label, { cls: 'xs', data: action }))}</li>`,
    )}</ol>`,
    { cls: 'c4 wide', sub: `обновлено в ${hhmm(new Date())}` },
  );
