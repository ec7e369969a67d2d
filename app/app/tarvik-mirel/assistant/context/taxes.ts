/*
 * Writes the Russian tax norms of a year, and a summary for Kazakhstan, as text for a
 * conversation's context. The norms come from TAX.ru, and the helpers turn single figures into
 * phrases that lmRuTax joins into one paragraph. It takes the norms twice, for the given date and
 * for the next 1 January, and the difference between them becomes the closing sentence. taxLines
 * ties both texts to the modules that have to do with taxes.
 */
import { TAX } from '#data';
import { fmx, RUB, RUBN } from '#kit';
import type { ContextLine } from './lines.ts';

export type Norms = ReturnType<typeof TAX.ru>;

export const percent = (value: number): string => `${fmx(value, 2)}%`;

/** An amount that may still come from a draft of the law. */
const amount = (norms: Norms, key: 'base' | 'mrot' | 'psnLim' | 'usnLim' | 'usnVatFree'): string =>
  `${(key === 'base' ? RUB : RUBN)(norms[key])}${norms.pending.includes(key) ? ' (по проекту закона)' : ''}`;

/** "13% до 2,4 млн ₽, 15% до 5 млн ₽, 22% свыше" */
export const scale = ({ ndfl }: Norms): string =>
  ndfl.map(([limit, rate]) => `${percent(rate)} ${limit === Infinity ? 'свыше' : `до ${RUBN(limit)}`}`).join(', ');

/** The last year before this one for which Moscow agreed on a minimum wage, and that wage. */
export function lastMoscowWage({ year }: Norms): [year: string, wage: number] | undefined {
  // Keys that are whole numbers are listed in ascending order, however the table is written, so
  // the last match is the latest year. With wages for 2024 and 2025 and none for 2026, the norms
  // of 2026 give 2025.
  const last = Object.entries(TAX.RU).findLast(([from, norms]) => Number(from) < year && norms.mskMin);
  return last && [last[0], last[1].mskMin!];
}

/**
 * Names the wage agreed on for the year itself, or says that there is none yet and adds the last
 * known one. Without an earlier one that addition drops out, too.
 */
function moscowMinimum(N: Norms): string {
  const { year, mskMin } = N;
  if (mskMin)
    return `МРОТ Москвы ${RUB(mskMin)} по соглашению ${year} года (ст. 133.1 ТК, для работодателей, не отказавшихся от него)`;
  const last = lastMoscowWage(N);
  return `МРОТ Москвы на ${year} год ещё не утверждён${last ? `, в ${last[0]} году ${RUB(last[1])}` : ''}`;
}

/** The simplified system: "УСН 6% с доходов …, лимит дохода 490,5 млн ₽". */
export const usn = (N: Norms): string =>
  `УСН ${percent(N.usn6)} с доходов или ${percent(N.usn15)} с доходов минус расходы, лимит дохода ${amount(N, 'usnLim')}`;

/**
 * The order here is the order in which lmRuTax lists the changes. A key has to be one that
 * amount() accepts.
 */
const NEXT = [
  ['usnLim', 'лимит УСН'],
  ['usnVatFree', 'УСН без НДС до'],
  ['psnLim', 'лимит патента'],
  ['base', 'база взносов'],
  ['mrot', 'МРОТ'],
] as const;

/** The Russian taxes of a year in one paragraph, with what changes on the next 1 January. */
export function lmRuTax(when: Date = new Date()): string {
  const N = TAX.ru(when);
  // Counted from the year of the norms, not from the date asked for, so that the comparison also
  // fits where N.early is set.
  const next = TAX.ru(new Date(N.year + 1, 0, 1));
  const title = N.early ? 'Нормы РФ до 2026 года здесь не ведутся. Налоги РФ с 2026 года' : `Налоги РФ ${N.year}`;
  const clauses = [
    `НДС ${percent(N.vat)}, ${percent(N.vatLow)} на продукты, детские товары, лекарства и книги, 0% на экспорт`,
    `на УСН без НДС при доходе до ${amount(N, 'usnVatFree')} в год, дальше ${percent(N.usn5r)} до ${RUBN(N.usn5)} и ${percent(N.usn7r)} до ${RUBN(N.usn7)}`,
    `налог на прибыль ${percent(N.profit)}`,
    usn(N),
    `НДФЛ по доходу за год: ${scale(N)}`,
    `взносы работодателя ${percent(N.insRate)} с выплат до ${amount(N, 'base')} в год на человека и ${percent(N.insOver)} сверх`,
    `малый бизнес платит с части зарплаты выше 1,5 МРОТ ${percent(N.mspRate)}, если его основной вид деятельности в перечне Правительства РФ и даёт от 70% дохода, обрабатывающие производства ${percent(N.mspMfg)}, остальные по общему тарифу`,
    `взносы на травматизм от ${percent(N.injury)}`,
    `федеральный МРОТ ${amount(N, 'mrot')}`,
    moscowMinimum(N),
    'уведомления по налогам до 25-го, ЕНП до 28-го числа; декларация по НДС, 6-НДФЛ и РСВ до 25-го числа после квартала, годовые РСВ до 25 января и 6-НДФЛ до 25 февраля; срок в выходной переходит на следующий рабочий день',
  ];
  // Only figures that differ are told, with the values of the coming year and its own mark for a
  // draft. A limit of 490,5 million in both years is left out; if all five agree, the whole
  // sentence about 1 January is missing.
  const changes = NEXT.filter(([key]) => next[key] !== N[key]).map(([key, name]) => `${name} ${amount(next, key)}`);
  return `${title}: ${clauses.join('; ')}.${changes.length ? ` С 1 января ${next.year}: ${changes.join(', ')}.` : ''}`;
}

/** Who may open one of these has to do with taxes. */
export const taxModules = ['finance', 'accounting', 'hr', 'trade', 'holding'] as const;

/**
 * The texts are functions so that they are made when somebody asks for them: lmRuTax() then takes
 * the date of that moment, not of the moment when the module was loaded.
 */
export const taxLines: ContextLine[] = [
  { modules: taxModules, text: () => lmRuTax() },
  {
    modules: taxModules,
    text: () =>
      `Справка — только для вопросов о Казахстане (сестринский холдинг и казахстанские поставщики): ${TAX.kzSummary()}`,
  },
];
