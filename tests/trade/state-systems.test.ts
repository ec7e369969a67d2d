/*
 * Goes through the screens for veterinary certificates, waybills, marking codes and the checklist
 * of a new company. Actions are started with `pressed`, which waits for the redraw, and the result
 * is read from the text on the screen with `row`. Certificates belong to a receipt and some
 * waybills to a transfer, so many tests act on one side and check the other, also after `undo` and
 * `restart`. After a restart the tab has to be opened again before it is read.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { CODE_STATES, RCPTS } from '#data';
import { $, $$, element, html, run, store, topModal } from '#kit';
import { DB, undo, xDelete, xGet, xUpdate } from '#records';
import { personaApply } from '#roles/switching/apply.ts';
import { addTab, go } from '#shell';
import { drawn } from '../page/drawn.ts';
import { figures, text, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { act, answer, said } from '../record-types/by-hand.ts';
import { restart } from '../records/restart.ts';

const receipt = () => RCPTS.find(({ id }) => id === 'ПТ-2213')!;
/**
 * The text has to begin with the id, because other rows may mention it further on. If there is no
 * such row, the result is an empty text.
 */
const row = (id: string) => words($$('#view :is(tr, .panel)').find((el) => words(el).startsWith(id)));
/**
 * Works on an element made for the purpose, so the action runs even where the button on the screen
 * is disabled or missing.
 */
const pressed = async (action: string, id?: string) => {
  run(action, element(html`<i data-id="${id}"></i>`));
  await drawn();
};

/** What the screen says of a certificate, and how its receipt stands. */
const both = () => [/Ожидает гашения|Погашен|Оформлен возвратный/.exec(row('ВСД-77810'))![0], receipt().vsd];

// The data has to be reset before the screen is drawn from it.
beforeEach(() => {
  DB.reset();
  start('gov', { tab: 'merc' });
});
afterEach(() => personaApply(''));

test('a certificate and its receipt agree, wherever it is redeemed', async () => {
  expect([figures(), both()]).toEqual([
    ['1', '64', '3', '18 мин'],
    ['Ожидает гашения', 'Ожидает гашения'],
  ]);
  await pressed('vsdBurn', 'ВСД-77810');
  expect(said().at(-1)).toBe('ВСД ВСД-77810 погашен: продукция принята и доступна кофейням');
  // One certificate moves from the first figure to the second; the other two stay.
  expect([figures(), both()]).toEqual([
    ['0', '65', '3', '18 мин'],
    ['Погашен', 'Погашен'],
  ]);
  undo();
  await drawn();
  expect(both()).toEqual(['Ожидает гашения', 'Ожидает гашения']);

  // Now from the other side: the change is made on the receipt, and the certificate has to follow.
  xUpdate('rcpt', 'ПТ-2213', { vsd: 'Погашен' });
  await restart();
  go('gov', 'merc');
  expect(both()).toEqual(['Погашен', 'Погашен']);
  // What has been redeemed goes back to nobody.
  await pressed('vsdRet', 'ВСД-77810');
  expect(topModal()).toBeUndefined();
});

// Without a receipt there is no second record to take the state from, so the certificate has to
// keep its own, and `undo` has to reach it.
test('a certificate whose receipt is gone is redeemed by itself', async () => {
  xDelete('rcpt', 'ПТ-2213');
  const state = () => row('ВСД-77810').includes('Погашен');
  await pressed('vsdBurn', 'ВСД-77810');
  expect(state()).toBe(true);
  undo();
  await drawn();
  expect(state()).toBe(false);
});

test('goods that go back leave the receipt waiting, and say how much and why', async () => {
  await pressed('vsdRet', 'ВСД-77810');
  // One more than the 480 of the certificate is refused, and the form stays open for the second
  // answer.
  answer({ vol: 481 });
  expect(text('.modal .err')).toContain('Не больше 480');
  answer({ vol: 40, why: 'Повреждена упаковка' });
  // Redeeming does nothing once a return has been made out: the state below is unchanged.
  await pressed('vsdBurn', 'ВСД-77810');
  await restart();
  go('gov', 'merc');
  expect(both()).toEqual(['Оформлен возвратный', 'Ожидает гашения']);
  // The rest may be accepted.
  xUpdate('rcpt', 'ПТ-2213', { vsd: 'Погашен' });
  await drawn();
  expect(row('ВСД-77810')).toContain('Погашен40 л: повреждена упаковка');
});

test('the titles of a waybill are signed in their order, by those who have to', async () => {
  go('gov', 'epd');
  // The two waybills stand one title apart, which shows both the middle of the chain and its end.
  // The kind of signature depends on who signs: a qualified one for the consignee, a simple one in
  // the app for the driver.
  for (const [id, title, state] of [
    ['ЭТрН-0411', 'Т3 грузополучатель — подписано УКЭП', 'Т4 перевозчик сдал груз'],
    [
      'ЭТрН-0412',
      'Т4 перевозчик сдал груз — подписано водителем в приложении (простая подпись)',
      'Перевозка завершена, документ закрыт',
    ],
  ]) {
    await pressed('epdNext', id);
    expect(said().at(-1)).toBe(`ЭТрН: ${title}`);
    expect(row(id).endsWith(state)).toBe(true);
  }
  // A closed waybill has no next title, so another press brings neither a message nor a change.
  const [messages, before] = [said().length, row('ЭТрН-0412')];
  await pressed('epdNext', 'ЭТрН-0412');
  await restart();
  go('gov', 'epd');
  expect([said().length, row('ЭТрН-0412')]).toEqual([messages, before]);
});

test('the waybill of a transfer is there once the goods have left, and signing for them is accepting them', async () => {
  const waybill = 'ЭТрН 2032003';
  // The state is the last part of the row, after the final dot.
  const stands = () => [xGet('move', 'ПМ-512')!.st, row(waybill).split(' · ').at(-1)];
  go('gov', 'epd');
  expect(row(waybill)).toBe('');
  act('move', xGet('move', 'ПМ-512')!, 'Отправить');
  await drawn();
  const left = ['transit', 'В пути, склад подпишет Т3 при приёмке'];
  expect(stands()).toEqual(left);
  // The third title is the warehouse signing for the goods, so it also completes the transfer;
  // `undo` takes back both.
  await pressed('epdNext', waybill);
  expect(stands()).toEqual(['done', 'Т4 перевозчик сдал груз']);
  undo();
  await drawn();
  expect(stands()).toEqual(left);
  // Accepting the transfer counts as that same signature. The next press therefore signs the
  // fourth title and closes the document.
  act('move', xGet('move', 'ПМ-512')!, 'Принять на складе');
  await pressed('epdNext', waybill);
  await restart();
  go('gov', 'epd');
  expect(stands()).toEqual(['done', 'Перевозка завершена, документ закрыт']);
});

test('who only reads the state systems changes nothing there', async () => {
  personaApply('sales');
  go('gov', 'merc');
  // Disabled buttons are half of it. The presses below go round them, so the actions themselves
  // have to refuse.
  expect($$<HTMLButtonElement>('#view td button').map(({ disabled }) => disabled)).toEqual([true, true]);
  const before = both();
  await pressed('vsdBurn', 'ВСД-77810');
  go('gov', 'epd');
  const waybill = row('ЭТрН-0412');
  await pressed('epdNext', 'ЭТрН-0412');
  expect(row('ЭТрН-0412')).toBe(waybill);
  go('gov', 'merc');
  expect(both()).toEqual(before);
});

test('a whole marking code has the same answer each time, and shows as much of it as fits', async () => {
  go('gov', 'mark');
  const ask = async (code: string) => {
    $<HTMLInputElement>('#mkCode')!.value = code;
    await pressed('mkCheck');
    return text('.code-state')!;
  };
  // 19 characters are one short of the minimum.
  expect(await ask('1'.repeat(19))).toBe('Отсканируйте DataMatrix или вставьте код целиком: не меньше 20 символов');
  const answers: string[] = [];
  // The four codes have 20 digits and differ in the last one, which is enough to reach each of the
  // states. The code is cut out of the answers, or they would differ anyway.
  for (let i = 0; i < 4; i++) answers.push(await ask(`0104600000000000002${i}`));
  expect(new Set(answers.map((one) => one.replace(/ ?\d{20}/, ''))).size).toBe(CODE_STATES.length);
  // Spaces around a code don't count, and asking again gives the same answer.
  expect(await ask(' 01046000000000000020 ')).toBe(answers[0]);
  // Of 40 characters, the first 31 are shown, followed by an ellipsis.
  expect(await ask('2'.repeat(40))).toContain(`${'2'.repeat(31)}…`);
  go('gov', 'api');
  expect(text('.sample')).toContain('"owner":"Tarvik Café", "product":"Молоко 3,2% 1 л"');
});

test('codes of a receipt wait until the warehouse has checked them', async () => {
  go('gov', 'mark');
  const report = () => words($$('#view tr').find((el) => words(el).includes('ПТ-2213')));
  expect(report()).toMatch(/Ждём УПД поставщика с кодами480В обработке$/);
  xUpdate('rcpt', 'ПТ-2213', { mk: 'Проверено 780 из 780' });
  // The supplier's new name has to appear in the report on codes and on the certificate, so
  // neither may keep a copy of the old one.
  xUpdate('supplier', 'sp303', { n: 'Arvelo' });
  await drawn();
  expect(report()).toMatch(/ПТ-2213, Arvelo480Принято$/);
  go('gov', 'merc');
  expect(row('ВСД-77632')).toContain('Arvelo60 л');
});

test('the checklist of a new company stays on show, and leads to its template', async () => {
  go('gov', 'msk');
  $('#view [data-a=mskDemo]')!.click();
  await drawn();
  // The choice is stored as well as drawn, so it doesn't depend on the screen staying open.
  expect([store.get('mskDemo', false), $$('#view .cards .pill').every((el) => words(el) === 'При открытии')]).toEqual([
    true,
    true,
  ]);
  $('#view [data-a=mskDemo]')!.click();
  $('#view [data-a=bizWizard]')!.click();
  // The selected entry may be marked in one of several ways, so the selector accepts any of them
  // and then takes the label or button around it.
  expect(words($('[aria-checked=true], .on, :checked', topModal())?.closest('label, button'))).toBe(
    'Новое юрлицо в России',
  );
});

test('only where there is a tab for alcohol does a text lead there', () => {
  // Opens the tab again each time, because the text depends on which tabs exist when it is drawn.
  const isNamed = () => {
    go('gov', 'mark');
    return text('#view')!.includes('во вкладке «ЕГАИС»');
  };
  const isThere = $$('#view [role=tab]').some((el) => words(el) === 'ЕГАИС');
  expect(isNamed()).toBe(isThere);
  // If the tab is missing, it is added here, so the case with the tab is tested either way.
  if (!isThere) addTab('gov', ['egais', 'ЕГАИС'], { after: 'merc' });
  expect(isNamed()).toBe(true);
});
