/*
 * Checks vehicles and their expenses: the advice on their condition, the rules for plates, the way
 * to the service and back, and the numbering of expenses. Records are made with `xCreate` or
 * through the form, and actions are triggered by their label with `act`, as a user would. New
 * expenses are expected at the front of `VEXP`. Dialogs outlive a test, so they are closed before
 * the next one starts.
 */
import { beforeEach, expect, test } from 'vitest';
import { VEXP, type Vehicle } from '#data';
import { $, closeModal, dateStr, MODALS } from '#kit';
import { needsAttention, vehicleAdvice } from '#record-types/fleet/condition.ts';
import '#record-types/fleet/expense.ts';
import '#record-types/fleet/vehicle.ts';
import { undo, xCreate, xDelete, xForm } from '#records';
import { act, answer, said } from './by-hand.ts';

/**
 * Nothing here calls for attention, so a test changes just the value it is about.
 */
const WELL = { fuel: 29, norm: 29, to: 5000, ins: dateStr(90) };

const vehicle = (values: Partial<Vehicle> = {}): Vehicle =>
  xCreate('vehicle', { plate: 'М111ММ 77', model: 'Соболь', st: 'free', ...WELL, ...values });

beforeEach(() => {
  while (MODALS.length) closeModal(true);
});

// The cases sit on both sides of each limit. 30.45 is exactly 5% over the norm of 29 and still
// passes, while 30.5 does not; 1000 km and 30 days pass, 999 and 29 do not. Several remarks are
// joined by a semicolon.
test.each<[Partial<Vehicle>, string]>([
  [{}, 'машина в порядке.'],
  [{ fuel: 30.45 }, 'машина в порядке.'],
  [{ fuel: 30.5 }, 'перерасход топлива 5% к норме — проверьте маршрут и стиль вождения.'],
  [{ to: 1000 }, 'машина в порядке.'],
  [{ to: 999 }, 'до ТО осталось 999 км, запишите машину на сервис.'],
  [{ to: 0, ins: dateStr(-2) }, `ТО просрочено; страховка заканчивается ${dateStr(-2)}.`],
  [{ ins: dateStr(29) }, `страховка заканчивается ${dateStr(29)}.`],
  [{ ins: dateStr(30) }, 'машина в порядке.'],
  [{ ins: '' }, 'машина в порядке.'],
])('a vehicle with %o: %s', (values, said) => {
  // Inside this test `said` is the expected text and hides the imported helper of the same name.
  const r = vehicle(values);
  expect(vehicleAdvice(r)).toBe(said);
  expect(needsAttention(r)).toBe(said !== 'машина в порядке.');
});

// An accepted plate is saved with its vehicle, so each accepted case needs a plate of its own.
test.each([
  ['А777АВ 77', ''],
  ['А777ВС 77', 'Уже есть: «А777ВС 77, КамАЗ 54901»'],
  ['а778вс 77', ''],
  ['a779bc177', ''],
  ['123 ABC 02', ''],
  ['А777ВС', 'Формат: А777ВС 77'],
  ['Б777ВС 77', 'Формат: А777ВС 77'],
])('the plate %s: "%s"', (plate, wrong) => {
  xForm('vehicle');
  answer({ plate, model: 'Соболь' });
  expect($('[data-wrap=plate].err .fh')?.textContent ?? '').toBe(wrong);
});

test('a vehicle goes to the service, which is paid, and comes back', () => {
  const r = vehicle({ to: 300 });
  act('vehicle', r, 'Отправить на ТО');
  expect(r.st).toBe('repair');
  // Sending the vehicle off also creates the expense, dated tomorrow and not yet paid.
  expect(VEXP[0]).toMatchObject({ veh: r.id, kind: 'ТО', date: dateStr(1), sum: 45_000, st: 'new' });
  act('vexp', VEXP[0], 'Оплатить');
  expect(VEXP[0].st).toBe('ok');
  expect(said()).toContain('Оплачено');
  act('vehicle', r, 'Вернуть в работу');
  expect(r).toMatchObject({ st: 'free', to: 10_000 });
});

test('a vehicle sent to the service by a wrong click stays on its way, and nothing is to be paid', () => {
  const r = vehicle({ st: 'route' });
  act('vehicle', r, 'Отправить на ТО');
  // One undo has to take back both the state and the expense that came with it.
  undo();
  expect(r.st).toBe('route');
  expect(VEXP.filter(({ veh }) => veh === r.id)).toEqual([]);
});

test('an expense is numbered by its kind, and no number comes twice', () => {
  // Read before anything is spent, because the kinds share one count and differ only in the
  // prefix. A kind without a prefix of its own gets РТ.
  const next = 9000 + VEXP.length;
  const spend = (kind: string) => xCreate('vexp', { kind, veh: 'ТС-01', sum: 1, note: '' } as object).id;
  expect([spend('Топливо'), spend('Ремонт'), spend('Штраф'), spend('Парковка')]).toEqual([
    `ГСМ-${next}`,
    `ТО-${next + 1}`,
    `ШТ-${next + 2}`,
    `РТ-${next + 3}`,
  ]);
  // Were the number taken from the length of the list, the next expense would get `next + 3`
  // again.
  xDelete('vexp', VEXP.at(-1)!.id, { quiet: true });
  expect(spend('Парковка')).toBe(`РТ-${next + 4}`);
});
