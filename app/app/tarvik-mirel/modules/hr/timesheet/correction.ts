/*
 * Lets a day of the timesheet be corrected, from a menu of codes or by a key. Both ways end in
 * `correct`, which checks the right again, stores the code, writes the audit entry and offers to
 * undo it. Corrections lie over the codes that `readCodes` works out and never change their
 * sources.
 */
import { A, menuHTML, openPop } from '#kit';
import { guardChange, undoToast, xAudit, xGet } from '#records';
import { refresh } from '#shell';
import { CODES, codeBadge, corrections, type DayCode, dayKey, readCodes, TS_CODES } from './day-codes.ts';

/** Opens the codes for a day of somebody. */
A.tsCell = (cell) => {
  const { p, d } = cell.dataset;
  const person = xGet('employee', p);
  if (!person || !guardChange('hr')) return;
  const now = readCodes()(person, Number(d));
  const choice = (code: DayCode) => ({
    node: codeBadge(code),
    label: TS_CODES[code][0],
    check: code === now,
    a: 'tsSet',
    data: { p, d, v: code },
  });
  openPop(cell, menuHTML([{ head: `${person.name}, ${d} число` }, ...CODES.map(choice)]), { w: 230 });
};

/**
 * `undefined` takes a correction away, and the day shows again what absences or turnstiles say.
 */
function set(key: string, code: DayCode | undefined): void {
  corrections.set({ ...corrections.get(), [key]: code });
  refresh();
}

function correct({ p, d }: DOMStringMap, code: DayCode): void {
  const person = xGet('employee', p);
  if (!person || !guardChange('hr')) return;
  const key = dayKey(person.id, Number(d));
  // Read before `set` overwrites it, since undo needs the old value. It is `undefined` if the day
  // had no correction.
  const before = corrections.get()[key];
  const [label] = TS_CODES[code];
  set(key, code);
  xAudit('Исправил табель', `${person.name}, ${d} число: ${label}`);
  undoToast(`Отметка изменена: ${label}`, () => set(key, before));
}

A.tsSet = ({ dataset }) => correct(dataset, dataset.v as DayCode);

/** On a day, the first letter of a code enters it. */
document.addEventListener('keydown', ({ target, key, repeat, ctrlKey, altKey, metaKey }) => {
  const { dataset } = target as HTMLElement;
  // Only the first letter of each code is compared, so "н" enters "НН" and "р" enters "РВ". Names
  // of keys such as "Enter" are longer than a letter and match nothing.
  const code = dataset.a === 'tsCell' && CODES.find(([letter]) => letter === key.toUpperCase());
  // With a modifier held, the key belongs to a shortcut; a key held down would enter the code
  // repeatedly.
  if (code && !repeat && !ctrlKey && !altKey && !metaKey) correct(dataset, code);
});
