/*
 * Plays a supplier on the phone: working through the steps that wait, handling an order from its
 * own card, following a tender and comparing the figures with the desktop cabinet. Each test
 * starts as the supplier on a freshly started vendor screen. The helpers read the screen that is
 * open at that moment, so a test has to open the right one first. Actions go through real buttons
 * and dialogs, and their effect is checked both on the screen and in the records.
 */
import { beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { type Tender, VD, VD_CLAIMS, vdClaims } from '#data';
import { $, $$, dateStr } from '#kit';
import { mgo, openScreen } from '#phone/shell/navigation.ts';
import { mRender } from '#phone/shell/render.ts';
import { xGet, xUpdate } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { drawn } from '../page/drawn.ts';
import { pause } from '../page/pause.ts';
import { figures, text, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { answer, said } from '../record-types/by-hand.ts';

const TENDER = 'ТН-033';
const ORDER = 'ЗП-2209';

beforeEach(() => {
  personaSet('supplier', { silent: true });
  start('vendor', { device: 'mobile' });
});

const steps = () => $$('.m-body .item b').map(words);
/**
 * Takes the first panel that mentions the text anywhere, so the text must be specific enough, such
 * as an order or tender number.
 */
const panel = (about: string) => $$('.m-body .panel').find((el) => words(el).includes(about))!;
const buttons = (about: string) => $$('.wide', panel(about)).map(words);

/** Does the first step that waits for the supplier, as its dialog proposes. */
async function next(values = {}): Promise<void> {
  // The first item that is a button is pressed, so what next() does depends on the order of the
  // steps at that moment.
  $('.m-body button.item')!.click();
  answer(values);
  await pause();
}

test('a supplier bids, confirms and ships, each step making room for the next, until all is done', async () => {
  const claim = 'Претензия ПР-14';
  expect(steps()).toEqual([expect.stringMatching(/^Тендер: Кофе в зёрнах/), `Подтвердите ${ORDER}`, claim]);
  // The bid removes the tender from the list, which moves the order up to be the next step.
  await next({ price: 4_880_000, days: 7 });
  expect(steps()).toEqual([`Подтвердите ${ORDER}`, claim]);
  await next({ eta: dateStr(6) });
  // A confirmed order doesn't leave the list: its step turns from confirming into shipping, still
  // ahead of the claim.
  expect(steps()).toEqual([`Отгрузите ${ORDER}`, claim]);
  openScreen('v_po');
  expect([words(panel(ORDER)).includes('Подтверждён'), buttons(ORDER)]).toEqual([true, ['Отгрузить']]);
  openScreen('v_home');
  await next();
  expect([steps(), xGet('po', ORDER)!.st]).toEqual([[claim], 'transit']);
  $('.m-body button.item')!.click();
  $('[data-a=vdClaim]')!.click();
  $('.modal .pri')!.click();
  // The claim's button is looked for only after the redraw; before that the old screen could still
  // show it.
  await drawn();
  expect([VD_CLAIMS.find(({ id }) => id === 'ПР-14')!.st, $('[data-a=vdClaim]')]).toEqual(['closed', null]);
  openScreen('v_home');
  expect(steps()).toEqual(['Всё сделано']);
  openScreen('v_po');
  expect(buttons(ORDER)).toEqual([]);
});

test('an order is confirmed and shipped from its card as well', async () => {
  // The order matters: confirming is what turns the card's one button into shipping, and shipping
  // leaves no button at all.
  for (const label of ['Подтвердить', 'Отгрузить']) {
    mgo('xd', `po|${ORDER}`);
    expect($$('.m-acts button').map(words)).toEqual([label]);
    $('.m-acts button')!.click();
    answer();
    await pause();
  }
  expect([xGet('po', ORDER)!.st, $('.m-acts button')]).toEqual(['transit', null]);
  expect(said()).toEqual(['Отгрузка оформлена. Склад Tarvik Group ждёт машину']);
});

test('a tender tells what has become of the own offer, and of nobody else’s', () => {
  openScreen('v_rfq');
  expect(buttons(TENDER)).toEqual(['Подать предложение']);
  const own = { sup: VD.co, price: 4_880_000, days: 7, r: VD.r, terms: '' };
  const other = { sup: 'PackPro', price: 4_100_000, days: 5, r: 4, terms: '' };
  // Sets the tender's status with both bids and returns the buttons and the pill of its panel. In
  // a finished tender exactly one bid wins: the rival's whenever `win` isn't passed.
  const state = (st: Tender['st'], win?: boolean) => {
    xUpdate('rfq', TENDER, {
      st,
      bids: [
        { ...own, win },
        { ...other, win: st === 'done' && !win },
      ],
    });
    mRender();
    return [buttons(TENDER), words($('.pill', panel(TENDER)))];
  };
  expect(state('open')).toEqual([['Изменить предложение'], 'Приём предложений']);
  expect(state('eval')).toEqual([[], 'На рассмотрении']);
  expect(state('done')).toEqual([[], 'Выбран другой поставщик']);
  expect(state('done', true)).toEqual([[], 'Вы победили']);
  expect(words(panel(TENDER))).toContain('Ваше предложение: 4 880 000 ₽, 7 дн.');
  // The rival's bid is in the same record, so neither its name nor its price may reach the
  // supplier's screen.
  expect(text('.m-body')).not.toMatch(/PackPro|4 100 000/);
});

test('figures, payments and claims are those of the cabinet', () => {
  // Read before the desktop is started below, since that replaces the phone's screen.
  const phone = $$('.m-body .value').map(words);
  openScreen('v_more');
  const rows = $$('.m-body .item').map(words);
  start('vendor', { device: 'desktop', tab: 'home' });
  // The desktop shows the orders before the expected sum and has one more figure, which is
  // skipped; the phone puts the expected sum first.
  const [orders, expected, , rating] = figures();
  expect(phone).toEqual([expected, orders, rating]);
  start('vendor', { device: 'desktop', tab: 'pay' });
  const payments = $$('#view tbody tr').map((tr) => $$('td', tr).map(words));
  // A row on the phone begins with the sum and names the order after it.
  for (const [po, , sum] of payments) expect(rows).toContainEqual(expect.stringMatching(`^${sum}.*${po}`));
  for (const { id, t } of vdClaims()) expect(rows).toContainEqual(expect.stringContaining(`${id}: ${t}`));
});
