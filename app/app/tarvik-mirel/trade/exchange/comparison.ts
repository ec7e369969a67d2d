/*
 * Shows how the functions of 1С:УТ map onto this system, with totals, a search, a status filter
 * and a CSV export. The search text and the filter live in the shared state `S`: the actions write
 * them there and call `refresh`, and `comparison` reads them to pick the rows, which it groups
 * into one panel per section. The totals and the export take the whole of `UT`, whatever is
 * filtered.
 */
import { type TradeFunction, UT, UT_ST } from '#data';
import {
  A,
  btn,
  chips,
  eachUser,
  empty,
  findHTML,
  groupBy,
  html,
  inStatus,
  kpi,
  labelOf,
  type Markup,
  panel,
  pillOf,
  S,
  tableHTML,
} from '#kit';
import { openLink, saveFile, toCSV } from '#records';
import { isInUse, MODS, refresh } from '#shell';

declare module '#kit/state/state.ts' {
  interface State {
    /** The status of the functions that the comparison shows, none for all, and what is looked for among them. */
    utF: string;
    utQ: string;
  }
}
// Both start empty, the value that lets every function through.
eachUser(() => Object.assign(S, { utF: '', utQ: '' }));

/** Leads to where a function is. What no business has taken yet is told of in the catalog. */
function open({ to, n }: TradeFunction): Markup | false | undefined {
  // A place is written as module and tab: "onec.ut" gives `onec` and `ut`. Without a dot `tab` is
  // undefined.
  const [id, tab] = to.split('.');
  if (!isInUse(id)) return btn('Подробнее', { cls: 'sm', a: 'catInfo', data: { id }, about: n });
  // There may be no link to give; then the cell stays without a button.
  const use = openLink(id, tab);
  return use && btn('Открыть', { cls: 'sm', after: 'arrowr', data: use, about: n });
}

/**
 * The heading of the first column follows the first function alone, so a section is expected to
 * hold either new functions or none. There is always a first one, because groups are made from
 * rows that were found.
 */
const sectionHTML = ([title, functions]: [string, TradeFunction[]]): Markup =>
  panel(
    title,
    tableHTML(
      [
        {
          l: functions[0].st === 'new' ? 'Возможность' : 'Функция 1С:УТ',
          w: 304,
          // The explanation is repeated under the name, as the column that shows it is marked
          // `extra`.
          r: ({ n, how }) => html`<b>${n}</b><small class="folded muted">${how}</small>`,
        },
        { l: 'Как в Tarvik Mirel', cls: 'extra', k: 'how' },
        { l: 'Статус', w: 160, r: ({ st }) => pillOf(UT_ST, st) },
        { l: '', w: 112, num: true, r: open },
      ],
      functions,
    ),
    { flush: true },
  );

function figures(): Markup {
  const ours = inStatus(UT, 'new');
  return html`<div class="kpis">
    ${kpi({ label: 'Функций 1С:УТ', value: UT.length - ours, dl: 'сопоставлено 100%', icon: 'listtodo' })}
    ${kpi({ label: 'Удобнее, чем в 1С', value: inStatus(UT, 'better'), dl: 'меньше шагов, есть на телефоне', icon: 'trendup' })}
    ${kpi({ label: 'Есть так же', value: inStatus(UT, 'have'), icon: 'check2' })}
    ${kpi({ label: 'Нет в 1С:УТ', value: ours, dl: 'только в Tarvik Mirel', icon: 'spark' })}
  </div>`;
}

/** Every function of the well-known trade program, with the place where this system has it. */
export function comparison(): Markup {
  // An empty search needs no case of its own, since every string includes the empty one.
  const wanted = S.utQ.trim().toLowerCase();
  // Name, explanation and section are searched as one lowercased string, so the name of a section
  // finds all its functions that pass the filter.
  const found = UT.filter(
    ({ g, n, how, st }) => (!S.utF || st === S.utF) && `${n} ${how} ${g}`.toLowerCase().includes(wanted),
  );
  // The number of hits goes to the search box only while something is looked for; a status filter
  // alone shows no count.
  return html`<div class="stack">
    ${figures()}
    <div class="toolbar">
      ${findHTML(S.utQ, 'Функция 1С, например «переоценка»', { in: 'utQ' }, 'Поиск функции', wanted ? found.length : undefined)}
      ${chips(
        [
          ['', 'Все'],
          ['better', 'Удобнее'],
          ['have', 'Есть'],
          ['new', 'Нет в 1С:УТ'],
        ],
        S.utF,
        'utF',
      )}
    </div>
    ${found.length ? [...groupBy(found, ({ g }) => g)].map(sectionHTML) : panel(null, empty('search', 'Ничего не найдено', 'Попробуйте другое слово'))}
  </div>`;
}

// The state is set before `refresh`, because the page is drawn anew from `S`.
A.utQ = ({ value }: HTMLInputElement) => {
  S.utQ = value;
  refresh();
};

A.utF = ({ dataset: { v = '' } }) => {
  S.utF = v;
  refresh();
};

A.utCsv = () => {
  // The place is written as the module's name, found by the part before the dot. An unknown module
  // leaves the raw value of `to`.
  const rows = UT.map(({ g, n, to, how, st }) => [g, n, MODS[to.split('.')[0]]?.name ?? to, how, labelOf(UT_ST, st)]);
  void saveFile('1С_УТ_и_Tarvik_Mirel.csv', toCSV(['Раздел', 'Функция', 'Где в Tarvik Mirel', 'Как', 'Статус'], rows));
};
