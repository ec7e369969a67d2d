/*
 * Checks the frame around the sections for different roles: side menu, top bar, create menu,
 * command palette and assistant. Each test takes on a role and reads what the frame then offers,
 * often with the owner or a second role for contrast. Folded groups, recent records, favourites
 * and requests are shared state, so the tests that change them put some of it back at the end.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { REQS } from '#data';
import { $, $$, A, closePop, element, store } from '#kit';
import { DB, RECENT, xMeta, xRecent } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { cmdItems, copWelcome, engine, go, setBiz, sideHTML } from '#shell';
import { drawn } from '../page/drawn.ts';
import { text, words } from '../page/read.ts';

beforeEach(() => personaSet('owner', { silent: true }));
afterEach(closePop);

/**
 * Maps each group's title to whether it is unfolded.
 */
const groups = () =>
  Object.fromEntries($$('#side nav h2 button').map((title) => [title.title, title.ariaExpanded === 'true']));
const group = (label: string) => $(`#side [data-a=navGrp][data-v="${label}"]`)!;
const sections = () => $$('#side nav [data-r]').map((item) => item.dataset.r);
/**
 * Takes just the first piece of text in a line, so that a hint after the label does not get into
 * the comparison.
 */
const lines = () => $$('.pop .menu button').map((line) => $('.grow', line)!.firstChild!.textContent);

test('a group stays folded over redraws and runs, while the one in use is always open', async () => {
  expect(groups()).toMatchObject({ Главное: true, 'IT и продукт': false });
  group('Главное').click();
  group('IT и продукт').click();
  group('Деньги и учёт').click();
  // The group in use ignores the press and stays open, while the other two change over.
  expect(groups()).toMatchObject({ Главное: true, 'IT и продукт': true, 'Деньги и учёт': false });
  // The stored value means folded, the opposite of what groups() returns. The group in use has
  // left no entry.
  expect(store.get('navc', {})).toEqual({ 'IT и продукт': false, 'Деньги и учёт': true });
  go('finance');
  expect(groups()).toMatchObject({ 'Деньги и учёт': true });
  // Pressing the group while one of its sections is open must not hide that section. Back on the
  // dashboard the earlier choice holds again and the group is folded.
  group('Деньги и учёт').click();
  expect($('#side [data-r=finance]')!.closest('[hidden]')).toBeNull();
  go('dashboard');
  expect(groups()).toMatchObject({ 'Деньги и учёт': false });
  expect($('#side [data-r=finance]')!.closest('[hidden]')).not.toBeNull();
  // Unfolds the group again, so that it is not left folded for the tests that follow.
  group('Деньги и учёт').click();
});

test.each([
  ['client', ['client', 'settings'], ['Новый заказ', 'Обращение']],
  ['supplier', ['vendor', 'settings'], undefined],
])('a %s finds nothing of the holding around its cabinet', (id, open, creates) => {
  personaSet(id, { silent: true });
  expect(sections().filter((one) => one !== 'chat')).toEqual(open);
  // The supplier has nothing to create and no such button. Then no menu opens, and undefined is
  // what the table expects.
  $('#top [data-a=quickCreate]')?.click();
  expect($('.pop') ? lines() : undefined).toEqual(creates);

  $('#side [data-a=userMenu]')!.click();
  expect(text('.pop')).toContain('Сменить роль');
  expect(text('.pop')).not.toMatch(/Безопасность|Карта|офлайн|Корзина|Данные прототипа|Посмотреть как/);
  for (const tab of ['trash', 'data']) {
    // An address that leads to a closed tab falls back to the profile. The owner's turn at the end
    // shows that the trash tab does exist.
    go('settings', tab);
    expect(text('#view [role=tab][aria-selected=true]')).toBe('Профиль');
  }
  go('finance');
  expect(text('#view .empty')).toContain('Раздел недоступен для вашей роли');
  // Unlike the courier in the next test, an outsider is not even offered to ask for access.
  expect($('[data-a=accessAsk]')).toBeNull();
  personaSet('owner', { silent: true });
  go('settings', 'trash');
  expect(text('#view [role=tab][aria-selected=true]')).toContain('Корзина');
});

test('access to a closed section is asked for once', async () => {
  personaSet('courier', { silent: true });
  go('finance');
  // The section is not in the courier's menu, so nothing there is marked as current, though the
  // path above still names it.
  expect([$('#side [aria-current]'), text('#crumbs')]).toEqual([null, 'Tarvik GroupФинансы']);
  const before = REQS.length;
  $('[data-a=accessAsk]')!.click();
  await drawn();
  // The second press makes no new request: the count grows by 1 in all, and the toast names the
  // request already sent.
  $('[data-a=accessAsk]')!.click();
  expect(REQS.length).toBe(before + 1);
  expect(REQS[0]).toMatchObject({ dept: 'IT', cat: 'Доступ к системе', pri: 'mid', t: 'Доступ к разделу «Финансы»' });
  expect(words($$('.toast p').at(-1))).toBe(`Заявка ${REQS[0].id} уже отправлена в IT. Статус — в разделе «Заявки»`);
  DB.reset();
});

test('a role with a business stays there', () => {
  personaSet('cafe', { silent: true });
  $('#side [data-a=bizMenu]')!.click();
  expect(lines()).toHaveLength(1);
  // Asking for all businesses directly must not widen the role either. The café stays.
  setBiz('all');
  expect(text('#side .who')).toContain('Tarvik Café');
});

test('the palette offers a role what it may open, and its own records', () => {
  xMeta('deal', 'D-1042').fav = true;
  // The same two deals are recorded as recent for the owner and again for the manager. The
  // manager's top commands must come out shorter than RECENT, so entries that the role may not see
  // are dropped on reading.
  for (const id of ['D-1042', 'D-1049']) xRecent('deal', id);
  personaSet('manager', { silent: true });
  for (const id of ['D-1042', 'D-1049']) xRecent('deal', id);
  const own = engine.now!.rows('deal')!.length;
  const found = cmdItems();
  expect(found.filter(({ g }) => g === 'Записи: сделки')).toHaveLength(own);
  expect(found.some(({ label }) => /Серверы|Деплой|Трейдинг/.test(label))).toBe(false);
  // One group is expected, so the deal marked as a favourite above must not bring a second one for
  // the manager.
  expect(new Set(engine.now!.topCommands().map(({ g }) => g))).toEqual(new Set(['Недавние']));
  expect(engine.now!.topCommands().length).toBeLessThan(RECENT.length);
  xMeta('deal', 'D-1042').fav = false;
});

test('the assistant greets a role by its work, and names only sources that it may see', () => {
  personaSet('courier', { silent: true });
  expect(words(element(copWelcome()))).toContain('помощник роли «Курьер». Вижу ваши доставки на сегодня');
  expect(text('#copsugg')).toContain('Какая следующая доставка?');
  // A role with no source to show gets no list at all, not an empty one. The accountant is the
  // counterpart, with two sources.
  expect($('#dock .sources')).toBeNull();
  personaSet('acc', { silent: true });
  expect($$('#dock .sources > *').map(words)).toEqual(['1С', 'Банки']);
});

test('the role is shown in the top bar and can be changed there', () => {
  expect($('#top .role-chip')!.ariaLabel).toBe('Роль: Владелец холдинга. Сменить роль');
  // The side menu must not offer the change of role a second time.
  expect(String(sideHTML())).not.toContain('Роль · сменить');
  personaSet('trader', { silent: true });
  expect($('#top .role-chip')!.ariaLabel).toBe('Роль: Риск-менеджер Tarvik Ruzodaz. Сменить роль');
  expect(A.personaPick).toBeTruthy();
});
