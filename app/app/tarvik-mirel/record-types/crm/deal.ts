/*
 * Describes the deal record to `ent` and ties together the board card, overview, advice, offer
 * tab, billing and the follow-up to a win. The stage steers most of it: `prep` derives the chance,
 * the start of the stage and the loss details from it, and `now` counts the days in the stage from
 * `since`. A deal holds its company by name, so `addCompany` puts an unknown name into the
 * directory after a deal is created or moved to another company.
 */
import { ACTS, CO, CONTACTS, DEAL_SRC, DEAL_ST, DEALS, type Deal, INVOICES, isIdleDeal, isOpenDeal, ME, newBiz } from '#data';
import { av, coTile, dateStr, dDiff, fmtD, html, mobileOn, money, named, pillOf, toast } from '#kit';
import { ent, isChanged, type UpdateOptions, xCreate, xdGenDoc, xlBulkField, xOpen } from '#records';
import { aboutDeal, planActivity } from './activity.ts';
import { ofCompany } from './contact.ts';
import { dealCard } from './deal-card.ts';
import { dealAdvice, dealOverview } from './deal-overview.ts';
import { dealWon } from './deal-won.ts';
import { dealInv, dealItems, invoiceDeal, isToBill, offerTab } from './offer.ts';

/** The chance of winning that a stage usually means, percent. */
const STAGE_PROB: Record<Deal['stage'], number> = { lead: 10, qual: 30, prop: 50, nego: 70, won: 100, lost: 0 };

/**
 * Serves both the form field and the question asked when a deal is lost. The first entry is the
 * default answer there, so the order matters.
 */
const LOST_WHY = ['Цена выше конкурентов', 'Нет бюджета', 'Выбрали другого поставщика', 'Не дозвонились', 'Проект отложен', 'Другое'];

// `lostNote` is not among `fields`: it is asked for under `status.need.lost` and shown by the deal
// overview. A reason entered in the form or in that question lands in the same key, `lostWhy`.
ent<Deal>({
  type: 'deal',
  one: 'Сделка',
  many: 'Сделки',
  acc: 'сделку',
  forms: ['сделка', 'сделки', 'сделок'],
  icon: 'contact',
  route: 'crm',
  tab: 'deals',

  rows: () => DEALS,
  newId: 'D-',
  tk: 'name',
  sub: (r) => `${r.co} · ${money(r.amt)}`,
  lead: (r, size) => coTile(r.co, size),
  owner: (r) => r.owner,
  bizK: 'biz',

  fields: [
    { k: 'name', l: 'Название сделки', req: true, max: 120, ph: 'Например, оснащение 12 магазинов', w: 2, sect: 'Сделка' },
    { k: 'co', l: 'Компания', t: 'ref', ref: 'company', vkey: 'n', create: true, req: true, ph: 'Выберите или создайте компанию' },
    { k: 'contact', l: 'Контакт', t: 'ref', ref: 'contact', vkey: 'n', create: true, filter: ofCompany, ph: 'Контактное лицо' },

    // A phone offers nothing but digits there.
    {
      k: 'amt',
      l: 'Сумма',
      t: 'money',
      req: true,
      min: 0,
      f: true,
      hint: () => !mobileOn() && 'Можно ввести «42 млн» или «850 тыс»',
      sect: 'Деньги и сроки',
    },
    { k: 'stage', l: 'Этап', t: 'select', opts: DEAL_ST, req: true, def: 'lead' },
    { k: 'prob', l: 'Вероятность', t: 'pct', min: 0, max: 100, f: true, hint: 'Подставится по этапу, если не указать' },
    { k: 'close', l: 'Дата закрытия', t: 'date', def: () => dateStr(30), due: true, doneIf: (r) => !isOpenDeal(r), f: true },

    { k: 'owner', l: 'Ответственный', t: 'user', req: true, def: () => ME.name, sect: 'Команда' },
    { k: 'biz', l: 'Бизнес', t: 'biz', noAll: true, req: true, def: newBiz },
    { k: 'src', l: 'Источник', t: 'select', opts: DEAL_SRC, def: 'Входящий лид' },
    { k: 'next', l: 'Следующий шаг', max: 120, ph: 'Что сделать дальше', w: 2 },
    { k: 'lostWhy', l: 'Причина проигрыша', t: 'select', opts: LOST_WHY, when: (r) => r.stage === 'lost' },

    { k: 'days', l: 'Дней в этапе', t: 'number', calc: true, f: true, nolog: true },
    { k: 'tags', l: 'Теги', t: 'tags', sugg: ['приоритет', 'тендер', 'франшиза', 'повторная продажа'], adv: true },
    { k: 'note', l: 'Описание', t: 'textarea', max: 2000, ph: 'Контекст сделки, договорённости, риски', adv: true },
  ],

  searchPh: 'Сделка, компания, номер или контакт',
  cols: [
    { k: 'name', w: 272, r: (r) => named(coTile(r.co, 30), r.name, `${r.id}, ${r.co}`) },
    'stage',
    'amt',
    'prob',
    'owner',
    'close',
    { k: 'src', hide: true },
    { k: 'biz', hide: true },
    { k: 'days', r: (r) => html`<span class="${isIdleDeal(r) && 'toned err'}">${r.days} дн.</span>` },
    { k: 'contact', hide: true },
    { k: 'tags', hide: true },
  ],
  sort: { k: 'amt', dir: 'desc' },
  views: [
    { id: 'mine', l: 'Мои', icon: 'user', f: (r) => r.owner === ME.name },
    { id: 'open', l: 'В работе', f: isOpenDeal },
    { id: 'hot', l: 'Горящие', icon: 'flame', f: (r) => isOpenDeal(r) && r.prob >= 60, sort: { k: 'close', dir: 'asc' } },
    { id: 'idle', l: 'Без движения 14+ дней', f: isIdleDeal },
    { id: 'won', l: 'Выигранные', f: (r) => r.stage === 'won' },
    { id: 'lost', l: 'Проигранные', f: (r) => r.stage === 'lost' },
  ],
  bulk: [{ l: 'Этап', icon: 'kanban', run: (_, button) => xlBulkField('deal', 'stage', button) }],
  card: (r) => html`
    ${named(coTile(r.co, 36), r.name, r.co)}
    <div class="row"><b class="num grow">${money(r.amt)}</b>${pillOf(DEAL_ST, r.stage)}</div>
    <div class="row muted">${av(r.owner, 22)}<span class="grow cut">${r.owner}</span>${fmtD(r.close, { rel: true })}</div>`,
  bcard: dealCard,

  status: {
    k: 'stage',
    hideBoard: ['lost'],
    hideField: true,
    need: {
      lost: {
        title: 'Сделка проиграна',
        text: 'Mirel учтёт причину в прогнозах и подскажет, когда вернуться к клиенту.',
        ok: 'Закрыть сделку',
        fields: [
          { k: 'lostWhy', l: 'Причина', t: 'select', opts: LOST_WHY, req: true, def: LOST_WHY[0] },
          { k: 'lostNote', l: 'Комментарий', t: 'textarea', ph: 'Что можно было сделать иначе' },
        ],
      },
    },
    // `quiet` holds back just the offer to bill the client. The event and the notification about
    // the win go out either way.
    after: (r, to, _, quiet) => to === 'won' && dealWon(r, quiet),
  },
  acts: [
    { l: 'Отметить выигранной', icon: 'award', cls: 'okfill', primary: true, when: isOpenDeal, to: 'won' },
    { l: 'Выставить счёт', makes: 'invoice', icon: 'receipt', cls: 'pri', primary: true, when: isToBill, run: invoiceDeal },
    { l: 'Проиграна', icon: 'ban', primary: true, when: isOpenDeal, to: 'lost' },
    { l: 'Вернуть в работу', icon: 'undo', primary: true, when: (r) => r.stage === 'lost', to: 'qual' },
    { l: 'Запланировать встречу', makes: 'activity', icon: 'cal', run: (r) => planActivity(r, 'meet') },
    { l: 'Поставить задачу', makes: 'activity', icon: 'listtodo', run: (r) => planActivity(r, 'task') },
    { l: 'Mirel: подготовить КП', icon: 'spark', run: prepareOffer },
  ],

  // Changes the record in place. Creation fills in what is missing, and an update reacts to a new
  // stage; the last two lines run in both cases. What came in the same change wins over what the
  // stage would suggest.
  prep(r, mode, changes) {
    if (mode === 'create') {
      r.stage ??= 'lead';
      // Unlike the `??=` around it, this also replaces an empty string, so a new deal doesn't
      // start without a next step.
      r.next ||= 'Связаться с клиентом';
      r.tags ??= [];
      // Set without looking at what was passed in: a new deal starts its count of days today, in
      // whatever stage it begins.
      r.since = dateStr(0);
    } else if (isChanged(changes, 'stage')) {
      // Moving from `lead` to `nego` lifts the chance from 10 to 70. If the same change also sets
      // it to 55, then 55 stays.
      if (!isChanged(changes, 'prob')) r.prob = STAGE_PROB[r.stage];
      // Restarts the count of days in the stage. `now` derives `days` from this date, so a stage
      // entered three days ago reads as 3 without any daily write.
      if (!isChanged(changes, 'since')) r.since = dateStr(0);
      // The reason goes as soon as the deal is no longer lost. The comment may remain until the
      // next loss, but the overview shows it for lost deals alone.
      if (r.stage !== 'lost') delete r.lostWhy;
      // The comment on an earlier loss says nothing about this one.
      else if (!isChanged(changes, 'lostNote')) delete r.lostNote;
    }
    // Comes after the stage has been settled, since it reads it: a deal created in `qual` without
    // a chance gets 30. A chance of 0 is a value and stays.
    r.prob ??= STAGE_PROB[r.stage];
    // Turns the amount into a number that can be summed: a missing or unreadable one becomes 0,
    // and -500 becomes 0 as well.
    r.amt = Math.max(0, Number(r.amt) || 0);
  },
  // Old deals have the days alone.
  now: ({ days, since = dateStr(-days) }) => ({ since, days: Math.max(0, -(dDiff(since) ?? -days)) }),
  onCreate: addCompany,
  // Without this check, any edit of an old deal could bring back a company that has since been
  // removed from the directory.
  onUpdate: (r, changes, options) => isChanged(changes, 'co') && addCompany(r, options),

  overview: dealOverview,
  mirel: dealAdvice,
  dtabs: [{ id: 'items', l: 'Товары и услуги', r: offerTab, n: (r) => dealItems(r).length }],
  // Activities are matched by the deal's id, but contacts and invoices by the company, so invoices
  // for the client's other deals appear too. A new invoice starts from `dealInv`: for an amount of
  // 1 000 000 its lines are 450 000, 350 000 and two at 100 000.
  related: (r) => [
    { t: 'contact', rows: CONTACTS.filter((contact) => contact.co === r.co), add: { co: r.co } },
    { t: 'activity', rows: ACTS.filter((act) => act.deal === r.id), add: { ...aboutDeal(r), type: 'call' } },
    { t: 'invoice', rows: INVOICES.filter((invoice) => invoice.cl === r.co), add: dealInv(r) },
  ],
  docs: [
    { l: 'Mirel: КП', name: (r) => `КП_${r.co.replace(/[^\wа-яё]+/gi, '_')}_${r.id}.docx` },
    { l: 'Mirel: договор', name: (r) => `Договор_${r.id}.docx` },
    { l: 'Mirel: счёт на предоплату', name: (r) => `Счёт_предоплата_${r.id}.pdf` },
  ],
  files: [(r) => `КП_v2_${r.id}.pdf`, (r) => `Спецификация_${r.id}.xlsx`],
  cm: [
    'Клиент просит скидку 4% при оплате до конца месяца',
    'Отправил обновлённое КП, жду ответа до четверга',
    'Финансовый директор клиента подключится к следующей встрече',
    'Mirel: похожие сделки закрывались за 11 дней после демо',
  ],

  ev: 'sales',
  anew: ['prob', 'close', 'next'],
  file: 'сделки',
  dupKey: 'name',
  // A function, so that closing dates and owner are worked out when the samples are asked for and
  // not when the module loads.
  sample: () => [
    { name: 'Оснащение кофеен', co: 'Тёплый угол', amt: 3.4e6, stage: 'lead', close: dateStr(20), owner: ME.name, biz: 'retail' },
    { name: 'Доставка до двери', co: 'Балтийский маяк', amt: 12e6, stage: 'qual', close: dateStr(35), owner: ME.name, biz: 'logistics' },
  ],
  // A known company gives the deal its name; otherwise `first` does, cut to 80 characters. Both
  // cuts stay below the limits of their fields, 120 for the name and 2000 for the note. Stage and
  // chance are not set here, which leaves them to the defaults, `lead` and 10.
  ai: ({ first, company, person, amount, date }, text) => ({
    name: company ? `Запрос от ${company}` : first.slice(0, 80),
    co: company,
    contact: person,
    amt: amount,
    close: date,
    next: 'Ответить на запрос и назначить звонок',
    note: text.slice(0, 500),
  }),
  aiSample: `Здравствуйте! Меня зовут Виктор Ларионов, я закупаю оборудование для ООО «Тёплый угол», ИНН 7705482130.
Открываем восемь магазинов в городе Москва, нужны стеллажи, кассы и свет. Бюджет около 36 млн ₽, запуск 1 марта.
Позвоните, пожалуйста: +7 (916) 358-20-74, v.larionov@teply-ugol.ru`,
});

/** Adds the company of a deal to the directory, unless it is there. */
function addCompany({ co, owner }: Deal, { src, norefresh, along, quiet }: UpdateOptions): void {
  // The comparison is exact, so a name that differs in one letter's case counts as a new company.
  if (!co || CO.some(({ n }) => n === co)) return;
  // The company takes over the deal's owner and the caller's `src` and `norefresh`. If the caller
  // gave `along`, it receives the new id and no message appears; otherwise `quiet` decides about
  // the message.
  const company = xCreate('company', { n: co, owner, seg: 'lead', city: 'Москва' }, { src, norefresh });
  if (along) along('company', company.id);
  else if (!quiet) toast(`Компания «${co}» добавлена в справочник`, 'info');
}

/** Opens the deal's files, where the assistant prepares the offer. */
function prepareOffer({ id }: Deal): void {
  xOpen('deal', id, { tab: 'files' });
  xdGenDoc('deal', id, 0);
}
