/*
 * Covers permits from their state by date to their renewal, and what the permits screen and the
 * assistant say about them. Each test starts from reset demo data with the screen open, changes
 * permits or companies, and waits for drawing before it reads the page. Dates are counted from
 * today with `dateStr`, so the tests don't depend on the day they run.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { permSt } from '#data';
import { closeModal, dateStr, topModal } from '#kit';
import { DB, undo, xGet, xNew, xUpdate } from '#records';
import { ask } from '../page/ask.ts';
import { drawn } from '../page/drawn.ts';
import { figures, text } from '../page/read.ts';
import { start } from '../page/start.ts';
import { act, answer, offered, said } from '../record-types/by-hand.ts';

const permit = (id: string) => xGet('rupermit', id)!;

beforeEach(() => {
  DB.reset();
  start('ru', { tab: 'permits' });
});
afterEach(() => closeModal(true));

// The last day itself still counts as running out rather than expired, and 45 days left is the
// first value outside the warning. No end date means no end, and a pending renewal outweighs a
// date that has passed.
test.each([
  [{ to: dateStr(-1) }, 'expired'],
  [{ to: dateStr(0) }, 'soon'],
  [{ to: dateStr(44) }, 'soon'],
  [{ to: dateStr(45) }, 'active'],
  [{ to: '' }, 'active'],
  [{ to: dateStr(-1), st: 'pending' }, 'pending'],
] as const)('a permit with %o is %s', (values, state) => {
  xUpdate('rupermit', 'РЗ-02', values);
  expect(permSt(permit('РЗ-02'))).toBe(state);
});

test('a permit that runs out is renewed once, and then received', async () => {
  expect(figures()).toEqual(['14', '2', '2', '3']);
  act('rupermit', permit('РЗ-11'), 'Подать на продление');
  await drawn();
  // The permit moves from the second figure to the fourth: 2 becomes 1 and 3 becomes 4, with the
  // total unchanged.
  expect([figures(), offered('rupermit', permit('РЗ-11'))]).toEqual([
    ['14', '1', '2', '4'],
    ['Отметить как полученное'],
  ]);
  undo();
  expect(permit('РЗ-11').st).toBe('active');

  act('rupermit', permit('РЗ-05'), 'Отметить как полученное');
  answer({ num: '' });
  expect(topModal()!.textContent).toContain('Заполните поле');
  // The form stays open after each refusal and keeps what was entered. The last answer therefore
  // clears just the end date, and the number from this one is saved.
  answer({ num: '77РПО1', to: dateStr(-3) });
  expect(topModal()!.textContent).toContain('Срок заканчивается раньше даты выдачи');
  answer({ to: '' });
  expect(permit('РЗ-05')).toMatchObject({ num: '77РПО1', to: '', from: dateStr(0), st: 'active' });
  expect(said().at(-1)).toBe('Разрешение сохранено, напоминание о продлении — за 45 дней');
  expect(offered('rupermit', permit('РЗ-05'))).toEqual([]);
});

test('nobody has to do anything for a company that is closed', async () => {
  xUpdate('rulegal', 'ЮЛ-03', { st: 'closed' });
  await drawn();
  // The closed company's permits still count in the total of 14, but one fewer is running out and
  // one fewer is expired.
  expect(figures()).toEqual(['14', '1', '1', '3']);
  expect(text('.note')).toMatch(/^Mirel: Медкнижки бариста, 14 человек — просрочено; Удостоверения/);
  expect(text('.note')).not.toContain('Грузовой пропуск');
  expect((await ask('Какие разрешения просрочены?')).text).toMatch(/^Требуют внимания:(?!.*Грузовой)/);
  expect(offered('rupermit', permit('РЗ-11'))).toEqual([]);
});

test('the agency provides people once it is accredited, also while that is being renewed', async () => {
  const isLimited = async (values: object) => {
    xUpdate('rupermit', 'РЗ-01', values);
    await drawn();
    return text('.note')!.endsWith(
      'ООО «Тарвик Стафф Рус» оказывает услуги, но не предоставляет персонал другим компаниям.',
    );
  };
  // The calls run in order and each adds to the values before it: the third is pending with 20
  // days left, the fourth is still pending but ended yesterday. A renewal thus keeps the right to
  // provide people only until the old date.
  expect([
    await isLimited({}),
    await isLimited({ st: 'active', to: dateStr(20) }),
    await isLimited({ st: 'pending' }),
    await isLimited({ to: dateStr(-1) }),
  ]).toEqual([true, false, false, true]);
});

test('no permit ends before it is issued', () => {
  xNew('rupermit', { n: 'Пропуск', from: dateStr(5), to: dateStr(4) });
  answer();
  expect(topModal()!.textContent).toContain('Срок заканчивается раньше даты выдачи');
});
