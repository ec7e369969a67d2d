/*
 * Checks that no way through the phone shows a role what it may not see, and that a change of role
 * leaves nothing of the one before. The main test takes every role along every way to one record
 * of each kind, and compares where it ends with the rights to view that record. Further tests
 * change the owner of an open card, hand the phone over, unlock it, or turn it into the desktop.
 * The state S is shared by all steps, so sheets, messages and the screen are cleared before each
 * attempt.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { TOOLS } from '#assistant/tools/registry.ts';
import { $, $$, A, closeToast, element, html, putText, run, S, toast } from '#kit';
import { offerPapers } from '#messenger/chat/attachments/choose-paper.ts';
import { addMessage } from '#messenger/chat/chats.ts';
import { cxMine } from '#messenger/chat/mine.ts';
import { openChat } from '#messenger/chat/open.ts';
import { homeScreen } from '#phone/shell/apps.ts';
import { screenOf } from '#phone/shell/modules.ts';
import { mBack, mgo } from '#phone/shell/navigation.ts';
import { isOpen, isThere } from '#phone/shell/screens.ts';
import {
  can,
  ENT,
  PER,
  RECENT,
  type Row,
  TRASH,
  xCreate,
  xGet,
  xNotify,
  xOpen,
  xRows,
  xTitle,
  xUpdate,
} from '#records';
import { xDefaults } from '#records/form/body.ts';
import { PERSONAS } from '#roles/personas/personas.ts';
import { homeOf } from '#roles/switching/home.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { clearChat, closeAll, engine, MODS, pushEvent, readHash, say } from '#shell';
import { drawn } from '../page/drawn.ts';
import { words } from '../page/read.ts';
import { resize } from '../page/resize.ts';
import { start } from '../page/start.ts';

/**
 * Loaded after the static imports have run, the one of the whole page among them.
 */
const { aiAnswer } = await import('#assistant/answers/answer.ts');

/** Presses the first such button that says this. Returns whether there is one. */
function press(selector: string, said = ''): boolean {
  // Looks at the phone's screen, sheets and messages, and not at the desktop that may stand behind
  // them.
  const found = $$(`:is(#phone .m-screen, .modal, .toast) ${selector}`).find((el) => words(el).includes(said));
  found?.click();
  return !!found;
}

/** A button as it stood on a screen or in a sheet when something was still open to the user. */
function old(action: string, data: Record<string, string>): void {
  const button = element(html`<button></button>`);
  Object.assign(button.dataset, data);
  // The action is called directly with a button that is not on the page. It therefore has to check
  // the rights itself and cannot rely on the button being hidden.
  A[action]!(button);
}

const screen = () => words($('#phone .m-body'));

type Way = (type: string, id: string, r: Row) => unknown;

/** The ways to a record. Each goes as far as it leads, to the record's card, or else tells whether it has led to the record. */
const WAYS: Record<string, Way> = {
  'the address of the page': (type, id) => engine.now!.openRecord(...readHash(`#portal~${type}:${id}`).record!),
  'a notification'(type, id) {
    // The route is the role's own home, so that the record is the one thing that may be foreign to
    // it.
    xNotify({ t: id, d: '', route: homeOf(PER())[0], rec: [type, id] });
    mgo('notifs');
    press('[data-a=mNotif]', id);
  },
  'a push message'(type, id) {
    xNotify({ t: id, d: '', route: homeOf(PER())[0], rec: [type, id] });
    // A fixed random number makes the demo pick the same push message each time. It is given back
    // right after, before anything else needs chance.
    const latest = vi.spyOn(Math, 'random').mockReturnValue(0);
    run('mPushDemo');
    latest.mockRestore();
    return words($('.m-push')).includes(id);
  },
  'the feed'(type, id) {
    const event = { id, ic: 'bell', sev: 'ok', ch: 'sales', t: id, d: '', at: Date.now() } as const;
    pushEvent({ ...event, route: homeOf(PER())[0], rec: [type, id] });
    mgo(homeScreen());
    return words($('#phone [data-feed]')).includes(id);
  },
  'the button of a message'(type, id) {
    toast('', 'info', { label: 'Открыть', fn: () => xOpen(type, id) });
    press('button', 'Открыть');
  },
  async 'an answer of Mirel'(_, id) {
    // Answers to earlier records are removed, so that a button found on the screen belongs to this
    // answer.
    clearChat('mchat');
    say('mchat', await aiAnswer(id));
    mgo('ai');
    press(`message-scroll [data-id="${id}"]`);
  },
  async 'the tools of Mirel'(type, id) {
    const read = async () =>
      TOOLS.find(({ name }) => name === 'get_record')!.execute({ type, id }, { step() {}, chat: 'mchat' });
    // A tool that refuses rejects its promise, which counts here as not having led to the record.
    return read().then(
      () => true,
      () => false,
    );
  },
  'a paper in a chat'(t, id) {
    const [chat] = cxMine();
    // The paper is put into the chat no matter who may see it; what is tested is whether pressing
    // it opens the record.
    addMessage(chat, { a: 'u1', t: '', att: { kind: 'doc', t: t as 'deal', id } });
    openChat(chat);
    press(`[data-a=cxOpenDoc][data-id="${id}"]`);
  },
  'what can be sent to a chat'(type, id) {
    openChat(cxMine()[0]);
    offerPapers(type as 'invoice', id);
    return press(`[data-a=cxAttDocOk][data-id="${id}"]`);
  },
  'the search of a list'(type, id, r) {
    // Not every kind has a list for the role. Leaving without a value keeps the settings on the
    // screen, which counts neither as led nor as astray.
    if (!isThere('xl', type)) return;
    mgo('xl', type);
    putText($<HTMLInputElement>('#phone [data-in=mxQ]')!, xTitle(type, r));
    press(`[data-id="${id}"] .m-row`);
  },
  'what was opened last'(type, id) {
    RECENT.unshift({ t: type, id });
    mgo(homeScreen());
    press(`[data-a=xOpenRef][data-id="${id}"]`);
  },
  'the card of its company'(_, id, r) {
    // Kinds of records name their company in different fields, so the three are tried against the
    // company's name.
    const company = xRows('company').find(({ n }) => [r.co, r.cl, r.cust].includes(n));
    if (!company) return;
    mgo('xd', `company|${company.id}`);
    // Unfolds the shortened lists one after another until no such button is left, since the record
    // may be among the hidden rows.
    while (press('button', 'Показать все'));
    press(`[data-a=xOpenRef][data-id="${id}"]`);
  },
  '"Назад"'(type, id) {
    // Lays the record's card beneath the current screen, as if somebody else had left it open
    // there.
    S.m.stack = [{ screen: 'xd', p: `${type}|${id}`, top: 0 }];
    mBack();
  },
  'the trash'(type, _, r) {
    // Puts a copy of the record into the trash under another key, so that it is not mistaken for
    // the living one. The entry is taken out again as soon as the screen is drawn, and the result
    // is read from what was drawn.
    TRASH.unshift({ tid: 'tr', t: type, r: { ...r, [ENT[type]!.key]: 'X-1' }, at: Date.now(), idx: 0, who: '' });
    mgo('xtrash');
    TRASH.shift();
    return !!$('#phone [data-id=tr]');
  },
  'a screen of its own'(type, id) {
    // Two kinds have a screen under another name; for the others the name of the kind is tried,
    // and given up if the role has no such screen.
    const own = { delivery: 'c_dv', wtask: 'w_task' }[type] ?? type;
    if (!isOpen(own)) return;
    mgo(own, id);
    return screen().includes(id);
  },
  'the code of a pass'(type, _, { code, n }) {
    // Only visitors have a code, and only some roles have the screen where it is checked.
    if (type !== 'visitor' || !isOpen('g_guests')) return;
    mgo('g_guests');
    putText($<HTMLInputElement>('#gCode')!, String(code));
    press('[data-a=gCodeCheck]');
    return words($('.modal')).includes(String(n));
  },
  'a button of before'(type, id) {
    // The other kinds have no such button. For them no sheet is open, and the result is false.
    const action = { osshift: 'sShift', visitor: 'gVis', approval: 'apprInfo' }[type];
    if (action) old(action, { id });
    return !!$('.modal');
  },
};

/** Of each kind, one that most users may not see, whatever else they see of that kind. */
const RECORDS = {
  deal: 'D-1050',
  invoice: 'СЧ-2026-0914',
  po: 'ЗП-2207',
  ticket: 'T-9918',
  approval: 'ap1',
  task: 'LM-214',
  delivery: 'ДС-7712',
  osshift: 'ВЫХ-7706',
  wtask: 'СЗ-4103',
  visitor: 'ГП-7742',
};

beforeEach(() => start('dashboard', { device: 'mobile', forceDesktop: false }));

/** Takes on the role, with nothing open. */
function come(role: string): void {
  personaSet(role, { silent: true });
}

test.each(Object.entries(WAYS))('by %s, people come to records, but nobody to those of others', async (_, way) => {
  const led: string[] = [];
  const astray: string[] = [];
  for (const { id: role } of PERSONAS) {
    come(role);
    for (const [type, id] of Object.entries(RECORDS)) {
      // What the way before has left must go. An old message with the button "Открыть", for
      // example, would be pressed in place of the new one and lead to another record.
      closeAll();
      for (const message of $$('.toast')) closeToast(message);
      mgo('settings');
      const r = xGet(type, id) as Row;
      const told = await way(type, id, r);
      // A way that gives true or false has judged for itself. After one that gives nothing, the
      // card of exactly this record has to be on the screen.
      const isLed = told ?? !!$(`#phone .m-card[data-t=${type}][data-id="${id}"]`);
      const what = `${role}: ${isLed ? id : S.m.screen}`;
      if (isLed) led.push(what);
      // There are two ways to go astray: reaching a record that the role may not view, or, where
      // the way did not judge for itself, ending on a screen that the role does not have. A way
      // that returned false is fine wherever it ends.
      if (isLed ? !can(type, 'view', r) : told === undefined && !isThere(S.m.screen, S.m.p)) astray.push(what);
    }
  }
  expect(astray).toEqual([]);
  // At least one role has to arrive, or the check above would also pass for a way that leads
  // nowhere.
  expect(led).not.toEqual([]);
});

test('a deal that goes to a colleague takes its card along, and the manager goes on', async () => {
  come('manager');
  mgo('crm');
  const { id } = xCreate('deal', xDefaults(ENT.deal!, { name: 'Поставка ламп', co: 'VoltBazar', amt: 1e6 }));
  xOpen('deal', id);
  expect([S.m.screen, S.m.p]).toEqual(['xd', `deal|${id}`]);
  xUpdate('deal', id, { owner: 'Диана Кравцевич' });
  await drawn();
  // The card is gone and nothing of it is left on the stack: crm is shown again, with one screen
  // beneath it.
  expect([S.m.screen, S.m.stack.length]).toEqual(['crm', 1]);
});

/** What somebody tries who takes the phone over from the owner. */
const TRIES: Record<string, () => unknown> = {
  '"Назад"': mBack,
  'the back key of the phone': () => dispatchEvent(new PopStateEvent('popstate')),
  'the button of a message': () => press('button', 'Открыть'),
};

test.each(Object.entries(TRIES))('by %s, whoever comes after the owner gets into their own app', async (_, way) => {
  const { innerWidth, innerHeight } = window;
  await resize(390, 844);
  const ends = PERSONAS.map(({ id }) => {
    come('owner');
    mgo('finance');
    mgo('settings');
    toast('', 'info', { label: 'Открыть', fn: () => xOpen('deal', 'D-1050') });
    // The owner stays the owner in one of the rounds. That round has to end somewhere other than
    // home, which proves that the attempt does something when nobody has taken over.
    if (id !== 'owner') come(id);
    way();
    return S.m.screen === homeScreen() ? 'home' : `${id}: ${S.m.screen}`;
  });
  await resize(innerWidth, innerHeight);
  // As a set, the ends come down to two: one entry for the owner, and "home" for everybody else.
  // Another role that lands elsewhere adds an entry with its name and the screen.
  expect(new Set(ends)).toEqual(new Set([expect.stringMatching(/^owner/), 'home']));
});

test('the PIN opens the app of whoever has the phone by now', () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  for (const { id } of PERSONAS) {
    come('owner');
    mgo('finance');
    run('mLock');
    // The role changes while the phone is locked, so the PIN has to open the app of the new role
    // and not the owner's finance screen.
    come(id);
    for (const v of '1234') old('mPin', { v });
    const before = S.m.screen;
    vi.advanceTimersByTime(250);
    // After the fourth digit the login is still there, and the app comes within 250 ms. The stack
    // is empty, so no step back leads into what was open before the lock.
    expect([id, before, S.m.screen, S.m.stack]).toEqual([id, 'login', homeScreen(), []]);
  }
  vi.useRealTimers();
});

test('the desktop begins where the role does: asked for, and in a phone that is turned', async () => {
  const { innerWidth, innerHeight } = window;
  await resize(390, 844);
  const astray: string[] = [];
  for (const { id } of PERSONAS) {
    start('dashboard', { device: 'desktop', forceDesktop: false });
    come(id);
    const look = (way: string) => {
      const isClosed = words($('#view')).includes('Раздел недоступен');
      // Both have to hold: the section is not refused, and the page drawn is the one where the
      // role begins.
      if (isClosed || $('#view .page')?.dataset.page !== homeOf(PER())[0]) astray.push(`${id}, ${way}: ${S.route}`);
    };
    // Turning the phone swaps width and height. After it is turned back, the desktop is asked for
    // by its action instead.
    await resize(844, 390);
    look('turned');
    await resize(390, 844);
    run('mDesktop');
    look('asked for');
  }
  await resize(innerWidth, innerHeight);
  expect(astray).toEqual([]);
});

test('the sections of the desktop lead to screens on which there is something for the role', () => {
  const led = new Set<string>();
  const astray: string[] = [];
  for (const { id } of PERSONAS) {
    come(id);
    // Takes each section on its own and with each of its tabs. Those without a phone screen give
    // an empty text and are dropped below, and the set removes places that several tabs share.
    const addresses = Object.values(MODS).flatMap((module) =>
      [undefined, ...module!.tabs.map(([tab]) => tab)].map((tab) => screenOf(module!.id, tab)?.join(' ') ?? ''),
    );
    for (const place of new Set(addresses.filter((one) => one))) {
      const [at, p] = place.split(' ');
      mgo(at, p);
      led.add(place);
      // A place fails if another screen comes up instead, or if the screen itself says that there
      // is no access or no connection.
      if (S.m.screen !== at || /Нет доступа|не подключён/.test(screen())) astray.push(`${id}: ${place}`);
    }
  }
  expect(astray).toEqual([]);
  // Keeps the test from passing when few or no places were visited.
  expect(led.size).toBeGreaterThan(50);
});
