import { lastMoscowWage, type Norms, percent } from '#assistant/context/taxes.ts';
import { TAX } from '#data';
import { html, last, type Markup, MONTHS_N, type Piece, RUB, rub, tableHTML } from '#kit';

/** Who pays the reduced contributions of small businesses. */
export const TX_MSP_WHO =
  'основной вид деятельности — из перечня отраслей (распоряжение Правительства РФ от 27.12.2025 №\u00a04125-р), доход от него не меньше 70%';

/** "январь 2027" */
export const txMon = (date: Date): string => `${MONTHS_N[date.getMonth()].toLowerCase()} ${date.getFullYear()}`;

/** From the first rate of the scale to the last: "13%–22%". */
export const allRates = ({ ndfl }: Norms): string => `${percent(ndfl[0][1])}–${percent(last(ndfl)![1])}`;

/** The rates of the scale that a month's pay reaches, when every month since January has brought the same. */
function txNdflRates(inc: number, month: number, { ndfl }: Norms): number[] {
  const touched = ndfl.filter(([limit], i) => inc * month > (ndfl[i - 1]?.[0] ?? 0) && inc * (month - 1) < limit);
  return (touched.length ? touched : ndfl.slice(0, 1)).map(([, rate]) => rate);
}

/** What the contributions of a month are made of. */
function contributions(inc: number, month: number, N: Norms, isSmall: boolean): string {
  const [rate, over, base] = [percent(N.insRate), percent(N.insOver), RUB(N.base)];
  const before = inc * (month - 1);
  const isPast = before >= N.base;
  if (isSmall) {
    const low = Math.min(inc, 1.5 * N.mrot);
    const rates = isPast ? over : before + low <= N.base ? rate : `${rate} и ${over}`;
    return `Страховые взносы МСП: до 1,5 МРОТ (${rub(1.5 * N.mrot)}) — ${rates}, сверх — ${percent(N.mspRate)}`;
  }
  if (isPast) return `Страховые взносы ${over} (предельная база ${base} уже пройдена)`;
  return before + inc <= N.base
    ? `Страховые взносы ${rate} (до предельной базы ${base} за год)`
    : `Страховые взносы ${rate} и ${over} (в этом месяце доход с начала года превысил предельную базу ${base})`;
}

/** What is wrong with a pay below the minimum wage. */
export function txMinNote(inc: number, N: Norms): string {
  const { year, mrot, mskMin } = N;
  const [before, wage] = lastMoscowWage(N) ?? ['', 0];
  if (!inc || inc >= Math.max(mrot, mskMin ?? wage)) return '';
  if (mskMin)
    return `В Москве зарплата за полностью отработанный месяц не может быть ниже ${RUB(mskMin)} — Московское соглашение о минимальной заработной плате на ${year} год (ст. 133.1 ТК РФ), если работодатель не отказался от присоединения. Федеральный МРОТ — ${RUB(mrot)}.`;
  return wage
    ? `Зарплата за полностью отработанный месяц не может быть ниже федерального МРОТ — ${RUB(mrot)}. Минимальная зарплата в Москве на ${year} год ещё не утверждена (в ${before} году — ${RUB(wage)} по Московскому соглашению).`
    : `Зарплата за полностью отработанный месяц не может быть ниже МРОТ — ${RUB(mrot)}.`;
}

/** Norms that pay is counted with and that may still come from a draft of the law. */
const DRAFTS = [
  ['base', 'предельная база взносов'],
  ['mrot', 'МРОТ'],
] as const;

export const muted = (text: string): Markup => html`<p class="muted">${text}</p>`;

/** What comes of a month's pay: for the employee, and for the employer. */
export function txPayHTML(salary: number, isSmall: boolean, date = new Date()): Markup {
  const { inc, ndfl, pay, ins, injury, cost, N } = TAX.ruPay(salary, { date, msp: isSmall });
  const month = date.getMonth() + 1;
  const drafts = DRAFTS.flatMap(([key, name]) => (N.pending.includes(key) ? name : [])).join(', ');
  const note = txMinNote(inc, N);
  const rows: [name: Piece, amount: Piece][] = [
    ['Начислено', RUB(inc)],
    [`НДФЛ ${txNdflRates(inc, month, N).map(percent).join(' и ')}`, RUB(-ndfl)],
    [html`<b>На руки</b>`, html`<b>${RUB(pay)}</b>`],
    [html`<span class="muted">Работодатель платит сверх зарплаты</span>`, ''],
    [contributions(inc, month, N, isSmall), RUB(ins)],
    [`Взнос на травматизм ${percent(N.injury)}`, RUB(injury)],
    [html`<b>Стоимость сотрудника</b>`, html`<b>${RUB(cost)}</b>`],
  ];
  return html`${muted(
    `Расчёт за ${txMon(date)}: НДФЛ и взносы нарастающим итогом с января при равной зарплате каждый месяц${drafts && `; ${drafts} — по проекту закона`}`,
  )}
    ${tableHTML(
      [
        { l: 'За месяц', r: ([name]) => name },
        { l: 'Сумма', r: ([, amount]) => amount, num: true },
      ],
      rows,
      { cls: 'dense' },
    )}
    ${
      isSmall &&
      muted(
        `Пониженный тариф МСП с 2026 года — только если ${TX_MSP_WHO}. У МСП обрабатывающих производств (перечень № 3689-р) — ${percent(N.mspMfg)} сверх 1,5 МРОТ, остальные МСП платят по общему тарифу.`,
      )
    }
    ${note && muted(note)}`;
}
