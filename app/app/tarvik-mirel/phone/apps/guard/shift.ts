/*
 * Draws the guard's main screen from the shift, post, patrol and senior that the helpers of the
 * guard app find, reading them anew on every render. The shift panel shows one message according
 * to the shift's state, and the patrol card follows it. Importing the sheets registers the
 * handlers that the buttons here call by name, so that import must stay although nothing is taken
 * from it.
 */
import { GS_ST, type GuardPost, type GuardShift, gpostN, passedPoints } from '#data';
import { fmtD, html, inSentence, type Markup, note, type Piece, panel, pillOf, says } from '#kit';
import { hasCome, isAwaited } from '#record-types/guard/shift.ts';
import { tmSpan } from '#records';
import { mBtn, mCard, mDo, mRow, mSec, mTopHead } from '../../shell/parts.ts';
import { MS, toScreen } from '../../shell/screens.ts';
import { gDur } from '../duty.ts';
import { sosButton } from './alarm.ts';
import { eventsHere } from './log.ts';
import { gPatrol, gPost, gSenior, gShift, startOf } from './own.ts';
import './shift-sheets.ts';

/** What there is to say or to do about a shift now. */
function state(r: GuardShift): Piece {
  // Must come before the test for "plan": a shift that can be checked in to now gets the
  // instruction, and only a planned one that is not awaited yet falls through to the next line.
  if (isAwaited(r))
    return note('qr', 'Отметьтесь на посту: QR-код на стойке и геолокация. Старший смены получит отметку сразу', 'acc');
  if (r.st === 'plan') return html`<p class="muted">Отметиться на посту можно в день смены</p>`;
  if (hasCome(r))
    return html`<div><p class="muted">На посту с ${r.chk}</p><p class="value">${gDur(r.chk)}</p></div>
      ${mBtn('Завершить смену', { a: 'gEnd' }, '', 'logout')}`;
  // What is left is missed or over. An empty check-in time leaves out the part about the
  // beginning.
  return html`<p class="muted">${r.st === 'miss' ? 'Вы не вышли на смену' : `Смена завершена${r.chk && `, начало в ${r.chk}`}`}</p>`;
}

/** "дневной пост" */
const regime = ({ type }: GuardPost): string => `${inSentence(type)}${type === 'Мобильная группа' ? '' : ' пост'}`;

function duty(): Markup {
  const [r, post] = [gShift(), gPost()];
  // Without a shift there is nothing for the panel to describe, so a single muted row stands in
  // for it.
  if (!r) return mSec(null, mRow({ icon: 'cal', tone: 'mute', title: 'Смен на сегодня нет' }));
  const place = post && html`<p>${post.obj} · ${regime(post)}</p>`;
  return panel(
    html`Смена ${fmtD(r.date, { rel: true })}, <span class="num">${tmSpan(r)}</span>`,
    html`<div class="stack">${place}${state(r)}</div>`,
    {
      acts: pillOf(GS_ST, r.st),
      cls: hasCome(r) ? 'm-on' : '',
    },
  );
}

function round(): Piece {
  const r = gPatrol();
  // Tolerates a missing patrol, for which the function then gives undefined and no card. A running
  // patrol changes both the title and the button, but the button leads to the same screen.
  const isOn = r?.st === 'run';
  return (
    r &&
    mCard(
      isOn ? 'Обход идёт' : `Обход ${startOf(r)}`,
      html`<div class="stack">
        <p class="muted">${passedPoints(r.pts)} из ${r.pts.length} меток · ${gpostN(r.post)}</p>
        ${mBtn(isOn ? 'Продолжить' : 'Начать', toScreen('g_patrol')!, '', 'mappin')}
      </div>`,
    )
  );
}

MS.g_shift = {
  title: 'Смена',
  app: 'guard',
  tab: 'g_shift',
  desc: 'Главный экран охранника: смена на посту с отметкой по QR и геолокации, ближайший обход, тревожная кнопка и быстрые действия.',
  hints: ['Отметка на посту', 'Тревожная кнопка', 'Ближайший обход', 'Проверка пропуска'],
  render() {
    const senior = gSenior();
    return html`
      ${mTopHead(gPost()?.n ?? 'Охрана')}
      ${duty()}${round()}${sosButton()}
      ${mDo([
        ['Пропуск', 'idcard', toScreen('g_guests')],
        ['Происшествие', 'alert', { a: 'gInc' }],
        ['Журнал СКУД', 'history', toScreen('g_log')],
        ['Старший', 'call', senior && says(`Звонок старшему смены: ${senior.name}`, 'info')],
      ])}
      ${eventsHere()}`;
  },
  foot() {
    const r = gShift();
    // The same test as in state, so the button appears together with the instruction to check in.
    return r && isAwaited(r) && mBtn('Отметиться на посту', { a: 'gCheckin' }, 'pri', 'qr');
  },
};
