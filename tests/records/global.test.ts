/*
 * Tests what the records add to the whole application: the preview of a role, the trash, undo by
 * keyboard, the command palette and the guard on unsaved settings. A settings section is
 * registered first, and the module that builds on the sections is loaded after it. Most tests then
 * go to a route and read the page, with the probe type as their records. Histories, trash and
 * recent records are emptied before each test, while changes to the probe, the roles and the own
 * name are undone by the tests that make them. Small checks of times, plates and department data
 * close the file.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { ME, PERM_MODS, PERMS, REQ_CAT, REQS, rqDept } from '#data';
import { $, $$, DAY, field, html, inp, MODALS, run, S, sameDay, type Tone } from '#kit';
import {
  DB,
  ENT,
  ent,
  lic,
  META,
  RECENT,
  TRASH,
  tmAfter,
  tmMin,
  xCmdTop,
  xCreate,
  xDelete,
  xGet,
  xMeta,
  xOpen,
  xPlateOk,
  xRoleSet,
} from '#records';
import { cmdItems, go, mod } from '#shell';
import { press, start, text } from '../shell/frame.ts';
import { button, probe } from './probe.ts';

// Puts the probe under the rights of this section, so that a role can be kept from its records.
probe.perm = 'CRM';
mod({
  id: 'settings',
  name: 'Настройки',
  icon: 'settings',
  perm: null,
  tabs: [
    [
      'profile',
      'Профиль',
      () => html`<div data-save="saveProfile">
        ${field('Имя', inp('name', '', ME.name))}${field('Должность', inp('role', '', ME.role))}
        ${field('Почта', inp('email', '', ME.email))}${field('Телефон', inp('phone', '', ME.ph))}
        <input id="own" data-in="noop">
      </div>`,
    ],
  ],
});
// Static imports run before any statement of this file. Loaded this way, the module runs once the
// settings section has been registered.
await import('#records/global/after-modules.ts');

const says = () => $$('.toast p').at(-1)?.textContent;

beforeEach(() => {
  META.clear();
  // The arrays are emptied in place, because an imported binding can't be assigned a new one.
  TRASH.length = RECENT.length = 0;
  start();
});

test('a previewed role sees locked sections and may not create', () => {
  xRoleSet(5);
  go('hr');
  expect(text('#view .empty')).toContain('Роль «Оператор» не имеет доступа к разделу «HR»');
  expect($('#side [data-r=hr] svg:last-child')).toBeTruthy();
  go('crm');
  expect(text('#view')).toContain('Вы смотрите систему как «Оператор»');
  expect($('#tab')).toBeTruthy();

  // A stand-alone type under the name of a deal gives the create menu an entry to show as
  // disabled. It is removed below, so that it doesn't appear in other tests.
  ent({ ...probe, type: 'deal', rows: probe.rows } as never);
  run('quickCreate', $('#top')!);
  const create = $<HTMLButtonElement>('.create [data-t=deal]')!;
  expect([create.disabled, create.title]).toEqual([true, 'Роль «Оператор» может только просматривать раздел «CRM»']);
  delete ENT.deal;
  run('xRoleOff');
  expect($('#view .band')).toBeNull();
});

test('the trash finds, returns and forgets', async () => {
  xCreate('probe', { name: 'Ненужная' });
  const ids = probe.rows().map((r) => r.id);
  xDelete('probe', ids);
  go('settings', 'trash');
  const rows = () => $$('#view tbody tr b').map((el) => el.textContent);
  expect([rows().length, text('#view .tab.on')]).toEqual([3, 'Корзина3']);
  // The blank before the word is there on purpose: the search must ignore it.
  await userEvent.fill($('[data-in=xTrashQ]')!, ' склад');
  expect(rows()).toEqual(['Оснащение склада']);
  $('[data-a=xTrashRestore]')!.click();
  await expect.poll(says).toBe('Проба «Оснащение склада» восстановлена');
  // The filter is still set, and the one record that matched it has left the trash, so the list is
  // empty although two are left.
  await expect.poll(rows).toEqual([]);
  await userEvent.fill($('[data-in=xTrashQ]')!, '');

  $('[data-a=xTrashPurge]')!.click();
  button('Удалить навсегда').click();
  expect(rows()).toHaveLength(1);
  $('[data-a=xTrashEmpty]')!.click();
  button('Очистить').click();
  expect([TRASH.length, text('#view .empty b')]).toEqual([0, 'Корзина пуста']);
  expect(probe.rows().map((r) => r.name)).toEqual(['Оснащение склада']);
});

test('what was deleted goes for good after 30 days', () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const wait = (days: number) => {
    vi.setSystemTime(Date.now() + days * DAY);
    DB.newDay();
    return TRASH.map(({ r }) => r.name);
  };
  for (const name of ['Первая', 'Вторая']) {
    xDelete('probe', xCreate('probe', { name }).id);
    wait(10);
  }
  // «Первая» is deleted 10 days before «Вторая», which itself has waited 10 days here. After 9
  // more days they are 29 and 19 days old, so both stay; one more day removes the first, and
  // another 10 the second.
  expect([wait(9), wait(1), wait(10)]).toEqual([['Вторая', 'Первая'], ['Вторая'], []]);
  vi.useRealTimers();
  DB.newDay();
});

test('a role finds no record of a section that is closed to it, neither in the trash nor in the palette', () => {
  xOpen('probe', 'П-1');
  xDelete('probe', 'П-2');
  // Moves the records to a section that is closed to this role. Both the recent record and the
  // deleted one must vanish from view, and both return with the own role.
  probe.perm = 'Юристы';
  xRoleSet(5);
  go('settings', 'trash');
  expect([xCmdTop(), text('#view .empty b')]).toEqual([[], 'Корзина пуста']);
  xRoleSet(null);
  expect([xCmdTop().length, text('#view tbody b')]).toEqual([1, 'Доставка']);
  probe.perm = 'CRM';
});

test('the last action is taken back by Ctrl+Z, but not while typing', () => {
  go('crm');
  xDelete('probe', 'П-1');
  $('#typed')!.focus();
  // The key carries a Russian letter, so the shortcut must go by its place on the keyboard. With
  // the focus in a text field it is left to the field.
  press('KeyZ', 'я', { ctrlKey: true });
  expect(xGet('probe', 'П-1')).toBeNull();
  $('#typed')!.blur();
  press('KeyZ', 'я', { ctrlKey: true });
  expect(xGet('probe', 'П-1')).toBeTruthy();
});

test('the palette begins with favourites and recent records, each once', () => {
  for (let i = 0; i < 20; i++) {
    const { id } = xCreate('probe', { name: `Запись ${i}` });
    if (i < 9) xMeta('probe', id).fav = true;
    xOpen('probe', id);
  }
  // The record opened last heads the recent ones. Deleted, it must not be offered any more.
  xDelete('probe', RECENT[0].id);
  const top = xCmdTop();
  // Nine favourites and more recent records compete for places, and each group gets six. The slice
  // drops the last comma.
  expect(top.map(({ g }) => g).join()).toBe(`${'Избранное,'.repeat(6)}${'Недавние,'.repeat(6)}`.slice(0, -1));
  expect(new Set(top.map(({ label }) => label)).size).toBe(12);
  expect(cmdItems().filter(({ g }) => g === 'Записи: пробы').length).toBe(probe.rows().length);
  const creates = () => cmdItems().some(({ label }) => label === 'Создать: проба');
  expect(creates()).toBe(true);
  probe.noCreate = true;
  expect(creates()).toBe(false);
  delete probe.noCreate;
});

test('unsaved settings are asked about; a new name is carried into all records', async () => {
  const before = ME.name;
  xCreate('probe', { name: 'Его проба', who: before, team: ['Анна Берестова', before] });
  go('settings', 'profile');
  // This input belongs to no labelled field, so typing in it must not count as a change of the
  // settings.
  await userEvent.type($('#own')!, 'x');
  expect($('.save-bar')).toBeNull();
  await userEvent.fill($('#name')!, 'Роман Новый');
  await userEvent.fill($('#phone')!, '123');
  go('crm');
  expect([S.route, MODALS.length]).toEqual(['settings', 1]);
  button('Отмена').click();
  $('[data-a=xPageSave]')!.click();
  // The phone is wrong, so nothing is saved, not even the name, which is right by itself.
  expect([ME.name, text('.field.err .fh')]).toEqual([before, 'Нужно 11 цифр']);

  await userEvent.fill($('#phone')!, '89162043715');
  $('[data-a=xPageSave]')!.click();
  expect(ME).toMatchObject({ name: 'Роман Новый', ph: '+7 (916) 204-37-15' });
  // The name is replaced both as a single value and within a list, where the others keep their
  // places.
  expect(probe.rows()[0]).toMatchObject({ who: 'Роман Новый', team: ['Анна Берестова', 'Роман Новый'] });
  expect(says()).toMatch(/^Профиль сохранён. Имя обновлено в 2 записях$/);
  go('crm');
  expect(S.route).toBe('crm');
  ME.name = before;
});

test.each([
  ['9:30', 570],
  ['09:30', 570],
  [' 23:59 ', 1439],
  ['24:00', undefined],
  ['9.30', undefined],
  ['9:5', undefined],
  [undefined, undefined],
])('the time %j', (value, minutes) => {
  // Minutes since midnight: 9:30 is 9 * 60 + 30 = 570. Blanks around the time are allowed, but
  // 24:00 is past the last minute, 1439.
  expect(tmMin(value)).toBe(minutes);
});

test('an end lies behind its start', () => {
  // Makes a check that reads the start from the record by the given key. An empty end or an
  // unreadable start leaves nothing to compare, so it passes, while an unreadable end is told the
  // format.
  const check = tmAfter('from');
  expect(check('10:00', { from: '10:00' })).toBe('Должно быть позже начала');
  expect(check('10:01', { from: '10:00' })).toBeUndefined();
  expect(check('', { from: '10:00' })).toBeUndefined();
  expect(check('10:00', { from: 'утром' })).toBeUndefined();
  expect(check('утром', { from: '10:00' })).toContain('ЧЧ:ММ');
});

test('number plates in both alphabets', () => {
  for (const plate of ['А018КХ 77', 'a018kx77', 'А 018 КХ 777', '123 ABC 02'])
    expect(xPlateOk(plate), plate).toBe(true);
  // The letter Б looks like no Latin one, so it can't stand on such a plate. A missing region and
  // one of four digits fail too.
  for (const plate of ['Б018КХ 77', 'А018КХ', '', undefined, 'А018КХ 7777'])
    expect(xPlateOk(plate), String(plate)).toBe(false);
});

test('what departments share', () => {
  expect(PERM_MODS).toContain('АХО и качество');
  expect(PERMS.Юристы).toEqual(['full', 'full', 'full', 'none', 'none', 'none']);
  // An unknown department stands for itself, with a general icon.
  expect([rqDept('IT')[1], rqDept('Сад')]).toEqual(['IT-служба', ['Сад', 'Сад', 'inbox']]);
  for (const { dept, cat, c_it, sla } of REQS)
    expect([REQ_CAT[dept].includes(cat), c_it, sla! > 0]).toEqual([true, dept === 'IT' ? cat : undefined, true]);
  // Two empty dates are not the same day.
  expect([sameDay('7 мар 2019', '07.03.2019'), sameDay('7 мар 2019', ''), sameDay('', '')]).toEqual([
    true,
    false,
    false,
  ]);
  const picture = lic<{ late: boolean }>((r): Tone => (r.late ? 'err' : 'ok'), 'truck');
  expect(picture({ late: true }, 40).text).toContain('tile err');
});
