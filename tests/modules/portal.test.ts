/*
 * Checks what the portal shows to its user: the panels of the day, documents, pay slip and
 * colleagues. Who looks at it is shared state, ME for the person and XS.persona for the role, and
 * beforeEach resets the persona, the clock and the data before it starts the portal. Tests change
 * records or choose a persona by `see`, then find a panel by its title and read its lines, polling
 * where the redraw comes later.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { AUDIT, HR_DOCS, ME, PEOPLE, setMe } from '#data';
import { $, $$, A, dateStr } from '#kit';
import '#kit/styles.css';
import '#modules/index.ts';
import { isNew } from '#modules/portal/documents.ts';
import { personaSteps } from '#modules/portal/first-steps.ts';
import { ptlPaySlip } from '#modules/portal/pay-slip.ts';
import '#record-types/index.ts';
import { DB, XS, xCreate, xGet, xUpdate } from '#records';
import type { Persona } from '#roles/personas/persona.ts';
import '#records/styles.css';
import { go, greeting } from '#shell';
import '#shell/styles.css';
import { words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

beforeAll(() => DB.init());

beforeEach(() => {
  // The test of greetings sets the clock and leaves it so.
  vi.useRealTimers();
  DB.reset();
  XS.persona = null;
  start('portal', { teamQ: '', teamD: '' });
});

/**
 * Compares only the beginning, since more text may follow the title in the heading. An undefined
 * result is how the tests tell that a panel isn't shown.
 */
const panelOf = (title: string) => $$('#view .panel').find((el) => $('h3', el)?.textContent.startsWith(title));
const linesOf = (title: string) => $$('.item b', panelOf(title)).map((el) => el.textContent);
/**
 * Takes just the fields a test is about. Going to the portal again draws it for the new persona.
 */
const see = (persona: Partial<Persona> | null) => {
  XS.persona = persona as Persona | null;
  go('portal');
};

// Hours 4 and 5 stand on both sides of the turn from night to morning.
test.each([
  [4, 'Доброй ночи'],
  [5, 'Доброе утро'],
  [12, 'Добрый день'],
  [18, 'Добрый вечер'],
])('at %i:00 one says «%s»', (hour, words) => {
  vi.setSystemTime(new Date().setHours(hour));
  expect(greeting()).toBe(words);
});

test('the day shows what is the user’s own: tasks to tick off, requests on both sides, the next bookings by time', async () => {
  const before = linesOf('Сегодня');
  const { id } = xCreate('task', { t: 'Позвонить в банк', who: ME.name });
  xCreate('task', { t: 'Чужая задача', who: PEOPLE[3].name });
  xUpdate('req', 'RQ-1047', { as: ME.name });
  xCreate('req', { t: 'Билеты в Казань', dept: 'HR' });
  // Made last but begins at 07:00, so it must come before the bookings that were there.
  xCreate('booking', { t: 'Завтрак', who: ME.name, res: 'R3', date: dateStr(0), from: '07:00', to: '08:00' });
  await expect.poll(() => linesOf('Мои задачи')).toEqual(['Позвонить в банк']);
  expect(linesOf('Мне назначено')).toEqual(['Ноутбук для нового разработчика']);
  expect(linesOf('Мои заявки')).toEqual(['Билеты в Казань']);
  expect(linesOf('Сегодня')).toEqual(['Завтрак', ...before]);

  await page.getByRole('button', { name: 'Выполнено: Позвонить в банк' }).click();
  expect(xGet('task', id)!.st).toBe('done');
  await expect.poll(() => words(panelOf('Мои задачи'))).toContain('Задач на сегодня нет');
});

test('a courier decides about nothing and has tasks only when there are any; who approves payments sees them', () => {
  const panels = () => ['Ждут вашего решения', 'Мои задачи'].map((title) => !!panelOf(title));
  expect(panels()).toEqual([true, true]);
  // The pairs stand for decisions and tasks. With neither right nor tasks the courier sees no
  // panel; an employee keeps the one for tasks even when it's empty; `appr` adds the one for
  // decisions.
  see({ id: 'courier', app: 'courier' });
  expect(panels()).toEqual([false, false]);
  see({ id: 'employee', app: 'employee' });
  expect(panels()).toEqual([false, true]);
  see({ id: 'sales', appr: true });
  expect(panels()).toEqual([true, true]);
});

test('the first steps of a role are ticked off as they are begun, and stay so for that role alone', () => {
  const start = vi.fn();
  // Any persona gets these two steps, of which only the first has something to run. The wrapper
  // isn't taken off after the test; with no persona, as beforeEach leaves it, it hands over to
  // inner().
  personaSteps.wrap(
    (inner) => () =>
      XS.persona
        ? [
            ['Профиль', 'Фото', start],
            ['Курс', '25 минут'],
          ]
        : inner(),
  );
  expect(panelOf('Первые шаги')).toBeUndefined();
  see({ id: 'new' });
  $('#view [data-a=ptlStep]')!.click();
  expect(start).toHaveBeenCalledOnce();
  expect(words(panelOf('Первые шаги'))).toContain('1 из 2 готово');
  see({ id: 'other' });
  expect(words(panelOf('Первые шаги'))).toContain('0 из 2 готово');
  // What is ticked off is kept in localStorage under the id of the persona, out of reach of the
  // view's own state.
  localStorage.removeItem('kolmo.steps.new');
});

test('a document is read at once and signed in a moment, once, and stays so on the next day, for this user alone', async () => {
  go('portal', 'docs');
  const badge = () => words($('#side [data-r=portal] .cnt') ?? undefined);
  const mine = () => linesOf('Мои документы').length;
  const had = mine();
  const [read, , signed] = HR_DOCS;
  expect(badge()).toBe('3');
  await page.getByRole('button', { name: `Ознакомлен: ${read.t}` }).click();
  expect([badge(), mine(), AUDIT[0].what]).toEqual(['2', had + 1, 'Ознакомился с документом']);

  const button = $(`#view [data-a=ptlDoc][data-id=${signed.id}]`)!;
  const entries = AUDIT.filter(({ what }) => what === 'Подписал документ').length;
  // Two calls in a row, as from a double click while the signing still runs. The badge stays at 2
  // until it's done.
  A.ptlDoc!(button, new Event('click'));
  A.ptlDoc!(button, new Event('click'));
  expect(badge()).toBe('2');
  await expect.poll(badge).toBe('1');
  // Gives a second signing, had one begun, time to leave its entry before they are counted.
  await new Promise((done) => setTimeout(done, 50));
  expect(AUDIT.filter(({ what }) => what === 'Подписал документ')).toHaveLength(entries + 1);

  await restart();
  expect(HR_DOCS.filter(isNew)).toHaveLength(1);
  // For another user all three documents are new again, although the first has dealt with two of
  // them.
  setMe(PEOPLE[1]);
  expect(HR_DOCS.filter(isNew)).toHaveLength(3);
  setMe(PEOPLE[0]);
});

test.each([
  [0, 1_500_000, 'НДФЛ 18%'],
  [300_000, 300_000, 'НДФЛ 15%'],
  [400_000, 400_000, 'НДФЛ 15% и 18%'],
])('a salary of %i is paid as %i, taxed with %s', (salary, gross, label) => {
  // ME is shared, so the salary goes back before the checks, which may fail.
  const before = ME.salary;
  ME.salary = salary;
  const slip = ptlPaySlip();
  ME.salary = before;
  expect(slip).toMatchObject({ gross, bonus: 180_000, ndflL: label });
  // Pay and tax must add up to the whole: with a salary of 300 000 and the bonus, to 480 000. A
  // salary of 0 counts as none and falls back to 1 500 000.
  expect(slip.pay + slip.ndfl).toBe(gross + 180_000);
});

test('colleagues are found by name, role and department together, within the chosen department', async () => {
  go('portal', 'team');
  const found = () => $$('#view .colleagues b').map((el) => el.textContent);
  expect(found()).toHaveLength(PEOPLE.length);
  const search = page.getByRole('searchbox', { name: 'Поиск коллег' });
  // Each word may match another field, here the role and the department, and case doesn't matter.
  await userEvent.fill(search, 'РАЗРАБОТЧИК IT');
  expect(found()).toEqual(PEOPLE.filter(({ role }) => role.endsWith('разработчик')).map(({ name }) => name));
  // The list changes with each input, and the field must not lose the focus over it.
  expect(document.activeElement).toBe(search.element());
  // The department narrows the search that is still typed in, so nobody is left; once the text is
  // cleared, the department alone decides.
  await page.getByRole('button', { name: 'Охрана', exact: true }).click();
  expect(words($('#view .empty') ?? undefined)).toContain('Никого не нашли');
  await userEvent.clear(search);
  expect(found()).toEqual(PEOPLE.filter(({ dept }) => dept === 'Охрана').map(({ name }) => name));
});
