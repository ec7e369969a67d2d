/*
 * Checks the buttons that reach the person behind a record, and the sheets they open for calls,
 * letters and meetings. quick() puts the buttons into the page, a click opens a sheet, and the
 * helpers read and press what stands in it. pass() moves a fake clock instead of waiting, which
 * makes the length of a call exact. What remains of a call or a letter is then looked for among
 * the activities in ACTS, in the history of the record, or in both.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { ACTS, CO, CONTACTS, DEALS, PEOPLE } from '#data';
import { $, $$, closeModal, dateStr, element, html, S, topModal } from '#kit';
import { DB, type Row, showForm, XS, xDelete, xMeta, xRoleSet } from '#records';
import { words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { act, said } from '../record-types/by-hand.ts';

/**
 * Loaded here and not with the imports above, so that it runs after whole.ts has finished: a
 * module imported beside one with a top-level await doesn't wait for it.
 */
const { mxQuick } = await import('#phone/records/calls/quick.ts');

beforeAll(() => DB.init());

beforeEach(() => {
  // whole.ts fakes setInterval alone. Here the date and the clearing of intervals have to go with
  // it, so that pass() moves ticks and time together.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
  DB.reset();
  start('dashboard', { device: 'mobile' });
  $('.toasts')?.replaceChildren();
});

afterEach(() => {
  // Without `true` a sheet can stay open or give way to another, as a call under way does, and
  // this loop might not end.
  while (topModal()) closeModal(true);
  if (XS.asRole !== null) xRoleSet(null);
});

const person = CONTACTS[0];
/**
 * Found by the contact's name, so that the buttons of the deal have to reach `person`; the tests
 * below compare both with the same phone and name.
 */
const deal = DEALS.find(({ contact }) => contact === person.n)!;

/** The buttons that reach whom the record is about. */
function quick(type: string, r: object): HTMLButtonElement[] {
  const section = element(html`${mxQuick(type, r as Row)}`);
  $('.m-body')!.append(section);
  // Looks in the new section alone: a test that calls this twice has two sections in the page.
  return $$<HTMLButtonElement>('button', section);
}
const press = (action: string) => $(`.modal [data-a=${action}]`)!.click();
const pass = (seconds: number) => vi.advanceTimersByTime(seconds * 1000);
const clock = () => words($('[role=timer]'));
const subtitle = () => words($('.modal header p'));
const result = () => $<HTMLTextAreaElement>('#callResult')!;
/**
 * The history has its newest entry first.
 */
const newest = (type: string, id: string) => xMeta(type, id).h[0].text;

// The last column names the buttons that are enabled; the others are there too, but disabled, so
// that there are four in each case. Without a phone, call and WhatsApp go; without a contact, the
// letter goes as well and the meeting remains.
test.each([
  ['a contact', 'contact', person, ['Позвонить', 'WhatsApp', 'Письмо', 'Встреча']],
  ['one without a phone', 'contact', { ...person, ph: '' }, ['Письмо', 'Встреча']],
  ['a deal, by its contact', 'deal', deal, ['Позвонить', 'WhatsApp', 'Письмо', 'Встреча']],
  ['a deal whose contact is unknown', 'deal', { ...deal, contact: 'Никто' }, ['Встреча']],
  ['a company', 'company', { ...CO[0], ph: '+7 (495) 100-10-10', em: '' }, ['Позвонить', 'WhatsApp', 'Встреча']],
  ['a colleague', 'employee', PEOPLE[1], ['Позвонить', 'WhatsApp', 'Письмо', 'Задача']],
])('whom a record is about can be reached as far as it is known how: %s', (_, type, r, open) => {
  const buttons = quick(type, r);
  expect(buttons.filter(({ disabled }) => !disabled).map(words)).toEqual(open);
  expect(buttons).toHaveLength(4);
});

test('two contacts of one name: a deal reaches the one of its company', () => {
  // The twin has another company and phone, and is put first: a search by name alone would find it
  // before `person`.
  const other = { ...person, id: 'ct-twin', co: 'Другая компания', ph: '+7 (900) 000-00-00' };
  CONTACTS.unshift(other);
  quick('deal', deal)[0].click();
  expect(subtitle()).toBe(person.ph);
  CONTACTS.shift();
});

test('a call is among the activities of the client, with what came of it', () => {
  quick('deal', deal)[0].click();
  pass(2);
  expect(clock()).toBe('Вызов…');
  // The first three seconds count as ringing: 2 + 66 = 68 seconds have passed, and 68 - 3 = 65 are
  // shown as 01:05.
  pass(66);
  expect(clock()).toBe('01:05');
  press('mxCallEnd');
  expect(subtitle()).toBe(`${person.n}, 01:05`);
  result().value = 'Перезвонить завтра  ';
  $('.modal [data-v="Отправить КП"]')!.click();
  // The spaces at the end are cut off before the ready-made phrase is joined on with a full stop.
  expect(result().value).toBe('Перезвонить завтра. Отправить КП');
  press('mxCallSave');
  const about = { deal: deal.id, co: deal.co, contact: person.n };
  // `dur` counts minutes, and one that has begun counts in full: 65 seconds become 2.
  const kept = { type: 'call', st: 'done', dur: 2, when: dateStr(0), res: 'Перезвонить завтра. Отправить КП' };
  expect(ACTS[0]).toMatchObject({ ...about, ...kept });
  expect(newest('deal', deal.id)).toBe('Звонок с телефона: Перезвонить завтра. Отправить КП');
  expect(said()).toEqual(['Звонок сохранён в истории клиента']);
  $('.toast button')!.click();
  expect([S.m.screen, S.m.p]).toEqual(['xd', `activity|${ACTS[0].id}`]);
});

test('nobody answers: that is kept as a missed call, and the contact counts as silent as before', () => {
  const { last } = person;
  person.last = dateStr(-40);
  quick('contact', person)[0].click();
  // Two seconds are less than the three of ringing, so ending the call now means that nobody has
  // answered.
  pass(2);
  press('mxCallEnd');
  expect(subtitle()).toBe(`${person.n}, не дозвонились`);
  press('mxCallSave');
  expect(ACTS[0]).toMatchObject({ type: 'call', st: 'miss', contact: person.n });
  expect(person.last).toBe(dateStr(-40));
  person.last = last;
});

test('a call that is under way can be closed, but not lost; before that, closing it ends it', () => {
  quick('contact', person)[0].click();
  // Still ringing: closing ends the call, and no sheet for its result follows. The ten seconds
  // after it would let a timer run on that had been left behind.
  closeModal();
  expect(topModal()).toBeUndefined();
  pass(10);

  quick('contact', person)[0].click();
  pass(5);
  closeModal();
  // 5 - 3 = 2 seconds of talk. From here on closing leads to the result, so that the call can
  // still be saved.
  expect(subtitle()).toBe(`${person.n}, 00:02`);
  result().value = 'Договорились';
  // There is typed text now, so this brings up a question instead of closing; the press after it
  // closes the question, and the text has to be there still.
  closeModal();
  press('closeModal');
  expect(result().value).toBe('Договорились');
  // The deal of the call may be gone by now.
  xDelete('contact', person.id);
  press('mxCallSave');
  expect(ACTS[0]).toMatchObject({ contact: person.n, res: 'Договорились' });
});

test("a contact's own buttons open the same here, and nothing is said to be done before it is", () => {
  const before = ACTS.length;
  act('contact', person, 'Позвонить');
  expect([subtitle(), ACTS.length, said()]).toEqual([person.ph, before, []]);
  closeModal(true);
  act('contact', person, 'Письмо');
  expect(subtitle()).toBe(`${person.n}, ${person.em}`);
});

test('who may not create activities still leaves the call in the history', () => {
  XS.asRole = 4;
  const before = ACTS.length;
  quick('contact', person)[0].click();
  // One second beyond the ringing, so that it counts as answered and not as missed.
  pass(4);
  press('mxCallEnd');
  result().value = 'Ждут счёт';
  press('mxCallSave');
  expect(ACTS).toHaveLength(before);
  expect(newest('contact', person.id)).toBe('Звонок с телефона: Ждут счёт');
  expect(said()).toEqual(['Звонок отмечен в истории']);
});

test('a letter needs a text; the draft of Mirel leaves the subject alone, and gives back what it replaces', () => {
  // The letter is the third button; the place is fixed, since buttons that can't be used stay in
  // the row.
  quick('contact', person)[2].click();
  const text = $<HTMLTextAreaElement>('#mailText')!;
  press('mxMailSend');
  expect([said(), document.activeElement]).toEqual([['Напишите текст письма'], text]);
  $<HTMLInputElement>('#mailSubject')!.value = 'Счёт';
  text.value = 'Моё письмо';
  press('mxMailAi');
  expect(text.value).toMatch(RegExp(`^Добрый день, ${person.n.split(' ')[0]}!\n\nСпасибо`));
  // The newest message is the last one; its button takes the draft back.
  $$('.toast button').at(-1)!.click();
  expect(text.value).toBe('Моё письмо');
  closeModal();
  press('closeModal');
  press('mxMailSend');
  expect([newest('contact', person.id), topModal()]).toEqual(['Письмо: Счёт', undefined]);
});

test.each([
  ['deal', deal, { type: 'meet', subj: `Встреча: ${deal.name}`, deal: deal.id, co: deal.co, contact: person.n }],
  ['company', CO[0], { type: 'meet', subj: `Встреча: ${CO[0].n}`, co: CO[0].n }],
  ['employee', PEOPLE[1], { t: `Связаться: ${PEOPLE[1].name}`, who: PEOPLE[0].name }],
])('the last button begins a meeting or a task that knows whom it is with: %s', (type, r, preset) => {
  const form = vi.fn();
  // The spy notes the preset and hands everything on to the real form, so that the button still
  // does all it does for a user.
  showForm.wrap((inner) => (d, row, options) => {
    form(options.preset);
    return inner(d, row, options);
  });
  quick(type, r).at(-1)!.click();
  expect(form).toHaveBeenCalledWith(expect.objectContaining(preset));
});
