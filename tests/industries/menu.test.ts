/*
 * Works through the dish cards on the menu screen the way a user does, by clicks and keys in a
 * browser page, and checks what the page shows against the dish records behind it. Each test
 * begins with reset records and the card of МН-101 open on the tech tab. A step that changes a
 * record is usually followed by a wait for the redraw, after which the small readers below take
 * cost, toasts and warning pills from the page. Several tests then undo, restart or read the
 * stored records again, so that a change counts as made when it survives that.
 */
import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../page/whole.ts';
import { AUDIT, DISHES, KSHIFTS } from '#data';
import { goodsOf } from '#industries/pos/desk/goods.ts';
import { $, $$, run, S, sum, topModal } from '#kit';
import { DB, formOf, ownActs, type Row, undo, xCreate, xDelete, xGet, xNew, xSet, xUpdate } from '#records';
import { POV } from '#roles/rights/levels.ts';
import { personaApply } from '#roles/switching/apply.ts';
import { drawn } from '../page/drawn.ts';
import { figures, text, words } from '../page/read.ts';
import { saved } from '../page/saved.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

const dish = (id: string) => xGet('dish', id)!;
/**
 * Takes cost and margin together, so comparing two of these lists shows whether an undo or a
 * refused action left either of them different.
 */
const costs = () => DISHES.map(({ cost, mg }) => [cost, mg]);
const press = (action: string) => $<HTMLButtonElement>(`[data-a=${action}]`)!.click();
const norm = (name: string) => $<HTMLInputElement>(`[aria-label="Норма: ${name}"]`)!;
/**
 * Counts the cards marked as out of date: 8 after a reset, 7 once МН-101 is put right.
 */
const stale = () => $$('.choice .pill').length;
const cost = () => text('.pane .stats dd');
/**
 * Reads the newest toast, so it has to be called before another action adds one.
 */
const said = () => words($$('.toast').at(-1));
const offered = () => $$('.choices .text').map((line) => line.firstChild!.textContent);

beforeAll(() => DB.init());

beforeEach(() => {
  DB.newDay();
  DB.reset();
  // Toasts aren't part of the records, so the reset leaves them, and said() could read one from
  // the test before.
  for (const el of $$('.toast')) el.remove();
  start('menu', { tab: 'tech', techSel: 'МН-101' });
});

afterEach(() => {
  // Emptied key by key, because the rights are one shared object that other modules hold too. The
  // persona is applied again afterwards, so that the usual rights take effect.
  for (const id in POV) delete POV[id];
  personaApply();
});

test('the cost of a card is saved at once, with the margin that follows', async () => {
  expect([cost(), stale(), text('.note b')]).toEqual(['68 ₽', 8, 'Mirel:']);
  press('techSave');
  await drawn();
  expect(dish('МН-101')).toMatchObject({ cost: 68, mg: 77 });
  expect(said()).toBe('Себестоимость «Капучино 300 мл»: 68 ₽, маржа 77%');
  expect(AUDIT[0]).toMatchObject({ what: 'Обновил себестоимость', sev: 'info' });
  expect(stale()).toBe(7);
  // Written out, dropped from memory and read back, the dish must still have both values, which
  // shows that pressing the button stored them.
  await DB.flush();
  DB.forget();
  await DB.read();
  expect(dish('МН-101')).toMatchObject({ cost: 68, mg: 77 });
});

// The cost entered may be 3 ₽ off in either direction: 68 − 65 and 71 − 68 pass, while 64 and 72,
// each 4 ₽ off, bring back the pill and the note. The other seven cards stay out of date
// throughout, hence 8 or 7.
test.each([
  [64, true],
  [65, false],
  [71, false],
  [72, true],
])('where the card comes to 68 ₽, a cost of %d ₽ is out of date: %s', async (entered, isStale) => {
  xUpdate('dish', 'МН-101', { cost: entered });
  await drawn();
  expect([stale(), !!$('.pane .note')]).toEqual([isStale ? 8 : 7, isStale]);
});

test('all costs are counted anew, and one undo brings all of them back', async () => {
  const before = costs();
  const average = () => Math.round(sum(DISHES.map(({ mg }) => mg)) / DISHES.length);
  const margin = average();
  expect(text('.note')).toContain('средняя маржа в отчётах занижена.');
  press('techAll');
  await drawn();
  expect(said()).toContain('Себестоимость пересчитана по 8 техкартам');
  expect([stale(), $('[data-a=techAll]')]).toEqual([0, null]);
  expect(costs()).not.toEqual(before);
  expect(average()).toBeGreaterThan(margin);
  // The croissant earns enough at that cost.
  start('menu', { tab: 'list' });
  expect(text('#view')).not.toContain('маржа круассана');
  start('menu', { tab: 'tech' });
  undo();
  await drawn();
  expect(costs()).toEqual(before);
  expect(stale()).toBe(8);
});

test('norms are typed one after the other by keys, also while the page redraws', async () => {
  const coffee = norm('Зерно эспрессо');
  coffee.focus();
  coffee.select();
  // The number is left half typed on purpose. Creating a dish then makes the page redraw, and the
  // 2 must land in the same input behind "0,0" to give 0,02.
  await userEvent.keyboard('0,0');
  S.biz = 'cafe';
  xCreate('dish', { n: 'Глясе', price: 1500 });
  await drawn();
  await userEvent.keyboard('2{Tab}');
  expect([coffee.isConnected, coffee.value, cost()]).toEqual([true, '0,02', '72 ₽']);
  expect(document.activeElement).toMatchObject({ title: 'Убрать ингредиент' });
  await userEvent.keyboard('{Tab}');
  expect(document.activeElement).toBe(norm('Молоко 3,2%'));
  // A negative norm becomes 0, which takes the milk's 25 ₽ off the 72 ₽. Text that is no number
  // leaves the 0 as it was.
  await userEvent.keyboard('-5{Enter}');
  expect([norm('Молоко 3,2%').value, cost()]).toEqual(['0', '47 ₽']);
  norm('Молоко 3,2%').select();
  await userEvent.keyboard('много{Enter}');
  expect(norm('Молоко 3,2%').value).toBe('0');
});

test('ingredients go and come back to their place, one with each double click', async () => {
  const names = () => $$('.norms tbody tr').map(({ dataset }) => dataset.id);
  const before = names();
  // After the first click the next row moves up under the pointer, so the second click must not
  // remove that one as well.
  await userEvent.dblClick($$('[data-a=techDel]')[1]);
  expect(names()).toEqual([before[0], before[2]]);
  undo();
  expect(names()).toEqual(before);
});

test('an ingredient is found and its norm typed without the mouse; only the others are offered', async () => {
  $('[data-a=techAddI]')!.focus();
  await userEvent.keyboard('{Enter}');
  expect(offered()).toContain('Мука');
  expect(offered()).not.toContain('Молоко 3,2%');
  await userEvent.keyboard('яйц{Enter}');
  expect(norm('Яйцо').value).toBe('1');
  // No click comes before this key, so the new norm has to be focused with its 1 selected.
  // Otherwise the 2 would be added to it and not replace it.
  await userEvent.keyboard('2{Enter}');
  expect([norm('Яйцо').value, cost()]).toEqual(['2', '98 ₽']);
  press('techAddI');
  await userEvent.keyboard('мук{Enter}');
  expect(norm('Мука').value).toBe('0,01');
  await userEvent.keyboard('0,02{Enter}');
  await restart();
  start('menu', { tab: 'tech' });
  expect([norm('Яйцо').value, norm('Мука').value, cost()]).toEqual(['2', '0,02', '99 ₽']);
  DB.reset();
  start('menu', { tab: 'tech' });
  expect(cost()).toBe('68 ₽');
});

test('a new dish has an empty card and keeps the cost that was entered', async () => {
  // Without ingredients there is nothing to compare the 600 ₽ with, so the dish is neither marked
  // nor counted by techAll, which still speaks of 8 cards. Its margin is (1500 − 600) / 1500 =
  // 60%.
  const { id } = xCreate('dish', { n: 'Глясе', price: 1500, cost: 600 });
  expect(id).toBe('МН-114');
  await drawn();
  $(`.choice[data-id="${id}"]`)!.click();
  expect(text('.pane .empty')).toBe('Добавьте ингредиенты');
  expect(text('.pane .stack > .row')).toContain('Выход 1 порция · аллергены: нет');
  expect([cost(), stale()]).toEqual(['600 ₽', 8]);
  press('techAll');
  await drawn();
  expect(said()).toContain('по 8 техкартам');
  expect(dish(id)).toMatchObject({ cost: 600, mg: 60 });
});

test('a dish on the stop list is off the cash desks of the cafés until it comes back', () => {
  const act = () => {
    const r = dish('МН-101') as unknown as Row;
    // The same first action takes the dish off sale and puts it back, so calling act() twice goes
    // there and back.
    ownActs('dish', r)[0].run!(r);
    return [said(), goodsOf(KSHIFTS[0]).find(({ id }) => id === 'МН-101')?.out];
  };
  start('menu', { tab: 'list' });
  expect(figures()).toEqual(['13', '64%', '1', 'Капучино 300 мл']);
  expect(act()).toEqual([expect.stringContaining('«Капучино 300 мл» убрано с касс и из доставки'), 'Стоп-лист']);
  expect(act()).toEqual([expect.stringContaining('«Капучино 300 мл» снова в продаже'), undefined]);
});

test('a dish that costs more than its price is not saved', () => {
  // One rouble above the price is refused and nothing is added to the 13 dishes. A cost equal to
  // the price is allowed and gives a margin of 0.
  xNew('dish', { n: 'Глясе', price: 500, cost: 501 });
  const form = topModal()!;
  $('[data-a=xSubmit].pri', form)!.click();
  expect(words(form)).toContain('позиция продаётся в убыток');
  expect(DISHES).toHaveLength(13);
  xSet(formOf(form)!, 'cost', 500);
  $('[data-a=xSubmit].pri', form)!.click();
  expect(DISHES.find(({ n }) => n === 'Глясе')).toMatchObject({ cost: 500, mg: 0 });
});

test('a deleted dish makes room for the next, and none are left in the end', async () => {
  xDelete('dish', 'МН-101');
  await drawn();
  expect($('.choice[aria-current]')!.dataset.id).toBe('МН-102');
  xDelete(
    'dish',
    DISHES.map((r) => r.id),
  );
  await drawn();
  expect($('.list-detail')).toBeNull();
  start('menu', { tab: 'list' });
  // With no dishes left, the averages must come out as 0% and a dash, not as the result of a
  // division by zero.
  expect(figures()).toEqual(['0', '0%', '0', '—']);
});

test('who may only look at the menu changes nothing in the cards', () => {
  const norms = () => $$<HTMLInputElement>('.norms input').map(({ value }) => value);
  const before = [costs(), norms()];
  POV.cfo = { menu: 'read' };
  personaApply('cfo');
  start('menu', { tab: 'tech' });
  expect($$('[data-a=techAll], [data-a=techSave], [data-a=techDel], [data-a=techAddI], .norms input:enabled')).toEqual(
    [],
  );
  // The buttons are gone for this role, so the actions are run directly with a made-up input. Each
  // has to refuse by itself and not rely on the page hiding its button.
  const k = Object.assign(document.createElement('input'), { value: '5' });
  k.dataset.k = '0';
  for (const action of ['techAll', 'techSave', 'techDel', 'techQ', 'techAddI']) {
    run(action, k);
    expect(said(), action).toContain('может только просматривать');
  }
  expect([costs(), norms()]).toEqual(before);
});

test('a card is printed with what it comes to, to the kopeck', async () => {
  const paper = await saved(() => press('techPrint'));
  expect(paper).toContain('Технологическая карта: Капучино 300 мл');
  // The screen rounds this sum to 68 ₽, whereas the paper keeps the kopecks.
  expect(paper).toMatch(/Итого: 67,68/);
});
