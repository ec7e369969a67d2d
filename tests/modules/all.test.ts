/*
 * Opens the screens one after another and checks that each is sound and usable, for one business,
 * for the whole holding and with hardly any records. The same look serves all three, and a small
 * window gets a check of its table widths besides.
 */
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { BIZ, PEOPLE, RUL } from '#data';
import { $, $$, S } from '#kit';
import { DB, ENT, type Ent } from '#records';
import { LIVE_HOOKS } from '#shell';
import { drawn } from '../page/drawn.ts';
import { resize } from '../page/resize.ts';
import { expectSound } from '../page/sound.ts';
import { expectUsable } from '../page/usable.ts';
import { open, screens } from './screens.ts';

async function look(screen: string): Promise<void> {
  open(screen);
  // Charts are drawn with the next frame.
  if ($('#view .chart')) await drawn();
  // Run by hand, so that what the hooks change in an open page is checked too.
  for (const hook of LIVE_HOOKS) hook();
  expectSound($('#view')!);
  await expectUsable($('#view')!);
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

describe('in a small window, all columns of plain tables are in sight:', () => {
  beforeAll(() => resize(1024, 640));
  afterAll(() => resize(1440, 900));
  test.each(screens)('%s', (screen) => {
    open(screen);
    // Tables with a pinned part are left out, as they may scroll sideways.
    expect($$('#view .tw:not(:has(> .pinned))').filter((el) => el.scrollWidth > el.clientWidth)).toHaveLength(0);
  });
});

// Last, since the records don't come back.
describe('a new holding, where only businesses, companies and people are known', () => {
  beforeAll(async () => {
    // What still waits to be saved must not find its record gone.
    await DB.flush();
    const known: unknown[] = [BIZ, PEOPLE, RUL];
    // Compares the arrays themselves, and empties the others in place, so that whoever holds one
    // sees it empty.
    for (const { rows } of Object.values(ENT) as Ent[]) if (!known.includes(rows())) rows().length = 0;
  });
  test.each(screens)('%s', look);
});
