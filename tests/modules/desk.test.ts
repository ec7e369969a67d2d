/*
 * Checks the request desk from the guess made out of a few words to the queues, figures and tabs
 * that follow from the stored requests. Requests are made with xCreate and changed with xUpdate,
 * after which the page is opened or polled and its numbers are compared with those from before.
 * The persona and the chosen department are shared state, so they are set back before each test
 * together with the records.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { ME, PEOPLE, REQ_CAT, REQ_HEAD, REQS } from '#data';
import { $, $$, closeModal, topModal } from '#kit';
import '#kit/styles.css';
import '#modules/desk/desk.ts';
import { deskGuess } from '#modules/desk/guess.ts';
import '#record-types/desk/request.ts';
import { DB, XS, xCreate, xUpdate } from '#records';
import type { Persona } from '#roles/personas/persona.ts';
import '#records/styles.css';
import { curTab, go, MODS } from '#shell';
import '#shell/styles.css';
import { drawn } from '../page/drawn.ts';
import { figures, text } from '../page/read.ts';
import { start } from '../page/start.ts';

beforeAll(() => DB.init());

beforeEach(() => {
  DB.reset();
  XS.persona = null;
  start('desk', { deskQ: '', deskDept: 'IT' });
});

const search = () => page.getByRole('searchbox', { name: 'Что нужно' });

// The first two rows share the words for not working, yet end in different categories: what is
// broken decides, and capitals make no difference. Each guess must also exist in the catalogue of
// its department, or the form could not be filled from it.
test.each([
  ['Ноутбук не работает', 'IT', 'Новое оборудование'],
  ['НЕ РАБОТАЕТ доступ', 'IT', 'Доступ к системе'],
  ['гостиница в Казани', 'HR', 'Командировка'],
  ['нужна 2НДФЛ', 'HR', 'Справка с места работы'],
  ['новый экран', 'АХО', 'Ремонт'],
  ['доставить стенд', 'Логистика', 'Отправить груз'],
])('«%s» is for %s: %s', (wish, dept, cat) => {
  expect(deskGuess(wish)).toEqual({ dept, cat });
  expect(REQ_CAT[dept]).toContain(cat);
});

test('while somebody describes what they need, only the guess changes; its button begins the request', async () => {
  // The elements themselves are kept, to show later that typing left the same nodes in place. A
  // redraw would put new ones there, and the person would lose the cursor.
  const [input, cards] = [$('#view input')!, $('#view .cards')!];
  await userEvent.fill(search(), 'bi');
  expect(text('#deskGuess')).toMatch(/^Не нашёл точного совпадения/);
  await userEvent.fill(search(), 'Акт сверки "за май" & <июнь>');
  expect([text('#deskGuess .chip'), document.activeElement]).toEqual(['Бухгалтерия → Акт сверки', input]);
  expect($('#view .cards')).toBe(cards);

  await page.getByRole('button', { name: 'Создать заявку' }).click();
  const value = (key: string) => $<HTMLInputElement>(`[data-fk=${key}] :is(input, select)`, topModal())!.value;
  expect([value('dept'), value('c_acc'), value('t')]).toEqual([
    'Бухгалтерия',
    'Акт сверки',
    'Акт сверки "за май" & <июнь>',
  ]);
  // Department, category and title are filled in already, so writing goes on in the description.
  expect(document.activeElement!.closest<HTMLElement>('[data-fk]')!.dataset.fk).toBe('desc');
  closeModal(true);

  go('desk', 'sla');
  go('desk', 'catalog');
  expect(text('#deskGuess .chip')).toBe('Бухгалтерия → Акт сверки');
});

test('the card, the queue, the chip and the badge count the same requests', async () => {
  const inQueue = () => $$('#view .cards .named small').map((el) => /очереди (\d+)/.exec(el.textContent)?.[1]);
  const before = Number(inQueue()[0]);
  const r = xCreate('req', { t: 'Монитор', dept: 'IT' });
  // Given to ME, the request also counts in the badge of the side menu. Once it is rejected, the
  // queue falls back by one and the badge is gone altogether, hence undefined.
  xUpdate('req', r.id, { as: ME.name });
  await expect.poll(() => [inQueue()[0], text('#side [data-r=desk] .cnt')]).toEqual([String(before + 1), '1']);
  go('desk', 'queue');
  expect([figures()[0], text('#view .chip.on .cnt')]).toEqual(Array(2).fill(String(before + 1)));
  xUpdate('req', r.id, { st: 'rej' });
  await expect.poll(() => [figures()[0], text('#side [data-r=desk] .cnt')]).toEqual([String(before), undefined]);
});

test('new requests go to the people of a department in turn, or to its head', async () => {
  // Makes the requests, gives them out with the button and returns who got each. Only the requests
  // made here are looked at, since the queue may hold others.
  const take = async (dept: string, number: number) => {
    const made = Array.from({ length: number }, (_, i) => xCreate('req', { t: `№ ${i}`, dept }).id);
    go('desk', 'queue');
    $(`#view .chip[data-v="${dept}"]`)!.click();
    await page.getByRole('button', { name: 'Распределить' }).click();
    const rows = REQS.filter(({ id }) => made.includes(id));
    expect(new Set(rows.map(({ st }) => st))).toEqual(new Set(['work']));
    return rows.map((r) => r.as);
  };
  const couriers = PEOPLE.filter(({ dept }) => dept === 'Доставка').map(({ name }) => name);
  // One request more than there are couriers, so the turn must come round to the first of them
  // again.
  expect(await take('Логистика', couriers.length + 1)).toEqual([...couriers, couriers[0]]);

  const lawyers = PEOPLE.filter(({ dept }) => dept === 'Юридический отдел');
  // With everyone moved elsewhere, the legal department has nobody left, and all three requests
  // fall to its head.
  for (const one of lawyers) one.dept = 'Продажи';
  expect(await take('Юристы', 3)).toEqual(Array(3).fill(REQ_HEAD.Юристы));
  expect($$('.toast p').at(-1)!.textContent).toBe('Распределено 3 заявки между 1 сотрудником');
  await drawn();
  expect($('#view [data-a=deskAuto]')).toBeNull();
});

test('late requests lower the figures of a department, but not below 72%', () => {
  go('desk', 'sla');
  const kept = () => $$('#view .hbars b').map((el) => el.textContent);
  expect(kept()).toEqual(['97%', '96%', '96%', '98%', '98%', '97%', '97%', '99%']);
  // One late request takes HR from 96% to 87%, nine points. At that rate five would take the last
  // department from 99% to 54%, but its figure stops at 72%.
  for (const [dept, number] of [
    ['HR', 1],
    ['Логистика', 5],
  ] as const)
    for (let i = 0; i < number; i++) xUpdate('req', xCreate('req', { t: 'Давно', dept }).id, { due: '1 мар 2020' });
  go('desk', 'sla');
  expect(kept().slice(1)).toEqual(['87%', '96%', '98%', '98%', '97%', '97%', '72%']);
  expect($$('#view .toned.err').map((el) => el.textContent)).toEqual(['1', '5']);
});

test.each<[string, Partial<Persona> | null, string[]]>([
  ['the owner', null, ['catalog', 'mine', 'queue', 'all', 'sla']],
  ['a director', { id: 'coo', all: true }, ['catalog', 'mine', 'queue', 'all', 'sla']],
  ['a lawyer', { id: 'law', deskDept: 'Юристы' }, ['catalog', 'mine', 'queue']],
  ['an administrator', { id: 'admin' }, ['catalog', 'mine', 'queue']],
  ['a courier', { id: 'courier' }, ['catalog', 'mine']],
])('%s sees the tabs that are theirs', (_, persona, tabs) => {
  XS.persona = persona as Persona | null;
  expect(MODS.desk!.tabs!.map(([id]) => id)).toEqual(tabs);
  // Whoever has no queue tab lands in the catalogue instead. A persona tied to a department gets
  // no choice of department, and the first figure counts only the requests of that one in work.
  go('desk', 'queue');
  expect(curTab(MODS.desk!)).toBe(tabs.includes('queue') ? 'queue' : 'catalog');
  if (persona?.deskDept) {
    expect($('#view [data-a=deskDept]')).toBeNull();
    expect(figures()[0]).toBe(String(REQS.filter((r) => r.dept === persona.deskDept && r.st === 'work').length));
  }
});

test('what was done this month no longer counts in the next one', () => {
  // Only Date is faked, so timers go on running for the page. From 31 March to 1 April is one day
  // but another month: the request finished in March raises the figure by one and is out of it
  // after newDay.
  vi.useFakeTimers({ now: new Date('2027-03-31T12:00'), toFake: ['Date'] });
  DB.newDay();
  const done = () => {
    go('desk', 'queue');
    return figures()[2];
  };
  const before = done();
  xUpdate('req', xCreate('req', { t: 'Монитор', dept: 'IT' }).id, { st: 'done' });
  expect(done()).toBe(String(Number(before) + 1));
  vi.setSystemTime(new Date('2027-04-01T12:00'));
  DB.newDay();
  expect(done()).toBe(before);
  // The real clock must be back before newDay, or the page would stay on the faked day.
  vi.useRealTimers();
  DB.newDay();
});
