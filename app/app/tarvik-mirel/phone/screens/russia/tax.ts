/*
 * Shows the tax norms of Russia, a worked salary and the changes due on 1 January, with a short
 * reference on Kazakhstan. The rates come from the TAX engine and are turned into pairs of title
 * and subtitle, which lines() makes into rows, so the text holds few figures of its own. The
 * salary block reads S.txSal and S.txMsp, the state that the calculator shares, and changes
 * nothing in it. The calculator module is imported just for what loading it does.
 */
import { lastMoscowWage, type Norms, percent } from '#assistant/context/taxes.ts';
import { TAX } from '#data';
import { html, type Markup, note, RUB, RUBN, rub, S } from '#kit';
import '#russia/rates/calculator.ts';
import { txChanges } from '#russia/rates/changes.ts';
import { allRates, TX_MSP_WHO, txMinNote } from '#russia/rates/salary.ts';
import { mNav, mRow, mSec } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

/**
 * Words the Moscow minimum wage for a year in which it may not be set yet. A set mskMin gives the
 * amount from 1 January; otherwise the text says that it is awaited and adds the last known wage
 * with its year, if there is one.
 */
function moscowWage(N: Norms): string {
  const { year, mskMin } = N;
  if (mskMin)
    return `${RUB(mskMin)} с 1 января ${year} — Московское соглашение, если работодатель не отказался от присоединения`;
  // The empty array stands in when no earlier wage is known: both names are then undefined, and
  // the part in brackets is left out.
  const [before, wage] = lastMoscowWage(N) ?? [];
  return `на ${year} год ещё не утверждена${wage ? ` (в ${before} — ${RUB(wage)})` : ''}`;
}

/** Marks an amount that may still change with the draft of the law that it comes from. */
const draft = ({ pending }: Norms, key: Norms['pending'][number]): string => (pending.includes(key) ? ' (проект)' : '');

/**
 * Turns one year's norms into the rows of the first section, in the order shown. N.ndfl[0] is the
 * lowest step of the income tax scale, with its upper limit at [0] and its rate at [1]. The MSP
 * threshold is worked out here and not read: a mrot of 20 000 would give 1.5 × 20 000 = 30 000.
 * Draft marks go to base and mrot, depending on what N.pending lists.
 */
const norms = (N: Norms): [title: string, sub: string][] => [
  [`НДС ${percent(N.vat)}`, `пониженный ${percent(N.vatLow)}; на УСН ${percent(N.usn5r)} или ${percent(N.usn7r)}`],
  [`Налог на прибыль ${percent(N.profit)}`, `УСН ${percent(N.usn6)} или ${percent(N.usn15)}, лимит ${RUBN(N.usnLim)}`],
  [`НДФЛ ${allRates(N)}`, `по шкале: ${percent(N.ndfl[0][1])} до ${RUBN(N.ndfl[0][0])} в год, сверх — выше`],
  [
    'Взносы работодателя',
    `${percent(N.insRate)} до ${RUB(N.base)}${draft(N, 'base')}, ${percent(N.insOver)} сверх; травматизм от ${percent(N.injury)}`,
  ],
  [
    `Взносы МСП ${percent(N.mspRate)}`,
    `сверх 1,5 МРОТ (${rub(1.5 * N.mrot)}), только если ${TX_MSP_WHO}; обрабатывающие производства — ${percent(N.mspMfg)}`,
  ],
  ['Минимальная зарплата в Москве', moscowWage(N)],
  ['МРОТ федеральный', `${RUB(N.mrot)}${draft(N, 'mrot')} — база для 1,5 МРОТ во взносах МСП`],
  ['Лимиты', `УСН ${RUBN(N.usnLim)}, патент ${RUBN(N.psnLim)}`],
  ['Сроки', 'уведомления до 25-го, ЕНП до 28-го числа; с выходного — на ближайший рабочий день'],
  ['Валютный контроль', `импорт от ${RUBN(N.fxImp)}, экспорт от ${RUBN(N.fxExp)}`],
];

const lines = (all: readonly (readonly [title: string, sub: string])[]): Markup[] =>
  all.map(([title, sub]) => mRow({ title, sub }));

/**
 * A row with its amount in bold on the right; the subtitle carries what was taken off or added to
 * reach it.
 */
const figure = (title: string, sub: string, amount: number): Markup =>
  mRow({ title, sub, right: html`<b class="num">${RUB(amount)}</b>` });

/** What comes of the pay that the calculator on the desktop was last asked about. */
function salary(): Markup {
  // N comes back with the result, so the check against the minimum wage uses the same norms as the
  // calculation. The msp flag is passed in and is read again below for the wording, which keeps
  // the label in step with the tariff used.
  const { inc, ndfl, pay, ins, injury, cost, N } = TAX.ruPay(S.txSal, { msp: S.txMsp });
  // Empty when there is nothing to say about the pay, and then no note is drawn.
  const tooLow = txMinNote(inc, N);
  return html`${mSec(`Зарплата ${RUB(inc)}`, [
    figure('На руки', `НДФЛ — ${RUB(ndfl)}`, pay),
    figure(
      'Стоимость сотрудника',
      `взносы ${S.txMsp ? 'по тарифу МСП ' : ''}${RUB(ins)}, травматизм ${RUB(injury)}`,
      cost,
    ),
  ])}${tooLow && note('info', tooLow)}`;
}

const COUNTRIES = { RU: 'Россия', KZ: 'Казахстан' } as const;

/** What the next 1 January changes in a country. */
const changes = (country: keyof typeof COUNTRIES): Markup[] =>
  txChanges(country).map(([name, now, next, isDraft]) =>
    mRow({
      icon: 'cal',
      tone: isDraft ? 'warn' : 'acc',
      title: name,
      sub: `${COUNTRIES[country]}: ${now} → ${next}${isDraft ? ' (проект)' : ''}`,
    }),
  );

MS.m_tax = {
  title: 'Налоги и ставки',
  desc: 'Ставки и пороги России из налогового движка, пример расчёта зарплаты: НДФЛ, на руки, взносы работодателя и травматизм, что меняется с 1 января. Казахстан — справкой для сестринского холдинга.',
  hints: ['НДС', 'Зарплата', 'Что меняется'],
  mod: 'accounting',
  render() {
    // Both countries are read at each drawing, and each heading takes its year from its own norms,
    // so the two may differ.
    const [N, K] = [TAX.ru(), TAX.kz()];
    // Russia's changes come first. They are joined before the check for emptiness, so the line
    // about no changes appears just when neither country has any.
    const next = [...changes('RU'), ...changes('KZ')];
    return html`
      ${mNav('Налоги и ставки')}
      ${mSec(`Россия, ${N.year}`, lines(norms(N)))}
      ${salary()}
      ${mSec('С 1 января', next.length ? next : mRow({ title: 'Изменений не объявлено' }))}
      ${mSec(
        `Казахстан, ${K.year} — справка`,
        lines([
          [`НДС ${percent(K.vat)}`, `лекарства и медицина ${percent(K.vatMed)}, экспорт 0%`],
          ['Для кого', 'сестринский холдинг Tarvik Group в Казахстане (Tarvik Mirel KZ) и поставщики из Казахстана'],
        ]),
      )}
      <p class="muted">Нормы проверены ${TAX.CHECKED}. Подробно — в разделе «Бухгалтерия» на компьютере.</p>`;
  },
};
