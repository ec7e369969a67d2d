import { count, fnum, html, ic, type Markup, tag } from '#kit';
import { MODS } from '#shell';
import { VMODS } from '../engine/registry.ts';
import { type CatalogEntry, catalogGroups, VPRICE } from './catalog.ts';
import { modsOf } from './module-sets.ts';

export const moduleTags = (ids: readonly string[] | undefined): Markup[] =>
  modsOf(ids).map(({ icon, name }) => tag(html`${ic(icon, 14)}${name}`));

/** The modules of a set as tags; beyond `most` of them, how many more there are. */
export function modTags(ids: readonly string[] | undefined, most = Infinity): Markup {
  const tags = moduleTags(ids);
  const more = tags.length - most;
  return html`<div class="tags">${tags.slice(0, most)}${more > 0 && tag(`+${more}`)}</div>`;
}

/** "3 модуля" */
export const modN = (n: number): string => count(n, 'модуль', 'модуля', 'модулей');

/** "3 модуля выбрано" */
export const bmCount = (n: number): string => count(n, 'модуль выбран', 'модуля выбрано', 'модулей выбрано');

/** The catalog as boxes to tick, by its groups. Each runs the action when it changes, with the module in `data-id`. */
export function bmGroups(chosen: readonly string[], action: string): Markup {
  const box = ({ id }: CatalogEntry) => {
    const { icon, name } = MODS[id]!;
    return html`<label><input type="checkbox" data-ch="${action}" data-id="${id}"${chosen.includes(id) && html` checked`}>${ic(icon)}<span class="grow">${name}</span>${VMODS[id] && html`<small>${fnum(VPRICE / 1000)}\u00a0тыс.\u00a0₽</small>`}</label>`;
  };
  return html`<div class="module-choice">${catalogGroups().map(
    ([group, entries]) =>
      html`<section role="group" aria-label="${group}"><h3>${group}</h3><div>${entries.map(box)}</div></section>`,
  )}</div>`;
}
