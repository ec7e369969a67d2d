/*
 * Drives the scheme builder by mouse, keyboard and actions, and checks where steps stand, what
 * joins them and which automations get stored. Each test starts from reset data in the builder,
 * with a scheme of six steps, n1 to n6. Steps and lines are read from the DOM: a line carries the
 * ids of both its ends, such as n3-n4. The helper scheme() takes a snapshot that can be compared
 * after an undo, a restart or a change of automation. Tests that lower the role put it back at
 * their end, because XS is shared.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { PERMS, WORKFLOWS } from '#data';
import { $, $$, A, closeDrawer, closeModal, closeToast, element, FN, html, S } from '#kit';
import '#kit/styles.css';
import '#modules/automation/automation.ts';
import '#modules/styles.css';
import { showInBuilder } from '#record-types/access/workflow.ts';
import { DB, XS, xDup, xGet } from '#records';
import '#records/styles.css';
import { go, refresh } from '#shell';
import '#shell/styles.css';
import { drawn } from '../page/drawn.ts';
import { pause } from '../page/pause.ts';
import { resize } from '../page/resize.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

beforeAll(() => DB.init());

afterEach(() => {
  vi.useRealTimers();
  document.documentElement.style.zoom = '';
});

beforeEach(() => {
  DB.reset();
  for (const toast of $$('.toast')) closeToast(toast);
  start('automation', { tab: 'builder', wf: null });
});

const steps = () => $$('.step');
const step = (id: string) => $(`.step[data-id=${id}]`)!;
const title = (el: Element | null) => el?.querySelector('b')?.textContent;
const selected = () => $$('.step[aria-pressed=true]').map(title);
const press = (name: string | RegExp) => page.getByRole('button', { name }).click();
const add = (kind: string) => $(`[data-a=wfAdd][data-v="${kind}"]`)!.click();
/** Sends what a mouse does at a place of the window. */
const mouse = (type: string, target: Element, clientX: number, clientY: number) =>
  target.dispatchEvent(new PointerEvent(type, { bubbles: true, isPrimary: true, clientX, clientY }));

/** Takes a step in its middle and gives what leads it on. */
function grab(id: string) {
  // The middle is measured once, when the button goes down. Later offsets count from that point
  // and not from the last move: a move by (-60, 40) followed by a release at (-80, 30) leaves the
  // step 80 to the left and 30 down.
  const { x, y, width, height } = step(id).getBoundingClientRect();
  const at = [x + width / 2, y + height / 2];
  mouse('pointerdown', step(id), at[0], at[1]);
  return async (type: 'pointermove' | 'pointerup', dx: number, dy: number) => {
    mouse(type, document.body, at[0] + dx, at[1] + dy);
    await drawn();
  };
}

const placeOf = (id: string) => {
  const { x, y } = step(id).getBoundingClientRect();
  return [Math.round(x), Math.round(y)];
};

/** How far the ends of all lines are from the middle of the edges that they belong to, in pixels of the canvas. */
const gaps = () =>
  $$('.edge').flatMap((edge) => {
    const path = $<HTMLElement & SVGPathElement>('path', edge)!;
    const [from, to] = edge.dataset.id!.split('-').map((id) => step(id).getBoundingClientRect());
    const ends = [0, path.getTotalLength()].map((at) =>
      path.getPointAtLength(at).matrixTransform(path.getScreenCTM()!),
    );
    // A line starts below the bottom middle of one step and ends above the top middle of the next.
    // Dividing by the zoom makes the distance the same at either text size: 7.5 window pixels at
    // 125% are 6 on the canvas.
    return [
      Math.hypot(ends[0].x - from.x - from.width / 2, ends[0].y - from.bottom),
      Math.hypot(ends[1].x - to.x - to.width / 2, ends[1].y - to.top),
    ].map((gap) => Math.round(gap / edge.currentCSSZoom));
  });

const overlaps = () => {
  const boxes = steps().map((el) => el.getBoundingClientRect());
  // Each pair is looked at once, since j is greater than i, and boxes that merely touch do not
  // count. Three boxes that all cover each other give 2, so the number is no count of pairs, but 0
  // does mean that none overlap.
  return boxes.filter((a, i) =>
    boxes.some((b, j) => j > i && a.x < b.right && b.x < a.right && a.y < b.bottom && b.y < a.bottom),
  ).length;
};

test.each(['100%', '125%'])(
  'with text of %s a step stays under the pointer, also while the canvas scrolls, and its lines stay at it',
  async (zoom) => {
    document.documentElement.style.zoom = zoom;
    refresh();
    // Right after a step was dragged, the page takes no clicks.
    await pause();
    // Six more steps make the canvas tall enough to scroll by 50. Adding them may have scrolled it
    // already, hence the reset to 0.
    for (let i = 0; i < 6; i++) add('Пауза');
    const area = $('.area')!;
    area.scrollTop = 0;
    const [x, y] = placeOf('n2');
    const drag = grab('n2');
    await drag('pointermove', -60, 40);
    expect(placeOf('n2')).toEqual([x - 60, y + 40]);
    // The pointer rests while the canvas scrolls. The step has to keep its place in the window, so
    // its place on the canvas must shift by the distance scrolled.
    area.scrollTop = 50;
    await drawn();
    expect(area.scrollTop).toBeCloseTo(50, 0);
    expect(placeOf('n2')).toEqual([x - 60, y + 40]);
    expect(new Set(gaps())).toEqual(new Set([6]));
    // A redraw in the middle of the drag must not end it, and the release has to use its own
    // place, 20 further left than the last move.
    refresh();
    await drag('pointerup', -80, 30);
    expect(placeOf('n2')).toEqual([x - 80, y + 30]);
    expect(new Set(gaps())).toEqual(new Set([6]));
  },
);

test('a step that is let go with Escape returns, one that has hardly moved is selected, and none gets lost', async () => {
  const before = placeOf('n4');
  let drag = grab('n4');
  await drag('pointermove', 90, 90);
  await userEvent.keyboard('{Escape}');
  await drag('pointerup', 90, 90);
  expect(placeOf('n4')).toEqual(before);
  drag = grab('n4');
  // Two pixels each way are too little to count as a drag, so the step must not shift.
  await drag('pointermove', 2, 2);
  await drag('pointerup', 2, 2);
  expect(placeOf('n4')).toEqual(before);
  drag = grab('n4');
  await drag('pointermove', -900, -900);
  await drag('pointerup', -900, -900);
  const [area, card] = [$('.area')!, step('n4')].map((el) => el.getBoundingClientRect());
  expect([card.x >= area.x, card.y >= area.y]).toEqual([true, true]);
  await userEvent.click(step('n5'));
  expect(selected()).toEqual(['Сообщение в Telegram']);
});

test('by keyboard alone a step is selected, renamed, moved and deleted', async () => {
  const [x, y] = placeOf('n3');
  step('n3').focus();
  await userEvent.keyboard('{Enter}');
  expect(selected()).toEqual(['Условие']);
  // One arrow press moves a step by 22 pixels, so two to the right give 44. The arrows work
  // because Enter hands the focus back from the name to the step.
  await userEvent.keyboard('{F2}Дорогой заказ?{Enter}{ArrowRight}{ArrowRight}{ArrowDown}');
  expect([title(document.activeElement), ...placeOf('n3')]).toEqual(['Дорогой заказ?', x + 44, y + 22]);
  expect(new Set(gaps())).toEqual(new Set([6]));
  // Held down, the key repeats three times, yet one step goes. The focus is then on the next step
  // without it being selected, and the repeats must not delete that one too.
  await userEvent.keyboard('{Delete>3/}');
  expect([title(document.activeElement), selected(), steps().length]).toEqual(['Создать сделку', [], 5]);
  expect($$('.edge').map(({ dataset }) => dataset.id)).toEqual(['n1-n2', 'n4-n6', 'n5-n6']);
  await userEvent.keyboard(' ');
  expect(selected()).toEqual(['Создать сделку']);
  await press('Удалить шаг');
  expect(title(document.activeElement)).toBe('Сообщение в Telegram');
});

/** All steps, where they stand, and what joins them. */
const scheme = () => [
  steps().map((el) => [el.dataset.id, title(el), el.style.translate]),
  $$('.edge').map(({ dataset, textContent }) => [dataset.id, textContent]),
];

const ctrl = (keys: string) => userEvent.keyboard(`{Control>}${keys}{/Control}`);

test('Ctrl+Z takes back all that was done to a scheme, each with what was selected, and Ctrl+Y does it again', async () => {
  // Each entry has to be one undo step, however many keys or clicks it takes. Its id is the step
  // clicked beforehand, so the selection is part of what undo restores.
  const changes: [selected: string, change: () => unknown][] = [
    ['n3', () => userEvent.keyboard('{ArrowLeft}{ArrowLeft}{ArrowDown}')],
    ['n3', () => userEvent.keyboard('{F2}Дорогой заказ?{Enter}')],
    ['n3', () => userEvent.type($('#stepValue')!, '0{Escape}')],
    [
      'n4',
      async () => {
        const drag = grab('n5');
        await drag('pointermove', 90, 90);
        await drag('pointerup', 90, 90);
      },
    ],
    ['n2', () => add('Письмо')],
    ['n3', () => press('Удалить шаг')],
    ['n5', () => press('Удалить шаг')],
    [
      'n1',
      async () => {
        // The second time nothing is left to arrange.
        for (let i = 0; i < 2; i++) await press('Расставить заново');
      },
    ],
  ];
  const state = () => [scheme(), selected(), $<HTMLInputElement>('#stepValue')?.value];
  const states: unknown[] = [];
  for (const [id, change] of changes) {
    await userEvent.click(step(id));
    states.push(state());
    await change();
    expect(state()).not.toEqual(states.at(-1));
  }
  const last = state();
  // Eight changes need eight undos; the second, idle rearrangement must not have added a ninth.
  for (const before of states.toReversed()) {
    await ctrl('z');
    expect(state()).toEqual(before);
  }
  // Redoing a change has to give the state from just before the next one, including the step
  // clicked in between. After the third redo that is states[3], with n4 selected instead of n3.
  for (const [i, after] of [...states.slice(1), last].entries()) {
    await ctrl(i % 2 ? 'y' : '{Shift>}z{/Shift}');
    expect(state()).toEqual(after);
  }
  await ctrl('z');
  add('Пауза');
  const now = state();
  // A new change after an undo drops what could be redone, so this must do nothing.
  await ctrl('y');
  expect(state()).toEqual(now);
});

test('a scheme keeps its history while it is saved and others are opened, and what was done last goes first', async () => {
  A.wfOpen!(element(html`<i data-n="Утренний брифинг"></i>`));
  const before = scheme();
  add('Письмо');
  await press('Сохранить');
  const saved = WORKFLOWS.find(({ n }) => n === 'Утренний брифинг')!;
  showInBuilder.now!(WORKFLOWS.find(({ id }) => id === 'w3')!);
  const other = scheme();
  await ctrl('z');
  expect(scheme()).toEqual(other);
  showInBuilder.now!(saved);
  await userEvent.fill($('#wfName')!, 'Сводка');
  // The click takes the focus out of the name field. The first undo then takes back the name, and
  // the second the added step.
  await userEvent.click(step('n1'));
  await ctrl('z');
  expect([saved.n, steps().length]).toEqual(['Утренний брифинг', 7]);
  await ctrl('z');
  expect(scheme()).toEqual(before);
});

test('a drag leaves focus and selection where they are, and the canvas as wide as it was', async () => {
  await userEvent.click(step('n4'));
  const width = $('.plane')!.scrollWidth;
  for (let i = 0; i < 2; i++) {
    await userEvent.dragAndDrop(step('n5'), $('.canvas > .btn')!);
    expect([selected(), title(document.activeElement)]).toEqual([['Создать сделку'], 'Создать сделку']);
  }
  expect($('.plane')!.scrollWidth).toBe(width);
});

test('a new step stands below the one that it follows, or else beside that, and tells of it', async () => {
  await userEvent.click(step('n3'));
  for (const kind of ['Условие', 'Письмо']) add(kind);
  const [condition, mail] = steps().slice(-2);
  const [x, y] = placeOf(condition.dataset.id!);
  // The place below n3 is taken, so the condition stands beside, in the row of n4. The next step
  // follows the condition and stands 112 pixels straight below it.
  expect([y, ...placeOf(mail.dataset.id!)]).toEqual([placeOf('n4')[1], x, y + 112]);
  await userEvent.click(condition);
  add('Вебхук');
  // Of the steps that follow the new condition, the first gets the branch «да», the second «нет».
  // The condition itself follows n3, which has the same title, and names no branch.
  expect(
    steps()
      .slice(-3)
      .map((el) => el.getAttribute('aria-description')),
  ).toEqual(['После «Условие»', 'После «Условие», если «да»', 'После «Условие», если «нет»']);
  expect(overlaps()).toBe(0);
});

test('many steps are added one below the other, each in sight, and stay apart when they are arranged anew', async () => {
  await userEvent.click(step('n5'));
  for (let i = 0; i < 30; i++) {
    add(i % 2 ? 'Письмо' : 'Пауза');
    const [card, area] = [steps().at(-1)!, $('.area')!].map((el) => el.getBoundingClientRect());
    expect([card.top >= area.top, card.bottom <= area.bottom]).toEqual([true, true]);
  }
  expect([new Set(steps().map(({ dataset }) => dataset.id)).size, overlaps()]).toEqual([36, 0]);
  await press('Расставить заново');
  expect([overlaps(), $('.area')!.scrollTop]).toEqual([0, 0]);
});

test('the first step of an empty scheme stands at the top in the middle, and leads nowhere', async () => {
  step('n1').focus();
  // Each deletion has to pass the focus on, or the next Enter would reach no step.
  for (let i = 0; i < 6; i++) await userEvent.keyboard('{Enter}{Delete}');
  expect([steps().length, $<HTMLButtonElement>('[data-a=wfRun]')!.disabled]).toEqual([0, true]);
  add('Вебхук');
  const [card, area] = [steps()[0], $('.area')!].map((el) => el.getBoundingClientRect());
  expect(card.x + card.width / 2).toBeCloseTo(area.x + area.width / 2, 0);
  expect([card.y - area.y < 40, $$('.edge').length]).toEqual([true, 0]);
});

test.each([
  [1024, 640],
  [1440, 900],
])('in a window of %i × %i all columns of the scheme are in sight', async (width, height) => {
  await resize(width, height);
  // The scheme is reset after the resize, so that it is laid out for the new size.
  A.wfReset!(document.body);
  const area = $('.area')!;
  expect([area.scrollWidth - area.clientWidth, overlaps()]).toEqual([0, 0]);
  expect(area.clientHeight).toBeGreaterThan(300);
  await resize(1440, 900);
});

test('what is set for a step survives what others change, comes back with it, and never passes to another one', async () => {
  await userEvent.click(step('n4'));
  const field = $<HTMLTextAreaElement>('#stepWith')!;
  await userEvent.fill(field, 'сумма = 5 ');
  refresh();
  // Here field is the element from before the redraw, so the redraw has to keep that very element,
  // with its focus and the space at the end of its text.
  expect([field.value, document.activeElement]).toEqual(['сумма = 5 ', field]);
  await userEvent.click(step('n5'));
  expect($<HTMLTextAreaElement>('#stepWith')!.value).toMatch(/^название/);
  await page.getByLabelText('Система').selectOptions('Telegram');
  await page.getByLabelText('Повторить 3 раза').click();
  await userEvent.click(step('n4'));
  expect([$<HTMLSelectElement>('#stepSystem')!.value, $<HTMLTextAreaElement>('#stepWith')!.value]).toEqual([
    'CRM',
    'сумма = 5 ',
  ]);
  await userEvent.click(step('n5'));
  expect([$<HTMLSelectElement>('#stepSystem')!.value, $<HTMLInputElement>('#stepRetry')!.checked]).toEqual([
    'Telegram',
    false,
  ]);
});

test('a test run goes along the steps once, however often it is started, and ends silently when nobody sees it', () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const told = () => $$('.toast').map((el) => el.textContent.trim());
  A.wfRun!(document.body);
  vi.advanceTimersByTime(700);
  A.wfRun!(document.body);
  expect([title($('.step.runs')), $$('.step.done').length]).toEqual(['Новый заказ', 0]);
  // Times count from the second start. Three times 650 ms later the step n4 runs, and two more
  // intervals finish the run, with five of the six steps done.
  vi.advanceTimersByTime(3 * 650);
  expect([title($('.step.runs')), $('.edge.runs')!.dataset.id]).toEqual(['Создать сделку', 'n3-n4']);
  vi.advanceTimersByTime(2 * 650);
  expect(told()).toEqual(['Тестовый запуск успешен: 5 шагов за 1,8 с. Ветка «да»: сумма 612 000 ₽']);
  expect([$('.runs'), $$('.step.done').length]).toEqual([null, 5]);
  A.wfRun!(document.body);
  go('automation', 'runs');
  // Leaving the builder ends the run: after nine seconds there is no new toast, and nothing runs
  // on return.
  vi.advanceTimersByTime(9000);
  go('automation', 'builder');
  expect([told(), $('.runs')]).toEqual([[], null]);
});

test('an automation opens under its own name, and whoever comes back finds it as they left it', () => {
  showInBuilder.now!(WORKFLOWS[2]);
  expect($<HTMLInputElement>('#wfName')!.value).toBe(WORKFLOWS[2].n);
  add('Письмо');
  go('automation');
  showInBuilder.now!(WORKFLOWS[2]);
  expect(steps()).toHaveLength(7);
  showInBuilder.now!(WORKFLOWS[3]);
  expect(steps()).toHaveLength(6);
});

test('a new automation begins with its trigger, under the name that was entered', async () => {
  await press('Новый сценарий');
  await userEvent.keyboard('Заявка с сайта');
  await press('Пустая схема');
  expect([$<HTMLInputElement>('#wfName')!.value, steps().map(title)]).toEqual(['Заявка с сайта', ['Новый заказ']]);
});

test('who closes the dialog while the assistant works keeps the scheme', async () => {
  add('Письмо');
  await press('Новый сценарий');
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  $('[data-a=nwAi]')!.click();
  expect($('.modal')!.textContent).toContain('Mirel собирает сценарий…');
  closeModal();
  // Past the time that the assistant needs, the closed dialog must not replace the scheme. The
  // second half shows that 1200 ms would have been enough, and that the scheme then has 6 steps.
  vi.advanceTimersByTime(2000);
  expect(steps()).toHaveLength(7);
  A.newWorkflow!(document.body);
  $('[data-a=nwAi]')!.click();
  vi.advanceTimersByTime(1200);
  expect([!!$('.modal'), steps().length]).toEqual([false, 6]);
});

test('every automation keeps its own steps, also over a restart and in a copy', async () => {
  const open = (id: unknown) => showInBuilder.now!(xGet('workflow', id)!);
  open('w3');
  add('Письмо');
  const before = scheme();
  open('w4');
  await userEvent.click(step('n1'));
  await userEvent.keyboard('{F2}Счёт{Enter}');
  const copy = xDup('workflow', 'w3')!;
  closeDrawer();
  await restart();
  S.wf = null;
  refresh();
  expect([steps().length, title(step('n1'))]).toEqual([6, 'Счёт']);
  open(copy.id);
  expect(scheme()).toEqual(before);
  open('w3');
  expect(scheme()).toEqual(before);
  open('w4');
  expect([steps().length, title(step('n1'))]).toEqual([6, 'Счёт']);
  DB.reset();
  refresh();
  expect(title(step('n1'))).toBe('Новый заказ');
});

test('a new scheme becomes an automation when it is saved, or when another one takes its place', async () => {
  const found = (n: string) => WORKFLOWS.filter((workflow) => workflow.n === n);
  A.wfOpen!(element(html`<i data-n="Утренний брифинг"></i>`));
  expect(found('Утренний брифинг')).toEqual([]);
  await press('Сохранить');
  await press('Сохранить');
  expect(found('Утренний брифинг')).toMatchObject([{ on: false, runs: 0, trig: 'Новый заказ' }]);
  await page.getByRole('switch', { name: 'Включён' }).click();
  expect(found('Утренний брифинг')[0].on).toBe(true);
  A.wfOpen!(element(html`<i data-n="Отзыв"></i>`));
  add('Письмо');
  A.wfOpen!(element(html`<i data-n="Инцидент"></i>`));
  // Opening another scheme saves the changed one, with its seven steps. The untouched «Инцидент»
  // leaves no record when it is replaced in turn.
  expect([found('Отзыв')[0].plan!.nodes.length, steps().length]).toEqual([7, 6]);
  showInBuilder.now!(WORKFLOWS[0]);
  expect(found('Инцидент')).toEqual([]);
});

test('whoever may only look can look', async () => {
  A.wfOpen!(element(html`<i data-n="Отзыв"></i>`));
  add('Письмо');
  const count = WORKFLOWS.length;
  // The place of a role in this list is its number, so this picks the first role that may only
  // read.
  XS.asRole = PERMS.Интеграции.indexOf('read');
  showInBuilder.now!(WORKFLOWS[0]);
  A.wfOpen!(element(html`<i data-n="Инцидент"></i>`));
  // The changed «Отзыв» is not saved, and no new scheme is opened: the name is still that of the
  // first automation.
  expect([WORKFLOWS.length, $<HTMLInputElement>('#wfName')!.value]).toEqual([count, WORKFLOWS[0].n]);
  const before = scheme();
  await userEvent.click(step('n4'));
  expect(selected()).toEqual(['Создать сделку']);
  await userEvent.keyboard('{ArrowLeft}{Delete}');
  await grab('n4')('pointermove', 50, 50);
  expect(scheme()).toEqual(before);
  const open = $$(
    '.builder :is(button, input, select, textarea):not(:disabled), #wfName:not(:disabled), .sw:not(:disabled)',
  );
  expect(open).toEqual([]);
  XS.asRole = null;
});

test('a switch turns an automation on for good, but not for whoever may only look', async () => {
  // The handler finds its automation by data-id, so an element outside the page will do.
  const el = document.createElement('i');
  el.dataset.id = 'w5';
  FN.wfToggle!(true, el);
  await restart();
  expect(xGet('workflow', 'w5')!.on).toBe(true);
  XS.asRole = PERMS.Интеграции.indexOf('read');
  FN.wfToggle!(false, el);
  expect(xGet('workflow', 'w5')!.on).toBe(true);
  XS.asRole = null;
});
