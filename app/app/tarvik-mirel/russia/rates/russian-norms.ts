/*
 * Lists the Russian norms of the current year: a column of facts on taxes and limits, then a table
 * of the payments that go with a salary. russianNorms() fetches the norms once and passes them
 * down, so both parts speak of the same year. Values that rest on a draft law get the `draft`
 * pill, which rates.ts also uses for the coming changes.
 */
import { lastMoscowWage, type Norms, percent, scale } from '#assistant/context/taxes.ts';
import { TAX } from '#data';
import { facts, fmtD, html, type Markup, type Piece, panel, pill, RUB, RUBN, rub, tableHTML } from '#kit';
import { allRates, TX_MSP_WHO } from './salary.ts';

/** Marks what comes from a draft of the law. */
export const draft = pill('проект', 'warn');

/**
 * Gives false for a settled norm, so that the template adds nothing after the value. The space
 * before the pill belongs to it and goes away with it.
 */
const txPend = ({ pending }: Norms, key: Norms['pending'][number]): Piece => pending.includes(key) && html` ${draft}`;

/**
 * Three outcomes: this year's Moscow wage if it is set; otherwise a remark that it isn't approved
 * yet, with the latest known wage and its year; or the bare remark if no earlier wage is known.
 */
function moscowWage(N: Norms): string {
  const { year, mskMin } = N;
  if (mskMin)
    return `${RUB(mskMin)} с 1 января ${year} года — Московское соглашение (ст. 133.1 ТК РФ), если работодатель не отказался от присоединения`;
  // The empty list stands in for a missing earlier wage, so both names become undefined instead of
  // the destructuring failing.
  const [before, wage] = lastMoscowWage(N) ?? [];
  return `на ${year} год ещё не утверждена${wage ? ` (в ${before} году — ${RUB(wage)})` : ''}`;
}

/**
 * The 1.5 МРОТ figure is computed from `mrot` and not stored: a wage of 20 000 would give 30 000.
 * A new `mrot` therefore changes it here and in the payments table together.
 */
const norms = (N: Norms): Markup =>
  facts([
    [
      'НДС',
      `${percent(N.vat)}, пониженный ${percent(N.vatLow)} — продукты, детские товары, лекарства, книги; экспорт 0%`,
    ],
    ['НДС на УСН', `${percent(N.usn5r)} до ${RUBN(N.usn5)}, ${percent(N.usn7r)} до ${RUBN(N.usn7)}`],
    ['Освобождение от НДС на УСН', `доход до ${RUBN(N.usnVatFree)}`],
    ['Лимит УСН', `${RUBN(N.usnLim)}, ${N.usnStaff} работников`],
    ['Патент', `${RUBN(N.psnLim)}, ${N.psnStaff} работников`],
    ['АУСН', `${RUBN(N.ausnLim)}, ${N.ausnStaff} работников, ${percent(N.ausn)}`],
    ['Налог на прибыль', percent(N.profit)],
    ['Минимальная зарплата в Москве', moscowWage(N)],
    [
      'МРОТ (федеральный)',
      html`${RUB(N.mrot)} — база для взносов МСП (1,5 МРОТ = ${rub(1.5 * N.mrot)}), больничных и пособий${txPend(N, 'mrot')}`,
    ],
    [
      'Валютный контроль',
      `учёт контракта: импорт от ${RUBN(N.fxImp)}, экспорт от ${RUBN(N.fxExp)}; до ${RUBN(N.fxDocs)} включительно — только код операции`,
    ],
    ['Контролируемые сделки', `трансграничные от ${RUBN(N.tco)} в год`],
    [
      'Цифровой рубль',
      TAX.RU_DR.map(([from, revenue]) => `с ${fmtD(from)} — выручка выше ${RUBN(revenue)}`).join('; '),
    ],
  ]);

/**
 * The table below reads these by position, so the order here, in payments() and in the column
 * functions has to stay the same.
 */
type Payment = readonly [name: string, who: string, rate: string, base: Piece];

function payments(N: Norms): Payment[] {
  // Written out once, because the contributions row quotes both rates twice, in its rate and in
  // its base.
  const [rate, over] = [percent(N.insRate), percent(N.insOver)];
  // The small-business row gives only the reduced rate, which applies to the part of a month's pay
  // above 1.5 МРОТ; its base text says that the general rate holds below that. With a МРОТ of 20
  // 000 and a pay of 100 000, the reduced rate would cover 70 000.
  return [
    ['НДФЛ', 'работник, удерживает работодатель', allRates(N), `по шкале с годового дохода: ${scale(N)}`],
    [
      'Страховые взносы',
      'работодатель',
      `${rate} / ${over}`,
      html`единый тариф (пенсионное, медицинское и социальное страхование): ${rate} до предельной базы ${RUB(N.base)} за год, ${over} сверх${txPend(N, 'base')}`,
    ],
    [
      'Взносы МСП',
      'МСП из перечня отраслей',
      percent(N.mspRate),
      `с части зарплаты за месяц сверх 1,5 МРОТ (${rub(1.5 * N.mrot)}), до неё — общий тариф. Только если ${TX_MSP_WHO}; МСП обрабатывающих производств (перечень № 3689-р) — ${percent(N.mspMfg)} сверх 1,5 МРОТ; остальные МСП — по общему тарифу`,
    ],
    [
      'На травматизм',
      'работодатель',
      `от ${percent(N.injury)}`,
      'со всей зарплаты, ставка — по классу профессионального риска',
    ],
  ];
}

export function russianNorms(): Markup {
  // Without a date these are the current norms, and their own `year` goes into the heading.
  const N = TAX.ru();
  return panel(
    `Россия, ${N.year}`,
    html`<div class="stack">
      ${norms(N)}
      <h4>Зарплатные платежи</h4>
      ${tableHTML(
        [
          { l: 'Платёж', r: ([name]) => html`<b>${name}</b>` },
          { l: 'Кто платит', r: ([, who]) => who },
          { l: 'Ставка', r: ([, , rate]) => rate, num: true },
          { l: 'База', r: ([, , , base]) => base },
        ],
        payments(N),
        { cls: 'dense' },
      )}
    </div>`,
    { sub: 'Налоговый кодекс РФ: нормы для ООО и ИП в Москве' },
  );
}
