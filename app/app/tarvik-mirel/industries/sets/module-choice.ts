import { fnum, groupBy, html, ic, type Markup, plural, tag } from '#kit';
import { MODS } from '#shell';
import { VMODS } from '../engine/registry.ts';
import { CAT, CAT_G, type CatalogEntry, VPRICE } from './catalog.ts';
import { modsOf } from './module-sets.ts';

/** The modules of a set as tags; beyond `most` of them, how many more there are. */
export function modTags(ids: readonly string[] | undefined, most = Infinity): Markup {
  const modules = modsOf(ids);
  const more = modules.length - most;
  return html`<div class="tags">${modules.slice(0, most).map(({ icon, name }) => tag(html`${ic(icon, 14)}${name}`))}${more > 0 && tag(`+${more}`)}</div>`;
}

/** "3 модуля выбрано" */
export const bmCount = (n: number): string =>
  `${fnum(n)} ${plural(n, 'модуль выбран', 'модуля выбрано', 'модулей выбрано')}`;

/** The catalog as boxes to tick, by its groups. Each runs the action when it changes, with the module in `data-id`. */
export function bmGroups(chosen: readonly string[], action: string): Markup {
  const known = groupBy(
    CAT.filter(({ id }) => MODS[id]),
    ({ g }) => g,
  );
  const box = ({ id }: CatalogEntry) => {
    const { icon, name } = MODS[id]!;
    return html`<label class="chip"><input type="checkbox" data-ch="${action}" data-id="${id}"${chosen.includes(id) && html` checked`}>${ic(icon, 14)}${name}${VMODS[id] && html`<small>${fnum(VPRICE / 1000)}\u00a0тыс.\u00a0₽</small>`}</label>`;
  };
  return html`<div class="stack">${CAT_G.map((group) => {
    const entries = known.get(group);
    return (
      entries &&
      html`<section role="group" aria-label="${group}"><h3>${group}</h3><div class="chips">${entries.map(box)}</div></section>`
    );
  })}</div>`;
}
