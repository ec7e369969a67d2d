/*
 * Opens a dialog about one module of the catalog: its purpose, its sections, the businesses that
 * have it, the templates that include it and its price. The module comes from MODS by the id on
 * the clicked element, modUse and TPL supply the two lists, and the footer depends on whether it
 * is connected and on the user's rights.
 */
import { A, bizTileOf, btn, html, ic, openModal, stats, tag } from '#kit';
import { mayChange, xModDenied } from '#records';
import { closeAll, MODS } from '#shell';
import { VMODS } from '../engine/registry.ts';
import { catalogPrice } from '../sets/catalog.ts';
import { catOn, modUse } from '../sets/module-sets.ts';
import { tagged } from '../sets/tagged.ts';
import { TPL } from '../sets/templates.ts';

/** Shows what a module is for, and who has it. */
A.catInfo = ({ dataset: { id = '' } }) => {
  const module = MODS[id];
  // An unknown id and a module without a catalog entry both end here, before anything on the
  // screen changes.
  if (!module?.catalog) return;
  const { name, help, tabs, catalog } = module;
  const [group, about] = catalog;
  // This decides the footer. The same action catOn is offered either way, labelled as connecting
  // when the module is off and as its businesses when it is on. The button that opens the module
  // also needs xModDenied to be false.
  const on = catOn(id);
  const businesses = modUse(id).map((biz) => tag(html`${bizTileOf(biz, 16)}${biz.name}`));
  const templates = TPL.filter(({ mods }) => mods.includes(id)).map(({ icon, n }) => tag(html`${ic(icon, 14)}${n}`));
  closeAll();
  openModal({
    title: name,
    sub: group,
    body: html`<div class="stack">
      <p>${help ?? about}</p>
      ${
        tabs.length > 0 &&
        tagged(
          'Разделы модуля',
          tabs.map(([, label]) => tag(label)),
        )
      }
      ${tagged('Подключён в бизнесах', businesses, 'Пока ни в одном')}
      ${tagged('Входит в шаблоны', templates, 'Подключается к любому бизнесу')}
      ${stats([
        ['Цена за бизнес', VMODS[id] ? `${catalogPrice()}/мес` : 'В тарифе'],
        ['Приложение', 'iOS, Android'],
      ])}
    </div>`,
    foot: html`${btn('Закрыть', { a: 'closeModal' })}
      ${mayChange('catalog') && btn(on ? 'Бизнесы модуля' : 'Подключить', { cls: on ? '' : 'pri', a: 'catOn', data: { id } })}
      ${on && !xModDenied(id) && btn('Открыть модуль', { cls: 'pri', a: 'go', data: { r: id } })}`,
  });
};
