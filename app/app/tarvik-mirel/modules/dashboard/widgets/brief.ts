import { BOTS, HOST, THIRSTY } from '#data';
import { btn, type Data, hhmm, html, logoSVG, type Markup, panel } from '#kit';
import { xModDenied } from '#records';
import { does, link } from '#shell';
import { overloaded } from '../../infra/inference.ts';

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

/** What the assistant has noticed, and what can be done about it. */
const findings = (): Finding[] => [
  [
    'erp',
    'Tarvik Retail растёт на 18% к прошлой неделе, драйвер — Яндекс Маркет (+31%). Но 6 позиций закончатся на складе в ближайшие 3 дня.',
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
