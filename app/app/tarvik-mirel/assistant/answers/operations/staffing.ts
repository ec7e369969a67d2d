/*
 * Answers questions about outstaffed workers and the clients who need them. Three answers read the
 * workers and shifts: who is free, what is still owed and who is at work now. The function wanted
 * covers the demand instead, and two topics use it, one triggered by words for workers and jobs
 * and one by words for clients. It can narrow the orders to one position, while the other three
 * answers ignore the question's text.
 */
import { OS_POS, type StaffOrder } from '#data';
import { count, fmx, html, inFull, sum } from '#kit';
import { isSearching } from '#modules/outstaff/overview.ts';
import { isHere } from '#record-types/outstaffing/shift.ts';
import { isCurrent } from '#record-types/today.ts';
import { xRows } from '#records';
import { forPeople } from '../../context/visible.ts';
import { list, recordLink, until } from '../../wording/parts.ts';
import { formsOf, wordsOf } from '../../wording/words.ts';
import { OF_BUSINESS } from '../business.ts';
import type { Topic } from '../topics.ts';

/**
 * An order for 10 people with 7 found gives 3. The result drops below zero if filled exceeds qty;
 * wanted adds it up only for orders that isSearching accepts.
 */
const missing = ({ qty, filled }: StaffOrder): number => qty - filled;

/** Which clients look for how many people, of one kind or of all. */
const wanted: Topic['answer'] = (question) => {
  // A position is recognised by the first word of its name, and the first match in OS_POS wins, so
  // names that share a first word can't be told apart here.
  const pos = OS_POS.find((name) => formsOf(wordsOf(name)[0])(question));
  // Without a recognised position the orders of all positions stay in.
  const orders = xRows('osorder').filter((order) => isSearching(order) && (!pos || order.pos === pos));
  return {
    html: orders.length
      ? html`<p>Клиентам не хватает <b>${fmx(sum(orders.map(missing)))} чел.</b>${pos && ` на место «${pos}»`}:</p>
          ${list(orders.map((order) => html`${recordLink('osorder', order.id, order.cl)}: ${order.pos}, нашли ${order.filled} из ${order.qty}, работа с ${until(order.from)}`))}`
      : html`<p>Все заявки клиентов${pos && ` на место «${pos}»`} укомплектованы.</p>`,
    acts: [['Заявки клиентов', 'go:outstaff.orders']],
  };
};

export const aboutStaffing: Topic[] = [
  {
    words: 'исполнител аутстафф',
    also: 'свобод сколько',
    unless: 'клиент хвата нужн должны долж выплат заплат час табел опозда вышел вышли',
    module: 'outstaff',
    answer() {
      const all = xRows('osworker');
      // The free workers are both counted and listed, while `all` gives the total they are
      // compared with: 4 free among 30 reads as 4 of 30.
      const free = all.filter(({ st }) => st === 'free');
      return {
        html: html`<p>Свободных исполнителей: <b>${free.length} из ${all.length}</b>.</p>
          ${list(free.map(({ id, n, pos, city }) => html`${forPeople(recordLink('osworker', id, n))}: ${pos}, ${city}`))}`,
        acts: [['Открыть исполнителей', 'go:outstaff.workers']],
      };
    },
  },
  {
    words: 'исполнител',
    also: 'должны выплат заплат',
    module: 'outstaff',
    answer() {
      // Workers with nothing due are left out, so that an empty result can stand for "everything
      // is paid". Only the total is shown, without names.
      const earning = xRows('osworker').filter(({ earn }) => earn > 0);
      return {
        html: html`<p>${
          earning.length
            ? html`Исполнителям начислено и не выплачено <b>${inFull(sum(earning.map(({ earn }) => earn)))}</b>.`
            : 'Исполнителям всё выплачено.'
        }</p>`,
        acts: [['Открыть расчёты', 'go:outstaff.billing']],
      };
    },
  },
  {
    words: String.raw`на\sобъектах`,
    unless: 'гост охран',
    module: 'outstaff',
    answer() {
      // A shift has to be current and the worker present; either test alone would let in people
      // who aren't at work now.
      const here = xRows('osshift').filter((r) => isCurrent(r) && isHere(r));
      // Latecomers are part of `here`, not an addition to it: 12 present with 2 late reads as 12
      // people and 2 late arrivals.
      const late = here.filter(({ st }) => st === 'late').length;
      return {
        html: html`<p>${here.length ? html`У клиентов сейчас работают <b>${fmx(here.length)} чел.</b>${late > 0 && html`, ${count(late, 'опоздание', 'опоздания', 'опозданий')}`}:` : 'У клиентов сейчас никто не работает.'}</p>
          ${list(here.map(({ who, cl, chin }) => html`${forPeople(who)}: ${cl}, с ${chin}`))}`,
        acts: [['Открыть выходы', 'go:outstaff.shifts']],
      };
    },
  },
  {
    words: 'исполнител аутстафф грузчик комплектовщик уборщик промоутер кассир бариста повар',
    unless: `зарплат табел час. часов. опозда вышел вышли ${OF_BUSINESS}`,
    module: 'outstaff',
    answer: wanted,
  },
  { words: 'клиент заказчик', also: 'люди. людей. персонал', module: 'outstaff', answer: wanted },
];
