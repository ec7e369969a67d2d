import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { BIZ, PEOPLE } from '#data';
import { $, $$, S } from '#kit';
import { DB, ENT, type Ent } from '#records';
import { personaApply } from '#roles/switching/apply.ts';
import { go, LIVE_HOOKS, MODS, type Module, readHash } from '#shell';
import { expectSound, opened } from '../page/sound.ts';
import { expectUsable } from '../page/usable.ts';
import '../page/whole.ts';
import { drawn } from '../page/drawn.ts';
import { resize } from '../page/resize.ts';

/** The addresses of all tabs, such as "crm.deals". */
const screens = (Object.values(MODS) as Module[]).flatMap(
  ({ id, tabs }) => tabs?.map(([tab]) => `${id}.${tab}`) ?? [id],
);

function open(screen: string): void {
  const { route, tab } = readHash(screen);
  // The button before may have been the one that signs out.
  S.logged = true;
  go(route, tab);
}

async function look(screen: string): Promise<void> {
  open(screen);
  // Charts are drawn with the next frame.
  if ($('#view .chart')) await drawn();
  for (const hook of LIVE_HOOKS) hook();
  expectSound($('#view')!);
  await expectUsable($('#view')!);
}

/** Presses a button for each action in a part of the page, and looks at what opens. */
async function press(screen: string, part: string): Promise<void> {
  const pressed = new Set<string>();
  const use = ({ dataset: { a, fn, menu } }: HTMLElement) => [a, fn, menu].join(' ');
  for (;;) {
    open(screen);
    // Lists of records have tests of their own.
    const buttons = $$(`${part} [data-a]:not(:disabled, [data-a=go], record-list *)`);
    const button = buttons.find((el) => !pressed.has(use(el)));
    if (!button) return;
    pressed.add(use(button));
    button.click();
    await Promise.resolve();
    expectSound(...opened());
    await expectUsable(...opened());
  }
}

test('the page starts', () => expectSound($('#side')!, $('#top')!, $('#dock')!));

describe.each([
  ['one business', 'retail'],
  ['the holding', 'all'],
])('%s', (_, biz) => {
  beforeAll(() => {
    S.biz = biz;
  });
  test.each(screens)('%s', look);
});

describe('the buttons of', () => {
  test.each(['#side', '#top', '#dock'])('%s', (part) => press('dashboard', part));
  test.each(screens)('%s', (screen) => press(screen, '#view'));
});

describe('in a small window, all columns of plain tables are in sight:', () => {
  beforeAll(() => resize(1024, 640));
  afterAll(() => resize(1440, 900));
  test.each(screens)('%s', (screen) => {
    open(screen);
    expect($$('#view .tw:not(:has(> .pinned))').filter((el) => el.scrollWidth > el.clientWidth)).toHaveLength(0);
  });
});

// Last, since the records don't come back.
describe('a new company, where only businesses and people are known', () => {
  beforeAll(async () => {
    // What the buttons have begun, or what still waits to be saved, must not find its record gone.
    personaApply(null);
    await DB.flush();
    const known: unknown[] = [BIZ, PEOPLE];
    for (const { rows } of Object.values(ENT) as Ent[]) if (!known.includes(rows())) rows().length = 0;
  });
  test.each(screens)('%s', look);
});
