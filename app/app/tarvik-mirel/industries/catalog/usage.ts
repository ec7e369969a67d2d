/*
 * Draws a card for each business with its modules and the monthly cost of the industry ones. The
 * modules come from BIZ_MODS by the id of the business, and the button for changing them appears
 * only for users who may change the catalog.
 */
import { BIZ, type Biz } from '#data';
import { bizTileOf, btn, fnum, html, type Markup, named, note, panel } from '#kit';
import { mayChange } from '#records';
import { VMODS } from '../engine/registry.ts';
import { VPRICE } from '../sets/catalog.ts';
import { modN, modTags } from '../sets/module-choice.ts';
import { BIZ_MODS, modsOf } from '../sets/module-sets.ts';

function card(biz: Biz): Markup {
  const { id, name, type } = biz;
  const modules = modsOf(BIZ_MODS[id]);
  // A module counts as an industry one if VMODS has an entry for it, and only these add to the
  // price.
  const industries = modules.filter((module) => VMODS[module.id]).length;
  // With five modules of which two are industry ones, the foot names five and then two at twice
  // VPRICE. With no industry modules this is false and the foot ends after the count.
  const price =
    industries > 0 && `, из них отраслевых: ${industries} · ${fnum(industries * VPRICE)}\u00a0₽ в\u00a0месяц`;
  return panel(
    null,
    html`<div class="stack">
      <div class="row">
        ${named(bizTileOf(biz, 40), name, type)}
        ${mayChange('catalog') && btn('Настроить', { cls: 'sm', icon: 'sliders', a: 'bizMods', data: { id }, about: name })}
      </div>
      ${modules.length ? modTags(BIZ_MODS[id]) : html`<p class="muted">Модули не подключены</p>`}
    </div>`,
    {
      data: { id },
      foot: html`<span class="muted">${modN(modules.length)}${price}</span>`,
    },
  );
}

export const usage = (): Markup => html`
  ${note('info', 'Отраслевые модули появляются в меню того бизнеса, к которому подключены. Отключение не удаляет данные: они хранятся 90 дней, модуль можно вернуть в любой момент.')}
  <div class="cards" style="--min:400px">${BIZ.map(card)}</div>`;
