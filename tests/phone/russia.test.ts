/*
 * Follows the phone's screens for state systems and legal entities from the data to what is drawn,
 * and checks which role may open or change them. `as` sets the role first, then starts the mobile
 * page and goes to the screen, since what a screen shows depends on the role. The tests act by
 * clicking or by running an action, then compare the shared records with the texts that `titles`
 * and `states` read from the page.
 */
import { expect, test } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { EG_TTN, RUL, workingCompanies } from '#data';
import { $, $$, run, S } from '#kit';
import { screenOf } from '#phone/shell/modules.ts';
import { mgo } from '#phone/shell/navigation.ts';
import { xUpdate } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { findingsOf } from '#russia/companies/checks.ts';
import { registers } from '#russia/egais/stock.ts';
import { readHash } from '#shell';
import { text, words } from '../page/read.ts';
import { start } from '../page/start.ts';

/** Opens a screen as it is for a role. */
function as(persona: string, screen: string): void {
  personaSet(persona, { silent: true });
  start('dashboard', { device: 'mobile' });
  mgo(screen);
}

const titles = (): string[] => $$('.m-body h3').map(words);
const states = (): string[] => $$('.m-body .item .pill').map(words);

test('a waybill that is accepted on the way lies in the warehouse, not yet on the trading floor', () => {
  as('acc', 'm_egais');
  const [waybill] = EG_TTN.filter(({ st }) => st === 'new');
  const stock = () => [registers().r1, registers().r2].map((one) => [...one.values()]);
  // The first two entries of the first register are paired by position with the first two items of
  // the waybill, so this test relies on the order of both. The remaining entries and the whole
  // second register must come out unchanged.
  const [[light, dark, ...others], floor] = stock();
  $(`[data-a=egAccept][data-id="${waybill.id}"]`)!.click();
  expect(stock()).toEqual([[light + waybill.items[0][1], dark + waybill.items[1][1], ...others], floor]);
  expect([states()[0], $('[data-a=egAccept]')]).toEqual(['Принята', null]);
  expect(text('.toast p')).toBe(
    `ТТН ${waybill.id} принята, подтверждение ушло поставщику через ЕГАИС, остатки обновлены`,
  );
});

test('who may only look at the state systems answers no waybill', () => {
  as('lawyer', 'm_egais');
  expect([states()[0], $('.m-body .btn:not([data-a=mBack])')]).toEqual(['Новая', null]);
  // The screen draws no button for this role, so one is made by hand and passed to the action.
  // That proves the action itself refuses, not merely that its button is hidden.
  const button = document.createElement('button');
  button.dataset.id = EG_TTN.find(({ st }) => st === 'new')!.id;
  run('egAccept', button);
  expect(states()[0]).toBe('Новая');
});

test('what Mirel has noticed leads to the company, and isn’t there once all is well', () => {
  as('cfo', 'm_ru');
  const found = findingsOf(workingCompanies());
  const rows = $$('.m-body .panel:first-of-type .item');
  expect([titles()[0], rows.length]).toEqual(['Замечания Mirel', found.length]);
  rows[0].click();
  expect([S.m.screen, S.m.p]).toEqual(['xd', `rulegal|${found[0].r.id}`]);
  // With each company closed there is nothing left to find, and the heading has to go along with
  // the rows.
  for (const { id } of RUL) xUpdate('rulegal', id, { st: 'closed' });
  mgo('m_ru');
  expect(titles()).toEqual(['Юрлица', 'Ближайшие сроки', 'Разделы']);
});

test.each([
  ['cfo', 'ru.pd', ['m_ru']],
  ['cfo', 'ru.eaeu', ['xl', 'ruimp']],
  ['hrd', 'ru.hr', ['xl', 'ruemp']],
  ['lawyer', 'gov.egais', ['m_egais']],
  ['hrd', 'gov.egais', undefined],
  ['courier', 'ru', undefined],
])('a %s is led by "%s" to the phone’s own screen, where that is open', (role, address, place) => {
  // The role must be set before the address is resolved: `gov.egais` gives `m_egais` to the lawyer
  // but `undefined` to hrd.
  as(role, 'ai');
  const { route, tab } = readHash(address);
  expect(screenOf(route, tab)).toEqual(place);
});
