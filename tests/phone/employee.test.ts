/*
 * Goes through the employee's own app on the phone: the day with its tasks and meetings, rooms,
 * requests, documents and colleagues. The app starts once, while the role is taken on anew before
 * each test. The tests make or change records, let the screen draw again, and compare what its
 * panels show with the data. Panels are found by their titles, through the small helpers at the
 * top.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { BOOKINGS, HR_DOCS, ME, PEOPLE, TASKS } from '#data';
import { $, $$, closeModal, dateStr, element, html, MODALS, putText } from '#kit';
import { mgo } from '#phone/shell/navigation.ts';
import { mScreenHTML } from '#phone/shell/screen.ts';
import { current, formOf, xCreate, xMeta, xUpdate } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { drawn } from '../page/drawn.ts';
import { text, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { answer } from '../record-types/by-hand.ts';

beforeAll(() => start('dashboard', { device: 'mobile' }));
// Passing through the owner makes the switch to the employee a real change of role, even if the
// test before ended as the employee.
beforeEach(() => {
  personaSet('owner', { silent: true });
  personaSet('employee', { silent: true });
});

/**
 * The title has to match exactly. A panel that is not on the screen gives undefined, which is how
 * a test tells that there are no meetings today.
 */
const part = (title: string) => $$('.m-body .panel').find((el) => $('h3', el)?.textContent === title);
const rows = (title: string) => $$('.item b', part(title)).map(words);
/**
 * The text of a figure begins with its label, so cutting off the label leaves the value: "Задачи5"
 * becomes "5".
 */
const figure = (label: string) => words($$('.kpi').find((el) => words(el).startsWith(label))).slice(label.length);
const click = (selector: string) => $(selector)!.click();

test('the day has five of the tasks, and the next one comes when one is ticked off', async () => {
  xCreate('task', { t: 'Чужая', who: PEOPLE[0].name, st: 'todo' });
  for (const t of ['Три', 'Два', 'Один', 'Ноль']) xCreate('task', { t, who: ME.name, st: 'todo' });
  const open = TASKS.filter(({ who, st }) => who === ME.name && st !== 'done').map(({ t }) => t);
  // Four of the seven are made here and three come from the data. The colleague's task is left out
  // by the filter and must not appear on the screen either.
  expect(open).toHaveLength(7);
  await drawn();
  expect([figure('Задачи'), rows('Мои задачи')]).toEqual(['5', open.slice(0, 5)]);
  click('.tick');
  await drawn();
  // The first task has been ticked off, so the list moves up by one: the second to the sixth are
  // shown, and there are five again.
  expect(rows('Мои задачи')).toEqual(open.slice(1, 6));
});

test('today’s meetings are there by the clock, without others’, later and cancelled ones', async () => {
  expect(part('Встречи сегодня')).toBeUndefined();
  const book = (t: string, from: string, more = {}) =>
    xCreate('booking', { t, res: 'R3', who: ME.name, date: dateStr(0), from, to: from.replace('0', '5'), ...more });
  // The meeting at 16:00 is entered before the one at 09:00 and still has to come after it.
  book('Ретро', '16:00');
  book('Стендап', '09:00');
  book('Завтра', '10:00', { date: dateStr(1) });
  book('Чужая', '11:00', { who: PEOPLE[0].name });
  xUpdate('booking', book('Отменена', '12:00').id, { st: 'cancel' });
  await drawn();
  expect([figure('Встречи'), rows('Встречи сегодня')]).toEqual(['2', ['Стендап', 'Ретро']]);
});

// An hour is taken as soon as a booking touches it: 10:00 to 11:30 takes 10:00 and 11:00. The end
// does not count, so 09:30 to 10:00 leaves the hour from 10:00 free. For 12:30 to 14:00 just 12:00
// is expected among the disabled buttons. Bookings for another day, cancelled ones and those of
// another room take nothing.
test.each([
  ['10:00', '11:30', {}, ['10:00', '11:00']],
  ['09:30', '10:00', {}, ['09:00']],
  ['12:30', '14:00', {}, ['12:00']],
  ['15:00', '16:00', { date: dateStr(1) }, []],
  ['15:00', '16:00', { st: 'cancel' }, []],
  ['15:00', '16:00', { res: 'R2' }, []],
] as const)('a booking from %s to %s, %o takes the hours %o of a room', (from, to, more, taken) => {
  // The array is emptied in place, because the app reads the same one. The booking below is then
  // the sole reason for a disabled button.
  BOOKINGS.length = 0;
  BOOKINGS.push({ id: 'БР-1', res: 'R1', t: 'Совет', who: ME.name, date: dateStr(0), from, to, st: 'ok', ...more });
  mgo('e_book');
  expect($$('button:disabled', part('Ока')).map(words)).toEqual(taken);
});

test('an hour of a room is booked by two presses and a word, for today, and is taken then', () => {
  mgo('e_book');
  // The eighth button of this room stands for 17:00, and a press books one hour from there.
  click('[data-res=R3]:nth-child(8)');
  answer({ t: 'Созвон' });
  expect(BOOKINGS[0]).toMatchObject({
    res: 'R3',
    who: ME.name,
    date: dateStr(0),
    from: '17:00',
    to: '18:00',
    st: 'ok',
  });
  // The screen is opened again so that it is drawn with the new booking.
  mgo('e_book');
  expect($$('button:disabled', part('Онега')).map(words)).toContain('17:00');
});

test('a request begins with what it is for; each department says how long it takes', () => {
  mgo('e_new');
  // The six characters before the term are cut off, which leaves the department and its time.
  const terms = $$('.m-body .panel').map((el) => `${words($('h3', el))}: ${words($('small', el)).slice(6)}`);
  expect(terms).toEqual([
    'IT-служба: 8 ч',
    'Персонал: 1 дн.',
    'Офис и АХО: 1 дн.',
    'Охрана: 2 ч',
    'Закупки: 3 дн.',
    'Бухгалтерия: 2 дн.',
    'Юристы: 2 дн.',
    'Логистика: 6 ч',
  ]);
  click('[data-c="Командировка"]');
  const form = formOf($('[data-fk=t]'))!;
  // The pressed button has already filled in both the department and the kind of request.
  expect(['dept', 'c_hr'].map((k) => current(form, k))).toEqual(['HR', 'Командировка']);
});

/** What the owner sees of the app in its pictures. */
const picture = (id: string) => words(element(html`<div>${mScreenHTML(id, '', false)}</div>`));

test('documents ask for the employee until all are settled, also in the pictures that the owner sees', async () => {
  const me = ME.name;
  const open = HR_DOCS.filter(({ st }) => st === 'new');
  // This Russian word form goes with numbers such as 2, 3 or 4, so the data has to keep that many
  // new documents for the employee.
  expect(text('.e-papers b')).toBe(`${open.length} документа ждут вас`);
  click('.e-papers button');
  for (const { id } of open) click(`[data-a=ptlDoc][data-id=${id}]`);
  // Settling a document takes a while, so the test waits until no button for it is left before it
  // opens the day again.
  await expect.poll(() => $('[data-a=ptlDoc]')).toBeNull();
  mgo('e_today');
  expect($('.e-papers')).toBeNull();
  personaSet('owner', { silent: true });
  // First makes sure that the picture is one of the employee. Otherwise the next check could pass
  // simply because somebody else is shown.
  expect(picture('e_me')).toContain(me);
  expect(picture('e_today')).not.toContain('ждут вас');
});

test('colleagues are found by their department, too, while somebody types on', () => {
  mgo('e_team');
  const field = $<HTMLInputElement>('.find input')!;
  field.focus();
  putText(field, 'охрана');
  const found = PEOPLE.filter(({ dept }) => dept === 'Охрана').map(({ name }) => name);
  expect($$('.m-body .panel b').map(words)).toEqual(found);
  // The list below has been drawn anew for the typed text, but the field must stay the same
  // element and keep the focus, or typing would break off.
  expect(document.activeElement).toBe(field);
  putText(field, 'нет такого');
  expect(text('.m-body .empty b')).toBe('Никого не нашли');
});

test('a colleague is called, and written to; what they talk about is not kept', () => {
  mgo('e_team');
  const [, other] = PEOPLE;
  // Opens the card of a colleague and returns the ways to reach them. The card stays open, so
  // whoever calls this has to close it before the next one.
  const ways = (id: string) => {
    click(`.m-body [data-id=${id}]`);
    return $$('.modal .m-quick button').map(words);
  };
  expect(ways(other.id)).toEqual(['Позвонить', 'Написать', 'Почта', 'Встреча']);
  // The length of the history before the call and the letter; it has to be the same afterwards.
  const { length } = xMeta('employee', other.id).h;
  click('.modal [data-a=eCall]');
  expect(words($$('.modal header p').at(-1))).toBe(other.ph);
  click('[data-a=mxCallEnd]');
  click('.modal [data-a=eMail]');
  putText($('#mailText')!, 'Добрый день');
  click('[data-a=mxMailSend]');
  // The sheets of the call and the letter are gone, and the colleague's card beneath them is the
  // one left.
  expect([MODALS.length, xMeta('employee', other.id).h.length]).toEqual([1, length]);
  closeModal();
  // On one's own card there is nobody to call or write to.
  expect(ways(ME.id)).toEqual([]);
  closeModal();
  ways(other.id);
  click('.modal [data-a=toChat]');
  // Going to the chat closes the card, too, so that it does not lie over the conversation.
  expect([MODALS.length, text('.m-nav h1')]).toEqual([0, expect.stringContaining(other.name)]);
});
