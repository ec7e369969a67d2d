/*
 * Shows the plan with its use of limits and the monthly bills, and saves a bill as an HTML
 * document. A bill holds only how many months ago it was and what came on top; period(), issued()
 * and lines() derive the rest. The table and the document both use these three, so a downloaded
 * bill agrees with its row.
 */
import { AI_TOKENS, type LineItem, MEDIA, PLAN, PLAN_BILLS, type PlanBill, ruOrg, userCount, xLinesNet } from '#data';
import {
  A,
  APP,
  btn,
  dStore,
  fcomp,
  fmx,
  html,
  type Markup,
  measure,
  money,
  monthDay,
  monthName,
  panel,
  sum,
  tableHTML,
  today0,
} from '#kit';
import { xDocHTML } from '#record-types/printing/paper.ts';
import { fsize, noModule, saveFile, xModDenied } from '#records';
import { storedSize } from '#records/storage/stores.ts';
import { connected } from '../integrations/service.ts';

/** How much is used of what the edition allows. */
function usage(name: string, used: number, limit: number, show: (value: number) => string = fmx): Markup {
  // The tone goes by the exact share, the label by the rounded one: 45 of 50 is 90% and stays
  // 'acc', while 452 of 500 is 90.4%, reads 90% too and is 'warn'. The limit must not be zero.
  const share = (used / limit) * 100;
  const label = html`${name} <small class="muted">${show(used)} из ${show(limit)}</small>`;
  return measure(label, `${Math.round(share)}%`, share, share > 90 ? 'warn' : 'acc');
}

const limits = (): Markup =>
  html`<div class="stack">${[
    usage('Пользователи', userCount(), PLAN.users),
    usage('AI-токены', AI_TOKENS.used, AI_TOKENS.limit, fcomp),
    usage('Хранилище', sum(MEDIA.map(({ sz }) => sz)) + storedSize(), PLAN.storage, fsize),
    usage('Интеграции', connected().length, PLAN.services),
  ]}</div>`;

/**
 * The second line appears only if extra is neither zero nor missing, so a month within the limit
 * has the fee alone.
 */
const lines = ({ extra }: PlanBill): LineItem[] => [
  { n: `${APP.name}, тариф «${PLAN.n}»`, q: 1, p: PLAN.fee },
  ...(extra ? [{ n: 'AI-токены сверх лимита', q: 1, p: extra }] : []),
];

/**
 * The year is taken from the shifted date, not from today: in January a bill with ago 1 belongs to
 * December of the year before.
 */
const period = ({ ago }: PlanBill): string => `${monthName(-ago)} ${monthDay(today0(), -ago).getFullYear()}`;

/** A month is billed on the first day of the next one. */
const issued = ({ ago }: PlanBill): string => dStore(monthDay(today0(), 1 - ago));

const bills = (): Markup =>
  panel(
    'Счета',
    tableHTML(
      [
        { l: 'Счёт', r: (bill) => `За ${period(bill)}` },
        { l: 'Выставлен', cls: 'extra', r: issued },
        { l: 'Сумма', num: true, r: (bill) => money(xLinesNet(lines(bill)), { full: true }) },
        {
          l: '',
          num: true,
          // The row number serves as the bill's place in PLAN_BILLS when planBill looks it up, so
          // the table must keep that list's order.
          r: (bill, i) =>
            btn('Скачать', { icon: 'download', cls: 'sm', a: 'planBill', data: { i }, about: period(bill) }),
        },
      ],
      PLAN_BILLS,
    ),
    {
      flush: true,
      sub: `${money(PLAN.fee, { full: true })} в месяц, следующий счёт ${dStore(monthDay(today0(), 1))}`,
    },
  );

/**
 * Whoever is denied the finance module gets a notice in place of the bills, but still sees the
 * limits.
 */
export const plan = (): Markup => html`<div class="grid">
  ${panel(`Тариф «${PLAN.n}»`, limits(), { cls: 'c5 short', sub: APP.name })}
  <div class="c7">${xModDenied('finance') ? panel(null, noModule('finance')) : bills()}</div>
</div>`;

A.planBill = ({ dataset: { i } }) => {
  const bill = PLAN_BILLS[Number(i)];
  const buyer = ruOrg();
  const paper = xDocHTML(
    `Счёт за ${period(bill)}`,
    [
      ['Плательщик', buyer.n],
      ['ИНН', buyer.inn],
      ['Выставлен', issued(bill)],
    ],
    lines(bill),
  );
  return saveFile(`Счёт за ${period(bill)}.html`, paper);
};
