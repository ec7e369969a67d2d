/*
 * Works the page on which each department gets a level of independence for the assistant, and
 * checks the question asked beforehand, the audit entry, the saving and the undoing. The tests
 * click through the real page and then read `AI_AUTO` and `AUDIT`, which the page changes. Before
 * each test the database is reset and the page drawn again; afterwards the role is cleared and
 * open dialogs are closed.
 */
import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '#assistant/page/ai.ts';
import '#assistant/styles.css';
import { AI_AUTO, AUDIT, PERMS, person } from '#data';
import { $, $$, closeModal, refill, S } from '#kit';
import '#kit/styles.css';
import '#modules/styles.css';
import { DB, undo, XS } from '#records';
import '#records/styles.css';
import { renderApp } from '#shell';
import '#shell/styles.css';
import { restart } from '../records/restart.ts';

/**
 * Copied before any test can change the list. It serves both as the state of a fresh start and as
 * the measure for "nothing has changed".
 */
const demo = structuredClone(AI_AUTO);

beforeAll(() => DB.init());

beforeEach(() => {
  DB.reset();
  document.body.innerHTML = '<div id="app"></div>';
  Object.assign(S, { route: 'ai', tab: 'depts', biz: 'all', logged: true });
  renderApp();
});
afterEach(() => {
  XS.asRole = null;
  // Repeats because more than one dialog may be open.
  while ($('.modal')) closeModal(true);
});

const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
const levelOf = (name: string) => AI_AUTO.find(({ d }) => d === name)!.lvl;
const choose = (name: string, lvl: number) => $(`tr[data-id="${name}"] [data-v="${lvl}"]`)!.click();

// Levels from 3 up need a confirmation, lower ones take effect at once. The last column says
// whether a dialog is expected.
test.each([
  ['Продажи', 2, false],
  ['Продажи', 3, true],
  ['Трейдинг', 3, true],
  ['Трейдинг', 2, false],
  ['Поддержка клиентов', 1, false],
])('whoever lets the assistant act alone is asked first: %s to level %i', async (name, lvl, asks) => {
  const before = levelOf(name);
  const entries = AUDIT.length;
  choose(name, lvl);
  expect(!!$('.modal')).toBe(asks);
  if (asks) {
    // The dialog must name the department, its limits and who is in charge, as the list has them
    // now. Cancelling must leave the level alone, so the choice is made a second time before it is
    // allowed.
    const { lim, head } = AI_AUTO.find(({ d }) => d === name)!;
    for (const part of [name, lim, head]) expect($('.modal p')!.textContent).toContain(part);
    await press('Отмена');
    expect(levelOf(name)).toBe(before);
    choose(name, lvl);
    await press('Разрешить');
  }
  expect(levelOf(name)).toBe(lvl);
  // Choosing the level that is already set isn't a change, so it must leave no entry in the audit.
  if (lvl === before) return expect(AUDIT.length).toBe(entries);
  expect(AUDIT[0]).toMatchObject({ sev: lvl > 2 ? 'warn' : 'info', obj: expect.stringMatching(`^${name}: .+ → .+`) });
  // The callback puts the demo levels back, so the chosen level can only return from what was
  // saved.
  await restart(() => refill(AI_AUTO, structuredClone(demo)));
  expect(levelOf(name)).toBe(lvl);
  undo();
  // Undoing brings back the level but not the log: the entry stays, and no second one is added.
  expect([levelOf(name), AUDIT.length]).toEqual([before, entries + 1]);
});

test('the arrows choose the level, and the focus stays there', async () => {
  $('tr[data-id="Продажи"] [role=radio][tabindex="0"]')!.focus();
  await userEvent.keyboard('{ArrowLeft}');
  await expect.poll(() => document.activeElement?.matches('tr[data-id="Продажи"] [aria-checked=true]')).toBe(true);
  expect(levelOf('Продажи')).toBe(1);
});

test('whoever approves now is named in the question', async () => {
  await press('Изменить лимиты: Продажи');
  await page.getByLabelText('Что Mirel может делать сам').fill('Только черновики.');
  const { name } = person('u10');
  await page.getByRole('combobox', { name: 'Кто подтверждает решения' }).click();
  await userEvent.keyboard(`${name}{Enter}`);
  await press('Сохранить');
  // Level 4 asks for confirmation, and the question has to use the limits and the person saved a
  // moment ago.
  choose('Продажи', 4);
  expect($('.modal p')!.textContent).toContain(`в пределах лимитов: Только черновики. ${name} получит отчёт`);
});

test('of a text that is too long nothing gets lost unseen', async () => {
  await press('Изменить лимиты: Продажи');
  const limits = page.getByLabelText('Что Mirel может делать сам');
  // One character over the limit of 200. The field must report it rather than cut the text
  // silently.
  await limits.fill('а'.repeat(201));
  await press('Сохранить');
  await expect.element(limits).toHaveAccessibleDescription('Не длиннее 200 символов');
});

test('a role that may only look changes nothing, also in a dialog that was open before', async () => {
  await press('Изменить лимиты: Продажи');
  // The role changes while the dialog is open, so saving has to check the right again instead of
  // relying on the button having been offered. The level is tried through the old page for the
  // same reason.
  XS.asRole = PERMS['AI-агенты'].indexOf('read');
  await page.getByLabelText('Что Mirel может делать сам').fill('Всё');
  await press('Сохранить');
  choose('Продажи', 1);
  expect(AI_AUTO).toEqual(demo);
  // Only after drawing the page anew can the controls themselves be checked: no level may be
  // selectable, and no button for the limits may be left.
  renderApp();
  expect($$('#pane [role=radio]:enabled, #pane [data-a=aaLim]')).toEqual([]);
});
