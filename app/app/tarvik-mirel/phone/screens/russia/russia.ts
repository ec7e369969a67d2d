/*
 * Builds the phone screen on the Russian companies. Its render reads the working companies once
 * and hands that one array to both the remarks and the list of companies, so the two sections
 * agree. The tax deadlines come from the calendar, and the links at the end are filtered by what
 * the user may view. Loading the module registers the screen in MS under m_ru.
 */
import { isTrader, type OwnCompany, RU_REG, TAX, workingCompanies } from '#data';
import { count, html, type Markup, MONTHS_G, RUBS } from '#kit';
import { can, ENT, opens, xRows } from '#records';
import { findingsOf } from '#russia/companies/checks.ts';
import { ruCal, type Term } from '#russia/taxes/calendar.ts';
import { mNav, mNone, mRow, mSec } from '../../shell/parts.ts';
import { MS, toScreen } from '../../shell/screens.ts';

/** What Mirel has noticed about the companies, the urgent first. */
function noticed(all: readonly OwnCompany[]): Markup {
  // The tone of a finding picks its icon too: 'err' gets the alert sign, and other tones get the
  // info sign. The row keeps the order in which findingsOf returned it.
  const rows = findingsOf(all).map(({ r, finding: [tone, text] }) =>
    mRow({ icon: tone === 'err' ? 'alert' : 'info', tone, title: r.n, sub: text, use: opens('rulegal', r.id) }),
  );
  return mSec('Замечания Mirel', rows);
}

const company = (r: OwnCompany): Markup =>
  mRow({
    icon: isTrader(r) ? 'user' : 'building',
    title: r.n,
    sub: `${RU_REG()[r.reg]} · ${TAX.ruVatL(r)} · ${RUBS(r.inc)}`,
    use: opens('rulegal', r.id),
  });

/**
 * getMonth() counts from 0, so MONTHS_G must start with January: a term on 25 March reads
 * MONTHS_G[2].
 */
const term = ({ d, t, kind }: Term): Markup =>
  mRow({ icon: 'cal', tone: 'mute', title: `${d.getDate()} ${MONTHS_G[d.getMonth()]} · ${kind}`, sub: t });

/** So many of the next deadlines are shown. */
const TERMS = 5;

const LISTS = [
  ['rupermit', 'Лицензии и разрешения'],
  ['ruemp', 'Кадры и иностранцы'],
  ['ruimp', 'Импорт из ЕАЭС'],
  ['rucert', 'Сертификаты и декларации'],
  ['ruad', 'Реклама и ERID'],
] as const;

function sections(): Markup {
  // Comes back falsy when the screen can't be opened, and then the last row drops out of the
  // section.
  const alcohol = toScreen('m_egais');
  // A list shows up on the right to view its type, even if it holds no records. The three word
  // forms follow the number: 1 запись, 3 записи, 5 записей.
  return mSec('Разделы', [
    ...LISTS.filter(([type]) => can(type, 'view')).map(([type, title]) =>
      mRow({
        icon: ENT[type]!.icon,
        title,
        sub: count(xRows(type).length, 'запись', 'записи', 'записей'),
        use: toScreen('xl', type),
      }),
    ),
    alcohol && mRow({ icon: 'coffee', title: 'ЕГАИС', sub: 'Накладные и остатки кофеен', use: alcohol }),
  ]);
}

MS.m_ru = {
  title: 'Россия: ООО\u00a0и\u00a0ИП',
  desc: 'Юрлица в России на телефоне: режимы и пороги НДС, ближайшие налоговые сроки, лицензии, кадры и иностранцы.',
  hints: ['Замечания Mirel по режимам', 'Календарь ЕНС', 'Списки: лицензии, кадры, импорт'],
  mod: 'ru',
  type: 'rulegal',
  render() {
    // An empty array is fine here: the companies section then shows mNone instead of rows. The
    // deadlines don't depend on it, and slice takes the first five in the calendar's own order.
    const all = workingCompanies();
    return html`${mNav('Россия: ООО и ИП')}${noticed(all)}
      ${mSec('Юрлица', all.length ? all.map(company) : mNone('rulegal'))}
      ${mSec('Ближайшие сроки', ruCal().slice(0, TERMS).map(term))}${sections()}`;
  },
};
