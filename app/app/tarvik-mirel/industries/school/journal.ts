/*
 * Shows and edits the marks of one school group, the one named in S.sjG. Each student is a row and
 * each lesson date a column, and the position of a date is also the index of its mark. Clicks and
 * keys on a cell both end in setMark, which checks the right to edit, stores the mark by sjMark
 * and draws the page again. Averages, attendance and the note on students at risk are computed
 * anew from the marks at each drawing.
 */
import { SJ_GROUPS } from '#data';
import {
  A,
  av,
  btn,
  data,
  dayMonth,
  fmtD,
  html,
  type Markup,
  named,
  note,
  panel,
  plural,
  S,
  sameDay,
  seg,
  tableHTML,
  toast,
  today0,
} from '#kit';
import { can, guard, saveFile, toCSV } from '#records';
import { refresh } from '#shell';
import { attendance, isAway, isLow, MARKS, type Mark, sjAvg, sjDates, sjMark, sjMarks } from './marks.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** The group whose journal is shown. */
    sjG: string;
  }
}
S.sjG = SJ_GROUPS[0].n;

/** "Английский B1" of "Английский B1, вечерняя группа" */
const shortName = (group: string): string => group.split(',')[0];

const LOOKS: Partial<Record<Mark, string>> = { 5: 'ok', 4: 'info', 3: 'warn', 2: 'err', н: 'away' };

/**
 * Has the shape of an entry of the map from sjMarks, so spreading that map gives the lines of the
 * table.
 */
type Line = [who: string, cells: readonly Mark[]];

function cell([who, cells]: Line, date: Date, i: number): Markup {
  const mark = cells[i];
  const about = `${who}, ${fmtD(date)}: ${mark || 'нет отметки'}`;
  const look = html`class="grade ${LOOKS[mark]}"`;
  return can('lesson', 'edit')
    ? html`<button type="button" ${look} aria-label="${about}"${data({ a: 'sjCell', who, i })}>${mark || '·'}</button>`
    : html`<span ${look}>${mark || '·'}</span>`;
}

/** A figure, in red when it tells of a student at risk. */
const figure = (text: string, isBad: boolean): Markup => html`<span class="${isBad && 'toned err'}">${text}</span>`;

/**
 * Either a low average or too many absences puts a student here, and one with both is named once.
 * Without any such student the result is false, and no note is drawn.
 */
function atRisk(lines: readonly Line[]): Markup | false {
  const names = lines.filter(([, cells]) => isLow(cells) || isAway(cells)).map(([who]) => who);
  const n = names.length;
  return (
    n > 0 &&
    note(
      'spark',
      html`<b>Mirel:</b> в зоне риска ${n} ${plural(n, 'ученик', 'ученика', 'учеников')}: ${names.join(', ')} — низкий средний балл или пропуски. Предлагаю дополнительное занятие и сообщение родителям.`,
      'acc',
    )
  );
}

/** The marks of one group at a time. */
export function schoolJournal(): Markup {
  const mayMark = can('lesson', 'edit');
  const dates = sjDates();
  const lines = [...sjMarks(S.sjG)];
  const day = (date: Date, i: number) => ({
    l: html`<span class="${sameDay(date, today0()) && 'toned acc'}">${dayMonth(date)}</span>`,
    num: true,
    r: (line: Line) => cell(line, date, i),
  });
  const table = tableHTML<Line>(
    [
      { l: 'Ученик', r: ([who]) => named(av(who, 26), who) },
      ...dates.map(day),
      { l: 'Средний', num: true, r: ([, cells]) => html`<b>${figure(sjAvg(cells), isLow(cells))}</b>` },
      { l: 'Посещаемость', num: true, r: ([, cells]) => figure(`${attendance(cells)}%`, isAway(cells)) },
    ],
    lines,
    { cls: 'pinned journal', sheet: true },
  );
  return html`
    <div class="row">
      ${seg(
        SJ_GROUPS.map(({ n }) => [n, shortName(n)]),
        S.sjG,
        'sjGroup',
        undefined,
        'Группа',
      )}
      <span class="grow"></span>
      <div class="row">
        ${btn('Выгрузить в Excel', { icon: 'download', cls: 'sm', a: 'sjCsv' })}
        ${mayMark && btn('Отправить родителям', { icon: 'send', cls: 'sm pri', a: 'sjSend' })}
      </div>
    </div>
    ${atRisk(lines)}
    ${panel(S.sjG, table, { flush: true, sub: mayMark && 'Нажмите на клетку: 5 → 4 → 3 → 2 → н (отсутствовал) → пусто' })}`;
}

A.sjGroup = ({ dataset: { v = '' } }) => {
  S.sjG = v;
  refresh();
};

/**
 * The change is given as a function of the present mark, so a click can step on from it while a
 * key ignores it. An unknown student or lesson gives undefined and ends here. An empty mark is a
 * valid one, which is why the test is not for a falsy value.
 */
function setMark({ who = '', i }: DOMStringMap, next: (now: Mark) => Mark): void {
  const lesson = Number(i);
  const now = sjMarks(S.sjG).get(who)?.[lesson];
  if (now === undefined || !guard('lesson', 'edit')) return;
  sjMark(S.sjG, who, lesson, next(now));
  refresh();
}

// Steps to the next mark and from the last back to the first: in a list of six, index 5 gives 6 %
// 6 = 0.
A.sjCell = ({ dataset }) => setMark(dataset, (now) => MARKS[(MARKS.indexOf(now) + 1) % MARKS.length]);

/** In a cell, a mark can be typed, and deleted. */
document.addEventListener('keydown', ({ target, key, ctrlKey, altKey, metaKey }) => {
  // Listening on the whole document covers cells that are drawn later. Those of users who can't
  // edit are plain spans without data-a, so they are passed over, and shortcuts with Ctrl, Alt or
  // Meta keep their meaning.
  const { dataset } = target as HTMLElement;
  if (dataset.a !== 'sjCell' || ctrlKey || altKey || metaKey) return;
  // An empty string clears the cell, while undefined means that the key is no mark and nothing
  // happens. Capitals count too, since the key is lowered first.
  const mark = key === 'Delete' || key === 'Backspace' ? '' : MARKS.find((one) => one && one === key.toLowerCase());
  if (mark !== undefined) setMark(dataset, () => mark);
});

// The marks are spread into columns of their own, in the order of the dates in the head. Spaces in
// the group's short name become underscores in the file name.
A.sjCsv = () => {
  const head = ['Ученик', ...sjDates().map((date) => fmtD(date)), 'Средний'];
  const rows = [...sjMarks(S.sjG)].map(([who, cells]) => [who, ...cells, sjAvg(cells)]);
  return saveFile(`Журнал_${shortName(S.sjG).replace(/\s+/g, '_')}.csv`, toCSV(head, rows));
};

A.sjSend = () => {
  const n = sjMarks(S.sjG).size;
  if (!guard('lesson', 'edit')) return;
  toast(
    `Оценки и пропуски отправлены ${n} ${plural(n, 'родителю', 'родителям', 'родителям')} в WhatsApp и в приложение`,
  );
};
