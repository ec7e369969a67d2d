import { LEAVE_REQ, LEAVES, type Leave, LV, type Person } from '#data';
import { count, fmtSpan, html, type Markup, MONTHS_N, monthDay, parseRu, spokenDay, today0 } from '#kit';
import { daysFor } from '#record-types/staff/vacation-balance.ts';
import { can, xRows } from '#records';
import { list } from '../parts.ts';
import type { Topic } from '../topics.ts';
import { finder, formsOf } from '../words.ts';
import { colleaguesIn } from './colleagues.ts';

interface Absence {
  who: string;
  from: Date;
  to: Date;
  kind: string;
}

/** Why somebody is away, as everybody may hear it: who is ill is told to nobody. */
const whyOf = (type: Leave['type']): string => (type === 'sick' ? 'Отсутствие' : LV[type][0]);

/** Who is away in the month of that day: as in the calendar of absences, whose bars end with the month. */
function away(day: Date): Absence[] {
  const all = LEAVES(day).map(([who, from, to, type]) => {
    const [first, last] = [monthDay(day, 0, from), monthDay(day, 0, to)];
    const whole = LEAVE_REQ.filter((r) => r.st === 'ok' && r.who === who && r.type === type)
      .map((r) => ({ from: parseRu(r.from)!, to: parseRu(r.to)! }))
      .find((r) => r.from <= last && r.to >= first);
    return { who, kind: whyOf(type), from: first, to: last, ...whole };
  });
  return can('leave', 'view') ? all.sort((a, b) => a.from.getTime() - b.from.getTime()) : [];
}

export const awayNow = (): Absence[] => away(today0()).filter(({ from, to }) => from <= today0() && today0() <= to);

export const onLeave = (number: number): string =>
  number ? `Сегодня не на работе ${count(number, 'человек', 'человека', 'человек')}` : 'Сегодня все на месте';

const isLater = finder('уход уйд будет будут скоро следующ ближайш план');

/** The month that a question names, this year or next. */
function monthIn(question: string): Date | undefined {
  const month = MONTHS_N.findIndex((name) => formsOf(name)(question));
  const today = today0();
  return month < 0 ? undefined : monthDay(today, (month - today.getMonth() + 12) % 12);
}

/** When somebody is away this month or has asked to be, and the days of vacation that are left. */
function ofOne({ name }: Person): Markup {
  const asked = xRows('leave')
    .filter(({ who, st }) => who === name && st === 'pend')
    .map(({ from, to, type }) => `${whyOf(type)} на согласовании, ${fmtSpan(from, to)}`);
  const known = away(today0())
    .filter(({ who }) => who === name)
    .map(({ from, to, kind }) => `${kind}, ${fmtSpan(from, to)}`);
  return html`<p>${name}, осталось ${count(daysFor(name) ?? 0, 'день', 'дня', 'дней')} отпуска.</p>${list([...known, ...asked])}`;
}

function absences(question: string): Markup {
  const all = colleaguesIn(question);
  if (all.length) return html`${all.map(ofOne)}`;
  const month = monthIn(question);
  if (month || isLater(question)) {
    const coming = away(month ?? today0()).filter(({ from }) => month || from > today0());
    return coming.length
      ? html`<p>Кого не будет:</p>${list(coming.map(({ who, from, to, kind }) => html`<b>${who}</b>: ${kind.toLowerCase()}, ${fmtSpan(from, to)}`))}`
      : html`<p>Все будут на месте.</p>`;
  }
  const now = awayNow();
  return html`<p>${onLeave(now.length)}${now.length ? ':' : '.'}</p>
    ${now.length > 0 && list(now.map(({ who, kind, to }) => html`<b>${who}</b>: ${kind.toLowerCase()} до ${spokenDay(to)}`))}`;
}

export const aboutAbsences: Topic = {
  words: 'отпуск отсутств больничн болеет заболел командировк вернет вернут работе.',
  module: 'hr',
  ofOne: true,
  answer: (question) =>
    /работе/i.test(question) && !/на работе/i.test(question)
      ? undefined
      : { html: absences(question), acts: [['Отпуска', 'go:hr.leave']] },
};
