/*
 * Checks the class timetable of the fitness module together with the memberships on which its
 * bookings rest. A test opens a class, books or ticks a guest in its dialog, and compares the page
 * with the visits and the status of the membership record. The records are reset before a test, so
 * counts such as 96 visits hold as a starting point. Some tests move the date or restart the app
 * to see what is kept, and the real date is restored afterwards.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { AUDIT, MEMBERS } from '#data';
import { $, $$, addDays, closeModal, closePop, dateStr, topModal } from '#kit';
import { DB, formOf, undo, xCreate, xDelete, xGet, xNew, xSet, xSetStatus, xUpdate } from '#records';
import { POV } from '#roles/rights/levels.ts';
import { personaApply } from '#roles/switching/apply.ts';
import { drawn } from '../page/drawn.ts';
import { figures, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

const visits = (id: string) => xGet('member', id)!.vis;
const said = () => words($$('.toast').at(-1));
const foot = () => words($('footer', topModal()));

/** Who can be booked, the chosen one first. */
function offered(): string[] {
  // Without a free client there is no picker to open. The optional call then does nothing, and the
  // result is an empty list.
  $('.pick', topModal())?.click();
  const names = $$('.picker [role=option] .text').map((line) => line.firstChild!.textContent!);
  closePop();
  return names;
}

const press = (action: string) => $(`[data-a=${action}]`, topModal())!.click();

/** The page stays open over night, so many times. */
async function sleep(nights = 1): Promise<void> {
  // Only Date is faked, so the timers on which drawing may depend go on running. The records have
  // to be told of the new day after the clock has moved.
  vi.useFakeTimers({ toFake: ['Date'], now: addDays(new Date(), nights) });
  DB.newDay();
  await drawn();
}

function open(id: string): void {
  // Closes a dialog that is still open, so that topModal afterwards means the class opened here.
  closeModal(true);
  $(`[data-a=fitOpen][data-id="${id}"]`)!.click();
}

/** Ticks or unticks a guest. Returns what the dialog says of them then. */
function mark(name: string): string {
  const box = $<HTMLInputElement>(`[aria-label="Пришёл: ${name}"]`)!;
  box.click();
  return words($('small', box.closest('label')!));
}

beforeAll(() => DB.init());

beforeEach(() => {
  DB.reset();
  for (const el of $$('.toast')) el.remove();
  start('fitness', { tab: 'classes' });
});

afterEach(() => {
  // The real clock must be back before newDay, or the records would stay on the day to which a
  // test has moved.
  vi.useRealTimers();
  DB.newDay();
  for (const id in POV) delete POV[id];
  personaApply();
});

test('the timetable shows how full the classes are', () => {
  expect(figures()).toEqual(['8', '75%', '3']);
  expect(words($('.kpi'))).toMatch(/2 без мест$/);
  // Each slot is reduced to its id and the first of the two tones that it has. The two with err
  // agree with the two classes without places in the figure above.
  const tones = $$('.slot').map((el) => [el.dataset.id, ['err', 'acc'].find((tone) => el.classList.contains(tone))]);
  expect(Object.fromEntries(tones)).toEqual({
    'ГЗ-301': 'acc',
    'ГЗ-302': 'err',
    'ГЗ-303': undefined,
    'ГЗ-304': undefined,
    'ГЗ-305': 'acc',
    'ГЗ-306': undefined,
    'ГЗ-307': 'err',
    'ГЗ-308': undefined,
  });
});

test('a visit counts once, however often it is marked, and is kept', async () => {
  open('ГЗ-301');
  const name = xGet('member', 'АБ-2201')!.n;
  expect([mark(name), visits('АБ-2201')]).toEqual(['Отмечен по QR', 97]);
  expect(AUDIT[0]).toMatchObject({ what: 'Отметил визит' });
  // Unticking takes the visit back, 97 to 96, so ticking again gives 97 and not 98.
  expect([mark(name), visits('АБ-2201')]).toEqual(['Записан', 96]);
  expect([mark(name), visits('АБ-2201')]).toEqual(['Отмечен по QR', 97]);
  expect(mark('Клиент 1')).toBe('Отмечен по QR');
  await restart();
  open('ГЗ-301');
  expect(visits('АБ-2201')).toBe(97);
  // After the restart it is still known that this visit was counted, so unticking leads back to
  // 96.
  expect([mark('Клиент 1'), mark(name), visits('АБ-2201')]).toEqual(['Записан', 'Записан', 96]);
});

test('who is booked today is not booked tomorrow, when the classes are there anew', async () => {
  xCreate('member', { n: 'Юна Первая', to: dateStr(9), st: 'active', vis: 0 });
  open('ГЗ-304');
  press('fitAdd');
  mark('Юна Первая');
  await restart();
  await drawn();
  expect(words($('.slot[data-id="ГЗ-304"]'))).toMatch(/7\/14/);
  await sleep();
  // Six were booked at first and seven with the new client. The next day has eight classes again,
  // and this one is back at six. It is looked up by its title, not by the id of yesterday.
  expect([
    figures()[0],
    $$('.slot')
      .filter((el) => words(el).includes('Пилатес'))
      .map(words),
  ]).toEqual(['8', [expect.stringMatching(/6\/14/)]]);
  open($$('.slot').find((el) => words(el).includes('Пилатес'))!.dataset.id!);
  expect(offered()).toEqual(['Юна Первая']);
});

test('a membership ends after its last day or its last visit, and begins anew when it is made active', async () => {
  const status = (id: string) => xGet('member', id)!.st;
  const { id } = xCreate('member', {
    n: 'Юна Первая',
    plan: 'Разовые 10 визитов',
    to: dateStr(9),
    st: 'active',
    vis: 9,
  });
  // The plan covers ten visits and nine are used, so this tick uses up the last one and the
  // membership expires. Unticking returns the visit and makes it active again.
  open('ГЗ-304');
  press('fitAdd');
  mark('Юна Первая');
  expect([visits(id), status(id)]).toEqual([10, 'expired']);
  mark('Юна Первая');
  expect([visits(id), status(id)]).toEqual([9, 'active']);
  // The last day is nine days ahead, so ten nights later the date alone ends the membership, with
  // a visit still left.
  await sleep(10);
  expect(status(id)).toBe('expired');
  // Making it active by hand starts it afresh from today with no visits, and one undo brings back
  // the count and the status together.
  xSetStatus('member', id, 'active', { byHand: true });
  expect(xGet('member', id)).toMatchObject({ st: 'active', from: dateStr(0), vis: 0 });
  undo();
  expect([visits(id), status(id)]).toEqual([9, 'expired']);
  xUpdate('member', id, { to: dateStr(0) });
  expect(status(id)).toBe('active');
});

test('the visit of a client with a new membership counts there, and is taken back there', () => {
  const { n } = xGet('member', 'АБ-2204')!;
  const { id } = xCreate('member', { n, to: dateStr(30), st: 'active', vis: 0 });
  open('ГЗ-301');
  mark(n);
  expect([visits(id), visits('АБ-2204')]).toEqual([1, 10]);
  // The new membership is frozen between the two clicks. The visit must still be taken back from
  // there, 1 to 0, and not from the other one of the same client.
  xUpdate('member', id, { st: 'frozen' });
  mark(n);
  expect([visits(id), visits('АБ-2204')]).toEqual([0, 10]);
});

test('a client with two memberships uses the one that the class was booked with', () => {
  const { n } = xGet('member', 'АБ-2201')!;
  const { id } = xCreate('member', { n, to: dateStr(30), st: 'active', vis: 0 });
  open('ГЗ-301');
  mark(n);
  expect([visits(id), visits('АБ-2201')]).toEqual([0, 97]);
});

test('clients with a membership that holds today are booked one after the other, until the class is full', async () => {
  open('ГЗ-305');
  expect(foot()).toBe('Все активные клиенты уже записаны');
  // The extra values come last and override the defaults. The default end is today, which still
  // counts as a valid day.
  const sell = (n: string, more = {}) =>
    xCreate('member', { n, plan: 'Утренний 3 мес', to: dateStr(0), st: 'active', vis: 0, ...more });
  sell('Юна Первая');
  sell('Юна Вторая');
  sell('Юна Поздняя', { to: dateStr(-1) });
  sell('Юна Будущая', { from: dateStr(1), to: dateStr(9) });
  sell('Юна Замёрзшая', { st: 'frozen' });
  open('ГЗ-305');
  // The client sold to last stands first. The other three are left out: one membership has ended,
  // one hasn't begun and one is frozen.
  expect(offered()).toEqual(['Юна Вторая', 'Юна Первая']);
  press('fitAdd');
  expect(said()).toMatch(/^Юна Вторая записан\(а\) на «Функциональный тренинг»/);
  expect(words($('header p', topModal()))).toMatch(/18 из 18$/);
  expect(words($$('.item b', topModal()).at(-1))).toBe('Юна Вторая');
  expect(foot()).toBe('Мест нет: новые записи попадут в лист ожидания');
  await drawn();
  expect(words($('.slot[data-id="ГЗ-305"]'))).toMatch(/18\/18/);

  // A booking in one class doesn't block another. The second client is offered first here again
  // and gets booked, which leaves the first one.
  open('ГЗ-304');
  press('fitAdd');
  expect(offered()).toEqual(['Юна Первая']);
});

test('a booking can be taken back, with the visit that was counted for it', () => {
  const { id } = xCreate('member', { n: 'Юна Первая', to: dateStr(9), st: 'active', vis: 0 });
  open('ГЗ-304');
  press('fitAdd');
  mark('Юна Первая');
  $('.toast button')!.click();
  expect([visits(id), offered(), words($('header p', topModal()))]).toEqual([
    0,
    ['Юна Первая'],
    expect.stringMatching(/6 из 14$/),
  ]);
  // Now the same booking is taken back by the general undo, after the dialog has been closed.
  press('fitAdd');
  closeModal();
  undo();
  open('ГЗ-304');
  expect(offered()).toEqual(['Юна Первая']);
});

test('a client whose name was mended is the same one, and one whose membership was deleted stays booked', () => {
  const { n } = xGet('member', 'АБ-2201')!;
  // The booking follows the membership by its record, so the new name appears in the class and the
  // client isn't offered a second time. Once the membership is deleted, the guest is found under
  // the name from before the change.
  xUpdate('member', 'АБ-2201', { n: 'Инесса Исправленная' });
  open('ГЗ-304');
  expect(words($('.item b', topModal()))).toBe('Инесса Исправленная');
  expect(offered()).toEqual([]);
  xDelete('member', 'АБ-2201');
  open('ГЗ-304');
  expect(mark(n)).toBe('Отмечен по QR');
});

test.each([
  ['read', []],
  ['own', ['Пришёл: Клиент 1']],
] as const)('with the right "%s", others’ memberships can’t be marked or booked', (level, free) => {
  xCreate('member', { n: 'Юна Первая', to: dateStr(9), st: 'active', vis: 0 });
  POV.cfo = { fitness: level };
  personaApply('cfo');
  start('fitness', { tab: 'classes' });
  open('ГЗ-304');
  expect($$('input:enabled, .pri:enabled', topModal()).map((el) => el.ariaLabel)).toEqual(free);
});

test('a membership may end on the day on which it begins, but not before', () => {
  xNew('member', { n: 'Юна Первая', to: dateStr(-1) });
  const submit = () => $('footer .pri', topModal())!.click();
  submit();
  expect(topModal()!.textContent).toContain('Дата окончания раньше даты начала');
  // Equal dates are accepted, so a membership can last a single day. The refused form stays open
  // and is simply sent again.
  xSet(formOf(topModal()!)!, 'to', dateStr(0));
  submit();
  expect(topModal()).toBeUndefined();
  expect(MEMBERS[0]).toMatchObject({ id: 'АБ-2206', sum: 420_000, vis: 0, st: 'active' });
});
