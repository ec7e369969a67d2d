/*
 * Runs subscriptions and office devices through their actions and compares the fields, hints and
 * messages that result. A subscription is a count of paid seats against used ones, from which come
 * its total, the hint and the views it is listed in. A device is described by status, holder and
 * place, and the tests check that these three change together whichever of them is set. Actions
 * are triggered by label through act, and answer fills in the question when one opens.
 */
import { afterEach, expect, test } from 'vitest';
import type { ItAsset, License } from '#data';
import { $, $$, closeModal, dateStr, MODALS, topModal } from '#kit';
import '#record-types/it/equipment.ts';
import '#record-types/it/subscription.ts';
import { ENT, formOf, type Row, xCreate, xDup, xNew, xSetField, xSetStatus } from '#records';
import { act, answer, offered, said } from './by-hand.ts';

// Messages are compared as whole lists in these tests, so toasts left over from an earlier one
// would break them.
afterEach(() => {
  while (MODALS.length) closeModal(true);
  for (const el of $$('.toast')) el.remove();
});

const plain = (text: unknown) => String(text).replace(/\s/g, ' ');
/**
 * The cost is per seat: 200 seats at 13,200 make a total of 2,640,000. With 184 used and a renewal
 * in 46 days, neither view lists the default subscription.
 */
const license = (values: Partial<License>): License =>
  xCreate('license', { n: 'Почта', seats: 200, used: 184, cost: 13_200, renew: dateStr(46), ...values });

const hint = (r: License) => plain(ENT.license!.mirel!(r as object as Row));
const inView = (r: License, view: string) => ENT.license!.views.find(({ id }) => id === view)!.f!(r as object as Row);

// At 160 of 200 seats, 80%, nothing is to be saved, but at 150, 75%, the other 50 seats cost 50 ×
// 13,200 = 660,000 a month. A renewal in 29 days is listed but not yet hinted at, while one in 13
// days is both. An empty date counts as no renewal.
test.each<[Partial<License>, boolean, boolean, string]>([
  [{}, false, false, 'подписка используется полностью.'],
  [{ used: 160 }, false, false, 'подписка используется полностью.'],
  [{ used: 150 }, true, false, 'используется 150 из 200 мест. Отключите 50 и экономьте 660 000 ₽ в месяц.'],
  [{ renew: dateStr(13) }, false, true, `продление ${dateStr(13)}: проверьте, нужен ли тариф дальше.`],
  [{ renew: dateStr(29) }, false, true, 'подписка используется полностью.'],
  [{ renew: '' }, false, false, 'подписка используется полностью.'],
  // The last seat stays, so there is nothing to save.
  [{ seats: 1, used: 0 }, false, false, 'подписка используется полностью.'],
])('a subscription with %o: to save %s, to renew %s', (values, wasteful, due, said) => {
  const r = license(values);
  expect([inView(r, 'save'), inView(r, 'renew'), hint(r)]).toEqual([wasteful, due, said]);
});

test.each([
  [150, 150, 'Экономия 660 000 ₽ в месяц'],
  [0, 1, 'Экономия 2 626 800 ₽ в месяц'],
])('with %i seats in use, %i are left and paid', (used, seats, message) => {
  // With nobody using it one seat still remains, so the saving is 199 × 13,200 = 2,626,800. After
  // the cut there is nothing left to reduce, and the action disappears.
  const r = license({ used });
  expect(r.total).toBe(2_640_000);
  act('license', r, 'Сократить до факта');
  expect(r).toMatchObject({ seats, total: seats * 13_200 });
  expect(said()).toEqual([message]);
  expect(offered('license', r)).toEqual(['Продлить на год']);
});

test('nobody uses more seats than are paid, whichever of the two changes', () => {
  const r = license({});
  // The limit is checked from both sides: 201 used of 200 paid, and 183 paid with 184 in use.
  // Equal numbers are accepted.
  expect(xSetField('license', r.id, 'used', 201)).toBe('Больше, чем оплачено мест');
  expect(xSetField('license', r.id, 'seats', 183)).toBe('Больше, чем оплачено мест');
  expect(xSetField('license', r.id, 'used', 200)).toBe('');
});

test('a device goes to an employee, is repaired, comes back to them and then to the store', () => {
  const r: ItAsset = xCreate('itasset', { n: 'ThinkPad', cat: 'Ноутбук', sn: 'PF-1', who: '', loc: 'Склад IT', st: 'stock' });
  const handTo = (who: string) => {
    act('itasset', r, 'Выдать сотруднику');
    answer({ who });
  };
  handTo('Игорь Невельский');
  expect(r).toMatchObject({ who: 'Игорь Невельский', loc: 'Санкт-Петербург', st: 'use' });
  expect(said()).toEqual(['Игорь Невельский получит акт на подпись']);

  // The holder is kept during a repair, and the return depends on it: with a holder the device is
  // in use again, without one it goes back to stock.
  act('itasset', r, 'В ремонт');
  expect(offered('itasset', r)).toEqual(['Вернуть из ремонта']);
  act('itasset', r, 'Вернуть из ремонта');
  expect(r.st).toBe('use');

  act('itasset', r, 'Принять на склад');
  expect(r).toMatchObject({ who: '', loc: 'Склад IT', st: 'stock' });
  act('itasset', r, 'В ремонт');
  act('itasset', r, 'Вернуть из ремонта');
  expect(r.st).toBe('stock');

  // Setting the holder alone changes the status, and setting the status to stock alone clears the
  // holder and the place.
  xSetField('itasset', r.id, 'who', 'Игорь Невельский');
  expect(r.st).toBe('use');
  xSetStatus('itasset', r.id, 'stock');
  expect(r).toMatchObject({ who: '', loc: 'Склад IT' });

  // For this name the place becomes the general 'Офис', where the earlier employee brought a city.
  // A device that is written off offers no more actions.
  handTo('Бывший Сотрудник');
  expect(r.loc).toBe('Офис');
  xSetStatus('itasset', r.id, 'off');
  expect(offered('itasset', r)).toEqual([]);
});

test('a second device of a model asks for its own serial number', () => {
  const first = xCreate('itasset', { n: 'iPhone', sn: 'K9-7', who: 'Роман Ладынин', loc: 'Москва', st: 'use' });
  // No copy is returned, because a form opens instead: the serial number is left empty for a new
  // one, and holder and place start as in stock.
  expect(xDup('itasset', first.id)).toBeUndefined();
  const form = formOf(topModal()!)!;
  expect(form.first).toMatchObject({ sn: '', who: '', loc: 'Склад IT', st: 'stock' });
  closeModal(true);

  // Differs from the existing number just by a leading space and the case, which must not be
  // enough to pass as another device.
  xNew('itasset', { n: 'iPhone', sn: ' k9-7' });
  answer();
  expect($('[data-wrap=sn] .fh')!.textContent).toBe('Уже есть: «iPhone»');
});
