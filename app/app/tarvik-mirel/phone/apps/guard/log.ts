import { ACCESS_LOG, type AccessEntry, PLACE } from '#data';
import { html, type Markup, mobileOn, S } from '#kit';
import { gAccRow, noPasses } from '#modules/guard/turnstiles.ts';
import { LIVE_HOOKS } from '#shell';
import { mNav, mSec } from '../../shell/parts.ts';
import { mRender } from '../../shell/render.ts';
import { MS } from '../../shell/screens.ts';
import { gPost } from './own.ts';

const row = (entry: AccessEntry) => gAccRow(entry, `${entry[2]}\u00a0· ${entry[3]}`);

/** By what the doors of the office and of the warehouses are known. */
const SITES = [PLACE.office, 'Склад'];

/** Who has passed the doors of the guard's own site lately. */
export function eventsHere(): Markup {
  const { n = '', obj = '' } = gPost() ?? {};
  const site = SITES.find((name) => obj.startsWith(name)) ?? obj;
  const here = ACCESS_LOG.filter(([, , door]) => door === n || door.startsWith(site)).slice(0, 4);
  return mSec('События поста', here.map(row));
}

MS.g_log = {
  title: 'Журнал СКУД',
  app: 'guard',
  desc: 'Проходы через турникеты и ворота объекта в реальном времени.',
  hints: ['Проходы и отказы'],
  render: () =>
    html`${mNav('Журнал СКУД')}${ACCESS_LOG.length ? mSec(null, ACCESS_LOG.slice(0, 20).map(row)) : noPasses}`,
};

/** The newest entry that the screen shows. */
let shown = ACCESS_LOG[0];

LIVE_HOOKS.push(() => {
  if (shown === ACCESS_LOG[0]) return;
  shown = ACCESS_LOG[0];
  if (mobileOn() && ['g_log', 'g_shift'].includes(S.m.screen)) mRender();
});
