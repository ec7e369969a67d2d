/*
 * Registers the catalogue screen with its three views, modules, industry templates and businesses,
 * and a list screen for the record type of each industry module. The parameter `p` goes to `body`,
 * made by `views`, and also decides whether the footer offers a new business. Rows only name an
 * action and an id; what happens on a tap is handled elsewhere.
 */
import { BIZ, type Biz } from '#data';
import { VMODS } from '#industries/engine/registry.ts';
import { type CatalogEntry, catalogGroups } from '#industries/sets/catalog.ts';
import { modN } from '#industries/sets/module-choice.ts';
import { BIZ_MODS, catOn, modsOf } from '#industries/sets/module-sets.ts';
import { type Template, TPL } from '#industries/sets/templates.ts';
import { bizTileOf, html, ibtn, type Markup, pill } from '#kit';
import { can, mayChange } from '#records';
import { MODS } from '#shell';
import { listScreen } from '../../records/list/screen.ts';
import { views } from '../../shell/choice.ts';
import { mBtn, mNav, mRow, mSec } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

function module({ id, d }: CatalogEntry): Markup {
  // Each catalogue id needs an entry in `MODS`, since taking `name` from `undefined` throws.
  const { name, icon } = MODS[id]!;
  // A module that is on gets the accent tone and no label; one that is off is muted and marked as
  // available.
  const on = catOn(id);
  return mRow({
    icon,
    tone: on ? 'acc' : 'mute',
    title: name,
    sub: d,
    right: !on && pill('Доступен', 'info'),
    use: { a: 'catInfo', id },
  });
}

/**
 * `modsOf` resolves the template's modules before they are counted, as for a business. Of five
 * roles, the first three are named.
 */
const template = ({ id, n, icon, mods, roles }: Template): Markup =>
  mRow({
    icon,
    title: n,
    sub: `${modN(modsOf(mods).length)} · ${roles.slice(0, 3).join(', ')}`,
    use: { a: 'tplInfo', id },
  });

/** A business with how many modules it has, and which of them are its industry's. */
function business(biz: Biz): Markup {
  // One resolved list serves both the count and the names, so the industry modules named are part
  // of the number shown.
  const own = modsOf(BIZ_MODS[biz.id]);
  const industries = own.filter(({ id }) => VMODS[id]).map(({ name }) => name);
  return mRow({
    lead: bizTileOf(biz, 38),
    title: biz.name,
    sub: html`${modN(own.length)}${industries.length > 0 && ` · ${industries.join(', ')}`}`,
    use: mayChange('catalog') ? { a: 'bizMods', id: biz.id } : undefined,
  });
}

const body = views('mCatV', 'Что показать', [
  ['mods', 'Модули', () => catalogGroups().map(([group, entries]) => mSec(group, entries.map(module)))],
  ['tpl', 'Отрасли', () => mSec(null, TPL.map(template))],
  ['use', 'Бизнесы', () => mSec(null, BIZ.map(business))],
]);

MS.m_cat = {
  title: 'Модули и отрасли',
  desc: 'Каталог модулей и шаблоны отраслей: подключение модуля к бизнесам и запуск нового бизнеса по шаблону за 5 шагов.',
  hints: ['Подключить модуль', 'Шаблоны отраслей', 'Новый бизнес'],
  mod: 'catalog',
  render: (p) =>
    html`${mNav('Модули и отрасли', can('biz', 'create') && ibtn('plus', 'bizWizard', 'Новый бизнес'))}${body(p)}`,
  // `tpl` is the key of the templates view in `body`, so the two must change together.
  foot: (p) =>
    p === 'tpl' && can('biz', 'create') && mBtn('Создать бизнес по шаблону', { a: 'bizWizard' }, 'pri', 'wand'),
};

// Runs once on loading, so it covers the modules that `VMODS` holds by then. Empty entries are
// filtered out before they are taken apart. A screen already set under the same `xl_` key is
// replaced.
for (const { ent, listL } of Object.values(VMODS).filter((one) => !!one))
  MS[`xl_${ent.type}`] = listScreen(listL, ent.type);
