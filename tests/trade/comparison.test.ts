/*
 * Opens the page that lists the functions in `UT` and checks its buttons, search, figures and
 * table for spreadsheets. The filter and the query live in the shared `S`, so they are emptied
 * before the page is opened for a test. `buttons` reads the page as it is drawn at that moment and
 * has to be called again after a `go`.
 */
import { beforeEach, expect, test } from 'vitest';
import { UT } from '#data';
import { $, $$, S } from '#kit';
import { curMod, curTab, go, MODS } from '#shell';
import { figures, text, words } from '../page/read.ts';
import { saved } from '../page/saved.ts';
import '../page/whole.ts';

const { BIZ_MODS, bizModsSave } = await import('#industries/sets/module-sets.ts');

beforeEach(() => {
  Object.assign(S, { logged: true, biz: 'all', utF: '', utQ: '' });
  go('onec', 'ut');
});

/** The buttons by the functions that they are about. */
const buttons = (label: string) =>
  new Map(
    $$('#view tbody button').flatMap((el) => {
      // The capture keeps the rest of the label whole, so 'Открыть: Номенклатура: виды' gives
      // 'Открыть' and 'Номенклатура: виды'.
      const [name, about] = el.ariaLabel!.split(/: (.*)/s);
      return name === label ? [[about, el] as const] : [];
    }),
  );
const find = (text: string) => {
  const field = $<HTMLInputElement>('#view .find input')!;
  field.focus();
  field.value = text;
  field.dispatchEvent(new Event('input', { bubbles: true }));
};

test('every function that a section here has opens there', () => {
  const open = buttons('Открыть');
  const shut = UT.filter(({ n, to }) => MODS[to.split('.')[0]] && !open.has(n)).map(({ to }) => to);
  expect(shut).toEqual([]);
  for (const { n, to } of UT.filter(({ n }) => open.has(n))) {
    go('onec', 'ut');
    buttons('Открыть').get(n)!.click();
    // A target without a tab, such as 'erp', stands for the first tab of the module, or null if it
    // has none.
    const [id, tab = MODS[id]!.tabs[0]?.[0] ?? null] = to.split('.');
    expect([curMod()!.id, curTab(curMod()!)], n).toEqual([id, tab]);
  }
});

test('of a module that no business has taken, the catalog tells', () => {
  const taken = BIZ_MODS.media!;
  // `filter` makes a new list, so `taken` is still whole when it is put back.
  BIZ_MODS.media = taken.filter((id) => id !== 'pharma');
  bizModsSave();
  go('onec', 'ut');
  buttons('Подробнее').get('Серии и сроки годности')!.click();
  expect(text('.modal h2')).toBe(MODS.pharma!.name);
  BIZ_MODS.media = taken;
  bizModsSave();
});

test('the search finds a function by any of its words, and the figures speak of all', () => {
  const found = () => $$('#view tbody tr b').map(words);
  find(' ПЕРЕоценка ');
  expect([found(), document.activeElement]).toEqual([['Установка цен (переоценка)'], $('#view .find input')]);
  $('[data-a=utF][data-v=new]')!.click();
  expect([found(), text('#view .empty b')]).toEqual([[], 'Ничего не найдено']);
  expect(figures()).toEqual(['61', '28', '33', '6']);
});

test('the table for spreadsheets has all functions, with the names of their sections', async () => {
  find('переоценка');
  // The query leaves one row on the page, yet the file has a row for each function and a heading.
  const lines = (await saved(() => $('[data-a=utCsv]')!.click())).split('\r\n');
  expect([lines.length, lines[1]]).toEqual([
    UT.length + 1,
    '"НСИ";"Номенклатура: виды, единицы, упаковки, штрихкоды";"ERP и склад";"Карточка товара с остатками по складам, ценами и поставщиком";"Есть"',
  ]);
});
