import { type OwnCompany, perMonth, ruFc, TAX } from '#data';
import { dDiff, fmtD, monthName, RUBN, RUBS } from '#kit';
import { ofRecord } from '#records';
import { type Finding, urgency } from '../findings.ts';

type Norms = ReturnType<typeof TAX.ru>;

/** The month in which a year's income comes to a limit, as the end of "в октябре". None lies beyond December. */
function monthOf({ inc }: OwnCompany, limit: number): string {
  const month = Math.min(12, Math.ceil(limit / perMonth(inc)));
  return monthName(month - 1 - new Date().getMonth(), 'prepositional');
}

/** What to say of a yearly limit: that it is passed already, or that it will be if the company goes on like this. */
function passing(r: OwnCompany, limit: number, passed: string | undefined, coming: string): Finding[] {
  if (passed && r.inc > limit) return [['err', passed]];
  return ruFc(r) > limit ? [['warn', coming]] : [];
}

/** The simplified system is without VAT up to a limit. Then a company chooses between two low rates, which have limits, too. */
function vatOfSimplified(r: OwnCompany, { usnVatFree, usn5, usn5r, usn7, usn7r, vat }: Norms): Finding[] {
  const income = RUBS(r.inc);
  const low = (rate: number, limit: number) =>
    `Ставка ${rate}% доступна при доходе до ${RUBN(limit)}, по прогнозу — ${RUBS(ruFc(r))}`;
  switch (Number(r.vat)) {
    case 0:
      return passing(
        r,
        usnVatFree,
        `Доход ${income} — больше ${RUBN(usnVatFree)}. С 1-го числа следующего месяца нужно платить НДС: ${usn5r}%, ${usn7r}% без вычетов или ${vat}% с вычетами`,
        `По прогнозу доход превысит ${RUBN(usnVatFree)} в ${monthOf(r, usnVatFree)}. Заранее выберите ставку НДС и обновите кассы и шаблоны документов`,
      );
    case usn5r:
      return passing(
        r,
        usn5,
        `Доход ${income} больше ${RUBN(usn5)}: с 1-го числа следующего месяца ставка НДС ${usn7r}%`,
        low(usn5r, usn5),
      );
    case usn7r:
      // Once that is passed, the limit of the whole system is, too.
      return passing(r, usn7, undefined, low(usn7r, usn7));
    default:
      return [];
  }
}

function simplified(r: OwnCompany, N: Norms): Finding[] {
  const { usnLim, usnStaff } = N;
  const found = [
    ...vatOfSimplified(r, N),
    ...passing(
      r,
      usnLim,
      `Превышен лимит УСН ${RUBN(usnLim)}: право на УСН утрачено с 1-го числа месяца, в котором доход превысил лимит, с этого месяца — ОСНО. Сообщите в ФНС в течение 15 дней после квартала`,
      `По прогнозу доход превысит лимит УСН ${RUBN(usnLim)} в ${monthOf(r, usnLim)}: с 1-го числа того месяца — ОСНО`,
    ),
  ];
  if (r.staff > usnStaff)
    found.push([
      'err',
      `Больше ${usnStaff} сотрудников — право на УСН утрачено с 1-го числа месяца, в котором численность превысила ${usnStaff}`,
    ]);
  return found;
}

/** A patent has limits of its own, and the next year's may be lower. */
function patent(r: OwnCompany, { psnLim, psnStaff, year }: Norms): Finding[] {
  const [income, forecast] = [RUBS(r.inc), ruFc(r)];
  const next = TAX.ru(new Date(year + 1, 0, 1)).psnLim;
  const found = passing(
    r,
    psnLim,
    `Доход по патенту больше ${RUBN(psnLim)} — право на патент утрачено, переход на УСН`,
    `Доход по патенту ${income} из ${RUBN(psnLim)}: лимит будет превышен в ${monthOf(r, psnLim)}. Подготовьте переход на УСН с НДС`,
  );
  if (r.staff > psnStaff) found.push(['err', `На патенте не больше ${psnStaff} работников`]);
  if (next < psnLim && forecast > next) {
    const sum = r.inc > next ? `доход с начала года ${income} уже` : `по прогнозу доход за год ${RUBS(forecast)}`;
    found.push([
      'warn',
      `Патент на ${year + 1} год не дадут: ${sum} больше лимита ${year + 1} года ${RUBN(next)}. Подайте уведомление о переходе на УСН до 31 декабря`,
    ]);
  }
  return found;
}

const automated = ({ inc, staff }: OwnCompany, { ausnLim, ausnStaff }: Norms): Finding[] =>
  inc > ausnLim || staff > ausnStaff
    ? [['err', `Превышены условия АУСН: ${RUBN(ausnLim)} дохода или ${ausnStaff} работников`]]
    : [];

const REGIMES: Record<string, ((r: OwnCompany, N: Norms) => Finding[]) | undefined> = {
  usn6: simplified,
  usn15: simplified,
  psn: patent,
  ausn: automated,
};

/** Whoever sells to people has to take digital roubles from a certain revenue on, which falls from year to year. */
function digitalRouble(r: OwnCompany, { dr, drNext }: Norms): Finding[] {
  const forecast = ruFc(r);
  if (!drNext || !/магазин|кофейн|розни|касс/i.test(r.what) || (dr && forecast > dr)) return [];
  const [from, limit] = drNext;
  return forecast > limit
    ? [
        [
          'warn',
          `С ${fmtD(from)} нужно принимать цифровой рубль: выручка больше ${RUBN(limit)}. Подключите приём в кассах`,
        ],
      ]
    : [];
}

function signature({ ukep }: OwnCompany): Finding[] {
  const left = dDiff(ukep);
  return left !== null && left < 60 ? [['warn', `Подпись руководителя (УКЭП от ФНС) истекает ${fmtD(ukep)}`]] : [];
}

/** What a company has to do to stay within the law. Nobody has to do anything for one that is closed. */
export const ruCheck = ofRecord((r: OwnCompany): Finding[] => {
  if (r.st === 'closed') return [];
  const N = TAX.ru();
  return [...(REGIMES[r.reg]?.(r, N) ?? []), ...digitalRouble(r, N), ...signature(r)];
});

/** What all these have to do, the urgent first. */
export const findingsOf = (companies: readonly OwnCompany[]): { r: OwnCompany; finding: Finding }[] =>
  companies
    .flatMap((r) => ruCheck(r).map((finding) => ({ r, finding })))
    .toSorted((a, b) => urgency([a.finding]) - urgency([b.finding]));
