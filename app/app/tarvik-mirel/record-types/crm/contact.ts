/*
 * Describes the contact record to `ent` and exports two helpers: a filter for contact pickers and
 * the action behind the call, message and letter buttons. Such a button goes through
 * `reachContact` to `xTouch`, which writes a finished activity, and then the contact's `last` date
 * moves to today. The `silent` view reads that same date. Contacts name their company by its name,
 * and deals and activities name the contact likewise.
 */
import { ACTS, CITIES, CONTACTS, type Contact, DEALS, ME, SEG_T } from '#data';
import { av, dateStr, dDiff, html, ic, named, open, pillOf } from '#kit';
import { ent, xNew, xUpdate } from '#records';
import { type Touch, xTouch } from './touch-log.ts';

/** Lets a picker offer only the people of the company that the record already names. */
export const ofCompany = ({ co }: Contact, r: { co?: string }): boolean => !r.co || co === r.co;

/** Reaches a contact. The phone has ways of its own to do so. */
export const reachContact = open((how: Touch, r: Contact): void => {
  // `xTouch` returns false when the user may not create activities. The date then stays as it was,
  // so it doesn't claim a conversation that the journal lacks.
  if (xTouch(how, { co: r.co, contact: r.n })) xUpdate('contact', r.id, { last: dateStr(0) });
});

// The segments are stored as their Russian labels, and the views compare against those, unlike the
// company's `lead` or `client`. In `silent`, past dates give negative differences: 31 days ago is
// -31 and gets listed, 30 days ago is -30 and does not. A date that gives no difference counts as
// 0 and stays out.
ent<Contact>({
  type: 'contact',
  one: 'Контакт',
  many: 'Контакты',
  forms: ['контакт', 'контакта', 'контактов'],
  g: 'm',
  icon: 'user',
  route: 'crm',
  tab: 'contacts',
  personal: true,

  rows: () => CONTACTS,
  newId: 'ct',
  tk: 'n',
  // Role and company may both be missing; the filter keeps a lone separator from showing.
  sub: (r) => [r.role, r.co].filter(Boolean).join(' · '),
  lead: (r, size) => av(r.n, size),
  owner: (r) => r.owner,

  fields: [
    { k: 'n', l: 'Имя и фамилия', req: true, max: 80, ph: 'Ирина Соболева' },
    { k: 'role', l: 'Должность', max: 80, ph: 'Директор по закупкам' },
    { k: 'co', l: 'Компания', t: 'ref', ref: 'company', vkey: 'n', create: true },
    { k: 'seg', l: 'Сегмент', t: 'select', opts: SEG_T, seg: true, def: 'Лид' },
    { k: 'ph', l: 'Телефон', t: 'phone' },
    { k: 'em', l: 'Почта', t: 'email', uniq: true },
    { k: 'owner', l: 'Ответственный', t: 'user', def: () => ME.name },
    { k: 'last', l: 'Последний контакт', t: 'date', def: () => dateStr(0) },
    { k: 'city', l: 'Город', t: 'select', opts: CITIES, adv: true },
    { k: 'tg', l: 'Telegram', ph: '@username', adv: true },
    { k: 'bday', l: 'День рождения', t: 'date', adv: true },
    { k: 'note', l: 'Заметка', t: 'textarea', max: 1000, adv: true },
  ],

  searchPh: 'Имя, компания, телефон или почта',
  cols: [
    { k: 'n', r: (r) => named(av(r.n, 30), r.n, r.role) },
    'co',
    'ph',
    'em',
    'seg',
    'last',
    { k: 'owner', hide: true },
    { k: 'city', hide: true },
  ],
  sort: { k: 'n', dir: 'asc' },
  views: [
    { id: 'vip', l: 'VIP', f: (r) => r.seg === 'VIP' },
    { id: 'clients', l: 'Клиенты', f: (r) => r.seg === 'Клиент' },
    { id: 'leads', l: 'Лиды', f: (r) => r.seg === 'Лид' },
    { id: 'silent', l: 'Без связи 30+ дней', f: (r) => (dDiff(r.last) ?? 0) < -30 },
  ],
  card: (r) => html`
    ${named(av(r.n, 40), r.n, r.role)}
    <div class="row muted">${ic('building', 14)}<span class="grow cut">${r.co || '—'}</span></div>
    <div class="row">${pillOf(SEG_T, r.seg)}<span class="num">${r.ph}</span></div>`,

  acts: [
    { l: 'Позвонить', icon: 'call', primary: true, run: (r) => reachContact('call', r) },
    { l: 'WhatsApp', icon: 'msgc', primary: true, run: (r) => reachContact('msg', r) },
    { l: 'Письмо', icon: 'mail', run: (r) => reachContact('mail', r) },
    {
      l: 'Создать сделку',
      icon: 'contact',
      makes: 'deal',
      primary: true,
      // The deal goes to the contact's owner, where a blank deal form would put the current user.
      run: (r) => xNew('deal', { co: r.co, contact: r.n, owner: r.owner }),
    },
  ],

  // Deals are matched more widely than activities: a deal of the same company is listed even if it
  // names another person, while an activity has to name this one.
  related: (r) => [
    { t: 'deal', rows: DEALS.filter((deal) => deal.contact === r.n || deal.co === r.co), add: { co: r.co, contact: r.n } },
    { t: 'activity', rows: ACTS.filter((act) => act.contact === r.n), add: { co: r.co, contact: r.n, type: 'call' } },
  ],
  cm: ['Предпочитает связь в WhatsApp после 15:00', 'Попросил прислать прайс на 2027 год'],

  anew: ['last'],
  file: 'контакты',
  dupKey: 'em',
  // A contact recognised from text starts as a lead whatever the text says. The city has no
  // fallback here, unlike that of a company.
  ai: ({ person, company, phone, email, city }) => ({ n: person, co: company, ph: phone, em: email, city, seg: 'Лид' }),
});
