/*
 * Draws this month's timesheet: a legend with the closing control, and below it a line of codes
 * for each person with totals. `table` gets each code from `readCodes`, turns it into a cell
 * through `mark` and into hours through `TS_CODES`. The cells carry the person and day that the
 * actions in `correction.ts` read, which is why that module is imported though no name is taken
 * from it.
 */
import type { Person } from '#data';
import { data, empty, html, type Markup, MONTHS_G, monthName, panel, sum, today0 } from '#kit';
import { mayChange } from '#records';
import { type MonthLine, monthDays, monthTable } from '../month-table.ts';
import './correction.ts';
import { CODES, codeBadge, type DayCode, readCodes, TS_CODES } from './day-codes.ts';
import { monthClose } from './month-close.ts';
import { tsPeople } from './people.ts';

/** A day of somebody. For those who may correct it, it opens the codes to choose from. */
function mark({ id, name }: Person, day: number, code: DayCode): Markup {
  const [label, tone] = TS_CODES[code];
  const about = `${name}, ${day} ${MONTHS_G[today0().getMonth()]}: ${label}`;
  // The code alone says little, so the title spells out person, date and meaning. `p` and `d` in
  // the data are what `A.tsCell` and the key handler look up; without the right to change, the
  // mark is plain text and carries neither.
  return mayChange('hr')
    ? html`<button type="button" class="daycode ${tone}" title="${about}" aria-label="${about}, ${code}"${data({ a: 'tsCell', p: id, d: day })}>${code}</button>`
    : html`<span class="daycode ${tone}" title="${about}">${code}</span>`;
}

function table(people: readonly Person[]): Markup {
  // One reader serves the whole table, so the absences are grouped once and not for every cell.
  const tsCode = readCodes();
  const line = (person: Person): MonthLine => {
    // A day to come has no code unless it was corrected; its cell then stays empty and it counts 0
    // hours.
    const codes = monthDays().map((day) => tsCode(person, day));
    // The first total counts the days with hours, the second adds them up. Codes Я, К and О give
    // 8, 8 and 0: two days, 16 hours.
    const hours = codes.map((code) => (code ? TS_CODES[code][2] : 0));
    return {
      who: person.name,
      sub: person.role,
      days: codes.map((code, i) => code && mark(person, i + 1, code)),
      totals: [hours.filter(Boolean).length, sum(hours)],
    };
  };
  return monthTable('timesheet', people.map(line), ['Дней', 'Часов']);
}

/** Who worked on which days of this month. */
export function timesheet(): Markup {
  const people = tsPeople();
  return html`<div class="row">
      <div class="legend grow">${CODES.map((code) => html`<span>${codeBadge(code)}${TS_CODES[code][0]}</span>`)}</div>
      ${monthClose()}
    </div>
    ${panel(
      `Табель учёта рабочего времени, ${monthName()} ${today0().getFullYear()}`,
      people.length ? table(people) : empty('users', 'Сотрудников нет'),
      {
        flush: true,
        sub: 'Отметки приходят из СКУД и приложения. Нажмите на день, чтобы исправить отметку. Отпуска и больничные подставляются из заявлений',
      },
    )}`;
}
