/*
 * Leads the guard through a round, checkpoint by checkpoint: start it, scan each point or give a
 * reason for missing it, then see the outcome. Every render and every press asks gPatrol() for the
 * round again, and its status decides what is shown and what a press may do. Scanning and missing
 * go on to the checkpoint functions with the same WORDS, which supply the messages for a point and
 * for the end of the round.
 */
import { gpostN, type Patrol, PT_ST, passedPoints } from '#data';
import {
  A,
  dropSecondClick,
  empty,
  html,
  labelOf,
  type Markup,
  menuHTML,
  note,
  openPop,
  type Piece,
  ring,
  tile,
} from '#kit';
import { markPoint, missPoint, nextPoint, type RoundWords } from '#record-types/guard/checkpoints.ts';
import { xSetStatus } from '#records';
import { mBtn, mCard, mHead, mRow, mSec } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';
import { gPatrol, startOf } from './own.ts';

const passed = ({ pts }: Patrol): string => `${passedPoints(pts)} из ${pts.length} меток`;

/**
 * These are also the states in which a round is not over: outcome() treats any status without an
 * entry here as finished, so an added entry hides the outcome note for that status.
 */
const STATES: Partial<Record<Patrol['st'], string>> = { plan: 'Обход ещё не начат', run: 'Идёт обход' };

/**
 * The ring takes a percentage and has the bare count written in it: 3 of 8 points gives 37.5 and a
 * "3".
 */
const progress = (r: Patrol): Markup =>
  mCard(
    null,
    html`<div class="row">${ring((100 * passedPoints(r.pts)) / r.pts.length, 64, 7, 'var(--accent)', passedPoints(r.pts))}
      <div><b class="value">${passed(r)}</b><p class="muted">${STATES[r.st] ?? labelOf(PT_ST, r.st)}</p></div></div>`,
  );

function route(r: Patrol): Markup {
  // Before the start and after the end this is false, which equals no point, so none is
  // highlighted as next.
  const next = r.st === 'run' && nextPoint(r);
  return mSec(
    'Маршрут',
    r.pts.map((point, i) => {
      // A scanned point wins over a missed one. miss holds the reason itself, so it serves both as
      // the test and as the text of the second line.
      const { t, tm, ok, miss } = point;
      const number = html`<span class="tile ${point === next ? 'acc' : 'mute'}">${i + 1}</span>`;
      return mRow({
        lead: ok ? tile('check', 'ok') : miss ? tile('x', 'err') : number,
        title: t,
        sub: ok ? `Отмечено в ${tm}` : miss || (point === next ? 'Следующая точка' : 'Ожидает'),
      });
    }),
  );
}

function outcome(r: Patrol): Piece {
  // Only "done" means that the round is whole; any other finished status gets the warning tone.
  const isWhole = r.st === 'done';
  return (
    !(r.st in STATES) && note(isWhole ? 'check2' : 'alert', `Обход завершён: ${passed(r)}`, isWhole ? 'ok' : 'warn')
  );
}

/** What the guard does next on the round. Who scans quickly is heard each time, unlike who presses other main buttons twice. */
function next(r: Patrol): Piece {
  if (r.st === 'plan') return mBtn('Начать обход', { a: 'gPtStart' }, 'pri', 'play');
  // Without a running round or a point left, this is falsy and the foot stays empty.
  const point = r.st === 'run' && nextPoint(r);
  return (
    point && [
      mBtn('Не могу пройти точку', { a: 'gPtMiss' }, 'ghost'),
      mBtn(`Сканировать метку «${point.t}»`, { a: 'gPtScan' }, 'okfill', 'scan'),
    ]
  );
}

MS.g_patrol = {
  title: 'Обход',
  app: 'guard',
  tab: 'g_patrol',
  desc: 'Обход по меткам: отсканируйте NFC или QR каждой точки. Пропущенную точку отмечают с причиной.',
  hints: ['Сканирование меток', 'Пропуск точки с причиной', 'Итог обхода'],
  render() {
    const r = gPatrol();
    if (!r) return html`${mHead('Обход')}${empty('mappin', 'Обходов нет', 'Начальник охраны назначит обход')}`;
    return html`${mHead(`Обход ${startOf(r)}`, gpostN(r.post))}${progress(r)}${route(r)}${outcome(r)}`;
  },
  foot() {
    const r = gPatrol();
    return r && next(r);
  },
};

const WORDS: RoundWords = {
  // The reason is put in lower case because it continues the sentence after the colon.
  point: ({ t, miss }) => (miss ? [`Точка пропущена: ${miss.toLowerCase()}`, 'warn'] : [`Метка «${t}» отмечена`]),
  end: (isWhole) =>
    isWhole ? ['Обход завершён полностью'] : ['Обход завершён с пропусками. Начальник охраны увидит причины', 'warn'],
};

A.gPtStart = () => {
  xSetStatus('patrol', gPatrol()?.id, 'run', { said: ['Обход начат. Сканируйте метки по порядку', 'info'] });
  // The next button comes to the same place, and hears every press.
  dropSecondClick();
};

A.gPtScan = () => {
  const r = gPatrol();
  // The round may have ended or changed since the button was drawn, so its status is checked again
  // before a point is marked.
  if (r?.st !== 'run') return;
  // The mark has to come first: the check below asks whether this same round still has a point
  // left.
  markPoint(r, WORDS);
  // After the last point, the offer to take it back comes to the same place.
  if (!nextPoint(r)) dropSecondClick();
};

const WHY = [
  'Нет доступа, помещение закрыто',
  'Метка повреждена или отсутствует',
  'Опасно: требуется помощь',
  'Другое',
];

// The chosen reason travels as data on the menu item and reaches gPtMissOk as plain text, so a new
// reason needs nothing but an entry in WHY.
A.gPtMiss = (button) =>
  openPop(
    button,
    menuHTML([
      { head: html`<b>Точка не пройдена</b><p>Укажите причину — она попадёт в отчёт</p>` },
      ...WHY.map((v) => ({ label: v, a: 'gPtMissOk', data: { v } })),
    ]),
  );

A.gPtMissOk = ({ dataset: { v = '' } }) => {
  const r = gPatrol();
  // The menu may stay open while the round ends, so the status is tested here too. Which point is
  // missed is left to missPoint; the menu passes only the reason.
  if (r?.st === 'run') missPoint(r, v, WORDS);
};
