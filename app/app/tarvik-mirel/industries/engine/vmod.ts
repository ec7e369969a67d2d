/*
 * Turns the description of an industry into a record type and a module whose tabs are the list,
 * the work screens and the analytics. The record type has to be registered first, because the type
 * name it gives back is what the rows, the list and the create button are asked for by. Rows are
 * fetched anew at every drawing, so the figures, the hint and the bars follow the current records.
 */
import {
  type Bar,
  btn,
  empty,
  fmx,
  fnum,
  hbars,
  html,
  kpi,
  type Markup,
  note,
  type Piece,
  pageHead,
  panel,
  stats,
} from '#kit';
import { can, createButton, ent, mayChange, xShown, xView } from '#records';
import { isInUse, MODS, mod } from '#shell';
import { modUse } from '../sets/module-sets.ts';
import { type Figure, type Industry, VMODS, type Work } from './registry.ts';

const GROUP = 'Отраслевые модули';

/** Key figures side by side. */
export const figures = (all: readonly Figure[]): Markup =>
  html`<div class="kpis">${all.map(([label, value, dl, icon]) => kpi({ label, value, dl, icon }))}</div>`;

/** So many bars can be compared at a glance. Of more, the longest are shown. */
const BARS = 20;

/**
 * Up to 20 bars keep the order they came in. Of 25, the 20 largest are drawn in falling order,
 * with "20 наибольших из 25" below. The sorting works on a copy, so the caller's array stays as it
 * was.
 */
function bars(all: readonly Bar[], fmt: (value: number) => string = fnum, max?: number): Markup {
  if (!all.length) return empty('chart', 'Данных пока нет');
  if (all.length <= BARS) return hbars(all, { fmt, max });
  const longest = all.toSorted((a, b) => b.v - a.v).slice(0, BARS);
  return html`<div class="stack">${hbars(longest, { fmt, max })}<p class="muted">${BARS} наибольших из ${fnum(all.length)}</p></div>`;
}

/** What stands where no business has taken the module. */
const notInUse = ({ id, n, icon }: Pick<Industry<object>, 'id' | 'n' | 'icon'>): Markup =>
  panel(
    null,
    empty(
      icon,
      'Модуль не подключён',
      `«${n}» есть в каталоге, но пока не подключён ни к одному бизнесу. Подключение займёт минуту: Mirel выдаст права ролям, а данные начнут загружаться сразу.`,
      mayChange('catalog') && btn('Подключить модуль', { icon: 'plus', cls: 'pri', a: 'catOn', data: { id } }),
    ),
  );

/** A work screen that fails leaves the others of its module standing. */
function standing(id: string, tab: string, body: () => Piece): Piece {
  try {
    // The screen has to be built inside the `try`, which is why `body` comes as a function. What
    // its event handlers throw later isn't caught here.
    return html`${body()}`;
  } catch (error) {
    console.error(id, tab, error);
    return panel(null, empty('alert', 'Экран не загрузился'));
  }
}

/** Registers an industry: its record type and its module. */
export function vmod<R extends object>(industry: Industry<R>): void {
  const { id, n, icon, about, kw, sub, help, listL, createL, work, mount } = industry;
  // The industry's own descriptor is spread last, so a `route`, `tab` or `create` in it replaces
  // the one given here.
  const { type, nw } = ent({ route: id, tab: 'list', create: { group: GROUP, label: createL, icon }, ...industry.ent });
  const rows = () => xShown(type) as readonly unknown[] as readonly R[];
  VMODS[id] = industry as unknown as Industry<object>;

  const list = () => {
    const hint = industry.mirel(rows());
    return html`${figures(industry.kpis(rows()))}
      ${hint && note('spark', html`<b>Mirel:</b> ${hint}`, 'acc')}
      ${xView(type)}`;
  };

  // Shows the same key figures as the list, but only label and value. Numbers go through `fmx`,
  // while strings such as "74%" stay as they are.
  const analytics = () => html`<div class="grid">
    ${panel(industry.statT, bars(industry.stats(rows()), industry.statF, industry.statMax), { cls: 'c7', sub: industry.statS ?? 'За последние 7 дней' })}
    ${panel(
      'Сводка',
      html`<div class="stack">${stats(industry.kpis(rows()).map(([label, value]) => [label, typeof value === 'number' ? fmx(value) : value]))}
      ${note(
        'puzzle',
        `Модуль из каталога отраслей, подключён: ${modUse(id)
          .map(({ name }) => name)
          .join(', ')}. Поля, статусы и права настраиваются в разделе «Модули и отрасли».`,
      )}</div>`,
      { cls: 'c5' },
    )}
  </div>`;

  mod({
    id,
    name: n,
    icon,
    perm: null,
    catalog: [GROUP, about],
    kw,
    help,
    head: () => pageHead(n, sub, can(type, 'create') && createButton(type, nw, { cls: 'pri' })),
    tabs: [
      ['list', listL, list],
      ...work.map(([tab, label, body]): Work => [tab, label, () => standing(id, tab, body)]),
      ['stats', 'Аналитика', analytics],
    ],
    mount,
  });
  // `mod` must have registered the id by now. Its `render` is kept in a constant, because the
  // replacement below would otherwise call itself without end.
  const { render } = MODS[id]!;
  // Use is asked about at each drawing, so a module that is connected later shows its tabs without
  // being registered again.
  MODS[id]!.render = (tab) => (isInUse(id) ? render(tab) : html`${pageHead(n, sub)}${notInUse(industry)}`);
}
