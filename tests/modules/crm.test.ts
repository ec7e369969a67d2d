/*
 * Tests the board of deals: its filters, dragging, long columns, closing a deal and the passing of
 * days. Tests change the shared list DEALS through the record functions, the interface or
 * directly, then redraw or poll until the board has followed. Some put back by hand what they
 * changed, so later expectations lean on that. The last test sets the date itself and has the
 * records initialised and reset within it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { DEALS, isIdleDeal } from '#data';
import { $, $$, A, closeModal, S } from '#kit';
import '#kit/styles.css';
import '#modules/crm/crm.ts';
import '#record-types/crm/activity.ts';
import '#record-types/crm/company.ts';
import '#record-types/crm/contact.ts';
import '#record-types/crm/deal.ts';
import { dealFigures } from '#modules/crm/pipeline.ts';
import { DB, XS, xCreate, xSetStatus, xUpdate } from '#records';
import '#records/styles.css';
import { refresh, renderApp } from '#shell';
import '#shell/styles.css';
import { start } from '../page/start.ts';

beforeEach(() => start('crm'));

const shown = () => $$('.kcard').map(({ dataset }) => dataset.card);
const deal = (id: string) => DEALS.find((r) => r.id === id)!;
/**
 * Takes the card by its title and lets it go over the head of the column, which is there even if
 * the column has no cards.
 */
const drop = (id: string, column: string) =>
  userEvent.dragAndDrop($(`[data-card="${id}"] b`)!, $(`[data-col="${column}"] header`)!);

test('search, manager and business narrow the board together; the figures follow the business', async () => {
  const figure = () => $('.kpi .value')!.textContent;
  const all = figure();
  $('[data-v="Диана Кравцевич"]')!.click();
  expect(shown()).toEqual(['D-1044', 'D-1050', 'D-1042']);
  // The space and the capitals show that the search cares for neither. The field has to keep the
  // focus although the board is drawn anew.
  await page.getByLabelText('Поиск сделок').fill(' VELMORA');
  expect(shown()).toEqual(['D-1042']);
  expect(document.activeElement).toBe($('.find input'));
  expect(figure()).toBe(all);
  S.biz = 'tech';
  renderApp();
  expect(shown()).toEqual([]);
  expect($$('.kcol .cnt').map((el) => el.textContent)).toEqual(['0', '0', '0', '0', '0']);
  expect(figure()).not.toBe(all);
  await page.getByLabelText('Поиск сделок').fill('');
  await page.getByRole('button', { name: 'Все менеджеры' }).click();
  expect(shown()).toEqual(['D-1051', 'D-1044', 'D-1046', 'D-1055']);
});

test('when the chosen manager gives away the last deal, the board shows those of all', async () => {
  // The owner is read out before the change, as it is needed to give the deal back.
  const [{ id, owner }] = DEALS;
  xUpdate('deal', id, { owner: 'Мария Новикова' });
  refresh();
  $('[data-v="Мария Новикова"]')!.click();
  expect(shown()).toEqual([id]);
  xUpdate('deal', id, { owner });
  refresh();
  // The filter for a manager without deals would leave an empty board, so it gives way to the
  // choice of all.
  expect(shown().length).toBeGreaterThan(5);
  expect($('.chip.on')!.textContent).toBe('Все менеджеры');
});

test('a card that is dropped on another column changes its stage', async () => {
  await drop('D-1048', 'qual');
  expect(deal('D-1048')).toMatchObject({ stage: 'qual', prob: 30 });
  await expect.poll(() => $('[data-col="qual"] [data-card="D-1048"]')).not.toBeNull();
  // The message of the first move is removed, so that any found below would come from the second,
  // which changes nothing.
  $('.toasts')?.remove();
  await drop('D-1048', 'qual');
  expect($('.toast')).toBeNull();
});

test('of a long column only the cards in sight are drawn', async () => {
  const many = Array.from({ length: 300 }, (_, i) => ({
    ...deal('D-1048'),
    id: `D-${5000 + i}`,
    stage: 'lead' as const,
  }));
  DEALS.push(...many);
  refresh();
  expect(Number($('[data-col=lead] .cnt')!.textContent)).toBeGreaterThan(300);
  expect(shown().length).toBeLessThan(100);
  $('[data-col=lead] [data-a=newDealIn]')!.scrollIntoView();
  // The button stands at the foot of the column, so scrolling to it brings the last copy into
  // sight: 5000 + 299.
  await expect.poll(shown).toContain('D-5299');
  // The copies were added at the end, so the last 300 entries are exactly these.
  DEALS.splice(-300);
});

test('a deal is lost only with a reason, and leaves the board', async () => {
  await page.getByRole('button', { name: 'Оптовая поставка электроники' }).click();
  await page.getByRole('button', { name: 'Проиграна' }).click();
  await page.getByRole('button', { name: 'Отмена' }).click();
  // Cancelling the question about the reason must leave the stage alone.
  expect(deal('D-1049').stage).toBe('qual');
  await page.getByRole('button', { name: 'Проиграна' }).click();
  await page.getByLabelText('Причина').selectOptions('Нет бюджета');
  await page.getByRole('button', { name: 'Закрыть сделку' }).click();
  expect(deal('D-1049')).toMatchObject({ stage: 'lost', lostWhy: 'Нет бюджета' });
  await expect.poll(shown).not.toContain('D-1049');
});

test('a deal begins in the column whose button was pressed', async () => {
  // Counted from zero, so this is the button of the fourth column.
  await page.getByRole('button', { name: 'Добавить' }).nth(3).click();
  expect($<HTMLSelectElement>('[data-fk=stage] select')!.value).toBe('nego');
});

test('who may only look at the deals is offered no new ones', () => {
  XS.asRole = 4;
  refresh();
  // The role has done its work once the board is drawn; the checks below read that drawing.
  XS.asRole = null;
  expect($<HTMLButtonElement>('.page-head .pri')!.disabled).toBe(true);
  expect($('[data-a=xImport], [data-a=newDealIn]')).toBeNull();
});

test('an import that is closed meanwhile says nothing', async () => {
  vi.useFakeTimers();
  const run = (close: boolean) => {
    A.importData!(document.body);
    A.importGo!(document.body);
    // The import is still under way after half a second. Closed then, it must stay silent; the
    // second run, left open for the same 4.5 seconds, shows that the time is enough for it to
    // finish.
    vi.advanceTimersByTime(500);
    if (close) closeModal();
    vi.advanceTimersByTime(4000);
    return $$('.toast p').map((el) => el.textContent);
  };
  expect(run(true)).toEqual([]);
  expect(run(false)).toEqual([expect.stringContaining('Импорт завершён')]);
  expect($('.modal')).toBeNull();
  vi.useRealTimers();
});

test('a deal that somebody has changed grows older in its stage, and counts as won in the month of that', async () => {
  // Just the date is replaced, so that timers, on which the initialising may wait, go on running.
  vi.useFakeTimers({ now: new Date('2027-03-10T12:00'), toFake: ['Date'] });
  await DB.init();
  DB.newDay();
  const won = () => dealFigures()[2].dl;
  const before = won();
  const { id } = xCreate('deal', { name: 'Свой клиент', co: 'Velmora Home', amt: 1 });
  xSetStatus('deal', 'D-1042', 'won');
  expect(won()).not.toBe(before);
  const stale = () => DEALS.filter(isIdleDeal).map((r) => r.id);
  const demo = stale();
  for (const [day, days] of [
    ['2027-03-24', 14],
    ['2027-04-01', 22],
  ] as const) {
    vi.setSystemTime(new Date(`${day}T12:00`));
    DB.newDay();
    expect(deal(id).days).toBe(days);
    // Idle begins after more than 14 days: on 24 March the new deal has exactly 14 and isn't
    // listed, on 1 April it has 22 and is.
    expect(stale()).toEqual(days > 14 ? [id, ...demo] : demo);
  }
  // The deal was won in March, so in April it no longer counts and the figure is back at its first
  // value.
  expect(won()).toBe(before);
  DB.reset();
  vi.useRealTimers();
});
