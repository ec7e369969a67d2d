import { LEAVES, type Leave, type Person, requested } from '#data';
import { groupBy, hashStr, html, isoDay, type Markup, monthDay, type Tone, today0 } from '#kit';
import { demoValue } from '#records';

export type DayCode = 'Я' | 'В' | 'О' | 'Б' | 'К' | 'НН' | 'РВ';

/** What a day can be for somebody, and the hours that it counts. */
export const TS_CODES: Record<DayCode, readonly [label: string, tone: Tone, hours: number]> = {
  Я: ['Явка', 'ok', 8],
  В: ['Выходной', 'mute', 0],
  О: ['Отпуск', 'info', 0],
  Б: ['Больничный', 'warn', 0],
  К: ['Командировка', 'acc', 8],
  НН: ['Неявка', 'err', 0],
  РВ: ['Работа в выходной', 'acc', 8],
};

export const CODES = Object.keys(TS_CODES) as DayCode[];

const ABSENT: Record<Leave['type'], DayCode> = { vac: 'О', sick: 'Б', trip: 'К' };

export const codeBadge = (code: DayCode): Markup => html`<span class="daycode ${TS_CODES[code][1]}">${code}</span>`;

/** What people have corrected, by person and day: "u4|2026-10-12". */
export const corrections = demoValue<Record<string, DayCode | undefined>>('timesheet', {});

/** The key of a correction for a day of this month. */
export const dayKey = (person: string, day: number): string => `${person}|${isoDay(monthDay(today0(), 0, day))}`;

/** What the turnstiles have noted on a day on which nothing else was known of somebody. */
function noted(name: string, date: Date): DayCode {
  const day = date.getDate();
  if (date.getDay() % 6 === 0) return hashStr(name + day) % 23 ? 'В' : 'РВ';
  const rare: (DayCode | false)[] = ['Б', 'К', day > 3 && 'НН'];
  return rare[hashStr(`${name}:${day}`) % 60] || 'Я';
}

/** Reads the timesheet of this month: the result tells a person's code on a day, and none for a day to come. */
export function readCodes(): (person: Person, day: number) => DayCode | undefined {
  const today = today0();
  const corrected = corrections.get();
  const away = groupBy([...requested(today, ['pend', 'ok']), ...LEAVES(today)], ([who]) => who);
  return ({ id, name }, day) => {
    const code = corrected[dayKey(id, day)];
    if (code || day > today.getDate()) return code;
    const absence = away.get(name)?.find(([, from, to]) => from <= day && day <= to);
    return absence ? ABSENT[absence[3]] : noted(name, monthDay(today, 0, day));
  };
}
