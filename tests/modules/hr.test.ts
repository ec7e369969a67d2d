/*
 * Drives the staff pages in a real browser and checks both what they draw and what the records
 * hold afterwards. The records are reset and the page started again before each test, since arrays
 * such as PEOPLE and APPROVALS are shared and changed in place. A test goes to a tab, clicks or
 * changes a record, lets the page redraw by `drawn` or `refresh`, and then reads the page. The
 * payroll tests fake the clock and move it by hand, because a calculation takes 2400 ms and its
 * result depends on the date.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { APPROVALS, COURSES, LEAVE_REQ, LEAVES, PEOPLE, person } from '#data';
import { $, $$, A, dateStr, today0, topModal } from '#kit';
import '#kit/styles.css';
import '#modules/hr/hr.ts';
import '#modules/styles.css';
import '#record-types/approvals/approval.ts';
import { apprDone } from '#record-types/approvals/decide.ts';
import '#record-types/staff/candidate.ts';
import '#record-types/staff/course.ts';
import '#record-types/staff/employee.ts';
import '#record-types/staff/leave.ts';
import { xOffboard } from '#record-types/staff/offboarding.ts';
import '#record-types/staff/vacancy.ts';
import { DB, formOf, XS, xCreate, xDelete, xSet, xSetStatus, xUpdate } from '#records';
import '#records/styles.css';
import { go, refresh } from '#shell';
import '#shell/styles.css';
import { drawn } from '../page/drawn.ts';
import { text } from '../page/read.ts';
import { resize } from '../page/resize.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

beforeAll(() => DB.init());

// The records go first, so that the page is drawn from the reset ones. The empty `orgOpen` closes
// the teams that an earlier test has opened.
beforeEach(() => {
  DB.reset();
  start('hr', { orgOpen: {} });
});

// Clock, role and window size outlive a test, also one that fails, so they are put back here. The
// real clock comes first, so the awaited resize doesn't run on a fake one.
afterEach(async () => {
  vi.useRealTimers();
  XS.asRole = null;
  await resize(1440, 900);
});

/** The ids of all in the column of a head. */
const column = (head: string) =>
  $$(`.branch:has(> [data-id=${head}]) .node`)
    .map(({ dataset }) => dataset.id)
    .sort();
/**
 * Looked up anew at each call, so it also finds the button after a redraw. For somebody without a
 * team it gives null in spite of the `!`, and the first test relies on that.
 */
const toggle = (head: string) => $(`[data-a=orgToggle][data-id=${head}]`)!;

test('all teams open and close at once; who leads nobody has nothing to open', () => {
  go('hr', 'org');
  const all = $('[data-a=orgAll]')!;
  const closed = $$('.node').length;
  expect([all.textContent, toggle('u6')]).toEqual(['Развернуть всё', null]);
  all.click();
  // Ids are sorted as strings, so u14 comes before u3, and the head is in the own column.
  expect(column('u3')).toEqual(['u14', 'u16', 'u18', 'u19', 'u3', 'u5', 'u9']);
  expect($$('.node')).toHaveLength(PEOPLE.length);
  // The label follows from the state of all teams, not from the last click on it: one closed team
  // is enough to offer opening again, and once u7 is open as well it offers closing.
  toggle('u7').click();
  expect(all.textContent).toBe('Развернуть всё');
  toggle('u7').click();
  expect(all.textContent).toBe('Свернуть всё');
  all.click();
  expect($$('.node').length).toBe(closed);
});

test('whom the founder leads directly are under nobody else', () => {
  go('hr', 'org');
  toggle('u1').click();
  const branch = toggle('u1').parentElement!;
  expect(branch).toBe($('.heads')!.lastElementChild);
  // `mgr` holds the name of the manager, not the id, so the founder is looked up first.
  const direct = PEOPLE.filter(({ mgr }) => mgr === person('u1').name).map(({ id }) => id);
  for (const { dataset } of $$('.node', branch)) expect(direct).toContain(dataset.id);
});

test('the team of a head who has left is under the successor, or under the founder', async () => {
  go('hr', 'org');
  const team = ['u14', 'u16', 'u18', 'u19'];
  xOffboard(person('u3'));
  // Naming u5 as successor moves the rest of the team there. u5 was in that team too and becomes
  // its head, with u9 still below.
  xSet(formOf(topModal()!)!, 'to', person('u5').name);
  $('footer .btn:last-child', topModal()!)!.click();
  await drawn();
  toggle('u5').click();
  expect(column('u5')).toEqual([...team, 'u5', 'u9']);

  // Deleted this way, u5 has no successor, so the team falls to the founder. Others are in that
  // column as well, hence `arrayContaining`.
  xDelete('employee', 'u5', { quiet: true });
  await drawn();
  toggle('u1').click();
  expect(column('u1')).toEqual(expect.arrayContaining(team));
  // Everybody is there, also somebody two levels further down.
  xUpdate('employee', 'u9', { mgr: person('u20').name });
  await drawn();
  $('[data-a=orgAll]')!.click();
  // The manager of u9 is now u20, yet u9 is in the column of u12: a column holds the whole depth
  // below its head, not just the direct reports.
  expect(column('u12')).toContain('u9');
  expect(new Set($$('.node').map(({ dataset }) => dataset.id)).size).toBe(PEOPLE.length);
});

test('on a small screen the founder is in the middle at first, and a team that opens comes into sight without a jump', async () => {
  await resize(1024, 640);
  go('hr', 'org');
  const chart = $('.org')!;
  // Measured at each use, since opening a team can scroll the chart.
  const box = () => chart.getBoundingClientRect();
  const middle = (el: Element) => el.getBoundingClientRect().x + el.getBoundingClientRect().width / 2;
  expect(Math.abs(middle($('.node')!) - middle(chart))).toBeLessThan(2);
  const before = chart.scrollLeft;
  // The team of u4 fits in as the chart stands, so it must not scroll; that of u1 doesn't, so it
  // must. `before` can serve both rounds because the first leaves the position as it was.
  for (const [head, isMoved] of [
    ['u4', false],
    ['u1', true],
  ] as const) {
    // Without `preventScroll` the browser itself could scroll the button into sight, and the move
    // would no longer be due to the opening.
    toggle(head).focus({ preventScroll: true });
    await userEvent.keyboard('{Enter}');
    // Read right after the key, with no wait for a redraw. The branch must be at least 12 px
    // inside both edges, and the focus still on the button.
    const { left, right } = toggle(head).parentElement!.getBoundingClientRect();
    expect([left >= box().left + 12, right <= box().right - 12]).toEqual([true, true]);
    expect([document.activeElement, chart.scrollLeft !== before]).toEqual([toggle(head), isMoved]);
  }
});

/** Who is away, from which day to which, as the calendar draws it. */
function away() {
  // The first heading belongs to the names, so index 0 is the 1st of the month.
  const middles = $$('.away th:not(:first-child)').map((day) => {
    const { x, width } = day.getBoundingClientRect();
    return x + width / 2;
  });
  return $$('.away tbody tr').map((row) => {
    const { left, right } = $('i', row)!.getBoundingClientRect();
    const [name] = $$('.name', row).map((el) => el.textContent);
    // A day counts as covered when its middle is under the bar, which leaves room for gaps at the
    // ends. A bar from the 3rd to the 5th has index 2 as the first middle after its left edge and
    // index 4 as the last before its right one; adding 1 gives 3 and 5. No match gives 0, which is
    // no day.
    return [name, middles.findIndex((x) => x > left) + 1, middles.findLastIndex((x) => x < right) + 1];
  });
}

test('the calendar draws each absence under its days, and what is approved now as well', async () => {
  go('hr', 'leave');
  const { length } = away();
  const [r] = LEAVE_REQ.filter(({ st }) => st === 'pend');
  // Moved to today, so that the absence is in the month on show and is one day long.
  xUpdate('leave', r.id, { from: dateStr(0), to: dateStr(0) });
  xSetStatus('leave', r.id, 'ok');
  await drawn();
  const today = new Date().getDate();
  expect(away()).toContainEqual([r.who, today, today]);
  expect($$('.away i').map((el) => el.ariaLabel)).toContain(`Отпуск, ${dateStr(0)}`);
  expect(away()).toHaveLength(length + 1);
  expect(away()).toEqual(LEAVES(today0()).map(([who, from, to]) => [who, from, to]));
});

test('days and names stay in sight however the calendar is scrolled', async () => {
  await resize(1024, 400);
  go('hr', 'leave');
  const frame = $('.tw:has(> .away)')!;
  const corner = () => $('.away th')!.getBoundingClientRect();
  const [{ x, y }, name] = [corner(), $('.away td')!.getBoundingClientRect().x];
  frame.scrollTo(200, 100);
  // Makes sure that the frame did scroll both ways; otherwise the next check would hold for a
  // calendar that never moved.
  expect([frame.scrollLeft, frame.scrollTop]).toEqual([200, 100]);
  // The corner stays in both directions. Of the name only x is compared, as names move up and down
  // with their rows.
  expect([corner().x, corner().y, $('.away td')!.getBoundingClientRect().x]).toEqual([x, y, name]);
});

test('a new vacancy is in sight, and only the page scrolls', async () => {
  go('hr', 'recruit');
  xCreate('vacancy', { t: 'Бариста', biz: 'cafe' });
  await drawn();
  const list = $('.xv-body')!;
  expect(list.textContent).toContain('Бариста');
  // Equal heights mean that the list has nothing to scroll in itself.
  expect(list.scrollHeight).toBe(list.clientHeight);
});

/**
 * `click()` from a script doesn't move the focus, so it is set first; the check with the Tab key
 * starts from there.
 */
const calculate = () => {
  go('hr', 'payroll');
  $('[data-a=runPayroll]')!.focus();
  $('[data-a=runPayroll]')!.click();
};

test('a payroll is calculated step by step, whatever else changes on the screen meanwhile', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'Date'], now: new Date(2026, 9, 16) });
  calculate();
  // Eight steps of 300 ms make the 2400 ms. The redraw before each reading must not set the
  // progress back: it goes up by 14, from 0 to 98.
  const steps = Array.from({ length: 8 }, () => {
    refresh();
    const [, width] = /width:(\d+)/.exec($('#payroll .prog')!.innerHTML)!;
    const step = [Number(width), text('#payroll [role=status]')!.split(' ')[0]];
    vi.advanceTimersByTime(300);
    return step;
  });
  expect(steps).toEqual([
    [0, 'Начисления'],
    [14, 'НДФЛ'],
    [28, 'НДФЛ'],
    [42, 'Страховые'],
    [56, 'Страховые'],
    [70, 'Формирую'],
    [84, 'Формирую'],
    [98, 'Формирую'],
  ]);
  refresh();
  expect(text('#payroll')).toMatch(/^Ведомость готова: на руки 33\d \d{3} \d{3} ₽;.* 15,1% сверх/);
  await userEvent.keyboard('{Tab}');
  expect(document.activeElement).toBe($('[data-a=payrollSend]'));
});

test.each([1024, 1440])(
  'what calculates the payroll is at the top, and nothing moves as it runs: %i px',
  async (width) => {
    await resize(width, 900);
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    go('hr', 'payroll');
    const places = () => $$('.grid > .panel').map((panel) => panel.getBoundingClientRect().y);
    const before = places();
    // The first panel in the document must also be the highest on the screen, at both widths.
    expect(before[0]).toBe(Math.min(...before));
    $('[data-a=runPayroll]')!.click();
    expect(places()).toEqual(before);
    vi.advanceTimersByTime(2400);
    expect(places()).toEqual(before);
  },
);

test('a payroll that is left behind begins anew, and never twice at once', () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  calculate();
  vi.advanceTimersByTime(600);
  go('hr', 'okr');
  calculate();
  // 2100 ms are seven of the eight steps of the second run. Had the first gone on from its 600 ms,
  // it would be at 2700 by now and the result on show. The last 300 ms complete the second run.
  vi.advanceTimersByTime(2100);
  expect($('#payroll .prog')).not.toBeNull();
  vi.advanceTimersByTime(300);
  expect($('[data-a=payrollSend]')).not.toBeNull();
});

test('a calculated payroll is there until the next payday, also after a restart', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'Date'], now: new Date(2026, 9, 16) });
  calculate();
  vi.advanceTimersByTime(2400);
  // Leaves the tab and comes back, so the answer is from a page drawn anew.
  const isDone = () => {
    go('hr', 'okr');
    go('hr', 'payroll');
    return !!$('[data-a=payrollSend]');
  };
  expect(isDone()).toBe(true);
  vi.useRealTimers();
  await restart();
  // The payday itself, the 25th, still shows the result; the 26th belongs to the next one. Months
  // count from 0, so 9 is October.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 9, 25) });
  expect(isDone()).toBe(true);
  vi.setSystemTime(new Date(2026, 9, 26));
  expect(isDone()).toBe(false);
});

test('a payroll clicked in haste is sent once, in the name of who is there, and waits after a restart', async () => {
  xDelete('employee', 'u17', { quiet: true });
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  calculate();
  vi.advanceTimersByTime(2400);
  vi.useRealTimers();
  const { length } = APPROVALS;
  await userEvent.dblClick($('[data-a=payrollSend]')!);
  expect(APPROVALS.length).toBe(length + 1);
  await restart();
  // A new request is put at the front, so index 0 is the one just sent. With u17 deleted it bears
  // the name of the first in PEOPLE.
  expect(APPROVALS[0]).toMatchObject({ type: 'Платёж', sum: 206_000_000, who: PEOPLE[0].name });
});

test('a payroll is sent again only after it was turned down', () => {
  const { length } = APPROVALS;
  // Tries to send and tells how many requests there are beyond those at the start. The second try
  // adds none while the first waits; after the refusal a new one takes its place; after the
  // approval the list is back at its start and stays there, so 0.
  const waiting = () => {
    A.payrollSend!(document.body);
    return APPROVALS.length - length;
  };
  expect([waiting(), waiting()]).toEqual([1, 1]);
  apprDone(APPROVALS[0].id, false, 'Нет бюджета');
  expect(waiting()).toBe(1);
  apprDone(APPROVALS[0].id, true);
  expect(waiting()).toBe(0);
});

// The month changes over on the day after payday: on 25 October all three still speak of October,
// on the 26th of November.
test.each([
  ['25 октября', 25, 'октябрь', 'сентябрю'],
  ['25 ноября', 26, 'ноябрь', 'октябрю'],
])('fund, payday and request are of one month: %s', (payday, today, month, before) => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 9, today) });
  go('hr', 'payroll');
  expect(text('.kpis')).toMatch(new RegExp(`труда, ${month}.*к ${before}.*${payday}`));
  A.payrollSend!(document.body);
  expect(APPROVALS[0].t).toBe(`Зарплата за ${month}, 2 часть`);
});

test('who may only look at the staff neither calculates nor sends a payroll', () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  calculate();
  vi.advanceTimersByTime(2400);
  // The role changes without a redraw, so the button is still there and the click reaches the
  // action, which has to refuse by itself. Only after `refresh` are the buttons gone.
  XS.asRole = 4;
  const { length } = APPROVALS;
  $('[data-a=payrollSend]')!.click();
  expect(APPROVALS.length).toBe(length);
  refresh();
  expect($('[data-a=runPayroll], [data-a=payrollSend]')).toBeNull();
});

test('an objective whose owner has left is still there, and the slider says where it stands', async () => {
  xDelete('employee', 'u11', { quiet: true });
  go('hr', 'okr');
  expect($$('.panel-head p').length).toBe(2);
  $$('[data-a=okrCheck]')[2].click();
  await userEvent.fill($('#okrValue')!, '80');
  expect(text('.modal .num')).toBe('80%');
});

test('courses that run late are counted and named until everybody has passed', () => {
  go('hr', 'learning');
  // 487 of 590 is 82.5%, shown as 83%.
  expect(text('.kpis')).toMatch(/обучений590 Пройдено83% 487 из 590 .*7 дней2 курсов с отстающими/);
  expect(text('.note')).toContain('«Пропускной режим и тревоги» — не прошёл 1 человек; «Безопасная езда и доставка»');
  $('.note .btn')!.click();
  expect(text('.toasts')).toContain('Напоминания отправлены 14 сотрудникам и их руководителям');
  for (const { id, asg } of COURSES) xUpdate('course', id, { done: asg });
  refresh();
  expect([text('.kpis')!.includes('7 дней0 всё в срок'), $('.note')]).toEqual([true, null]);
  // Drafts count for nothing, so the total is 0, and a dash stands where a share can't be worked
  // out.
  for (const { id } of COURSES) xUpdate('course', id, { st: 'draft' });
  refresh();
  expect(text('.kpis')).toContain('Пройдено— 0 из 0');
});
