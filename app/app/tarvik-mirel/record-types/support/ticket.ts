/*
 * Registers support tickets as a record type, with their form, list, saved views, actions and save
 * hooks, all over the shared `TICKETS`. On creation, `prep` turns the typed text into the first
 * message of the conversation. It also brings `who` and `ai` into agreement and sets or drops the
 * deadline `till`. `now` works out the remaining time from `till`, and the list and the board card
 * show that text through `slaHTML`.
 */
import { forCustomer, SUPPORT_AI, supportTeam, TICKETS, type Ticket, TKT_PRI, TKT_ST, timeLeft } from '#data';
import { av, dateStr, html, type Markup, named, pillOf, toast } from '#kit';
import { ent, isChanged, xModDenied, xSeqAll, xUpdate } from '#records';
import { MODS } from '#shell';
import { answerBy, messagesHTML, openInInbox } from './talk.ts';

/**
 * 'Телефон' has to stay in this list, since both the field's default and `blank` use it.
 */
const CHANNELS = ['WhatsApp', 'Telegram', 'Почта', 'Чат на сайте', 'Приложение', 'Телефон', 'Кабинет клиента', 'Кабинет поставщика'];

const isClosed = ({ st }: Ticket): boolean => st === 'closed';

/** Whether the customer has had no answer yet to the last words. */
const isWaiting = (r: Ticket): boolean => r.st === 'open' && forCustomer(r).at(-1)?.[0] === 'c';

/** The time to answer in, in the colour of alarm when that is less than half an hour. */
export const slaHTML = ({ sla }: Ticket): Markup =>
  html`<span class="${/^([12]?\d мин|просрочен)/.test(sla) && 'toned err'}">${sla}</span>`;

ent<Ticket>({
  type: 'ticket',
  one: 'Обращение',
  many: 'Обращения',
  forms: ['обращение', 'обращения', 'обращений'],
  g: 'n',
  icon: 'lifebuoy',
  route: 'support',
  tab: 'list',

  rows: () => TICKETS,
  newId: () => xSeqAll('T-', TICKETS),
  tk: 'subj',
  sub: (r) => `${r.cust} · ${r.ch}`,
  lead: (r, size) => av(r.cust, size),
  // While the assistant leads a ticket, the first person of the support team stands as its owner,
  // so a human is still answerable for it.
  owner: (r) => (r.ai ? supportTeam()[0] : r.who),

  fields: [
    { k: 'subj', l: 'Тема', req: true, max: 120, w: 2 },
    { k: 'cust', l: 'Клиент', ref: 'company', vkey: 'n', req: true, ph: 'Имя или компания' },
    { k: 'ch', l: 'Канал', t: 'select', opts: CHANNELS, req: true, def: 'Телефон' },
    { k: 'pri', l: 'Приоритет', t: 'select', opts: TKT_PRI, seg: true, req: true, def: 'mid' },
    { k: 'st', l: 'Статус', t: 'select', opts: TKT_ST, req: true, def: 'open' },
    {
      k: 'who',
      l: 'Исполнитель',
      t: 'select',
      ref: 'employee',
      vkey: 'name',
      // A function, so the team is read when the options are asked for and not once at
      // registration.
      opts: () => [SUPPORT_AI, ...supportTeam()],
      req: true,
      // The assistant comes first among the options, but the default is a person.
      def: () => supportTeam()[0],
    },
    { k: 'sla', l: 'SLA', ro: true, nolog: true },
    { k: 'tags', l: 'Теги', t: 'tags', sugg: ['доставка', 'возврат', 'оплата', 'промокод', 'приложение'] },
    { k: 'text', l: 'Текст обращения', t: 'textarea', req: true, createOnly: true, w: 2, ph: 'Что случилось' },
  ],

  cols: [
    { k: 'subj', w: 280, r: (r) => named(av(r.cust, 30), r.subj, `${r.id}, ${r.cust}`) },
    'ch',
    'pri',
    'st',
    { k: 'who', w: 160 },
    { k: 'sla', r: (r) => (isClosed(r) ? html`<span class="muted">—</span>` : slaHTML(r)), sv: (r) => r.till ?? Number.POSITIVE_INFINITY },
    { k: 'tags', hide: true },
  ],
  views: [
    { id: 'open', l: 'Открытые', f: (r) => r.st === 'open' },
    { id: 'high', l: 'Срочные', icon: 'flame', f: (r) => r.pri === 'high' && !isClosed(r) },
    { id: 'ai', l: 'Ведёт AI', f: (r) => r.ai },
  ],

  // A closed ticket shows no SLA. In an open one `slaHTML` judges by how the text begins: "29 мин"
  // is toned, "30 мин" and "1 ч 5 мин" are not.
  bcard: (r) => html`<b>${r.subj}</b><small>${r.cust}, ${r.ch}</small>
    <div class="row">${pillOf(TKT_PRI, r.pri)}${!isClosed(r) && html`<small class="muted">SLA ${slaHTML(r)}</small>`}</div>`,

  status: { k: 'st' },
  acts: [
    {
      l: 'Открыть переписку',
      icon: 'msgc',
      primary: true,
      perm: 'view',
      // The conversation lives in another module, so the button needs that module to be present
      // and this user to be allowed into it.
      when: () => !!MODS.support && !xModDenied('support'),
      run: openInInbox,
    },
    { l: 'Закрыть обращение', icon: 'check2', cls: 'okfill', primary: true, when: (r) => !isClosed(r), to: 'closed' },
    { l: 'Передать AI-агенту', icon: 'bot', when: (r) => !r.ai, run: toAssistant },
  ],

  blank: { ch: 'Телефон', pri: 'mid', st: 'open', tags: [] },
  // On creation the subject stands in for an empty text, so the conversation begins with one
  // message from the customer ('c'). `text` is then deleted, because the message holds it from
  // here on.
  prep(r, mode, changes) {
    if (mode === 'create') {
      r.msgs = [['c', r.text || r.subj]];
      delete r.text;
      r.at = dateStr(0);
    }
    // The order matters. An empty `who` is filled from `ai` first, and then `ai` is worked out
    // from `who`, so the chosen person wins where the two disagree. The other way round, a new
    // ticket with `ai` set and no `who` would lose the assistant.
    r.who ||= r.ai ? SUPPORT_AI : supportTeam()[0];
    r.ai = r.who === SUPPORT_AI;
    // Nobody is late while the customer has to say something.
    if (r.st !== 'open') delete r.till;
    else if (mode === 'create' || isChanged(changes, 'st')) r.till = answerBy(r);
  },
  // A stored deadline wins. Without one, an open ticket whose last visible message is the
  // customer's gets a deadline from `answerBy`, and the rest get undefined, which the SLA column
  // sorts as infinity, behind all real deadlines.
  now(r) {
    const till = r.till ?? (isWaiting(r) ? answerBy(r) : undefined);
    return { till, sla: timeLeft(till) };
  },
  said: ['msgs'],

  // Customers open this panel, too.
  overview: (r) => html`<div class="chat">${messagesHTML(r, forCustomer(r).slice(-3), 'Mirel')}</div>`,

  began: 'at',
  file: 'обращения',
});

function toAssistant({ id }: Ticket): void {
  // Just `who` is written, since `prep` is where `ai` gets derived from it.
  xUpdate('ticket', id, { who: SUPPORT_AI });
  toast('Агент поддержки ответит в течение минуты', 'info');
}
