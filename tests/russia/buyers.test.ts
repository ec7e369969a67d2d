/*
 * Checks the tab about consumer rights: the verdict on a return, first from the function and then
 * in the form while somebody types, and the printed price tags of the shelf. The rows of the
 * verdict table change a common set of answers. The form starts with the same five days, and has
 * to come back to them for the next user.
 */
import { beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../page/whole.ts';
import { DISHES } from '#data';
import { $, $$, run } from '#kit';
import { DB, xUpdate } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { ruRet } from '#russia/buyers/returns.ts';
import { go } from '#shell';
import { text, words } from '../page/read.ts';
import { saved } from '../page/saved.ts';
import { start } from '../page/start.ts';

beforeEach(() => {
  DB.reset();
  start('ru', { tab: 'consumer' });
});

/**
 * Accepted as it stands, so a row of the table names just what it changes. Days are a string, as
 * in the input field, and may hold something that isn't a number.
 */
const FIRST = { cat: 'wear', q: 'good', where: 'shop', days: '5', used: 'no', check: 'yes' } as const;

// Pairs of rows mark the limits: 14 and 15 days in a shop, 7 and 8 online, 15 and 16 for faulty
// technical goods.
test.each([
  [{}, 'ok', 'ст. 25'],
  [{ days: '14' }, 'ok', 'ст. 25'],
  [{ days: '15' }, 'no', '14 дней, не считая дня покупки'],
  [{ days: 'много' }, 'ok', 'ст. 25'],
  [{ days: '10', used: 'yes' }, 'no', 'был в употреблении'],
  [{ cat: 'cosm' }, 'no', '№ 2463'],
  [{ cat: 'tech' }, 'no', '№ 2463'],
  [{ cat: 'cosm', where: 'online', days: '7' }, 'ok', 'ст. 26.1'],
  [{ where: 'online', days: '8' }, 'no', '3 месяца'],
  [{ where: 'online', used: 'yes' }, 'no', 'был в употреблении'],
  [{ q: 'bad', used: 'yes', days: '300' }, 'ok', 'ст. 18 и 22'],
  [{ q: 'bad', cat: 'tech', days: '15' }, 'ok', 'ст. 18 и 22'],
  [{ q: 'bad', cat: 'tech', days: '16' }, 'warn', 'ст. 18 '],
] as const)('of a return with %o the verdict is %s, by "%s"', (answers, v, reason) => {
  const verdict = ruRet({ ...FIRST, ...answers });
  expect([verdict.v, [verdict.t, ...verdict.L].join(' ')]).toEqual([v, expect.stringContaining(reason)]);
  // Without a receipt the same reasons must come back, with one remark after them.
  const { L } = ruRet({ ...FIRST, ...answers, check: 'no' });
  expect(L).toEqual([...verdict.L, expect.stringContaining('Отсутствие чека не лишает права на возврат')]);
});

test('the verdict follows each letter, and the next user begins anew', async () => {
  const heading = () => text('#view .note b');
  const days = () => $<HTMLInputElement>('#days')!;
  // Selecting the initial 5 lets the first key replace it, so the field goes through 1 to 16 and
  // passes the limit of 14 days.
  days().select();
  await userEvent.keyboard('1');
  expect(heading()).toBe('Принять');
  await userEvent.keyboard('6');
  // Value and focus have to survive the new verdict, or the next key would be lost.
  expect([heading(), days().value, document.activeElement]).toEqual(['Можно отказать', '16', days()]);
  await userEvent.selectOptions($('#q')!, 'С недостатком');
  expect(heading()).toBe('Принять');
  await userEvent.selectOptions($('#cat')!, 'tech');
  expect(heading()).toBe('Проверить');
  await userEvent.selectOptions($('#check')!, 'Нет');
  const [law, remark] = $$('#view .note small').map((line) => line.getClientRects()[0]);
  expect(remark.top).toBeGreaterThanOrEqual(law.bottom);
  personaSet('fin', { silent: true });
  personaSet('owner', { silent: true });
  go('ru', 'consumer');
  expect([heading(), days().value]).toEqual(['Принять', '5']);
});

test('price tags of the shelf say what 100 grams or a litre cost, and who sells', async () => {
  // The array is changed in place, because other modules hold the same one. The first dish stays
  // as a template and must get no tag itself.
  const [first] = DISHES;
  DISHES.splice(0, DISHES.length, first);
  // 990 ₽ for 250 g are 990 / 250 × 100 = 396 ₽. In 'Кружка 2 года' the '2 г' is no weight, and
  // the tags in the name of the tea must appear as text.
  const shelf = [
    ['Кофе в зёрнах 250 г', 990, '990 ₽', 'за 100 г: 396,00 ₽'],
    ['Сироп ванильный 1 л', 890, '890 ₽', 'за 1 л: 890,00 ₽'],
    ['Молоко 3,2% 1 л', 89.9, '89,90 ₽', 'за 1 л: 89,90 ₽'],
    ['Вода 0,5 л', 60, '60 ₽', 'за 1 л: 120,00 ₽'],
    ['Чай <b>№ 5</b>, 2 кг', 1500, '1 500 ₽', 'за 100 г: 75,00 ₽'],
    ['Кружка 2 года', 700, '700 ₽', ''],
  ] as const;
  for (const [n, price] of shelf) DISHES.push({ ...first, n, price, cat: 'Магазин' });
  xUpdate('rulegal', 'ЮЛ-02', { n: 'ООО «Кофе»' });

  const page = new DOMParser().parseFromString(await saved(() => run('ruTags')), 'text/html');
  const day = new Date().toLocaleDateString('ru-RU');
  expect($$('body > div', page).map((tag) => [...tag.children].map(words))).toEqual(
    shelf.map(([n, , price, unit]) => [n, price, ...(unit ? [unit] : []), `ООО «Кофе» · ${day}`]),
  );
});
