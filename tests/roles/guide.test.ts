/*
 * Checks how a person is introduced to the program: the welcome to a new role, the help panel, the
 * guided tour and the announcement of news. The tour is measured against the real layout, so the
 * style sheets are switched on and the window gets a fixed size before the first test. Size, zoom
 * and open panels are put back after each test, since the tour cases change them.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../page/whole.ts';
import { $, $$, A, S, store } from '#kit';
import { personaSet } from '#roles/switching/switch.ts';
import { closeAll, go, MODS, mod, refresh, UX, uxApply } from '#shell';
import { text, words } from '../page/read.ts';
import { resize } from '../page/resize.ts';

// Where the tour stands is measured.
for (const sheet of document.styleSheets) sheet.disabled = false;
await resize(1440, 900);

beforeEach(() => personaSet('owner', { silent: true }));
afterEach(async () => {
  closeAll();
  UX.zoom = 100;
  uxApply();
  await resize(1440, 900);
});

/**
 * The welcome comes with a delay. Waiting is needed above all where none is expected, as a check
 * made at once would pass too early.
 */
const welcomed = () => new Promise((done) => setTimeout(done, 300));

test('whoever is in a role for the first time is told what it is for, but nobody is told of the last one', async () => {
  personaSet('trader');
  // The second change follows before the first welcome could show. One dialog may come up, and it
  // must be the manager's.
  personaSet('manager');
  await welcomed();
  await expect.poll(() => $$('.modal')).toHaveLength(1);
  const said = text('.modal')!;
  expect(said).toMatch(/^Здравствуйте, \S+!Менеджер по продажам · Tarvik Retail/);
  expect($$('.modal ol li').map(words)[0]).toBe('1Заполните профиль — фото и телефон, чтобы коллеги вас узнали');
  const sections = $$('.modal .tag').map(words);
  expect(sections).toContain('CRM и продажи');
  expect(sections).toContain('Поддержка · просмотр');
  expect(sections).not.toContain('Финансы');
  // Taking the same role again brings a short toast in place of the welcome.
  personaSet('manager');
  await welcomed();
  expect($('.modal')).toBeNull();
  expect(words($$('.toast p').at(-1))).toContain('Роль: Менеджер по продажам');
});

test.each([
  ['owner', 'finance', 'У вас полный доступ'],
  ['marketing', 'crm', 'только просмотр. Создавать и менять записи нельзя'],
  ['wh', 'procurement', 'Создавать и менять можно только заявки на закупку'],
  ['employee', 'projects', 'Создавать и менять можно только свои задачи'],
  ['manager', 'crm', 'Только свои: сделки'],
  ['courier', 'finance', 'не работает с разделом «Финансы»'],
])('the help tells a %s what may be done in %s', async (id, route, rights) => {
  personaSet(id, { silent: true });
  go(route);
  await userEvent.keyboard('{F1}');
  expect(text('.drawer .note')).toContain(rights);
  // The courier has no access to the section, so the panel speaks of the person's rights instead
  // of the place.
  expect(words($('.drawer .help'))).toContain(id === 'courier' ? 'Ваши права' : 'Вы здесь');
});

test('the help leads on: to a tab, a first step, the IT department and the assistant', () => {
  personaSet('sales', { silent: true });
  go('crm', 'deals');
  // Following a link closes the panel, so it is opened afresh for each press.
  const press = (selector: string) => {
    A.helpOpen!(document.body);
    $(`.drawer ${selector}`)!.click();
  };
  press('[data-a=go][data-t=companies]');
  expect([S.tab, $('.drawer')]).toEqual(['companies', null]);
  press('[data-a=helpStep]');
  expect([S.route, S.tab, $('.drawer')]).toEqual(['settings', 'profile', null]);
  press('[data-a=deskNew]');
  expect($<HTMLSelectElement>('.modal [data-fk=dept] select')?.value).toBe('IT');
  closeAll();
  press('[data-a=helpAsk]');
  // The question names the settings because the step before led there: the help asks about the
  // section that is open.
  expect([S.cop, S.copMsgs[0]?.text]).toEqual([true, 'Как работать с разделом «Настройки»?']);

  personaSet('client', { silent: true });
  A.helpOpen!(document.body);
  expect($('.drawer [data-a=deskNew]')).toBeNull();
});

const edges = (selector: string) => {
  const { left, top, right, bottom } = $(selector)!.getBoundingClientRect();
  return { left, top, right, bottom };
};
/** Waits until an element has come to its place. */
const still = (selector: string) =>
  Promise.all(
    $(selector)!
      .getAnimations()
      .map(({ finished }) => finished),
  );

/**
 * Reads the tour's "2 из 8" as [2, 8], and gives undefined when no tour is running.
 */
const step = () =>
  /(\d) из (\d)/
    .exec(text('.tour h2') ?? '')
    ?.slice(1)
    .map(Number);

test.each([
  [1440, 900, 100, 8],
  [1024, 640, 100, 8],
  // The sidebar then lies beside the window.
  [1024, 640, 150, 7],
])(
  'at %d × %d and %d percent each stop of the tour is in the light, with its text beside it',
  async (width, height, zoom, all) => {
    await resize(width, height);
    UX.zoom = zoom;
    uxApply();
    await still('#side');
    A.tourStart!(document.body);
    for (let at = 1; at <= all; at++) {
      expect(step()).toEqual([at, all]);
      await still('.hole');
      await still('.tour > .modal');
      const [hole, box] = [edges('.hole'), edges('.tour > .modal')];
      // The distance of 12 pixels grows with the zoom, and one pixel is allowed for rounding: 11
      // at 100 percent, 17 at 150.
      const gap = 12 * (zoom / 100) - 1;
      // The smallest of the four margins must be large enough, so the text lies wholly inside the
      // window.
      expect(Math.min(box.left, box.top, width - box.right, height - box.bottom)).toBeGreaterThan(gap);
      expect(
        Math.max(hole.left - box.right, box.left - hole.right, hole.top - box.bottom, box.top - hole.bottom),
      ).toBeGreaterThan(gap);
      $('.tour footer .pri')!.click();
    }
    expect($('.tour')).toBeNull();
  },
);

test('the tour keeps the keys to itself and gives the focus back', async () => {
  const help = $('#top [data-a=helpOpen]')!;
  help.focus();
  A.tourStart!(help);
  await userEvent.keyboard('{ArrowRight}{ArrowRight}{ArrowLeft}');
  // Two steps forward and one back from the first stop: 1 + 2 − 1 = 2.
  expect(step()).toEqual([2, 8]);
  for (let i = 0; i < 4; i++) {
    await userEvent.keyboard('{Tab}');
    expect($('.tour')!.contains(document.activeElement)).toBe(true);
  }
  await userEvent.keyboard('{Escape}');
  expect([$('.tour'), document.activeElement]).toEqual([null, help]);
});

test('the tour ends with what it shows, and with the role', async () => {
  A.tourStart!(document.body);
  // Takes away what the tour is pointing at. The resize event makes it measure again, and with
  // nothing to point at it ends.
  $('#side nav')!.remove();
  dispatchEvent(new Event('resize'));
  expect($('.tour')).toBeNull();
  // The change of role draws the menu again, so the next tour can start from it.
  personaSet('sales', { silent: true });
  A.tourStart!(document.body);
  expect(text('.tour h3')).toBe('Ваше меню');
  personaSet('owner', { silent: true });
  expect($('.tour')).toBeNull();
});

test('only what is there is announced as new', () => {
  const news = () => {
    A.v4What!(document.body);
    return $$('.modal [data-a=v4Go]').map(({ dataset }) => dataset.r);
  };
  // The real section is kept aside, to be put back at the end. Other tests would otherwise run
  // without it.
  const { ru } = MODS;
  delete MODS.ru;
  expect(news()).not.toContain('ru');
  refresh();
  expect($('#view [data-a=v4What]')).toBeNull();
  mod({ id: 'ru', name: 'Россия', icon: 'bank', perm: null, tabs: [['legal', 'Юрлица']] });
  expect(news()).toContain('ru');
  closeAll();
  refresh();
  expect(text('#view .band')).toContain('Россия: ООО и ИП');
  $('[data-a=v4Hide]')!.click();
  expect($('#view [data-a=v4What]')).toBeNull();
  // Hiding the band is remembered, so the stored mark is set back along with the section.
  store.set('v5seen', false);
  MODS.ru = ru;
});
