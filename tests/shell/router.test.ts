/*
 * Checks the way from an address or a call of go() to what is on the page: hash, breadcrumbs, menu
 * entry, heading, tab and focus. Modules are registered with mod() and extended by other sections
 * through addTab() and addToTab(); go() then picks module and tab, and refresh() redraws the same
 * screen. The later tests take the awkward cases: a failing screen, open dialogs, a slow network
 * and a page without an address. MODS, phone.now and engine.now are shared, so tests that fill
 * them empty them again.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { $, $$, A, html, openModal, phone, S, topModal } from '#kit';
import { addTab, addToTab, engine, go, MODS, type ModuleId, mod, readHash, refresh } from '#shell';
import { start, text } from './frame.ts';

beforeEach(start);

// The columns are the arguments of go(), the resulting hash, the crumbs after the company and the
// text of the tab. An unknown tab stays in the hash although the first tab is shown, whereas an
// unknown module is replaced in the hash as well. 'constructor' is there because a plain lookup in
// an ordinary object finds an inherited function under that name.
test.each([
  ['a module', ['crm'], '#crm', ['CRM', 'Сделки'], 'list'],
  ['a tab', ['crm', 'board'], '#crm.board', ['CRM', 'Доска'], 'board'],
  ['an unknown tab falls back to the first', ['crm', 'gone'], '#crm.gone', ['CRM', 'Сделки'], 'list'],
  ['an unknown module leads to the command center', ['nosuch'], '#dashboard', ['Командный центр'], ''],
  ['a word that every object knows does so, too', ['constructor'], '#dashboard', ['Командный центр'], ''],
])('going to %s', (_, [route, tab], hash, crumbs, shown) => {
  go(route, tab);
  expect(location.hash).toBe(hash);
  expect($$('#crumbs > :not(svg)').map((part) => part.textContent)).toEqual(['Tarvik Group', ...crumbs]);
  expect(text('#tab')).toBe(shown);
  expect(text('#side nav .on')).toBe(MODS[route]?.name ?? 'Командный центр');
});

// After the tilde only the first colon separates the kind from the id: 'cell:A:12:3' gives 'cell'
// and 'A:12:3'. The record is decoded, and a stray percent sign, which decodeURIComponent refuses
// with an error, leads to the empty place instead of an exception.
test.each([
  ['', { route: '', tab: null }],
  ['#crm', { route: 'crm', tab: null }],
  ['#settings.look', { route: 'settings', tab: 'look' }],
  ['#crm.deals~deal:42', { route: 'crm', tab: 'deals', record: ['deal', '42'] }],
  ['#crm~cell:A:12:3', { route: 'crm', tab: null, record: ['cell', 'A:12:3'] }],
  [
    `#crm~company:${encodeURIComponent('ООО «Ясень»')}`,
    { route: 'crm', tab: null, record: ['company', 'ООО «Ясень»'] },
  ],
  ['#crm%', { route: '', tab: null }],
])('the address %j', (hash, place) => {
  expect(readHash(hash)).toEqual(place);
});

test('other sections have their tabs and panels in a module, whichever of them is there first', () => {
  const section = (name: string) => () => html`<p>${name}</p>`;
  // Tab and panel are added before the module exists, so they have to be kept until mod() is
  // called. The tab 'api' below comes after it and must land in the same list.
  addTab('gov', ['egais', 'ЕГАИС', section('пиво')], { after: 'merc', head: () => html`<h1>ЕГАИС</h1>` });
  addToTab('gov', 'merc', section('сверка'));
  mod({
    id: 'gov',
    name: 'Госсистемы',
    icon: 'bank',
    perm: null,
    // The heading for tabs that bring none of their own; only 'egais' has one and replaces it.
    head: () => html`<h1>ЭДО</h1>`,
    tabs: () => [
      ['merc', 'Меркурий', section('справки')],
      ['log', 'Журнал', section('записи')],
    ],
  });
  addTab('gov', ['api', 'API', section('ключи')]);
  addTab('gov', ['own', 'Не для всех', section('тайна')], { when: () => false });
  const shown = (tab: string) => {
    go('gov', tab);
    return [text('#view h1'), ...$$('#view p').map((el) => el.textContent)];
  };
  // 'merc' shows its own panel first and the added one below it. Opening another tab must not
  // carry that addition along.
  expect(['merc', 'egais', 'log', 'api'].map(shown)).toEqual([
    ['ЭДО', 'справки', 'сверка'],
    ['ЕГАИС', 'пиво'],
    ['ЭДО', 'записи'],
    ['ЭДО', 'ключи'],
  ]);
  // 'egais' stands right behind 'merc' as its after asks, 'api' without such a wish goes to the
  // end, and 'own' is left out since its condition is false.
  expect($$('#view [role=tab]').map((el) => el.textContent)).toEqual(['Меркурий', 'ЕГАИС', 'Журнал', 'API']);
  delete MODS.gov;
});

test('the phone is told of the tab, too', () => {
  const mGoModule = vi.fn();
  phone.now = { mGoModule } as unknown as typeof phone.now;
  Object.assign(S, { logged: true, device: 'mobile' });
  go('crm', 'board');
  expect(mGoModule).toHaveBeenCalledWith('crm', 'board');
  phone.now = undefined;
  S.device = 'desktop';
});

test('in a low window the menu shows the module that opens', async () => {
  // Low enough that the menu has to scroll to reach its entries.
  $('#app')!.style.height = '260px';
  const isInSight = () => {
    const [entry, menu] = ['#side nav .on', '#side nav'].map((place) => $(place)!.getBoundingClientRect());
    return entry.top >= menu.top && entry.bottom <= menu.bottom;
  };
  for (const route of ['hr', 'dashboard']) {
    go(route);
    await expect.poll(isInSight).toBe(true);
  }
  // Its heading has come along.
  expect($('#side nav')!.scrollTop).toBe(0);
});

test('bringing a screen up to date keeps what the user is typing, another screen starts anew', () => {
  go('crm');
  const typed = $<HTMLInputElement>('#typed')!;
  typed.value = 'половина сло';
  typed.focus();
  refresh();
  // toBe asks for the very same element. A new field with the same text would have lost the cursor
  // and the focus.
  expect($('#typed')).toBe(typed);
  expect(document.activeElement).toBe(typed);
  expect(typed.value).toBe('половина сло');
  go('hr');
  expect($<HTMLInputElement>('#typed')!.value).toBe('');
});

test('whoever chooses a section by key goes on in it, and the window names it', async () => {
  // Looks the button up on each call, so the test does not hold on to an element that a redraw may
  // have replaced.
  const item = (name: string) => $$('#side nav button').find((button) => button.textContent.includes(name))!;
  item('CRM').focus();
  await userEvent.keyboard('{Enter}');
  // Enter moves the focus into the section, so that reading goes on there. The mouse click below
  // leaves it on the entry.
  expect([document.activeElement, document.title]).toEqual([$('#view'), 'CRM · Tarvik Mirel RU']);
  await userEvent.click(item('Персонал'));
  expect(document.activeElement).toBe(item('Персонал'));
});

test('a page that has no address of its own changes its screens, too', () => {
  // Browsers refuse to change the history of certain embedded pages by throwing this error. The
  // screen must change even when the address can't.
  const replace = vi.spyOn(history, 'replaceState').mockImplementation(() => {
    throw new DOMException('about:srcdoc', 'SecurityError');
  });
  go('hr');
  replace.mockRestore();
  expect(text('h1')).toBe('hr');
});

test('leaving for another screen closes dialogs without asking', () => {
  const ask = vi.fn();
  // The dialog with unsaved changes lies beneath a second one, so leaving has to close the whole
  // stack, not just the top, and must not call ask.
  openModal({ title: 'Правка' }).guard = { dirty: () => true, ask };
  openModal({ title: 'Ещё одна' });
  go('crm');
  expect(topModal()).toBeUndefined();
  expect(ask).not.toHaveBeenCalled();
});

test('a screen that fails shows the same code every time, and its report says whether it got through', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  mod({
    id: 'broken' as ModuleId,
    name: 'Склад',
    icon: 'box',
    perm: null,
    render() {
      throw new Error('нет <b>остатков</b>');
    },
  });
  go('broken');
  const code = /ERR-\d{5}/.exec(text('#view')!)?.[0];
  expect(text('#view b')).toBe('Экран «Склад» не загрузился');
  // Going elsewhere in between makes the broken screen fail anew, so the equal code is worked out
  // again or remembered, and it shows that a healthy screen still opens after the failure.
  go('crm');
  expect(text('#tab')).toBe('list');
  go('broken');
  expect(text('#view')).toContain(code);

  const report = () => {
    $('[data-a=uxReport]')!.click();
    return text('.toast:last-child p');
  };
  // No engine is there yet to take the request, so the message gives the code to pass on by hand.
  // With create() in place the same button reports success.
  expect(report()).toBe(`Заявка не создана. Сообщите в IT код ${code}`);
  const create = vi.fn();
  engine.now = { create } as unknown as typeof engine.now;
  expect(report()).toBe(`Заявка в IT создана, код ${code} приложен`);
  expect(create.mock.calls[0]).toMatchObject([
    'req',
    { dept: 'IT', pri: 'high', t: `Ошибка экрана «Склад» (${code})` },
  ]);
  engine.now = undefined;
});

test('on a slow network only the screen asked for last comes', () => {
  vi.useFakeTimers();
  A.uxSlow!(document.body);
  go('crm');
  vi.advanceTimersByTime(500);
  go('hr');
  vi.advanceTimersByTime(500);
  // One second after the first call and half a second after the second, neither screen is there.
  // The menu already marks the one asked for last.
  expect($('.skeleton')).toBeTruthy();
  expect(text('#side nav .on')).toBe('Персонал');
  vi.advanceTimersByTime(300);
  // At 1300 ms 'hr' is 800 ms old and drawn. With the same delay 'crm' would have come by 800 ms,
  // so the skeleton at 1000 ms shows that its drawing was dropped.
  expect(text('h1')).toBe('hr');
  A.uxSlow!(document.body);
  vi.useRealTimers();
});
