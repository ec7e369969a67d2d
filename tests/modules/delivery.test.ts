/*
 * Drives the delivery page in a real browser and checks both what it draws and what it leaves in
 * the shared records, such as DELIVS, COURIERS and ZONES. The page and the record types come in
 * through imports for their effect alone, the database is set up once, and before each test the
 * records are reset and the page opens with nothing chosen. The tests then click, press keys, or
 * call the functions behind the page directly. Where drawing may come a moment after a change, the
 * result is polled instead of read at once.
 */
import { beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { AUDIT, COURIERS, type Courier, DELIVS, type Delivery, isFree, PERMS, ZONES } from '#data';
import { $, $$, A, closePop, dateStr, topModal } from '#kit';
import '#kit/styles.css';
import '#modules/delivery/delivery.ts';
import { distribute } from '#modules/delivery/distribution.ts';
import { moveCouriers } from '#modules/delivery/movement.ts';
import '#modules/styles.css';
import '#record-types/accounting/cash-order.ts';
import '#record-types/accounting/journal-entry.ts';
import '#record-types/delivery/courier.ts';
import '#record-types/delivery/delivery.ts';
import '#record-types/supply/order.ts';
import { DB, formOf, undoByKey, XS, xApply, xCreate, xGet, xSet, xUpdate } from '#records';
import '#records/styles.css';
import { go, LIVE_HOOKS, renderApp } from '#shell';
import '#shell/styles.css';
import { figures } from '../page/read.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

let redraws = 0;
// The wrapper goes around xApply before the database is set up and passes each batch on unchanged.
// The count therefore rises by one for a batch, however many records it holds.
xApply.wrap((inner) => (batch) => {
  redraws++;
  inner(batch);
});

await DB.init();

beforeEach(() => {
  DB.reset();
  start('delivery', { dvSel: null });
});

/**
 * Runs the live hooks by hand, so that a test decides how often they run and need not wait for a
 * timer.
 */
const tick = () => {
  for (const hook of LIVE_HOOKS) hook();
};
const at = (x: number, y = 0.5) => ({ x, y });

test('a delivery goes to whoever is near and has little to do; what was given out before counts', () => {
  // The couriers stand at x 0.1 and 0.4, on the same y. A delivery at 0.2 is 0.1 from near and 0.2
  // from far, yet goes to far, because near already has two open ones. With nothing open, two
  // deliveries at 0.22 are 0.12 and 0.18 away: the first goes to near and at once counts as its
  // load, so the second goes to far.
  const [near, far] = ['K-07', 'K-18'].map((id, i) => ({ id, ...at(0.1 + 0.3 * i) })) as Courier[];
  for (const r of DELIVS) r.st = 'done';
  for (const r of DELIVS.slice(0, 2)) Object.assign(r, { cour: near.id, st: 'assigned' });
  const given = (...places: number[]) =>
    distribute(places.map((x) => at(x)) as Delivery[], [near, far]).map(([, { id }]) => id);
  expect(given(0.2)).toEqual([far.id]);
  for (const r of DELIVS) r.st = 'done';
  expect(given(0.22, 0.22)).toEqual([near.id, far.id]);
});

test('500 waiting deliveries are given out in one go, with one redraw', async () => {
  // These 500 join the three that wait in the demo data, hence 503 below.
  for (let i = 0; i < 500; i++)
    xCreate('delivery', { cust: `Клиент ${i}`, zone: ZONES[i % 5].id }, { norefresh: true });
  go('delivery');
  expect(figures()[3]).toBe('503');
  // Counting starts only here, so that neither creating the records nor opening the page is
  // counted.
  redraws = 0;
  $('[data-a=dvAuto]')!.click();
  await expect.poll(() => figures()[3]).toBe('0');
  expect(redraws).toBe(1);
  // The newest entry names one record and counts the other 502, and the entry before it tells of
  // another action. So the whole batch is a single line in the log, and one step back further down
  // must undo all 503.
  expect(AUDIT[0].obj).toContain('и ещё 502 записи');
  expect(AUDIT[1].what).not.toBe(AUDIT[0].what);
  expect(DELIVS.filter(({ st, cour }) => st === 'new' || !cour)).toEqual([]);
  expect($('.toast')!.textContent).toContain('503 доставки');
  const loads = COURIERS.filter(isFree).map(({ id }) => DELIVS.filter((r) => r.cour === id).length);
  expect(Math.max(...loads) - Math.min(...loads)).toBeLessThan(20);
  undoByKey();
  expect(DELIVS.filter(({ st, cour }) => st === 'new' && !cour)).toHaveLength(503);
});

test('only what is for today, or left from before, waits for a courier', async () => {
  // Yesterday's delivery joins the three waiting ones, which makes 4. The one a week ahead is
  // neither counted nor given a pin, and must still be new after the others are given out.
  const [left, next] = [-1, 7].map((days) =>
    xCreate('delivery', { cust: 'Клиент', zone: 'Z2', slot: '16:00–18:00', date: dateStr(days) }, { norefresh: true }),
  );
  go('delivery');
  expect([figures()[3], $(`.pin[data-id="${next.id}"]`)]).toEqual(['4', null]);
  expect($('.queue')!.textContent).toContain(`${left.id}, 16:00–18:00, вчера`);
  $('[data-a=dvAuto]')!.click();
  await expect.poll(() => figures()[3]).toBe('0');
  expect([left.st, next.st]).toEqual(['assigned', 'new']);
});

test('without a courier on the line nothing is given out, and a message says so', () => {
  for (const r of COURIERS) r.st = 'offline';
  $('[data-a=dvAuto]')!.click();
  expect($('.toast')!.textContent).toContain('Свободных курьеров нет');
  expect(DELIVS.filter(({ st }) => st === 'new')).toHaveLength(3);
});

test('the two nearest couriers are offered, and a click gives them the delivery', async () => {
  const waiting = DELIVS.find(({ st }) => st === 'new')!;
  const offers = $$(`[data-dv="${waiting.id}"]`);
  expect(offers.map((el) => $('.heard', el)!.previousSibling!.textContent)).toEqual(['Нурлан, 1,2 км', 'Азиз, 1,7 км']);
  // The second offer is clicked, not the nearest, so the courier stored must be the one chosen and
  // not simply the first.
  offers[1].click();
  expect(waiting).toMatchObject({ st: 'assigned', cour: 'K-07' });
  await expect.poll(() => $(`[data-dv="${waiting.id}"]`)).toBeNull();
});

test('couriers on their way come nearer, those without one stay', () => {
  const [rides, rests] = [xGet('courier', 'K-07')!, xGet('courier', 'K-23')!];
  const target = DELIVS.find(({ cour, st }) => cour === 'K-07' && st === 'route')!;
  // Both are copied out first, because moveCouriers changes the records themselves. A step covers
  // 6% of the way that is left: from 0.2 towards 0.7 a courier comes to 0.23.
  const [{ x }, before] = [rides, { ...rests }];
  moveCouriers();
  expect(rides.x).toBeCloseTo(x + (target.x - x) * 0.06);
  expect(rests).toEqual(before);
});

test('a tick moves markers and touches nothing else, whatever the person is at', async () => {
  const marker = $('.courier[data-id=K-07]')!;
  const place = marker.parentElement!.style.translate;
  $('.pin')!.focus();
  const changed: Node[] = [];
  const watch = new MutationObserver((changes) => changed.push(...changes.map(({ target }) => target)));
  watch.observe($('#view')!, { subtree: true, childList: true, attributes: true, characterData: true });
  for (let i = 0; i < 5; i++) tick();
  // The observer reports in a microtask. Without this pause, disconnect would throw away changes
  // not yet reported, and the list would be empty whatever the ticks had touched.
  await Promise.resolve();
  watch.disconnect();
  expect(marker.parentElement!.style.translate).not.toBe(place);
  expect(changed.filter((node) => !(node as Element).matches('.spot'))).toEqual([]);
  expect(document.activeElement).toBe($('.pin'));
});

test('the arrows lead from mark to mark, which for Tab are one stop', async () => {
  $('.pin')!.focus();
  await userEvent.keyboard('{ArrowRight}');
  expect(document.activeElement).toBe($$('.pin')[1]);
  expect($('#tt')!.textContent).toContain($$('.pin')[1].dataset.tt!);
  // Pins and couriers are one row for the keys: End goes from a pin to the last courier, and a
  // single Tab then leaves the map.
  await userEvent.keyboard('{End}');
  expect(document.activeElement).toBe($$('.courier').at(-1));
  await userEvent.tab();
  expect(document.activeElement!.closest('.city-map')).toBeNull();
});

test('of pins that lie on each other, a click asks which one is meant', async () => {
  const [first, second] = DELIVS.filter(({ st }) => st === 'new');
  xUpdate('delivery', second.id, { x: first.x, y: first.y });
  // The pins overlap only once the new place is drawn; a click before that would meet a pin lying
  // alone.
  await expect
    .poll(() => $(`.pin[data-id="${second.id}"]`)!.style.left)
    .toBe($(`.pin[data-id="${first.id}"]`)!.style.left);
  await userEvent.click($(`.pin[data-id="${second.id}"]`)!);
  const lines = $$('.menu [data-a=xOpenRef]').map((el) => el.dataset.id);
  expect(lines).toEqual([first.id, second.id]);
  closePop();
});

test('a chosen courier is marked on the map and in the list, until the next click', async () => {
  await userEvent.click($('.courier[data-id=K-18]')!);
  // The id comes twice, from the marker and from the line in the list. The next click is made in
  // the list, so a choice made on the map must also end there.
  expect($$('.on[data-a=dvSel]').map((el) => el.dataset.id)).toEqual(['K-18', 'K-18']);
  $('.item[data-id=K-18]')!.click();
  expect($$('.on[data-a=dvSel]')).toEqual([]);
});

test('cash that is accepted goes from the courier to the cash desk', async () => {
  go('delivery', 'cash');
  expect(figures()).toEqual(['413 800 ₽', '280 700 ₽', '64%']);
  $('[data-a=dvCash][data-id=K-18]')!.click();
  // The sum of K-18 is 28 700 ₽: it leaves the first figure, 413 800 to 385 100, and joins the
  // second, 280 700 to 309 400.
  await expect.poll(() => figures().slice(0, 2)).toEqual(['385 100 ₽', '309 400 ₽']);
  expect($('[data-a=dvCash][data-id=K-18]')).toBeNull();
});

test('tariffs outlast a restart; one of nothing is none, and the old one stays', async () => {
  go('delivery', 'zones');
  $('[data-a=dvTariff]')!.click();
  const form = formOf(topModal()!)!;
  // Zero is not taken over, so Z1 keeps 1490, while Z2 from the same form is still stored as 1350.
  xSet(form, 'Z1', 0);
  xSet(form, 'Z2', 1350);
  $('[data-a=xAskOk]', topModal()!)!.click();
  expect(ZONES.slice(0, 2).map(({ tariff }) => tariff)).toEqual([1490, 1350]);
  expect($('#view table')!.textContent.replace(/\s/g, ' ')).toContain('1 350 ₽');
  await restart();
  expect(ZONES.slice(0, 2).map(({ tariff }) => tariff)).toEqual([1490, 1350]);
});

test('whoever may only look sends nobody anywhere', () => {
  XS.asRole = PERMS['Логистика и доставка'].indexOf('read');
  renderApp();
  expect($$('#view :is([data-a=dvAuto], [data-a=dvAssign])')).toEqual([]);
  const before = structuredClone(DELIVS);
  // Hiding the buttons is not enough: called directly, the action itself must refuse. The deep
  // copy above is needed because a shallow one would change along with the records.
  A.dvAuto!(document.body);
  expect(DELIVS).toEqual(before);
  XS.asRole = null;
});
