/*
 * Draws the dashboard and two catalog tabs for our own roles and checks that no button leads to a
 * module closed to the role. Both tests run on a state to which beforeAll has added one business
 * with launch data. The rights set in POV are shared, so they are deleted and the default persona
 * applied after each test.
 */
import { afterEach, beforeAll, expect, test } from 'vitest';
import '../page/whole.ts';
import { BIZ } from '#data';
import { $$ } from '#kit';
import { DB, xCreate, xModDenied } from '#records';
import { PERSONAS } from '#roles/personas/personas.ts';
import { POV } from '#roles/rights/levels.ts';
import { personaApply } from '#roles/switching/apply.ts';
import { go } from '#shell';
import { text } from '../page/read.ts';
import { start } from '../page/start.ts';

const todo = ['catalog', 'pos', 'admin', 'integrations', 'portal'].map((r) => ({ t: r, s: '', r }));
const launch = { at: Date.now(), tpl: 'horeca', todo, integ: [{ n: 'СберБизнес', on: false }] };

beforeAll(async () => {
  await DB.init();
  xCreate('biz', { name: 'Кофейня на Неве', short: 'КН', staff: 2, launch }, { silent: true });
});
afterEach(() => {
  for (const id in POV) delete POV[id];
  personaApply();
});

test.each(PERSONAS.filter(({ ext }) => !ext).map(({ id }) => id))(
  'as %s, no button of the catalog or of a new business leads to a closed section',
  (id) => {
    // With just these two modules set to read, launch steps such as pos or integrations may point
    // at something the role can't open.
    POV[id] = { catalog: 'read', dashboard: 'read' };
    personaApply(id);
    start('dashboard', { biz: BIZ.at(-1)!.id });
    const ways = [['dashboard'], ['catalog', 'modules'], ['catalog', 'usage']].flatMap(([route, tab]) => {
      go(route, tab);
      return $$('#view [data-a=go]').map(({ dataset }) => dataset.r!);
    });
    // Without this the next check would pass on an empty list, when no button was drawn.
    expect(ways).toContain('portal');
    expect(ways.filter(xModDenied)).toEqual([]);
  },
);

test('the people of a new business are counted in right words', () => {
  start('dashboard');
  expect(text('#side .who')).toContain('9 бизнесов, 1 372 сотрудника');
});
