/*
 * Checks how modules of industries are connected, opened and listed on the phone. BIZ_MODS holds
 * the modules of each business, and before each test begin() brings it to a known state in which
 * just the cafés have two of them. The tests add modules to it, by hand or through the catalog,
 * and look at where the phone leads then. The chosen business in S.biz and the rights in POV
 * decide what of it is shown.
 */
import { beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { VMODS } from '#industries/engine/registry.ts';
import { BIZ_MODS, bizModsSave } from '#industries/sets/module-sets.ts';
import { $, $$, S } from '#kit';
import { screenOf } from '#phone/shell/modules.ts';
import { mBack, mgo } from '#phone/shell/navigation.ts';
import { mRender } from '#phone/shell/render.ts';
import { xUpdate } from '#records';
import { POV } from '#roles/rights/levels.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { go } from '#shell';
import { text, words } from '../page/read.ts';
import { start } from '../page/start.ts';

const INDUSTRIES = Object.keys(VMODS);

/** Only the cafés have industries' modules. */
function begin(): void {
  // whole.ts has given one business the modules of all industries. They are taken out everywhere
  // and the other modules stay; as this comes before the push, repeated calls add nothing twice.
  for (const id in BIZ_MODS) BIZ_MODS[id] = BIZ_MODS[id]!.filter((one) => !INDUSTRIES.includes(one));
  BIZ_MODS.cafe!.push('pos', 'menu');
  bizModsSave();
}

beforeEach(() => {
  // Emptied in place, because an imported name can't be given another object. One test below
  // writes rights here, which would otherwise hold for the next.
  for (const id in POV) delete POV[id];
  personaSet('owner', { silent: true });
  begin();
  start('dashboard', { device: 'mobile' });
});

test.each(INDUSTRIES)('what the desktop has of "%s" is found in its list, once a business has taken it', (id) => {
  // Without a tab, with the list or with the figures: the phone has one screen for the three, the
  // list of the module's records.
  const tabs = [null, 'list', 'stats'];
  BIZ_MODS.tech!.push(id);
  expect(tabs.map((tab) => screenOf(id, tab))).toEqual(tabs.map(() => ['xl', VMODS[id]!.ent.type]));
});

test('a module is connected and opened on the phone', () => {
  const state = () => text('[data-a=catInfo][data-id=clinic] .pill');
  go('catalog', 'modules');
  expect(state()).toBe('Доступен');
  $('[data-a=catInfo][data-id=clinic]')!.click();
  $('.modal [data-a=catOn]')!.click();
  $('.modal input[value=media]')!.click();
  $('[data-a=catOnOk]')!.click();
  // Draws the screen at once, so that the next line sees the pill gone and doesn't have to wait.
  mRender();
  expect(state()).toBeUndefined();
  $('[data-a=catInfo][data-id=clinic]')!.click();
  $('.modal [data-a=go]')!.click();
  expect([S.m.screen, S.m.p, text('.m-body h1')]).toEqual(['xl', 'visit', 'Приёмы']);
});

test('what no business has taken isn’t said to be there on the desktop', () => {
  // begin() has left this module with nobody, so the phone stays at home and names the reason.
  go('clinic', 'list');
  expect([S.m.screen, text('.toast p')]).toEqual([
    'home',
    'Модуль «Пациенты и приёмы» не подключён ни к одному бизнесу',
  ]);
});

test('what is left to do for a new business stands on its home screen, until all is done', () => {
  const plan = () => text('.m-body .launch b');
  const begun = (off: boolean) => {
    const todo = [{ t: 'Подключить банк', s: '', r: 'integrations' }];
    xUpdate('biz', 'cafe', { launch: { at: Date.now(), tpl: 'horeca', todo, integ: [], off } });
    mRender();
  };
  begun(false);
  // start() has chosen all businesses, and the plan belongs to a single one: it appears once the
  // café is chosen.
  expect(plan()).toBeUndefined();
  S.biz = 'cafe';
  mRender();
  expect(plan()).toBe('0 из 1 шага готово');
  $('.launch input')!.click();
  mRender();
  // With its one step ticked the plan still stands there; it goes when `off` is set.
  expect(plan()).toBe('1 из 1 шага готово');
  begun(true);
  expect(plan()).toBeUndefined();
});

test('whichever view of the catalog was chosen, the way back leads out of it', () => {
  mgo('more');
  go('catalog', 'usage');
  const view = () => text('.m-body .seg .on');
  expect(view()).toBe('Бизнесы');
  // Changing the view inside the catalog must not add a step to the way back: one mBack() has to
  // reach "more".
  $('[data-a=mCatV][data-v=tpl]')!.click();
  expect([view(), !!$('.m-foot [data-a=bizWizard]')]).toEqual(['Отрасли', true]);
  mBack();
  expect(S.m.screen).toBe('more');
});

test('who may only look at the catalog changes no modules there', () => {
  // Written before the role is taken on, so that the role begins with the right to read and no
  // more.
  POV.cfo = { catalog: 'read' };
  personaSet('cfo', { silent: true });
  go('catalog', 'usage');
  expect([words($('.m-body .item')), $('[data-a=bizMods]')]).toEqual([expect.stringContaining('Tarvik Retail'), null]);
  go('catalog');
  $('[data-a=catInfo]')!.click();
  // The sheet about a module still opens; what it lacks is the button that connects it.
  expect([!!$('.modal h2'), $('.modal [data-a=catOn]')]).toEqual([true, null]);
});

test('the owner finds the industries of the chosen business under "Ещё"', () => {
  // Gives undefined when the whole card is missing, which is something else than a card without
  // tiles.
  const own = () => {
    mgo('more');
    const card = $$('.m-body .panel').find((panel) => words($('h3', panel)) === 'Отраслевые модули');
    return card && $$('.m-tiles button', card).map(words);
  };
  expect(own()).toEqual(['Касса и смены', 'Меню и техкарты']);
  S.biz = 'tech';
  mRender();
  // The chosen business has none of these modules, so the card is gone, but the way to the catalog
  // remains.
  expect([own(), !!$('.m-body [data-v=m_cat]')]).toEqual([undefined, true]);
  personaSet('admin', { silent: true });
  expect(own()).toBeUndefined();
});
