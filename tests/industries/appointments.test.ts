/*
 * Checks booking in the clinic and the salon: day summaries, free times, clashes and what a
 * limited role gets to see. The tests change records directly or through the form, and then read
 * the schedule or the list. Both branches share the chosen day, which is why a test can pick it in
 * one and go on in the other. Each test begins with fresh data on today's clinic schedule, and the
 * manager's rights are cleared afterwards.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { DOC_SP, MASTERS } from '#data';
import { $, $$, closeModal, dateStr, dayMonth, today0, topModal } from '#kit';
import { DB, formOf, xForm, xGet, xNew, xRead, xSet, xSetStatus, xUpdate } from '#records';
import { POV } from '#roles/rights/levels.ts';
import { personaApply } from '#roles/switching/apply.ts';
import { drawn } from '../page/drawn.ts';
import { figures, words } from '../page/read.ts';
import { start } from '../page/start.ts';

beforeEach(() => {
  DB.reset();
  start('clinic', { tab: 'sched', vxDay: 0 });
});
afterEach(() => {
  POV.manager = undefined;
  personaApply(null);
});

const heads = () => $$('.time-grid header small').map(words);
const slots = () => $$('.slot').map(words);
/**
 * The offset counts from today, not from the day that is shown: 2 after -1 means the day after
 * tomorrow.
 */
const day = (offset: number) => $(`[data-a=vxDay][data-v="${offset}"]`)!.click();

test('the schedules sum up the day that is chosen in either', () => {
  expect(figures()).toEqual(['17', '28%', '47%', '0']);
  expect(heads()[1]).toBe('Кардиолог · загрузка 27%');
  day(-1);
  expect(figures()).toEqual(['1', '1%', '100%', '1']);
  day(2);
  expect(figures()).toEqual(['0', '0%', '0%', '0']);
  day(1);
  // No day is passed here, so the salon opens on the day chosen in the clinic, which is tomorrow.
  start('salon', { tab: 'sched' });
  expect(figures()).toEqual(['3', '37 тыс ₽', '53']);
  day(0);
  expect(figures()).toEqual(['9', '149 тыс ₽', '36']);
  // The columns add up to the first figure: 3 + 4 + 2 = 9.
  expect(heads()).toEqual(['3 записи', '4 записи', '2 записи']);
});

test('who has not come takes time but brings no money', async () => {
  start('salon', { tab: 'sched', vxDay: 0 });
  xSetStatus('appt', 'ЗП-7310', 'noshow');
  await drawn();
  // The takings fall from 149 to 140 thousand, while the number of bookings and the third figure
  // stay as they were.
  expect(figures()).toEqual(['9', '140 тыс ₽', '36']);
  expect($('.slot[data-id="ЗП-7310"]')!.className).toContain('err');
});

test('the lists sum up today, and go by the clock within a day', () => {
  xUpdate('visit', 'ПР-3307', { tm: '8:50' });
  start('clinic', { tab: 'list' });
  expect(figures()).toEqual(['17', '3', '6%', '261 тыс ₽']);
  expect(words($('#view .kpis'))).toContain('7 ещё впереди');
  // The time 8:50 has no leading zero on purpose. Compared as text it would come after 09:30, but
  // by the clock it comes before 09:00. The 16:00 in front of it belongs to another day.
  const times = $$('#view tbody tr').map((row) => words(row).match(/\d?\d:\d\d/)![0]);
  expect(times.slice(0, 4)).toEqual(['16:00', '8:50', '09:00', '09:30']);
  start('salon', { tab: 'list' });
  expect(figures()[0]).toBe('9');
});

test('the salon tells what each service has brought in this week, as one sum', async () => {
  const manicure = () => words($('#pane')).match(/Маникюр с покрытием[^₽]+/g);
  start('salon', { tab: 'stats' });
  expect(manicure()).toEqual(['Маникюр с покрытием45 тыс ']);
  // Seven days back lies outside this week on whatever weekday the test runs. Together with the
  // missed booking this takes the sum from 45 to 21 thousand.
  xUpdate('appt', 'ЗП-7306', { date: dateStr(-7) });
  xSetStatus('appt', 'ЗП-7308', 'noshow');
  await drawn();
  expect(manicure()).toEqual(['Маникюр с покрытием21 тыс ']);
});

test('a click on free time books that person, day and time', async () => {
  day(1);
  const free = $('[data-a=vxVisit][data-tm="12:30"][data-col="Др. Мкртумян"]')!;
  // A click from code doesn't move the focus, so it is set first, as a real click would do. After
  // saving, the focus must land on the new booking rather than get lost with the replaced button.
  free.focus();
  free.click();
  const form = formOf($('.form', topModal())!)!;
  expect(xRead(form)).toMatchObject({ doc: 'Др. Мкртумян', sp: 'Кардиолог', date: dateStr(1), tm: '12:30' });
  xSet(form, 'pt', 'Пациент из формы');
  $('[data-a=xSubmit]:not([data-more])', topModal())!.click();
  await drawn();
  const made = '12:30 · Пациент из формы Кардиолог · ОМС, Записан';
  expect(slots()).toContain(made);
  expect(words(document.activeElement!)).toBe(made);

  start('salon', { tab: 'sched' });
  $('[data-a=vxAppt][data-tm="15:00"]')!.click();
  const { master, svc, sum } = xRead(formOf($('.form', topModal())!)!);
  expect([master, svc, sum]).toEqual(['Алиса Тугаринова', 'Стрижка и укладка', 14_000]);
});

/** Enters a patient in the form of a new record. Returns what it says of the time, or nothing once it is saved. */
function enter(tm: string, date: string): string | undefined {
  $('[data-a=xlNew]')!.click();
  const form = formOf($('.form', topModal())!)!;
  for (const [k, value] of Object.entries({ pt: 'Второй', doc: DOC_SP[0].n, date, tm })) xSet(form, k, value);
  $('[data-a=xSubmit]:not([data-more])', topModal())!.click();
  // A form that is refused stays open, and the text of its time field holds the reason. The caller
  // then has to close it.
  return topModal() && words($('[id$=-tm]', topModal())!.closest('.field'));
}

test('a new patient is offered the next time at which the doctor is free', () => {
  // The form is opened just to read the time it proposes, and it stays open. The loop at the end
  // of the test closes all of them.
  const offered = (doc?: string) => xRead(xForm('visit', undefined, { preset: doc ? { doc } : {} })!).tm;
  expect([offered(), offered('Др. Лисогор')]).toEqual(['10:30', '10:00']);
  // The visit had held 10:00, so the offer was 10:30. Once the patient hasn't come, 10:00 is
  // offered again.
  xUpdate('visit', 'ПР-3320', { st: 'noshow' });
  expect(offered()).toBe('10:00');
  while (topModal()) closeModal(true);
});

test('a visit that doesn’t say what it is for takes the usual time', async () => {
  xUpdate('visit', 'ПР-3320', { sp: '' });
  day(1);
  await drawn();
  expect(heads()[0]).toBe('Терапевт · загрузка 8%');
  xNew('visit', {});
  // Were a visit without a purpose counted as taking no time, 10:00 would be offered here.
  expect(xRead(formOf($('.form', topModal())!)!).tm).toBe('10:30');
  closeModal(true);
});

test('nobody begins with two patients at once, however day and time are written', () => {
  const taken = `У врача уже есть пациент в 09:00: ${xGet('visit', 'ПР-3307')!.pt}`;
  const today = today0();
  const withYear = `${dayMonth(today)} ${today.getFullYear()}`;
  // Both pairs mean the same moment, so the clash has to be found by value and not by comparing
  // the text.
  for (const [tm, date] of [
    ['09:00', dateStr(0)],
    ['9:00', withYear],
  ]) {
    expect(enter(tm, date), date).toContain(taken);
    closeModal(true);
  }
  // Ten minutes later is accepted although the earlier visit may still be going on: what is
  // refused is the same start with the same doctor.
  expect(enter('09:10', withYear)).toBeUndefined();
  expect(enter('09:00', dateStr(2))).toBeUndefined();
  // The place of who hasn't come is free, and a record doesn't stand in its own way.
  xUpdate('visit', 'ПР-3307', { st: 'noshow' });
  expect(enter('9:00', dateStr(0))).toBeUndefined();
  xForm('visit', 'ПР-3307');
  $('[data-a=xSubmit]', topModal())!.click();
  expect(topModal()).toBeUndefined();
});

test('who may only look is offered no free time; who sees only own clients still sees what is taken', async () => {
  POV.manager = { salon: 'read' };
  personaApply('manager');
  start('salon', { tab: 'sched', vxDay: 0 });
  expect([$$('.free').length, $$('button.slot').length]).toEqual([0, 9]);
  expect(words($('#pane small.muted'))).toBe('Нажмите на запись, чтобы открыть её');
  POV.manager.salon = 'own';
  start('salon', { tab: 'sched' });
  // With rights to own records, other people's bookings are no longer buttons and show just the
  // time. The money and the count drop to zero, but the column heads still count every booking.
  expect([$$('button.slot').length, slots()[0]]).toEqual([0, '11:00 · Занято']);
  expect([...figures(), ...heads()]).toEqual(['0', '0 ₽', '36', '3 записи', '4 записи', '2 записи']);
  // Nor does the form tell who has it.
  xNew('appt', { cl: 'Новый', master: MASTERS[0], date: dateStr(0), tm: '11:00' });
  $('[data-a=xSubmit]:not([data-more])', topModal())!.click();
  expect(words($('[id$=-tm]', topModal())!.closest('.field'))).toContain('Это время уже занято');
  closeModal(true);
  // What is free again is offered, and nothing else stands there.
  xUpdate('appt', 'ЗП-7301', { st: 'noshow' });
  await drawn();
  // For this role a missed booking disappears and its time is offered, whereas with full rights it
  // stays visible and marked.
  expect(slots()).toHaveLength(8);
  expect($(`.free[data-col="${MASTERS[0]}"][data-tm="11:00"]`)).not.toBeNull();
});
