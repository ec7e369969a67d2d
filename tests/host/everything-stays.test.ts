import type { Page } from 'playwright';
import { afterEach, expect, test } from 'vitest';
import { NAV } from '#shell/router/nav.ts';
import { App } from './app.ts';
import { hands } from './hands.ts';

declare global {
  var person: ReturnType<typeof hands>;
}

/** A business has taken the modules of all industries. */
const MODULES = { media: NAV.find(([group]) => group === 'Отраслевые модули')![1] };

const app = new App((page) =>
  page.addInitScript(`
    // Nothing moves by itself. The day stands still, but some time passes between two clicks.
    globalThis.setInterval = () => 0;
    let moment = 0;
    performance.now = () => (moment += 500);
    globalThis.person = (${hands})();`),
);
afterEach(() => app.remove());

/** Actions that only concern the view, so that a new window begins without them, and those that end the visit. */
const VIEW = `
  admDeptQ aiAct attachFile biRange bkDay dashPeriod deskDept dvSel ed flowMap flowNode flowSee flowSel flowWalk kbSearch
  logout mkCheck ocBase ocMapG openInteg
  ordPct ordSide ordType orgAll orgToggle personaGo personaPick pfDays phScan plCategory plType sqlAi sqlRun symSel
  tfSel toChat utF vxDay wfPick xOfflineSw xPersistSw xReset xRoleAs`.split(/\s+/);

/** Screens that show what is invented at every moment, like prices and requests of others, and what the window itself takes. */
const ALIVE = ['trading.terminal', 'integrations.logs', 'settings.data'];

type Said = Record<string, string[]>;

/** What only one of two windows says, by screen. */
function differences(one: Said, other: Said): Record<string, { one: string[]; other: string[] }> {
  const without = (said: string[], rest: string[]) => {
    const left = [...rest];
    return said.filter((text) => !left.includes(text) || !left.splice(left.indexOf(text), 1));
  };
  const found: ReturnType<typeof differences> = {};
  for (const screen in one) {
    const only = { one: without(one[screen], other[screen]), other: without(other[screen], one[screen]) };
    if (only.one.length + only.other.length) found[screen] = only;
  }
  return found;
}

test('whatever is entered on any screen is there after a restart, and the next day as well', async () => {
  const first = await app.open('', '2027-01-12T11:00');
  // Before the page has started, a busy browser may show it an empty storage.
  await first.evaluate((modules) => localStorage.setItem('kolmo.bizmods', modules), JSON.stringify(MODULES));
  await first.reload();
  await first.locator('.page').waitFor();
  const screens = await first.evaluate(() => person.screens());
  const read = (page: Page) =>
    page.evaluate(
      (all) => Object.fromEntries(all.map((screen) => [screen, person.read(screen)])),
      screens.filter((screen) => !ALIVE.includes(screen)),
    );
  let done = VIEW;
  for (const screen of screens)
    done = await first.evaluate(([on, pressed]) => person.press(on, pressed), [screen, done] as const);
  expect(done.length).toBeGreaterThan(200);
  const entered = await read(first);
  await app.close();

  const second = await app.open('', '2027-01-12T11:00');
  expect(differences(entered, await read(second))).toEqual({});

  // A page that is left open overnight shows what a new one does.
  await second.clock.setFixedTime('2027-01-13T11:00');
  await second.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  const stayed = await read(second);
  expect(differences(stayed, await read(await app.open('', '2027-01-13T11:00')))).toEqual({});
  // The browser complains of this attribute when an element loses it.
  expect(app.errors.filter((error) => !error.startsWith('focusgroup'))).toEqual([]);
});
