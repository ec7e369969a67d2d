/*
 * Checks which phone screen takes the place of a desktop section and tab, then works on the
 * screens for processes, exchange and e-documents. Each test starts the app on the phone as the
 * owner. The desktop can stand in the same document behind the phone, with the same ids, so
 * lookups on the screen begin with #phone, while sheets are found by .modal. Some actions are also
 * run directly, with a button that has already been used, to show that a second run does nothing.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { FLOW_RUNS, OC_LOG } from '#data';
import { $, $$, putText, run, S, topModal } from '#kit';
import { FLOW_BY } from '#messenger/processes/processes.ts';
import { screenOf } from '#phone/shell/modules.ts';
import { mgo } from '#phone/shell/navigation.ts';
import { POV } from '#roles/rights/levels.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { setDevice } from '#shell/top-bar/switches.ts';
import { drawn } from '../page/drawn.ts';
import { words } from '../page/read.ts';
import { start } from '../page/start.ts';

beforeEach(() => {
  start('dashboard', { device: 'mobile' });
  personaSet('owner', { silent: true });
});

const press = (selector: string) => $(`#phone ${selector}`)!.click();
/**
 * What the screen offers, told by the action of a button or else by the chat it opens.
 */
const buttons = () => $$('#phone .m-screen :is([data-a], [data-ch])').map(({ dataset }) => dataset.a ?? dataset.ch);

/** The lines of a part of the screen, by its title. */
const lines = (title: string): string[] => {
  const part = $$('#phone .panel').find((panel) => words($('h3', panel)) === title);
  return part ? $$('.item', part).map(words) : [];
};

// The result is the screen and, after a space, its parameter: "m_gov mark" is the screen m_gov
// with mark. Several tabs may share one screen, and an empty tab asks for the section as such.
test.each([
  ['chat', [''], 'mc_list'],
  ['flows', ['', 'list', 'runs', 'map'], 'm_flows'],
  ['onec', ['', 'sync', 'ut', 'map', 'log'], 'm_onec'],
  ['gov', ['', 'edo', 'merc', 'msk', 'kz', 'api'], 'm_gov'],
  ['gov', ['mark'], 'm_gov mark'],
  ['gov', ['epd'], 'm_gov epd'],
  ['trade', ['', 'sales', 'needs', 'settle', 'reports'], 'xl sale'],
  ['trade', ['returns'], 'xl retc'],
  ['trade', ['agree'], 'xl agree'],
  ['trade', ['prices'], 'xl ptype'],
  ['trade', ['promo'], 'xl promo'],
  ['whdocs', ['', 'rcpt'], 'xl rcpt'],
  ['whdocs', ['move'], 'xl move'],
  ['whdocs', ['inv'], 'xl invent'],
  ['whdocs', ['woff'], 'xl woff'],
  ['whdocs', ['kit'], 'xl kit'],
  ['whdocs', ['retsp'], 'xl retsp'],
])('the section "%s" with %j leads to "%s"', (route, tabs, screen) => {
  for (const tab of tabs) expect([tab, screenOf(route, tab)?.join(' ')]).toEqual([tab, screen]);
});

test('the steps of a process are done one by one, each once, until it is through', () => {
  const id = 'ПР-0410';
  // Looked up anew each time, so it does not matter whether a step changes the run or puts another
  // object in its place.
  const now = () => FLOW_RUNS.find((one) => one.id === id)!;
  const { length } = FLOW_BY.close!.steps;
  mgo('m_flows');
  for (let i = now().i; i < length; i++) {
    press(`[data-run="${id}"]`);
    const next = $('.modal > footer .btn')!;
    // The index counts from 0 and the label from 1: at i = 2 the button offers step 3.
    expect(words(next)).toBe(`Выполнить шаг ${i + 1}`);
    next.click();
    // Runs the same step again with the button that has just been used. The index must still be i
    // + 1 and not i + 2.
    run('mFlowDo', next);
    expect([now().i, topModal()]).toEqual([i + 1, undefined]);
  }
  expect($(`#phone [data-run="${id}"]`)).toBeNull();
  press('[data-a=mFlow][data-f=close]');
  // Once through, the process shows all its steps as done, and its sheet has no footer with a next
  // step.
  expect([$$('.modal .item.done').length, $('.modal > footer')]).toEqual([length, null]);
});

test('an exchange runs once, however often it is asked for, and shows what went over', () => {
  // With the timers held, the exchange stays under way while it is asked for a second time.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  mgo('m_onec');
  const before = OC_LOG.length;
  const button = $('#phone [data-a=ocRun]')!;
  button.click();
  expect(words($('#phone .m-foot'))).toBe('Идёт обмен…');
  run('ocRun', button);
  // Ten seconds are enough for the exchange to end, and for a second one as well, had it begun.
  vi.advanceTimersByTime(10_000);
  vi.useRealTimers();
  expect(OC_LOG.length).toBe(before + 1);
  expect([lines('Пакеты').length, lines('Пакеты')[0]]).toEqual([
    6,
    expect.stringContaining(`${OC_LOG[0].id} · ↑46 ↓3`),
  ]);
});

test('what is signed no longer waits: e-documents, and waybills title by title', async () => {
  // The unknown view falls back to the one with the e-documents.
  mgo('m_gov', 'nothing');
  const [first, ...others] = lines('Ждут подписи');
  press('[data-a=edoSign]');
  $('.modal > footer .pri')!.click();
  await drawn();
  expect(lines('Ждут подписи')).toEqual(others);
  // The number is taken from the text of the row that has left the waiting list, and has to turn
  // up among the recent ones.
  expect(lines('Недавние')).toContainEqual(expect.stringContaining(/ЭД-\d+/.exec(first)![0]));
  press('[data-a=mGovV][data-v=epd]');
  press('[data-id="ЭТрН-0412"]');
  expect(lines('Накладные в пути')[0]).toMatch(/^ЭТрН-0412.*Закрыт$/);
  // Changing the view within the section must not lay the section on the stack again, or a step
  // back would lead to the same section.
  expect(S.m.stack.at(-1)?.screen).not.toBe('m_gov');
});

test('a marking code is asked for where it is typed, though the desktop waits behind with another', () => {
  // The desktop is drawn first and its field filled, so that two fields with the id mkCode exist
  // once the phone is shown.
  start('gov', { device: 'desktop', tab: 'mark' });
  putText($<HTMLInputElement>('#mkCode')!, '0104601234567890215Abcdef');
  setDevice('mobile');
  mgo('m_gov', 'mark');
  putText($<HTMLInputElement>('#phone #mkCode')!, '0104');
  press('[data-a=mkCheck]');
  // The code from the phone counts: four characters, hence the complaint that there are fewer than
  // 20.
  expect([S.mkCode, words($('#phone .code-state'))]).toEqual([
    '0104',
    expect.stringContaining('не меньше 20 символов'),
  ]);
});

test('who may only view a section starts no exchange, does no step and signs nothing there', () => {
  const rights = POV.acc;
  // The rights are replaced by a changed copy, so the object kept above stays as it was and can be
  // put back at the end.
  POV.acc = { ...rights, flows: 'read', onec: 'read', gov: 'read' };
  personaSet('acc', { silent: true });
  for (const [screen, p] of [['m_onec'], ['m_gov', 'edo'], ['m_gov', 'epd']]) {
    mgo(screen, p);
    const offered = buttons();
    // The name of the screen is part of both sides so that a failure tells where the button was
    // offered.
    expect([screen, offered.filter((a) => /^(ocRun|ocFix|edoSign)$/.test(a!))]).toEqual([screen, []]);
  }
  POV.acc = rights;
});
