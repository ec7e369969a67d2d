/*
 * Draws the guard's profile: figures for the month, coming shifts, papers and role rows. Shifts
 * and rounds are narrowed by mine() to the guard's own before anything is counted or listed. The
 * month's figures join a fixed reckoning for the days before today with the records of today
 * itself, so earlier days do not depend on stored shifts.
 */
import { COURSES, type GuardShift, gpostN } from '#data';
import {
  dayMonth,
  dDiff,
  fmtD,
  fnum,
  html,
  inStatus,
  type KeyFigure,
  type Markup,
  monthDay,
  monthName,
  today0,
} from '#kit';
import { isToday } from '#record-types/today.ts';
import { tmSpan, xRows } from '#records';
import { aMe } from '../../shell/apps.ts';
import { mHead, mRow, mSec } from '../../shell/parts.ts';
import { mProfile } from '../../shell/profile.ts';
import { mRoleRows } from '../../shell/role.ts';
import { MS } from '../../shell/screens.ts';
import { mine } from './own.ts';

/** How long a shift lasts, and how many rounds belong to it. */
const [HOURS, ROUNDS] = [12, 4];

/** What the guard has done this month: a shift on each day before, and what is done of today. */
function month(): KeyFigure[] {
  // On the 10th this is 9. With today's shift done, that makes 10 shifts and 120 hours; the rounds
  // are 36 plus those finished today. On the 1st it is 0, and only today counts.
  const before = new Date().getDate() - 1;
  const today = inStatus(mine(xRows('gshift')).filter(isToday), 'done');
  // A round with missed points counts as walked too; one that is planned or still running does
  // not.
  const rounds = mine(xRows('patrol')).filter(({ at, st }) => dDiff(at) === 0 && (st === 'done' || st === 'partial'));
  return [
    { label: `Смен в ${monthName(0, 'prepositional')}`, value: before + today },
    { label: 'Часов', value: HOURS * (before + today) },
    { label: 'Обходов', value: ROUNDS * before + rounds.length },
    { label: 'Рейтинг', value: fnum(4.8, 1) },
  ];
}

const shift = (r: GuardShift): Markup =>
  mRow({
    icon: 'cal',
    title: html`${fmtD(r.date, { rel: true })}, <span class="num">${tmSpan(r)}</span>`,
    sub: gpostN(r.post),
  });

function shifts(): Markup {
  // Today's shift is left out, as its difference is 0. A date without a usable difference becomes
  // NaN, which fails the comparison, so it is left out as well.
  const next = mine(xRows('gshift')).filter(({ date }) => Number(dDiff(date)) > 0);
  return mSec(
    'Ближайшие смены',
    next.length ? next.map(shift) : mRow({ icon: 'cal', tone: 'mute', title: 'Смены не назначены' }),
  );
}

/**
 * The course row depends on the course being in COURSES; if it is not there, the other two rows
 * remain. The years and the check-up date are reckoned from today, so they move along with it.
 */
function papers(): Markup {
  const course = COURSES.find(({ id }) => id === 'КР-05');
  return mSec('Документы и допуски', [
    mRow({
      icon: 'idcard',
      tone: 'ok',
      title: 'Удостоверение охранника',
      sub: `Действует до 12 мар ${new Date().getFullYear() + 2}`,
    }),
    course && mRow({ icon: 'award', tone: 'warn', title: course.n, sub: `Пройти до ${fmtD(course.due)}` }),
    mRow({ icon: 'heart', tone: 'warn', title: 'Медосмотр', sub: `Пройти до ${dayMonth(monthDay(today0(), 2, 0))}` }),
  ]);
}

MS.g_me = {
  title: 'Профиль охранника',
  app: 'guard',
  tab: 'g_me',
  desc: 'Профиль охранника: смены и часы за месяц, ближайшие смены, документы и обучение.',
  hints: ['Ближайшие смены', 'Документы и допуски'],
  // The person comes from aMe('guard') and not from the current app, just as in the guard's own
  // lists, so name and figures belong together.
  render: () => html`${mHead('Профиль')}
    ${mProfile(aMe('guard'), 'Охранник Tarvik Security', month())}
    ${shifts()}${papers()}${mSec(null, mRoleRows())}`,
};
