import { HOST, THIRSTY } from '#data';
import { A, btn, type Data, hhmm, html, logoSVG, type Markup, panel } from '#kit';
import { link } from '#shell';

type Act = [label: string, action: Data | undefined];

const ask = (q: string): Data => ({ a: 'copAsk', q });

/** Something that the assistant does, once it can act. */
const does = (what: string): Data | undefined => (A.aiAct ? { a: 'aiAct', v: `do:${what}` } : undefined);

/** What the assistant has noticed, and what can be done about it. */
const findings = (): [text: string, ...Act[]][] => [
  [
    'Tarvik Retail растёт на 18% к прошлой неделе, драйвер — Яндекс Маркет (+31%). Но 6 позиций закончатся на складе в ближайшие 3 дня.',
    ['Сформировать заказы', does('createPO')],
    ['Открыть склад', link('erp', 'inventory')],
  ],
  [
    `Маржа Tarvik Logistics упала до 8,7%: топливо +${THIRSTY.more}% на маршруте ${THIRSTY.route}.`,
    ['Разобрать причины', ask('Почему упала маржа Tarvik Logistics?')],
  ],
  [
    `${HOST.gpu2} перегружен третий день, очередь инференса растёт. Предлагаю вторую реплику.`,
    ['Масштабировать', does('scaleGpu')],
  ],
  ['Сетка BTC выбрала 70% дневного лимита просадки. Плечо снижено до 2x.', ['Открыть риски', link('trading', 'risk')]],
];

export const brief = (): Markup =>
  panel(
    html`${logoSVG(18)}Сводка Mirel`,
    html`<ol class="brief">${findings().map(
      ([text, ...acts]) =>
        html`<li><p>${text}</p>${acts.map(([label, action]) => action && btn(label, { cls: 'xs', data: action }))}</li>`,
    )}</ol>`,
    { cls: 'c4 wide', sub: `обновлено в ${hhmm(new Date())}` },
  );
