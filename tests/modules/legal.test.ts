/*
 * Tests the legal pages and the IT desk, whose forms and figures come from shared records. Each
 * test starts on the legal page, goes to the tab it needs and reads the form on top or the row of
 * figures. The records aren't reset in between, so the last steps of a test can leave lists empty.
 */
import { beforeEach, expect, test } from 'vitest';
import { CONTRACTS, LCASES } from '#data';
import { $, $$, dateStr, S, topModal } from '#kit';
import '#modules/desk/desk.ts';
import '#modules/itdesk/itdesk.ts';
import '#modules/legal/legal.ts';
import '#record-types/desk/request.ts';
import '#record-types/it/equipment.ts';
import { xCreate } from '#records';
import { go } from '#shell';
import { figures } from '../page/read.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

beforeEach(() => start('legal'));

/**
 * Reads from the dialog on top, whether the field is an input or a select.
 */
const value = (key: string) => $<HTMLInputElement>(`[data-fk=${key}] :is(input, select)`, topModal())!.value;

test.each([
  ['Договор аренды', 'Новый договор', 'Аренда'],
  ['Соглашение о неразглашении', 'Новый договор', 'NDA'],
  ['Претензия о недопоставке', 'Новая претензия', 'Претензия исходящая'],
])('the template "%s" begins the form "%s" of the kind "%s"', (title, form, kind) => {
  go('legal', 'templates');
  $$('#view .cards button')
    .find((el) => el.dataset.t === title)!
    .click();
  expect($('h2', topModal()!)!.textContent).toBe(form);
  expect([value('t'), value('kind')]).toEqual([title, kind]);
});

test('the figures above the contracts count those of the chosen business, as the list does', () => {
  expect(figures()).toEqual(['190', '2', '2', '8,7 млн ₽']);
  // A contract that is active and ends today raises both the total, 190 to 191, and the second
  // figure, 2 to 3. It belongs to tech, where it is the 1 in that place.
  xCreate('contract', { t: 'Чай', cp: 'Orbifit', end: dateStr(0), st: 'active', biz: 'tech' });
  go('legal', 'contracts');
  expect(figures().slice(0, 2)).toEqual(['191', '3']);
  S.biz = 'tech';
  go('legal', 'contracts');
  expect(figures().slice(0, 3)).toEqual(['186', '1', '0']);

  S.biz = 'all';
  // Setting the length empties the shared arrays in place. 184 remain without any record, so the
  // 190 at the start were 184 and 6 from the records.
  CONTRACTS.length = LCASES.length = 0;
  go('legal', 'contracts');
  expect(figures()).toEqual(['184', '0', '0', '0 ₽']);
});

test('people get into systems by their department, until somebody takes that from them', async () => {
  go('itdesk', 'access');
  const systems = $$('#view th').map((el) => el.textContent);
  const row = (name: string) => $$('#view tbody tr').find((el) => el.textContent!.includes(name))!;
  // A system is open to somebody if the cell below its heading has a button to take it away.
  // Headings and cells share the index.
  const open = (name: string) =>
    systems.filter((_, i) => $('[data-a=accRevoke]', row(name).children[i] as HTMLElement));
  expect(open('Марина Горлицкая')).toEqual(['Tarvik Mirel', '1С:Бухгалтерия', 'СберБизнес', 'Яндекс 360']);
  expect(open('Роман Ладынин')).toEqual(['Tarvik Mirel', 'СберБизнес', 'Яндекс 360']);
  expect(open('Тимур Ахмеров')).toEqual(['Tarvik Mirel', 'Яндекс 360', 'GitHub', 'Yandex Cloud']);

  $('[data-system=GitHub]', row('Тимур Ахмеров'))!.click();
  expect(topModal()!.textContent).toContain('Тимур Ахмеров потеряет доступ к GitHub.');
  $('[data-a=confirmOk]', topModal()!)!.click();
  // The withdrawal must outlive a restart; otherwise the department would give the access back.
  await restart();
  go('itdesk', 'access');
  expect(open('Тимур Ахмеров')).toEqual(['Tarvik Mirel', 'Яндекс 360', 'Yandex Cloud']);
});

test('a request to the IT service begins as a breakdown', () => {
  go('itdesk', 'queue');
  expect(figures()).toEqual(['3', '3 ч 40 мин', '4,8', '376 тыс ₽']);
  $('.page-head [data-a=deskNew]')!.click();
  expect([value('dept'), value('c_it')]).toEqual(['IT', 'Поломка']);
});
