/*
 * Shows the catalog of services as cards, narrowed by a category and by a search. Both choices are
 * kept in `S`, so they outlast a redraw: `A.icat` and `A.iSearch` write them and call `refresh`,
 * and `catalog` reads them back. A service has to pass both filters to be shown.
 */
import { INTEG, INTEG_CATS, type Integ } from '#data';
import {
  A,
  btn,
  chips,
  counter,
  eachUser,
  empty,
  findHTML,
  html,
  type Markup,
  named,
  panel,
  pillOf,
  S,
  type Status,
} from '#kit';
import { createButton } from '#records';
import { refresh } from '#shell';
import { categoryOf, integTile } from './service.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** The category that the catalog shows. */
    icat: string;
    /** What is looked for in it, as typed. */
    iq: string;
  }
}
// Both fields need a start value before the first draw, since `catalog` calls `trim` on the search
// at once.
eachUser(() => Object.assign(S, { icat: 'all', iq: '' }));

/**
 * `all` is no category of its own but lifts the filter.
 */
const ofCategory = (category: string): Integ[] => INTEG.filter(({ c }) => category === 'all' || c === category);

const STATES: Status[] = [
  ['ok', 'Подключено', 'ok'],
  ['warn', 'Есть предупреждения', 'warn'],
  ['err', 'Ошибка', 'err'],
];

function integCard(x: Integ): Markup {
  // Both buttons share the action and the id, so the handler of `openInteg` decides what to open.
  // The default state matters only for a connected service, as the others show no state.
  const { id, n, d, on, st = 'ok' } = x;
  const use = { a: 'openInteg', data: { id }, about: n };
  return panel(null, html`<div class="stack">${named(integTile(x), n, categoryOf(x))}<p>${d}</p></div>`, {
    data: { id },
    foot: on
      ? html`<div class="grow">${pillOf(STATES, st)}</div>${btn('Настроить', { cls: 'sm', ...use })}`
      : html`<span class="muted grow">Не подключено</span>${createButton('apikey', 'Подключить', { cls: 'pri sm', icon: undefined, ...use })}`,
  });
}

const integGrid = (found: Integ[]): Markup =>
  found.length
    ? html`<div class="cards" style="--min:284px">${found.map(integCard)}</div>`
    : empty(
        'search',
        'Ничего не найдено',
        'Подключите любой сервис через REST/HTTP-коннектор или MCP-сервер',
        btn('Своё подключение', { cls: 'pri sm', a: 'openInteg', data: { id: 'http' } }),
      );

export function catalog(): Markup {
  // Trimmed and in lower case for comparing only. A blank search becomes empty text, which every
  // string includes, so the whole category is shown and no number of finds is passed on.
  const wanted = S.iq.trim().toLowerCase();
  const found = ofCategory(S.icat).filter(({ n, d }) => `${n} ${d}`.toLowerCase().includes(wanted));
  // The counters ignore the search and tell how many services the category holds in all.
  const categories = INTEG_CATS.map(([id, label]) => [id, html`${label}${counter(ofCategory(id).length)}`] as const);
  return html`<div class="catalog">
    ${chips(categories, S.icat, 'icat')}
    <div class="stack">
      ${findHTML(S.iq, 'Найти сервис: СберБизнес, 1С, Ozon, Telegram…', { in: 'iSearch' }, 'Поиск сервиса', wanted ? found.length : undefined)}
      ${integGrid(found)}
    </div>
  </div>`;
}

A.icat = ({ dataset }) => {
  S.icat = dataset.v!;
  refresh();
};

A.iSearch = ({ value }: HTMLInputElement) => {
  // Kept exactly as typed, because the field is drawn from it again: trimmed here, a space between
  // two words would vanish during typing.
  S.iq = value;
  refresh();
};
