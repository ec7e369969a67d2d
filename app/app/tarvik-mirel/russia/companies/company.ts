/*
 * Registers the record type `rulegal`, the Russian companies and sole traders, with one call of
 * `ent` on loading; nothing is exported. `check` tests the tax numbers, `prep` brings the record
 * into a consistent shape, and `now` gives the VAT rate and the yearly figures that hold today.
 * The icon, the column of findings and the filter for warnings all rest on `ruCheck`, so they
 * agree with each other.
 */
import { byNow, isSimplified, isTrader, type OwnCompany, RU_REG, RUL, RUL_ST, ruOrg, TAX } from '#data';
import { count, digits, fmx, html, late, named, pill, RUB, RUBN, RUBS, toast } from '#kit';
import { ent, innOk, kppOk, lic, ogrnOk, whole } from '#records';
import { isPressing, worst } from '../findings.ts';
import { ruCheck } from './checks.ts';

/**
 * Through the dynamic import this module doesn't itself pull in the printing code behind the trial
 * document.
 */
const { ruUpdTry } = late(() => import('./trial-document.ts'));

/**
 * Merges `rulegal` into the map of record types, so that TypeScript knows which row belongs to
 * this name. It has no effect at run time.
 */
declare module '#records/descriptor/field.ts' {
  interface Rows {
    rulegal: OwnCompany;
  }
}

/**
 * A closed company is muted before `ruCheck` is asked: the empty list it gets there would look the
 * same as that of a working company with nothing to do.
 */
const lead = lic((r: OwnCompany) => (r.st === 'closed' ? 'mute' : worst(ruCheck(r))), 'building');

/**
 * Returns what is wrong, or undefined. The checksum alone isn't enough: a valid number of 12
 * digits belongs to a sole trader and is still wrong for an ООО.
 */
function wrongInn(r: OwnCompany): string | undefined {
  if (!innOk(r.inn)) return 'ИНН не прошёл проверку контрольной суммы';
  if (digits(r.inn).length !== (isTrader(r) ? 12 : 10)) return 'ИНН — 10 цифр у ООО, 12 у ИП';
}

function wrongOgrn(r: OwnCompany): string | undefined {
  const { length } = digits(r.ogrn);
  // Only 13 and 15 digits have a check digit to test. With 14, `known` is undefined and the
  // message about the length follows. A valid ОГРНИП of 15 digits passes here, but the next check
  // refuses it for an ООО.
  const known = { 13: 'ОГРН', 15: 'ОГРНИП' }[length];
  if (known && !ogrnOk(r.ogrn)) return `Контрольная цифра ${known} не сходится`;
  if (length !== (isTrader(r) ? 15 : 13)) return 'ОГРН — 13 цифр, ОГРНИП — 15';
}

/** How many findings there are, in the tone of the worst. */
function findings(r: OwnCompany) {
  // `ruCheck` finds nothing for a closed company, which would read as «В норме» below.
  if (r.st === 'closed') return '—';
  const all = ruCheck(r);
  return all.length
    ? pill(count(all.length, 'замечание', 'замечания', 'замечаний'), worst(all))
    : pill('В норме', 'ok');
}

ent<OwnCompany>({
  type: 'rulegal',
  one: 'Юрлицо в России',
  acc: 'юрлицо',
  many: 'Юрлица и ИП в России',
  forms: ['юрлицо', 'юрлица', 'юрлиц'],
  g: 'n',
  nw: 'Новое ООО или ИП',
  icon: 'building',
  route: 'ru',
  tab: 'legal',
  // Papers would name nobody.
  noDelete: ({ id, biz }) => !!biz || id === ruOrg().id,
  noDeleteMsg: 'Через это юрлицо продаёт бизнес холдинга: удалить его нельзя, но можно закрыть',

  rows: () => RUL,
  newId: 'ЮЛ-00',
  append: true,
  tk: 'n',
  sub: (r) => `${RU_REG()[r.reg]} · ${TAX.ruVatL(r)} · ИНН ${r.inn}`,
  lead,
  owner: ({ dir }) => dir,
  blank: {
    kind: 'ООО',
    kpp: '',
    vat: '0',
    inc: 0,
    exp: 0,
    staff: 0,
    msp: true,
    mspLow: false,
    addr: '',
    bank: '',
    ukep: '',
    mchd: 0,
    ens: 0,
    st: 'reg',
  },

  fields: [
    { k: 'n', l: 'Наименование', req: true, max: 90, w: 2 },
    { k: 'kind', l: 'Форма', t: 'select', seg: true, opts: ['ООО', 'ИП'], req: true },
    { k: 'inn', l: 'ИНН', t: 'bin', req: true, uniq: true, ph: '', hint: '10 цифр у ООО, 12 у ИП' },
    {
      k: 'kpp',
      l: 'КПП',
      max: 9,
      // Sole traders have no КПП. `prep` also empties one that was entered before the form was
      // switched to ИП.
      when: (r) => !isTrader(r),
      check: (kpp) => (kppOk(kpp) ? undefined : 'КПП: 9 символов'),
    },
    { k: 'ogrn', l: 'ОГРН или ОГРНИП', req: true },
    {
      k: 'reg',
      l: 'Налоговый режим',
      t: 'select',
      opts: () => Object.entries(RU_REG()).map(([id, l]) => [id, l!]),
      req: true,
      def: 'usn15',
    },
    {
      k: 'vat',
      l: 'Ставка НДС в документах',
      t: 'select',
      // The choice depends on the rest of the record, so the options are worked out from it and
      // not fixed on loading.
      opts: (r) => TAX.vatOptsFor('RU', r),
      req: true,
      // The norms depend on the date, so the text is put together when it is needed. Fixed figures
      // would go stale with a new year.
      hint() {
        const { usnVatFree, usn5r, usn7r, vat } = TAX.ru();
        return `На УСН: освобождение до ${RUBN(usnVatFree)} дохода, дальше — ${usn5r}%, ${usn7r}% или ${vat}%`;
      },
    },
    { k: 'inc', l: 'Доход с начала года, ₽', t: 'number', min: 0, fmt: RUB },
    { k: 'exp', l: 'Расходы с начала года, ₽', t: 'number', min: 0, fmt: RUB },
    { k: 'staff', l: 'Работников', t: 'number', min: 0, check: whole },
    { k: 'msp', l: 'В реестре МСП', t: 'bool' },
    {
      k: 'mspLow',
      l: 'Пониженные взносы МСП',
      t: 'bool',
      hint: 'С 2026 года — только для видов деятельности из перечня',
    },
    { k: 'dir', l: 'Руководитель', max: 60 },
    { k: 'addr', l: 'Адрес', max: 120 },
    { k: 'bank', l: 'Банк', max: 60 },
    { k: 'ukep', l: 'УКЭП руководителя до', t: 'date', due: true, doneIf: ({ st }) => st === 'closed' },
    { k: 'mchd', l: 'Машиночитаемых доверенностей', t: 'number', min: 0, check: whole },
    { k: 'ens', l: 'Сальдо ЕНС, ₽', t: 'number', fmt: RUB },
    { k: 'what', l: 'Чем занимается', t: 'textarea', max: 200 },
    { k: 'st', l: 'Статус', t: 'select', opts: RUL_ST },
  ],

  searchPh: 'Наименование, ИНН или руководитель',
  cols: [
    {
      k: 'n',
      l: 'Юрлицо',
      w: 268,
      r: (r) => named(lead(r, 28), r.n, html`ИНН ${r.inn}${r.kpp && ` · КПП ${r.kpp}`}`),
    },
    { k: 'reg', l: 'Режим', w: 232 },
    { k: 'vat', l: 'НДС', w: 84, r: TAX.ruVatL, sv: TAX.ruVat },
    { k: 'inc', l: 'Доход с начала года', num: true, r: ({ inc }) => RUBS(inc) },
    { k: 'staff', num: true, r: ({ staff }) => fmx(staff) },
    { k: 'check', l: 'Проверка режима', w: 128, r: findings, sv: (r) => ruCheck(r).length },
    'st',
  ],
  views: [
    { id: 'warn', l: 'С замечаниями', icon: 'alert', f: (r) => isPressing(ruCheck(r)) },
    { id: 'usn', l: 'УСН', f: isSimplified },
  ],

  status: { k: 'st' },
  acts: [
    {
      l: 'Пробный УПД с НДС по режиму',
      icon: 'receipt',
      primary: true,
      perm: 'view',
      when: ({ st }) => st !== 'closed',
      run: ruUpdTry,
    },
    {
      l: 'Проверить контрагента в ФНС',
      icon: 'search',
      perm: 'view',
      when: ({ st }) => st === 'active',
      run: ({ n, ens }) => {
        const debt = ens < 0 ? `задолженность по налогам ${RUB(-ens)}` : 'задолженности по налогам нет';
        toast(`${n}: действует, не в списке массовых адресов, ${debt}`, ens < 0 ? 'warn' : 'ok');
      },
    },
  ],

  // Only numbers that are filled in are tested, as `req` already deals with empty ones. Spreading
  // an empty string adds no key, and a correct number gives its key the value undefined.
  check: (r) => ({ ...(r.inn && { inn: wrongInn(r) }), ...(r.ogrn && { ogrn: wrongOgrn(r) }) }),
  // Changes the record in place. The ОГРН is kept as bare digits, whatever spaces or dashes were
  // typed.
  prep(r, mode, changes) {
    r.ogrn = digits(r.ogrn);
    if (isTrader(r)) r.kpp = '';
    // Some regimes don't leave the choice, and the form would show another rate than papers do.
    r.vat = String(TAX.ruVat(r));
    // What is left empty counts as nothing.
    for (const k of ['inc', 'exp', 'staff', 'mchd', 'ens'] as const) r[k] ||= 0;
    const has = (...keys: string[]) => changes.some(({ k }) => keys.includes(k));
    // `year` says which year the income and expenses belong to, and `now` below compares it with
    // the current one. A new record gets it only if there is an amount. Later a change of either
    // amount renews it, unless the same change sets `year` itself; changing an address, for
    // instance, leaves old figures marked as old.
    if (mode === 'create' ? r.inc || r.exp : has('inc', 'exp') && !has('year')) r.year = new Date().getFullYear();
  },
  // What was entered last year is no income of this one, and the law may have another VAT rate now.
  now: (r) => ({
    vat: String(TAX.ruVat(r)),
    ...(r.year !== new Date().getFullYear() && { ...byNow(r.id), year: undefined }),
  }),

  anew: ['ogrn', 'inc', 'exp', 'ens', 'ukep', 'mchd'],
  dupKey: 'inn',
  file: 'юрлица',
});
