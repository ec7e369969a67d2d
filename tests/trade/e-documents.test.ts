/*
 * Takes e-documents through signing, rejecting and correcting and checks what changes with them:
 * figures, audit, the sale and the name of the counterparty. The records are reset before a test
 * and the persona is taken off after it, because both are shared. Actions run through `act`, as
 * the record offers them, or through `run` with a bare element from `button`, which can ask for an
 * action that the page does not offer.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { AUDIT, EDOC_ST, EDOCS, type EDocument, SALES } from '#data';
import { $, element, html, run, topModal } from '#kit';
import { DB, ENT, leadsTo, type Row, undo, undoByKey, xCreate, xGet, xUpdate } from '#records';
import { personaApply } from '#roles/switching/apply.ts';
import { drawn } from '../page/drawn.ts';
import { figures } from '../page/read.ts';
import { start } from '../page/start.ts';
import { act, answer, offered, said } from '../record-types/by-hand.ts';
import { restart } from '../records/restart.ts';

const doc = (id: string) => xGet('edoc', id)!;
const button = (id: string) => element(html`<i data-id="${id}"></i>`);
const sale = () => SALES.find(({ id }) => id === 'РТ-3300')!;

beforeEach(() => {
  DB.reset();
  start('gov', { tab: 'edo' });
});
afterEach(() => personaApply(''));

test('a document is signed once, counts as signed, and stays so', async () => {
  expect(figures()).toEqual(['3', '1', '412', '4']);
  act('edoc', doc('ЭД-9031'), 'Подписать');
  expect(topModal()!.textContent).toContain('Сумма 486\u00a0000\u00a0₽.');
  const sign = $('[data-a=edoSignOk]', topModal())!;
  sign.click();
  // The second run comes after the first has signed, as with a double click, and must add no
  // second entry to the audit.
  run('edoSignOk', sign);
  expect(said().slice(-2)).toEqual([
    'Акт выполненных работ, Волна-Связь: Подписан',
    'Документ подписан и отправлен Волна-Связь',
  ]);
  expect(AUDIT.filter(({ what }) => what === 'Подписал документ ЭДО')).toHaveLength(1);
  await drawn();
  expect(figures()).toEqual(['2', '1', '413', '4']);
  await restart();
  expect(doc('ЭД-9031').st).toBe('signed');
});

test('what tells the counterparty something can be taken back, and has its action alone', () => {
  const waiting = doc('ЭД-9023');
  act('edoc', waiting, 'Отклонить');
  answer({ why: 'Не те цены' });
  expect(waiting).toMatchObject({ st: 'rej', why: 'Не те цены' });
  undo();
  expect(waiting).toMatchObject({ st: 'need', why: '' });
  run('edoSignOk', button(waiting.id));
  // The list is filled from left to right, so the last status is read after the undoing.
  expect([waiting.st, undoByKey(), waiting.st]).toEqual(['signed', true, 'need']);

  // Tries each pair of statuses. Neither 'signed' nor 'rej' can be reached by a plain change of
  // status; they need their own actions.
  const reached = EDOC_ST.flatMap(([st]) =>
    EDOC_ST.map(([to]) => to).filter((to) => leadsTo('edoc', { ...waiting, st }, to)),
  );
  expect(reached).toEqual(['dlv', 'need', 'need']);
});

test.each<[Partial<EDocument>, string[]]>([
  [{ dir: 'in', st: 'need' }, ['Подписать', 'Отклонить', 'Запросить уточнение']],
  [{ dir: 'out', st: 'need' }, ['Подписать', 'Отклонить']],
  [{ dir: 'out', st: 'rej' }, ['Отправить исправленный']],
  [{ dir: 'in', st: 'rej' }, []],
  [{ dir: 'in', st: 'signed' }, ['Аннулировать']],
])('a document that is %o offers %o', (values, actions) => {
  const r = xCreate('edoc', { cp: 'Lenorra' });
  expect(r).toMatchObject({ id: 'ЭД-9032', st: 'sent' });
  // A new document gets 'sent' on creation, so the wanted direction and status are set afterwards.
  xUpdate('edoc', r.id, values);
  expect(offered('edoc', r)).toEqual(actions);
});

test('a corrected document brings the sale along, with a new number, and back when it is taken back', () => {
  const r = doc('ЭД-9026');
  // A copy, since the sale may be changed in place and would then be compared with itself.
  const before = structuredClone(sale());
  expect([r.sum, r.why, before.edo]).toEqual([before.sum, 'Неверный адрес доставки', 'rej']);
  act('edoc', r, 'Отправить исправленный');
  expect([r.st, r.why, sale().edo, sale().annulled]).toEqual(['sent', '', 'sent', before.esf]);
  undo();
  expect([r.st, r.why]).toEqual(['rej', 'Неверный адрес доставки']);
  expect(sale()).toMatchObject(before);
});

test('who may only read e-documents signs none', () => {
  personaApply('sales');
  for (const action of ['edoSign', 'edoSignOk']) run(action, button('ЭД-9031'));
  expect([topModal(), doc('ЭД-9031').st]).toEqual([undefined, 'need']);
  expect(said().at(-1)).toContain('может только просматривать');
});

test.each([
  ['company', 'n', 'Lenorra'],
  ['supplier', 'n', 'Arvelo Coffee'],
])('a renamed %s is named so in its documents', (type, k, name) => {
  const { id } = ENT[type]!.rows().find((r) => r[k] === name) as Row;
  // Found before the renaming, as the old name would find none of them afterwards. The check for
  // an empty list matters because two empty lists would be equal.
  const named = EDOCS.filter(({ cp }) => cp === name);
  xUpdate(type, id, { [k]: 'Новое имя' });
  expect(named.map(({ cp }) => cp)).toEqual(named.map(() => 'Новое имя'));
  expect(named).not.toEqual([]);
});
