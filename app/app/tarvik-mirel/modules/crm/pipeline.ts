/*
 * Draws the board of deals by stage, the figures above it and the tools to search and to pick an
 * owner. The search and the owner live in the shared variable board: handlers change it and call
 * refresh, and dealsVis reads it whenever cards are needed. Drawing takes two steps: pipeline
 * returns the figures, the toolbar and the board's frame, then drawCards fills in the cards once
 * the frame is on the page.
 */
import { type Deal, isOpenDeal, STAGES } from '#data';
import {
  A,
  av,
  chips,
  count,
  eachUser,
  findHTML,
  firstName,
  fmx,
  html,
  ic,
  KB_DROP,
  type KeyFigure,
  kcard,
  kpi,
  type Markup,
  money,
  monthName,
  soundsLike,
  sum,
} from '#kit';
import { dealCard } from '#record-types/crm/deal-card.ts';
import { isThisMonth } from '#record-types/today.ts';
import { can, drawRuns, longBoard, xNew, xRows, xSetStatus, xShown } from '#records';
import { refresh } from '#shell';

/** What is searched for on the board, and whose deals it shows: a name, or "all". */
let board: { q: string; owner: string };
// The variable has no value until this callback has run, so nothing may read it earlier.
eachUser(() => {
  board = { q: '', owner: 'all' };
});

/** The board of open deals, with the figures that it adds up to. */
export const pipeline = (): Markup =>
  html`<div class="kpis">${dealFigures().map(kpi)}</div>${toolbar()}<div class="fill" data-xv="deal">${crmBoard().frame}</div>`;

/** Draws the cards in sight, once the board is on the page. */
export const drawCards = (view: HTMLElement): void => drawRuns(view, crmBoard());

const amount = (deals: readonly Deal[]): string => money(sum(deals.map(({ amt }) => amt)));
const number = (deals: readonly Deal[]): string => count(deals.length, 'сделка', 'сделки', 'сделок');

/** What the board adds up to. */
export function dealFigures(): KeyFigure[] {
  // Taken from xShown and not from dealsVis, so the board's search and owner do not change these
  // figures.
  const deals = xShown('deal');
  const open = deals.filter(isOpenDeal);
  // A won deal counts by the date in since, so last month's wins drop out when a new month begins.
  const won = deals.filter(({ stage, since }) => stage === 'won' && isThisMonth(since));
  // Each open deal counts by its probability: 2 000 000 at 40 percent adds 800 000.
  const forecast = money(sum(open.map(({ amt, prob }) => (amt * prob) / 100)));
  return [
    { label: 'В воронке', value: amount(open), dl: number(open), icon: 'filter' },
    { label: 'Взвешенный прогноз', value: forecast, d: 9.4, dl: `к ${monthName(-1, 'dative')}`, icon: 'target' },
    { label: `Выиграно в ${monthName(0, 'prepositional')}`, value: amount(won), dl: number(won), icon: 'award' },
    { label: 'Конверсия лид → сделка', value: '18%', d: 2.1, unit: 'п.п.', dl: 'за квартал', icon: 'percent' },
    { label: 'Средний цикл сделки', value: '34 дня', d: -6, good: false, dl: 'быстрее на 2 дня', icon: 'timer' },
  ];
}

/**
 * Has to run before the board is built, as it does in pipeline: it may set the owner back to
 * "all", and dealsVis would otherwise still filter by someone who has no deals.
 */
function toolbar(): Markup {
  // Taken from all deals, so the chips do not vanish while a search narrows the board; the Set
  // leaves one chip per owner.
  const owners = [...new Set(xRows('deal').map(({ owner }) => owner))];
  // Who has given away the last deal has no chip any more.
  if (!owners.includes(board.owner)) board.owner = 'all';
  const people = owners.map((name) => [name, html`${av(name, 18)}${firstName(name)}`] as const);
  return html`<div class="toolbar">
    ${findHTML(board.q, 'Сделка, компания или номер', { in: 'crmSearch' }, 'Поиск сделок', board.q ? dealsVis().length : undefined)}
    ${chips([['all', 'Все менеджеры'], ...people], board.owner, 'crmOwner')}
    <span class="row muted">${ic('grip')}Перетаскивайте карточки между этапами</span>
  </div>`;
}

/** The deals that the board shows. */
function dealsVis(): Deal[] {
  // Name, company and number are searched as one lower-case string, and spaces around the query
  // are dropped. Won deals stay on the board; only the lost ones are left out below.
  const isIn = soundsLike(board.q.trim().toLowerCase());
  const isFound = ({ name, co, id }: Deal) => isIn(`${name} ${co} ${id}`.toLowerCase());
  const isOwners = ({ owner }: Deal) => board.owner === 'all' || owner === board.owner;
  return xShown('deal').filter((deal) => deal.stage !== 'lost' && isOwners(deal) && isFound(deal));
}

const head = (_: string, label: string, deals: readonly Deal[]): Markup =>
  html`<b>${label}</b><span class="cnt">${fmx(deals.length)}</span><span class="num muted">${amount(deals)}</span>`;

const card = (deal: Deal): Markup => kcard(deal.id, { a: 'openDeal', x: 'deal' }, dealCard(deal));

/**
 * Built anew for the frame and again for the cards, both times from the current state of board.
 * Who may not create deals gets an empty add, not a handler's name.
 */
const crmBoard = () =>
  longBoard('deals', STAGES, dealsVis(), card, {
    key: 'stage',
    colHead: head,
    add: can('deal', 'create') ? 'newDealIn' : '',
  });

KB_DROP.deals = (id, stage) => xSetStatus('deal', id, stage, { byHand: true });

// The new deal starts in the stage of the column it was added from.
A.newDealIn = ({ dataset: { col } }) => xNew('deal', { stage: col as Deal['stage'] });

// Kept just as typed, since the field is drawn again from it; dealsVis does the trimming.
A.crmSearch = ({ value }: HTMLInputElement) => {
  board.q = value;
  refresh();
};

A.crmOwner = ({ dataset: { v = 'all' } }) => {
  board.owner = v;
  refresh();
};
