/*
 * Drives the life of a candidate and a vacancy through the shared record functions, from offer and
 * approval to rejection, hiring and the employee card. The record type modules are imported for
 * their side effects, and each test then creates records, changes their status and reads the
 * result from the record, the shared APPROVALS and PEOPLE lists, or the page. Those lists are not
 * reset between tests, so the assertions look at the front entry or compare with a length taken
 * beforehand. Status changes that need details take them through skipNeed and extra, or through
 * the form that opens otherwise.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { APPROVALS, type Candidate, PEOPLE, VACANCIES } from '#data';
import { $, closeDrawer, closeModal, DRAWER, dateStr, topModal } from '#kit';
import '#record-types/approvals/approval.ts';
import { apprDone } from '#record-types/approvals/decide.ts';
import '#record-types/staff/candidate.ts';
import '#record-types/staff/employee.ts';
import { xHire } from '#record-types/staff/hiring.ts';
import '#record-types/staff/vacancy.ts';
import { ENT, formOf, undo, xCreate, xDelete, xMeta, xOpen, xRead, xSet, xSetStatus, xUpdate } from '#records';
import { act, offered, said } from './by-hand.ts';

// The question about an employee card comes on a timer, so the tests move the clock by hand
// instead of waiting.
beforeEach(() => void vi.useFakeTimers());
// Forms can stay open when a test ends, even stacked, so they are closed until none is left.
// Toasts are emptied too, or a later test could read messages of an earlier one.
afterEach(() => {
  vi.useRealTimers();
  while (topModal()) closeModal(true);
  $('.toasts')?.replaceChildren();
});

/**
 * The values given are spread last, so they win over the defaults. The vacancy is linked by its
 * title, which is how an offer finds its business.
 */
const candidate = (values: Partial<Candidate> = {}): Candidate =>
  xCreate('candidate', { n: 'Лев Тихонравов', v: VACANCIES[2].t, st: 'new', sal: 700_000, ...values });
const HIRE = 'Создать карточку сотрудника для Лев Тихонравов?';

test('Mirel describes a vacancy once, below what somebody has written', () => {
  const r = xCreate('vacancy', { t: 'Бариста', st: 'open', desc: 'Смены по 12 часов' });
  const label = 'Mirel: описание вакансии';
  act('vacancy', r, label);
  expect(r.desc).toMatch(/^Смены по 12 часов\n\nИщем: Бариста/);
  expect(offered('vacancy', r)).not.toContain(label);
});

test('an offer waits for its approval, by the business that hires', () => {
  const r = candidate({ st: 'iv' });
  const before = APPROVALS.length;
  // Without the offer details the status must not move and no approval may appear. The next call
  // supplies them and skips the question.
  xSetStatus('candidate', r.id, 'offer');
  expect([r.st, APPROVALS.length]).toEqual(['iv', before]);
  xSetStatus('candidate', r.id, 'offer', { skipNeed: true, extra: { offer: 750_000, start: '4 ноя 2041' } });
  expect(APPROVALS[0]).toMatchObject({
    t: `Оффер: ${r.v}, ${r.n}`,
    type: 'Найм',
    sum: 750_000,
    biz: VACANCIES[2].biz,
    why: 'Оклад в месяц, выход 4 ноя 2041',
  });
  // One undo has to take back both the status and the approval it created. The count after the
  // second offer would be one too high if the first approval had stayed.
  undo();
  expect([r.st, APPROVALS.length]).toEqual(['iv', before]);
  xSetStatus('candidate', r.id, 'offer', { skipNeed: true, extra: { offer: 800_000 } });
  expect([APPROVALS[0].sum, APPROVALS.length]).toEqual([800_000, before + 1]);
});

test('a refused offer is told to the candidate, who can get another one', () => {
  const r = candidate({ st: 'iv' });
  const offer = () => xSetStatus('candidate', r.id, 'offer', { skipNeed: true, extra: { offer: 750_000 } });
  const told = () => xMeta('candidate', r.id).h.map(({ text }) => text);
  offer();
  // A refusal puts the candidate back to 'iv' with the reason in the history, and from there a new
  // offer can create a new approval.
  apprDone(APPROVALS[0].id, false, 'Нет бюджета');
  expect([r.st, told()]).toEqual(['iv', expect.arrayContaining(['Оффер не согласован: Нет бюджета'])]);
  offer();
  apprDone(APPROVALS[0].id, true);
  expect([r.st, told()]).toEqual(['offer', expect.arrayContaining(['Оффер согласован'])]);
});

test('an offer waits no longer once the candidate is rejected, unless that is taken back', () => {
  const r = candidate();
  xSetStatus('candidate', r.id, 'offer', { skipNeed: true, extra: { offer: 750_000 } });
  // An approval is tied to its candidate by the about field, so this finds it wherever it stands
  // in the list.
  const waits = () => APPROVALS.some(({ about }) => about === r.id);
  xSetStatus('candidate', r.id, 'rej', { skipNeed: true });
  expect(waits()).toBe(false);
  undo();
  expect([r.st, waits()]).toEqual(['offer', true]);
});

test('whoever is hired, and stays so, can become an employee', () => {
  const r = candidate({ offer: 750_000, ph: '+7 (905) 100-00-00' });
  xSetStatus('candidate', r.id, 'hired');
  // The hiring is undone before the timer has run, so the question must not come a second later
  // for somebody who is no longer hired.
  undo();
  vi.advanceTimersByTime(1000);
  expect(said()).not.toContain(HIRE);
  xSetStatus('candidate', r.id, 'hired');
  vi.advanceTimersByTime(1000);
  expect(said()).toContain(HIRE);

  const { length } = PEOPLE;
  xHire(r);
  const { biz, city, t: role } = VACANCIES[2];
  // The salary is the 750,000 that was offered, not the 700,000 from the candidate's sal field.
  // Role, business and city come from the vacancy.
  expect(xRead(formOf(topModal()!)!)).toMatchObject({
    name: r.n,
    ph: r.ph,
    role,
    biz,
    city,
    salary: 750_000,
    email: 'new.employee',
  });
  // The prefilled e-mail has no domain, and sending the form as it stands must add nobody to
  // PEOPLE.
  $('[data-a=xSubmit].pri')!.click();
  expect(PEOPLE).toHaveLength(length);

  const isOffered = () => offered('candidate', r).includes('Создать карточку сотрудника');
  expect(isOffered()).toBe(true);
  // Once an employee with the candidate's name exists, the action is no longer offered, even
  // though the card was created directly and not through it.
  xCreate('employee', { name: r.n, role, email: 'lev@tarvik.ru' });
  expect(isOffered()).toBe(false);
});

test('what was agreed with a candidate can be looked up', () => {
  const r = candidate({ offer: 777_000, start: '4 ноя 2041' });
  xSetStatus('candidate', r.id, 'iv');
  const confirm = $('footer .pri', topModal())!;
  // A word is not accepted as a time: the status stays 'new' and the same form remains open, so
  // the value can be corrected and the same button pressed again.
  xSet(formOf(topModal()!)!, 'ivt', 'утром');
  confirm.click();
  expect(r.st).toBe('new');
  xSet(formOf(topModal()!)!, 'ivt', '15:45');
  confirm.click();
  xOpen('candidate', r.id);
  const text = DRAWER!.textContent!.replace(/\s/g, ' ');
  // Only the time was entered by hand here, yet the drawer must also show a person, PEOPLE[5]. The
  // sum is looked up by '777' alone, which doesn't depend on how thousands are separated.
  for (const agreed of ['15:45', PEOPLE[5].name, '777', '4 ноя 2041']) expect(text).toContain(agreed);
  closeDrawer();
});

test('the days of a vacancy count from the one on which it was opened, until it is closed', () => {
  const r = xCreate('vacancy', { t: 'Бариста', biz: 'cafe', st: 'open' });
  const { fmt } = ENT.vacancy!.F.since!;
  const days = () => fmt!(r.since, r as never);
  expect(days()).toBe(0);
  // The date is written straight into the record to move the opening twelve days back. The
  // formatter counts from it at the moment of the call, and shows a dash once the vacancy is
  // closed.
  r.since = dateStr(-12);
  expect(days()).toBe(12);
  xUpdate('vacancy', r.id, { st: 'closed' });
  expect(days()).toBe('—');
});

test('the assistant marks a candidate by the name, unless there is a mark', () => {
  const [first, second] = [candidate(), candidate()];
  // Both candidates share a name and get the same score, so it can't be random. A score that is
  // given stays, even 12, which is below the 60 expected of a computed one.
  expect(first.score).toBe(second.score);
  expect(first.score).toBeGreaterThanOrEqual(60);
  expect(candidate({ score: 12 }).score).toBe(12);
});

test('candidates follow a vacancy that is renamed', () => {
  const vacancy = xCreate('vacancy', { t: 'Пекарь', biz: 'cafe' });
  const r = candidate({ v: 'Пекарь' });
  // Candidates hold the title of their vacancy and not its id, so a rename has to be written into
  // them as well or the link would break.
  xUpdate('vacancy', vacancy.id, { t: 'Пекарь-кондитер' });
  expect(r.v).toBe('Пекарь-кондитер');
});

test('without an HR director, the founder asks for approvals', () => {
  // This deletion is not taken back, so a test added below would run without that employee.
  xDelete('employee', 'u6', { quiet: true });
  xSetStatus('candidate', candidate().id, 'offer', { skipNeed: true, extra: { offer: 1 } });
  expect(APPROVALS[0].who).toBe(PEOPLE[0].name);
});
