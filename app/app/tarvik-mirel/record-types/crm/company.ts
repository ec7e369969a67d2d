/*
 * Describes the company record to `ent`: its form fields, list columns, saved views, card, actions
 * and related lists sit in one descriptor. Deals, contacts, activities and invoices point to a
 * company by its name and not by its id, so the helpers and `related` compare against `n`. The
 * number of deals and their worth are not stored on the company but worked out from the deal rows
 * whenever a column or card asks for them.
 */
import { ACTS, CITIES, CO, CO_SEG, CONTACTS, type Company, type Deal, INDUSTRIES, INVOICES, ME } from '#data';
import { avs, coTile, html, money, named, pillOf, stats, sum, toast } from '#kit';
import { ent, inRecords, rsErr, xNew, xRows } from '#records';
import { xEgov } from './register-lookup.ts';

/**
 * The match is on the exact name, so two companies of one name would share their deals. The `uniq`
 * flag on the name field matters for that reason.
 */
const dealsOf = ({ n }: Company): Deal[] => xRows('deal').filter((deal) => deal.co === n);
/**
 * No stage is filtered out, so a lost deal counts like a won one: 3 000 000 won and 1 000 000 lost
 * make 4 000 000.
 */
const worth = (r: Company): number => sum(dealsOf(r).map((deal) => deal.amt));
const inn = ({ bin }: Company): string => (bin ? `ИНН ${bin}` : 'ИНН не указан');

ent<Company>({
  type: 'company',
  one: 'Компания',
  many: 'Компании',
  acc: 'компанию',
  forms: ['компания', 'компании', 'компаний'],
  icon: 'building',
  route: 'crm',
  tab: 'companies',

  rows: () => CO,
  newId: 'co',
  tk: 'n',
  // `inn` yields text even without a number, so the filter is there for a missing city, which
  // would otherwise leave a separator hanging at the end.
  sub: (r) => [inn(r), r.city].filter(Boolean).join(' · '),
  lead: (r, size) => coTile(r.n, size),
  owner: (r) => r.owner,

  fields: [
    { k: 'n', l: 'Название', req: true, uniq: true, max: 100, ph: 'ООО «Северный терминал»', w: 2 },
    { k: 'bin', l: 'ИНН', t: 'bin', hint: 'Проверим контрольную цифру и данные в ЕГРЮЛ ФНС' },
    { k: 'seg', l: 'Тип', t: 'select', opts: CO_SEG, def: 'lead' },
    { k: 'ind', l: 'Отрасль', t: 'select', opts: INDUSTRIES },
    { k: 'city', l: 'Город', t: 'select', opts: CITIES, def: 'Москва' },
    { k: 'owner', l: 'Ответственный', t: 'user', def: () => ME.name },
    { k: 'emp', l: 'Сотрудников', t: 'number', min: 0, f: true },
    { k: 'site', l: 'Сайт', t: 'url', ph: 'sever-terminal.ru' },
    { k: 'ph', l: 'Телефон', t: 'phone' },
    { k: 'em', l: 'Почта', t: 'email' },
    {
      k: 'iban',
      l: 'Расчётный счёт',
      max: 42,
      ph: '40702810…, 20 цифр',
      hint: 'У ООО — 40702…, у ИП — 40802…; у компании из-за рубежа — IBAN',
      check: (account) => rsErr(account),
      adv: true,
    },
    { k: 'addr', l: 'Юридический адрес', t: 'textarea', rows: 2, adv: true },
    { k: 'tags', l: 'Теги', t: 'tags', adv: true },
  ],

  cols: [
    { k: 'n', r: (r) => named(coTile(r.n, 30), r.n, r.ind) },
    'seg',
    'bin',
    'city',
    { k: 'deals', l: 'Сделок', num: true, r: (r) => dealsOf(r).length, sv: (r) => dealsOf(r).length },
    { k: 'worth', l: 'Сумма сделок', num: true, r: (r) => money(worth(r)), sv: worth },
    'owner',
    { k: 'emp', hide: true },
    { k: 'site', hide: true },
  ],
  sort: { k: 'n', dir: 'asc' },
  views: [
    { id: 'clients', l: 'Клиенты', f: (r) => r.seg === 'client' || r.seg === 'vip' },
    { id: 'leads', l: 'Лиды', f: (r) => r.seg === 'lead' },
    { id: 'noinn', l: 'Без ИНН', f: (r) => !r.bin },
  ],
  // Count and worth each call `dealsOf`, so one card goes through the deal rows twice. The columns
  // for deals and worth do the same for display and for sorting.
  card: (r) => html`
    ${named(coTile(r.n, 40), r.n, [inn(r), r.city].filter(Boolean).join(', '))}
    ${stats([
      ['Сделок', dealsOf(r).length],
      ['Сумма', money(worth(r))],
    ])}
    <div class="row"><span class="grow">${pillOf(CO_SEG, r.seg)}</span>${avs([r.owner], 22)}</div>`,

  acts: [
    { l: 'Создать сделку', makes: 'deal', icon: 'contact', primary: true, run: (r) => xNew('deal', { co: r.n, owner: r.owner }) },
    { l: 'Проверить контрагента', icon: 'shield', primary: true, run: xEgov },
    { l: 'Добавить контакт', makes: 'contact', icon: 'userplus', run: (r) => xNew('contact', { co: r.n }) },
  ],

  // Reports a rename and changes no record itself. `places` comes with the change of `n`; without
  // it, as after an edit of the city alone, no message appears.
  onUpdate(_, changes) {
    const places = changes.find(({ k }) => k === 'n')?.places;
    if (places) toast(`Название обновлено ещё в ${inRecords(places)}: сделки, контакты, счета`, 'info');
  },

  // Invoices keep the client's name in `cl`, the other three kinds in `co`. Each `add` fills the
  // same key that its filter compares, so a record added from a list also turns up in that list.
  related: (r) => [
    { t: 'deal', rows: dealsOf(r), add: { co: r.n } },
    { t: 'contact', rows: CONTACTS.filter((contact) => contact.co === r.n), add: { co: r.n } },
    { t: 'activity', rows: ACTS.filter((act) => act.co === r.n), add: { co: r.n, type: 'call' } },
    { t: 'invoice', rows: INVOICES.filter((invoice) => invoice.cl === r.n), add: { cl: r.n } },
  ],

  anew: ['iban'],
  file: 'компании',
  dupKey: 'bin',
  // Turns the names of the recognised values into field keys. The default city steps in when
  // `city` is undefined; an empty string would pass through as it is.
  ai: ({ company, bin, phone, email, city = 'Москва', iban }) => ({ n: company, bin, ph: phone, em: email, city, iban }),
  aiSample:
    'ООО «Балтийский маяк», ИНН 7804125370, КПП 780401001, ОГРН 1187847004124, расчётный счёт 40702810855000012847 ' +
    'в Северо-Западном банке ПАО Сбербанк, БИК 044030653, корр. счёт 30101810500000000653, ' +
    'адрес: 195009, Санкт-Петербург, Арсенальная набережная, 12, телефон +7 (812) 640-25-17, почта office@baltmayak.ru',
});
