import { LEAVE_REQ, LEAVES, type Leave, LV, ME, PEOPLE } from '#data';
import {
  addDays,
  count,
  fmtSpan,
  html,
  type Markup,
  MONTHS_N,
  monthDay,
  parseRu,
  plural,
  spokenDay,
  today0,
  typedDay,
} from '#kit';
import { can, xRows } from '#records';
import { forPeople } from '../../context/visible.ts';
import { list } from '../../wording/parts.ts';
import { finder, formsOf } from '../../wording/words.ts';
import { dayIn } from '../times.ts';
import type { Topic } from '../topics.ts';
import { colleaguesIn, isAboutMe, namesIn } from './colleagues.ts';

interface Absence {
  who: string;
  from: Date;
  to: Date;
  kind: string;
}

/** Why somebody is away, as everybody may hear it: who is ill is told to nobody. */
const whyOf = (type: Leave['type']): string => (type === 'sick' ? 'Отсутствие' : LV[type][0]);

/** Who is away on some of these days: as in the calendar of absences, whose bars end with the month. */
function away(first: Date, last: Date): Absence[] {
  const months = new Map([first, last].map((day) => [day.getMonth(), day]));
  const all = [...months.values()].flatMap((day) =>
    LEAVES(day).map(([who, start, end, type]) => {
      const [from, to] = [monthDay(day, 0, start), monthDay(day, 0, end)];
      const whole = LEAVE_REQ.filter((r) => r.st === 'ok' && r.who === who && r.type === type)
        .map((r) => ({ from: parseRu(r.from)!, to: parseRu(r.to)! }))
        .find((r) => r.from <= to && r.to >= from);
      return { who, kind: whyOf(type), from, to, ...whole };
    }),
  );
  const meant = can('leave', 'view') ? all.filter(({ from, to }) => from <= last && first <= to) : [];
  const different = new Map(meant.map((one) => [`${one.who} ${+one.from}`, one]));
  return [...different.values()].sort((a, b) => +a.from - +b.from);
}

export const awayNow = (): Absence[] => away(today0(), today0());

export const onLeave = (number: number): string =>
  number ? `Сегодня не на работе ${count(number, 'человек', 'человека', 'человек')}` : 'Сегодня все на месте';

const isLater = finder('уход уйд будет будут скоро следующ ближайш план');

/** The month that a question names, this year or next. */
function monthIn(question: string): Date | undefined {
  const month = MONTHS_N.findIndex((name) => formsOf(name)(question));
  const today = today0();
  return month < 0 ? undefined : monthDay(today, (month - today.getMonth() + 12) % 12);
}

/** The first and the last of the days that a question is about. */
function daysIn(question: string): readonly [Date, Date] {
  const today = today0();
  // Of "с 5 по 10 января" the whole month is told.
  const [date = '', ...others] = question.match(/\d+(?:\.\d+| [а-яё]+)/gi) ?? [];
  const single = others.length ? null : typedDay(date);
  if (single) return [single, single];
  const isNext = /следующ/i.test(question);
  const month = monthIn(question) ?? (/месяц/i.test(question) ? monthDay(today, isNext ? 1 : 0) : undefined);
  if (month) return [month, monthDay(month, 1, 0)];
  const sunday = addDays(today, (7 - today.getDay()) % 7);
  if (/недел/i.test(question)) return isNext ? [addDays(sunday, 1), addDays(sunday, 7)] : [today, sunday];
  const day = dayIn(question);
  if (day) return [day, day];
  return isLater(question) ? [addDays(today, 1), addDays(today, 30)] : [today, today];
}

const isRest = finder('остал');

/** "Кто из моих коллег" asks about others. */
const isWho = finder('кто кого');

/** The kinds of absence that people ask about by name, as their question has them. */
const KINDS = [
  ['отпуск', 'в отпуске'],
  ['командировк', 'в командировке'],
] as const;

/** When somebody is away this month or has asked to be, and the days of vacation that are left. */
function ofOne(name: string): Markup {
  const asked = xRows('leave')
    .filter(({ who, st }) => who === name && st === 'pend')
    .map(({ from, to, type }) => `${whyOf(type)} на согласовании, ${fmtSpan(from, to)}`);
  const known = away(monthDay(today0(), 0), monthDay(today0(), 1, 0))
    .filter(({ who }) => who === name)
    .map(({ from, to, kind }) => `${kind}, ${fmtSpan(from, to)}`);
  const days = PEOPLE.find((one) => one.name === name)?.vac ?? 0;
  const left = `${plural(days, 'остался', 'осталось', 'осталось')} ${count(days, 'день', 'дня', 'дней')} отпуска`;
  return html`<p>${forPeople(`${name}, ${left}.`)}</p>
    ${known.length + asked.length > 0 && list([...known, ...asked].map(forPeople))}`;
}

function absences(question: string): Markup {
  const named = isWho(question) ? colleaguesIn(question).map(({ name }) => name) : namesIn(question);
  if (named.length || isRest(question)) return html`${(named.length ? named : [ME.name]).map(ofOne)}`;
  const [first, last] = daysIn(question);
  const [asked, place = 'не на работе'] = KINDS.find(([kind]) => question.toLowerCase().includes(kind)) ?? [];
  const gone = away(first, last).filter(({ kind }) => !asked || kind.toLowerCase().startsWith(asked));
  const when = [first, last].every((day) => +day === +today0()) ? 'Сегодня' : fmtSpan(first, last);
  if (!gone.length) return html`<p>${when} ${asked ? `${place} никого нет` : 'все на месте'}.</p>`;
  return html`<p>${when} ${place} ${count(gone.length, 'человек', 'человека', 'человек')}:</p>
    ${list(gone.map(({ who, kind, from, to }) => forPeople(html`<b>${who}</b>: ${kind.toLowerCase()} ${from > today0() ? fmtSpan(from, to) : `до ${spokenDay(to)}`}`)))}`;
}

export const aboutAbsences: Topic[] = [
  {
    words: 'отпуск отгул',
    unless: 'кто кого',
    module: 'portal',
    // Their own days everybody may know, whatever they may see of others.
    answer: (question) =>
      (isAboutMe(question) || isRest(question)) && !colleaguesIn(question).length
        ? { html: ofOne(ME.name), acts: [['Зарплата и отпуск', 'go:portal.pay']] }
        : undefined,
  },
  {
    words: String.raw`отпуск отсутств больничн болеет заболел командировк вернется вернутся на\sработе. на\sместе.`,
    unless: 'расход потрат',
    module: 'hr',
    ofOne: true,
    answer: (question) => ({ html: absences(question), acts: [['Отпуска', 'go:hr.leave']] }),
  },
];
