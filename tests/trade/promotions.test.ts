/*
 * Checks the life of promotions, the figures above them, and the rules for bonuses and
 * certificates. Status changes are tried both by the action and by hand, since the two ways must
 * keep the same rules. Dates are counted from today, so the tests do not depend on the day they
 * run. Forms stay open after an error, and the next answer corrects them.
 */
import { expect, test } from 'vitest';
import { PROMOS } from '#data';
import { $, $$, dateStr, topModal } from '#kit';
import { undo, XS, xForm, xGet, xSetStatus, xUpdate } from '#records';
import '#trade/index.ts';
import { figures, text, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { act, answer, offered, said } from '../record-types/by-hand.ts';
import '../records/anew.ts';
import { restart } from '../records/restart.ts';

const promo = (id: string) => xGet('promo', id)!;
const errors = () => $$('.field.err .fh', topModal()!).map(words);

test('a planned promotion begins on the day of its start, by whichever way; a paused one keeps its first day', () => {
  const r = promo('АК-31');
  for (const begin of [
    () => act('promo', r, 'Запустить сейчас'),
    () => xSetStatus('promo', r.id, 'active', { byHand: true }),
  ]) {
    begin();
    expect([r.st, r.from]).toEqual(['active', dateStr(0)]);
    // Undo has to bring back the planned start as well as the status, so that the second way
    // begins from the same state.
    undo();
    expect([r.st, r.from]).toEqual(['plan', dateStr(20)]);
  }
  const running = promo('АК-30');
  act('promo', running, 'Поставить на паузу');
  act('promo', running, 'Запустить сейчас');
  // Going on after a pause is not a new start: the first day stays ten days back instead of
  // becoming today.
  expect([running.st, running.from]).toEqual(['active', dateStr(-10)]);
});

test('no promotion gives more than all, ends before it begins, or begins after its end', () => {
  xForm('promo');
  answer({ n: 'Распродажа', val: 101, from: dateStr(3), to: dateStr(2) });
  expect(errors()).toEqual(['Не больше 100', 'Акция заканчивается раньше, чем начинается']);
  // Corrects the form that is still open, so the name and the start are kept. The limits
  // themselves are allowed: 100 percent, and an end on the day of the start.
  answer({ val: 100, to: dateStr(3) });
  expect(PROMOS[0]).toMatchObject({ id: 'АК-32', ch: ['Сайт'], st: 'plan', uses: 0, eff: 0 });

  const r = promo('АК-28');
  // The end was yesterday, so neither the action nor the choice of a status may start it again.
  xUpdate('promo', r.id, { st: 'paused', to: dateStr(-1) });
  act('promo', r, 'Запустить сейчас');
  xSetStatus('promo', r.id, 'active', { byHand: true });
  expect(r.st).toBe('paused');
  expect(said()).toContain(`Акция закончилась ${dateStr(-1)}: сначала продлите её`);
  expect(offered('promo', promo('АК-27'))).toEqual([]);
});

test('the figures tell of running promotions and of the next one', async () => {
  start('trade', { tab: 'promo' });
  const next = () => words($$('#view .kpi .change').at(-1));
  expect([...figures(), next()]).toEqual(['3', '9 млн ₽', '1 538', '1', 'Чёрная пятница через 20 дней']);
  xUpdate('promo', 'АК-29', { st: 'paused' });
  // Only the start is moved and the status stays planned, so it is still the next promotion and
  // not a running one. The count goes from 3 to 2 because of the pause alone.
  xUpdate('promo', 'АК-31', { from: dateStr(0) });
  await expect.poll(() => [...figures(), next()]).toEqual(['2', '4,8 млн ₽', '1 538', '1', 'Чёрная пятница сегодня']);
});

test('rules of the bonus programme and new certificates are there after a restart, and only for those who may change them', async () => {
  start('trade', { tab: 'promo' });
  $('[data-a=loyalEdit]')!.click();
  answer({ acc: 21, burn: 29 });
  // Both values miss their limit by one: at most 20 percent, at least 30 days.
  expect(errors()).toEqual(['Не больше 20', 'Не меньше 30']);
  answer({ acc: 5, burn: 31 });
  $('[data-a=certIssue]')!.click();
  answer({ q: 1.5 });
  expect(errors()).toEqual(['Введите целое число']);
  answer({ q: 1 });
  expect(said().at(-1)).toBe('Выпущен 1 сертификат по 25 000 ₽. Коды загружены на кассы');
  $('[data-a=certIssue]')!.click();
  // Issues certificates once more with the values the form proposes, so the totals after the
  // restart include both issues.
  answer();

  await restart();
  start('trade', { tab: 'promo' });
  const view = text('#view')!;
  expect(view).toContain('Начисляем 5% от покупки');
  expect(view).toContain('оплатить до 30% чека');
  expect(view).toContain('сгорают через 31 день');
  expect(view).toContain('Выпущено741Продано512Погашено388');

  XS.asRole = 4;
  start('trade', { tab: 'promo' });
  expect($$('#view .panel-head .btn').map((button) => button.matches(':disabled'))).toEqual([true, true]);
  // The role is shared state, so it is cleared again for whatever runs next.
  XS.asRole = null;
});
