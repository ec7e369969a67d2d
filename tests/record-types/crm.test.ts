/*
 * Checks how deals, companies, contacts and activities affect one another and the records around
 * them. A deal's stage drives its chance and its age, and winning or losing it also touches news,
 * notifications, invoices and the reason of a loss; undo has to take these along without
 * destroying what was entered since. Companies are added by deals, renamed across records and
 * looked up in the registers by taxpayer number. The tests change records through the record calls
 * or their actions, then read the shared lists, where new entries stand first, and the messages
 * shown.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ACTS, CO, CONTACTS, type Contact, DEALS, type Deal, INVOICES, NOTIFS } from '#data';
import { $, addDays, closeModal, dateStr, S } from '#kit';
import '#record-types/crm/activity.ts';
import '#record-types/crm/company.ts';
import '#record-types/crm/contact.ts';
import '#record-types/crm/deal.ts';
import { dealInv } from '#record-types/crm/offer.ts';
import { xEgov } from '#record-types/crm/register-lookup.ts';
import '#record-types/finance/invoice.ts';
import { DB, ENT, innOk, type Row, undo, xCreate, xGet, xMeta, xSetStatus, xUpdate } from '#records';
import { restart } from '../records/restart.ts';
import { act, said } from './by-hand.ts';

beforeEach(() => void vi.useFakeTimers());
// Toasts are removed as well, since some tests compare the messages shown and must not meet those
// of an earlier one.
afterEach(() => {
  vi.useRealTimers();
  while ($('.modal')) closeModal(true);
  $('.toasts')?.remove();
});

/**
 * The company is taken from an existing deal, so by default nothing new enters the directory.
 */
const deal = (values: Partial<Deal> = {}): Deal =>
  xCreate('deal', { name: 'Пробная', co: DEALS[0].co, stage: 'prop', amt: 1_000_000, ...values });

// Each row gives a title, the values at creation, the later changes and the chance expected after
// both.
test.each([
  ['a stage brings its chance', { stage: 'nego' }, {}, 70],
  ['a lost one has none', { stage: 'lost' }, {}, 0],
  ['a given chance stays', { stage: 'nego', prob: 15 }, {}, 15],
  ['a new stage brings its own', {}, { stage: 'nego' }, 70],
  ['unless another is given with it', {}, { stage: 'nego', prob: 55 }, 55],
] as const)('the chance of a deal: %s', (_, values, changes, prob) => {
  const r = deal(values);
  // Nine days in the stage make a reset visible: the age falls to 0 if the changes name a stage
  // and stays 9 otherwise. The next step is changed in each row, so that rows without other
  // changes also pass through an update.
  r.since = dateStr(-9);
  xUpdate('deal', r.id, { ...changes, next: 'Позвонить' });
  expect(r).toMatchObject({ prob, days: 'stage' in changes ? 0 : 9 });
});

test('a deal that was kept without the day of its stage grows older from now on', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  await DB.init();
  // This puts the deal into the state of a record with an age but no starting day.
  const { id } = Object.assign(deal(), { days: 9, since: undefined });
  const daysAfter = async (days: number) => {
    vi.setSystemTime(addDays(new Date(), days));
    await restart();
    return xGet('deal', id)!.days;
  };
  // The first restart on the same day keeps 9 and gives the count a starting point; six days later
  // it is 9 + 6 = 15.
  expect([await daysAfter(0), await daysAfter(6)]).toEqual([9, 15]);
  DB.reset();
});

test('the new company of a deal gets into the directory, also when the deal stood before', () => {
  const r = deal({ co: 'Первая новая' });
  xUpdate('deal', r.id, { co: 'Вторая новая' });
  // The second company was brought by an update, not by creation, and stands in front as the newer
  // one.
  expect(CO.slice(0, 2).map(({ n }) => n)).toEqual(['Вторая новая', 'Первая новая']);
  expect(said()).toContain('Компания «Вторая новая» добавлена в справочник');
});

test('a won deal is news, and what winning changed can be taken back', () => {
  const r = deal({ stage: 'nego', prob: 75 });
  // The age of 8 days has to come back with the undo, after winning has set it to 0.
  r.since = dateStr(-8);
  xSetStatus('deal', r.id, 'won');
  expect(r).toMatchObject({ stage: 'won', prob: 100, days: 0 });
  expect(S.events[0]).toMatchObject({ ch: 'sales', t: `Сделка выиграна: ${r.co}` });
  expect(NOTIFS[0]).toMatchObject({ kind: 'imp', t: 'Сделка «Пробная» выиграна' });
  undo();
  expect(r).toMatchObject({ stage: 'nego', prob: 75, days: 8 });
});

test('an invoice over the whole amount is offered for a deal that stays won', async () => {
  // The callback runs between the win and the end of the delay, so a deal that is no longer won by
  // then brings no offer.
  const offered = (meanwhile = () => {}) => {
    xSetStatus('deal', deal().id, 'won');
    meanwhile();
    vi.advanceTimersByTime(1000);
    return said().includes(`Выставить счёт клиенту ${DEALS[0].co}?`);
  };
  expect(offered(undo)).toBe(false);
  const offer = `Выставить счёт клиенту ${DEALS[0].co}?`;
  // A shown offer goes away whether the win is undone or the stage is changed by hand. An
  // unrelated update in between must leave it standing.
  for (const leave of [undo, () => xSetStatus('deal', DEALS[0].id, 'nego')]) {
    expect(offered()).toBe(true);
    xUpdate('deal', DEALS[0].id, { next: 'Позвонить' });
    // Changes reach the offer in a promise callback, so one turn has to pass before looking.
    await Promise.resolve();
    expect(said()).toContain(offer);
    leave();
    await Promise.resolve();
    expect(said()).not.toContain(offer);
  }
  // The lines split the amount of 1,000,000 into 45, 35 and 20 percent and add up to the whole.
  expect(dealInv(deal()).lines.map(({ q, p }) => q * p)).toEqual([450_000, 350_000, 200_000]);
});

test('a won deal is billed once, unless its invoice is cancelled', () => {
  const r = deal({ stage: 'won' });
  // The action's own condition is asked directly, so the test needs no open card.
  const isOffered = () => ENT.deal!.acts!.find(({ l }) => l === 'Выставить счёт')!.when!(r as unknown as Row);
  expect(isOffered()).toBe(true);
  // Even a draft invoice counts as billed; cancelling it frees the deal again.
  const { id } = xCreate('invoice', { ...dealInv(r), st: 'draft' });
  expect(isOffered()).toBe(false);
  xUpdate('invoice', id, { st: 'cancel' });
  expect(isOffered()).toBe(true);
});

test('a deal that is taken up again loses the reason of its loss and keeps the comment', () => {
  const r = deal();
  // The reasons are handed over directly, and skipNeed keeps the form from asking for them.
  xSetStatus('deal', r.id, 'lost', { skipNeed: true, extra: { lostWhy: 'Нет бюджета', lostNote: 'Вернуться весной' } });
  expect(r).toMatchObject({ prob: 0, lostWhy: 'Нет бюджета' });
  act('deal', r, 'Вернуть в работу');
  // Going back to work sets the stage's own chance of 30 and clears the reason, but the comment
  // remains on the deal.
  expect(r).toMatchObject({ stage: 'qual', prob: 30, lostNote: 'Вернуться весной' });
  expect(r.lostWhy).toBeUndefined();
});

test('a deal that is lost again says nothing of its first loss, unless that is taken back', () => {
  const r = deal();
  const lose = (lostNote: string) => xSetStatus('deal', r.id, 'lost', { skipNeed: true, extra: { lostWhy: 'Нет бюджета', lostNote } });
  lose('Вернуться весной');
  act('deal', r, 'Вернуть в работу');
  // An empty comment at the second loss must not let the first one show through.
  lose('');
  expect(r.lostNote ?? '').toBe('');
  undo();
  expect(r).toMatchObject({ stage: 'qual', lostNote: 'Вернуться весной' });
  // A comment equal to the former one was given on purpose, so it must not be mistaken for a
  // leftover.
  lose('Вернуться весной');
  expect(r.lostNote, 'the same again').toBe('Вернуться весной');
  act('deal', r, 'Вернуть в работу');
  undo();
  expect(r).toMatchObject({ stage: 'lost', lostWhy: 'Нет бюджета', lostNote: 'Вернуться весной' });
  act('deal', r, 'Вернуть в работу');
  // An update that names no comment drops the former one too.
  xUpdate('deal', r.id, { stage: 'lost', lostWhy: 'Другое' });
  expect(r.lostNote, 'in its form').toBeUndefined();
});

test('a stage that is taken back brings the former chance, or leaves the one that was entered since', () => {
  // The chance of 30 is also what the other stage brings, so the change of stage leaves the number
  // as it is. Undo must still restore 30, not the 70 that this stage would set by itself.
  const r = deal({ stage: 'nego', prob: 30 });
  r.since = dateStr(-5);
  xSetStatus('deal', r.id, 'qual');
  undo();
  expect(r, 'a chance that the other stage has as well').toMatchObject({ stage: 'nego', prob: 30, days: 5 });
  xSetStatus('deal', r.id, 'won');
  // The chance entered after the win survives the undo, while stage and age go back.
  xUpdate('deal', r.id, { prob: 95 });
  undo();
  expect(r).toMatchObject({ stage: 'nego', prob: 95, days: 5 });
});

test('the first deal with a company adds it to the clients', () => {
  const known = () => CO.filter(({ n }) => n === 'ООО «Первый клиент»');
  deal({ co: 'ООО «Первый клиент»', owner: 'Юлия Чередова' });
  // The second deal finds the company by its name, so there is no duplicate, and the owner stays
  // that of the first deal.
  deal({ co: 'ООО «Первый клиент»' });
  expect(known()).toHaveLength(1);
  expect(known()[0]).toMatchObject({ seg: 'lead', city: 'Москва', owner: 'Юлия Чередова' });
});

test('whoever knows a company by its name learns the new one, but what has happened keeps the old one', () => {
  const company = CO.find(({ n }) => n === 'Velmora Home')!;
  // The name is read at each call, so after the renaming the same functions count under the new
  // one.
  const uses = () => [...DEALS, ...CONTACTS].filter(({ co }) => co === company.n).length;
  const journal = ACTS.map(({ co }) => co);
  const bills = () => INVOICES.filter(({ cl }) => cl === company.n).length;
  const before = [uses(), bills()];
  // With a count of zero, the comparison after the renaming would prove nothing.
  expect(before).not.toContain(0);
  xUpdate('company', company.id, { n: 'Велмора' });
  expect([uses(), bills()]).toEqual(before);
  // The journal of activities keeps the name that was valid when things happened.
  expect(ACTS.map(({ co }) => co)).toEqual(journal);
  expect(said().at(-1)).toMatch(`Название обновлено ещё в ${before[0] + before[1]} запис`);
});

// Ten digits belong to an organisation and twelve to a sole trader, and each kind has its own
// register.
test.each([
  ['7731327685', 'Организация действующая', '7731327685 / 773101001', 'ЕГРЮЛ'],
  ['500100732259', 'ИП действующий', '500100732259', 'ЕГРИП'],
])('the registers know %s', (bin, state, shown, register) => {
  const company = xCreate('company', { n: `Клиент ${bin}`, bin });
  const answer = () => {
    xEgov(company);
    expect($('.modal')!.textContent).toContain(register);
    // The modal names the register at once, but the result comes after a delay that 1100 ms
    // covers.
    vi.advanceTimersByTime(1100);
    const text = $('.modal')!.textContent!;
    closeModal();
    return text;
  };
  const first = answer();
  expect(first).toContain(state);
  expect(first).toContain(shown);
  // A repeated lookup has to give the same text, so the answer may not depend on chance.
  expect(answer()).toBe(first);
  expect(xMeta('company', company.id).h[0]).toMatchObject({ k: 'act', text: expect.stringContaining('Проверено в ФНС') });
});

test('only a right taxpayer number is looked up', () => {
  const company = xCreate('company', { n: 'Без номера' });
  xEgov(company);
  // Without a number the company's edit form opens, so that it can be entered.
  expect($('.modal h2')!.textContent).toBe('Изменить компанию');
  closeModal(true);
  // The last digit is one less than in a valid number, which breaks the check digit; then no modal
  // opens at all.
  xEgov({ ...company, bin: '7731327684' });
  expect($('.modal')).toBeNull();
  expect(said()).toEqual(['Укажите ИНН, чтобы проверить компанию', 'ИНН 7731327684 не проходит проверку контрольной цифры']);
  expect(CO.filter(({ bin }) => bin && !innOk(bin))).toEqual([]);
});

test('a call is kept among the activities, and the contact was reached today', () => {
  // A contact already reached today couldn't show that the call changed the day.
  const contact = CONTACTS.find(({ last }) => last !== dateStr(0)) as Contact;
  act('contact', contact, 'Позвонить');
  expect(contact.last).toBe(dateStr(0));
  expect(ACTS[0]).toMatchObject({ type: 'call', st: 'done', subj: `Звонок: ${contact.n}`, co: contact.co });
});

// The new day is one after the later of today and the planned day: -3 gives 1, and 4 gives 5.
test.each([
  [-3, 1],
  [0, 1],
  [4, 5],
])('an activity in %i days that is put off stands in %i', (days, then) => {
  const r = xCreate('activity', { subj: 'Проба', when: dateStr(days), st: 'plan' });
  act('activity', r, 'Перенести на завтра');
  expect(r.when).toBe(dateStr(then));
});
