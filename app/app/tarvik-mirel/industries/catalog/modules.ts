/*
 * Draws the catalog of modules: a row of key figures, then chips for the groups, a search field
 * and the cards by group. What is shown depends on S.catG and S.catQ, which found applies
 * together. The actions at the end change these two and then redraw: typing patches the block with
 * the cards, while choosing a group or resetting goes through refresh.
 */
import { BIZ } from '#data';
import {
  $,
  A,
  btn,
  chips,
  count,
  counter,
  eachUser,
  empty,
  findHTML,
  html,
  kpi,
  type Markup,
  named,
  panel,
  patch,
  S,
  type Tone,
  tile,
} from '#kit';
import { mayChange, xModDenied } from '#records';
import { MODS, refresh } from '#shell';
import { VMODS } from '../engine/registry.ts';
import { CAT_G, type CatalogEntry, catalogEntries, catalogGroups, catalogPrice, wordsFor } from '../sets/catalog.ts';
import { catOn, inBusinesses, modUse, vertConn } from '../sets/module-sets.ts';
import { TPL } from '../sets/templates.ts';
import './module-info.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** The group that the catalog shows; empty for all. */
    catG: string;
    /** What is looked for in it, as typed. */
    catQ: string;
  }
}
// Both keys have to be strings before the tab is drawn, because shelves calls trim on the search
// text.
eachUser(() => Object.assign(S, { catG: '', catQ: '' }));

function figures(): Markup {
  const entries = catalogEntries();
  const industries = Object.keys(VMODS).length;
  const inUse = vertConn().length;
  return html`<div class="kpis">
    ${kpi({ label: 'Модулей в каталоге', value: entries.length, dl: `${CAT_G.length} направлений`, icon: 'puzzle' })}
    ${kpi({ label: 'Подключено', value: entries.filter(({ id }) => catOn(id)).length, dl: `в ${inBusinesses(BIZ.length)}`, icon: 'check2' })}
    ${kpi({ label: 'Отраслевых модулей', value: industries, dl: count(inUse, 'подключён', 'подключено', 'подключено'), icon: 'store' })}
    ${kpi({ label: 'Шаблонов отраслей', value: TPL.length, dl: 'запуск бизнеса за 5 шагов', icon: 'wand' })}
  </div>`;
}

/** Whether a module is connected, and where. */
function stateOf(id: string): [text: string, tone: Tone] {
  // There are three outcomes: not connected, connected in a number of businesses, and connected
  // while modUse names no business, where a plain word stands in for the number.
  if (!catOn(id)) return ['Доступен', 'info'];
  const n = modUse(id).length;
  return [n ? `В ${inBusinesses(n)}` : 'Подключён', 'ok'];
}

function card({ id, d }: CatalogEntry): Markup {
  // The assertion relies on each catalog entry having a module of the same id in MODS. An entry
  // without one would throw here and take the whole tab with it.
  const { name, icon } = MODS[id]!;
  const on = catOn(id);
  const [state, tone] = stateOf(id);
  return panel(
    null,
    html`<div class="stack">
      ${named(tile(icon, on ? 'acc' : 'mute', 40), name, html`<span class="dotted toned ${tone}">${state}</span>`)}
      <p>${d}</p>
    </div>`,
    {
      data: { id },
      cls: on ? 'on' : '',
      foot: html`<div class="stack">
        <small class="muted">${VMODS[id] ? `${catalogPrice()} в\u00a0месяц` : 'Входит в тариф'} · В приложении</small>
        <div class="row">
          ${on && !xModDenied(id) && btn('Открыть', { cls: 'sm', a: 'go', data: { r: id }, about: name })}
          ${!on && mayChange('catalog') && btn('Подключить', { cls: 'sm', icon: 'plus', a: 'catOn', data: { id }, about: name })}
          ${btn('Подробнее', { cls: 'sm ghost', a: 'catInfo', data: { id }, about: name })}
        </div>
      </div>`,
    },
  );
}

const nothing = (): Markup =>
  empty(
    'search',
    'Модуль не найден',
    'Попробуйте другое слово или спросите Mirel, например: «какой модуль нужен для учёта абонементов?»',
    btn('Сбросить поиск', { a: 'catReset' }),
  );

/** What the catalog has of the chosen group, by what is searched for. */
function found(wanted: string): CatalogEntry[] {
  // An empty group and an empty search each let everything through, since every text includes the
  // empty string. The search is for one unbroken piece of text, so two words match only where they
  // stand next to each other in that order. As wanted arrives in lower case, wordsFor has to give
  // lower case too.
  return catalogEntries().filter((entry) => (!S.catG || entry.g === S.catG) && wordsFor(entry).includes(wanted));
}

/** The cards, with the choice of what they show. */
function shelves(): Markup {
  // The state keeps the text as typed for the field, and only this copy is trimmed and lowered. A
  // search of nothing but spaces counts as none, so no number of results is passed to the field.
  const wanted = S.catQ.trim().toLowerCase();
  const entries = found(wanted);
  // The chips count the whole catalog and not the entries found, so their numbers stay put while
  // the user types. The sections below are grouped from the found entries instead.
  const all = catalogGroups();
  const groups = all.map(([group, { length }]) => [group, html`${group}${counter(length)}`] as const);
  return html`${chips([['', html`Все${counter(catalogEntries().length)}`], ...groups], S.catG, 'catG')}
    <div class="stack">
      ${findHTML(S.catQ, 'Модуль или задача, например «касса»', { in: 'catQ' }, 'Поиск модуля', wanted ? entries.length : undefined)}
      ${catalogGroups(entries).map(
        ([group, cards]) => html`<section class="stack" data-id="${group}">
          <h3>${group} ${counter(cards.length)}</h3>
          <div class="cards" style="--min:284px">${cards.map(card)}</div>
        </section>`,
      )}
      ${!entries.length && nothing()}
    </div>`;
}

/**
 * The id is what the search action looks for when it redraws the cards, so the two have to change
 * together.
 */
export const modules = (): Markup => html`${figures()}<div class="catalog" id="shelves">${shelves()}</div>`;

A.catQ = ({ value }: HTMLInputElement) => {
  S.catQ = value;
  // Only the block with the cards is drawn again, and the key figures above it stay as they are.
  // The element is sure to be there when the user types, since the field itself lies inside it.
  patch($('#shelves')!, shelves());
};

// The chip for all groups carries an empty value, which found takes as no limit.
A.catG = ({ dataset: { v = '' } }) => {
  S.catG = v;
  refresh();
};

A.catReset = () => {
  // The group is cleared along with the text, as a group left chosen could go on hiding what the
  // user is looking for.
  Object.assign(S, { catG: '', catQ: '' });
  refresh();
};
