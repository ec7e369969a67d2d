import './configure.ts';
import './new-meeting.ts';
import { ME } from '#data';
import { btn, count, firstName, html, type Markup, open, type Piece, pageHead, S, spokenDay, WEEKDAYS } from '#kit';
import { can, xRows } from '#records';
import { bizCur, greeting, mod, signals } from '#shell';
import { periodChoice } from './period.ts';
import { showTraces } from './widgets/pulse.ts';
import { DASH_W } from './widgets.ts';

/** What other sections say between the head and the widgets. */
export const DASH_BANDS: (() => Piece)[] = [];

/** How many requests the user has to decide on, as the end of a sentence. */
function waiting(): string {
  const n = xRows('approval').filter((request) => can('approval', 'edit', request)).length;
  return n ? `, ${count(n, 'ждёт', 'ждут', 'ждут')} вашего решения` : '';
}

function head(): Markup {
  const now = new Date();
  const biz = bizCur();
  return pageHead(
    `${greeting()}, ${firstName(ME.name)}`,
    `${WEEKDAYS[now.getDay()]}, ${spokenDay(now)}. ${biz ? `Показан ${biz.name}. ` : ''}Mirel собрал ${signals()} за сутки${waiting()}.`,
    html`${periodChoice()}${btn('Настроить', { icon: 'sliders', a: 'dashCfg' })}`,
  );
}

/** The whole command center, unless the chosen business has something else to show there. */
export const dashboardPage = open(
  (): Markup => html`${head()}${DASH_BANDS.map((band) => band())}
    <div class="grid widgets">${DASH_W.map(([id, , draw]) => !S.dashHide.has(id) && draw())}</div>`,
);

mod({
  id: 'dashboard',
  name: 'Командный центр',
  icon: 'dash',
  perm: 'Командный центр',
  source: 'BI и хранилище',
  kw: 'главная обзор дашборд',
  help: 'Командный центр: выручка, деньги, риски и решения по всем бизнесам. Виджеты настраиваются, периоды переключаются сверху.',
  render: dashboardPage,
  mount: showTraces,
});
