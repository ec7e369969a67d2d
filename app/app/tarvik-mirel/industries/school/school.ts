/*
 * Registers lessons as a module with a single `vmod` call, which carries the record type, its
 * form, table, statuses, clash rule and figures. The rows come from `LESSONS`. Groups have no list
 * of their own: `groupsOf` derives them from the lessons, and both the number of students and the
 * chart by group rest on it. The journal tab comes from a dynamic import, apart from the rest.
 */
import { LESSON_ST, LESSONS, type Lesson } from '#data';
import { dateStr, dDiff, fmtD, fnum, late, named, sameDay, sum } from '#kit';
import { isOver, isToday, planAnew } from '#record-types/today.ts';
import { lic } from '#records';
import { TIME_COLS } from '../engine/appointments.ts';
import { vmod } from '../engine/vmod.ts';

const { schoolJournal } = late(() => import('./journal.ts'));

/**
 * Merges `lesson` into the shared map of row types and adds nothing at run time. The key is the
 * same string as `type` in `ent` below.
 */
declare module '#records/descriptor/field.ts' {
  interface Rows {
    lesson: Lesson;
  }
}

/** The groups with how many students each has, as its latest lesson says. */
const groupsOf = (lessons: readonly Lesson[]) => {
  // Sorts a copy, as `sort` would reorder the caller's array. The order matters for the next step,
  // where the last lesson of a group decides.
  const byDay = [...lessons].sort((a, b) => Number(dDiff(a.date)) - Number(dDiff(b.date)));
  // A `Map` keeps the last value given for a key, so a group with 8 students in one lesson and 9
  // in a later one comes out once, with 9. It keeps the place of its first lesson.
  return [...new Map(byDay.map(({ n, stud }) => [n, stud]))].map(([l, v]) => ({ l, v }));
};

const lead = lic<Lesson>(({ st }) => (st === 'done' ? 'ok' : st === 'cancel' ? 'err' : 'acc'), 'grad');

vmod<Lesson>({
  id: 'school',
  about: 'Группы, расписание, посещаемость и оплата обучения',
  n: 'Ученики и занятия',
  icon: 'grad',
  createL: 'Занятие',
  kw: 'образование школа курсы ученики занятия расписание посещаемость',
  listL: 'Занятия',
  sub: 'Группы, расписание, посещаемость и оплата обучения',
  help: 'Расписание занятий, посещаемость с отметкой в приложении преподавателя, абонементы и напоминания родителям.',

  ent: {
    type: 'lesson',
    one: 'Занятие',
    many: 'Занятия',
    forms: ['занятие', 'занятия', 'занятий'],
    g: 'n',
    icon: 'grad',
    rows: () => LESSONS,
    newId: 'УР-',
    tk: 'n',
    sub: ({ date, tm, t }) => `${fmtD(date, { rel: true })}, ${tm} · ${t}`,
    lead,
    owner: ({ t }) => t,
    fields: [
      { k: 'n', l: 'Группа', req: true, max: 80 },
      { k: 't', l: 'Преподаватель', req: true, max: 60 },
      { k: 'room', l: 'Аудитория', def: 'Ауд. 101' },
      { k: 'date', l: 'Дата', t: 'date', req: true, def: () => dateStr(1) },
      { k: 'tm', l: 'Время', t: 'time', req: true, def: '18:30' },
      { k: 'stud', l: 'Учеников', t: 'number', min: 0, def: 10 },
      { k: 'st', l: 'Статус', t: 'select', opts: LESSON_ST, ro: true },
    ],
    cols: [{ k: 'n', w: 240, r: (r) => named(lead(r, 28), r.n, r.room) }, 't', ...TIME_COLS, 'stud', 'st'],
    sort: { k: 'date', dir: 'asc' },
    status: { k: 'st', next: { plan: ['done', 'cancel'] } },
    prep: (r, _, changes) => planAnew(r, changes, 'done'),
    // Lessons take place as planned, unless somebody cancels them.
    now: (r) => (r.st === 'plan' && isOver(r.date) ? { st: 'done' } : {}),
    afterwards: () => ({}),
    // Two lessons clash if they start at the same time on the same day and share a teacher or a
    // room. "Онлайн" is no real room: two teachers may both be online at 18:30, but one teacher
    // can't hold two lessons then.
    clash: (r, other) =>
      r.tm === other.tm &&
      sameDay(r.date, other.date) &&
      (r.t === other.t || (r.room === other.room && r.room !== 'Онлайн')),
    anew: ['date'],
    file: 'занятия',
  },

  // The first two figures follow from the lessons, the other two are fixed text. Groups of 9 and
  // 12 students give 21 + 412 = 433.
  kpis: (lessons) => [
    ['Занятий сегодня', lessons.filter(isToday).length, 'по расписанию', 'cal'],
    ['Учеников', fnum(sum(groupsOf(lessons).map(({ v }) => v)) + 412), 'активных', 'users'],
    ['Посещаемость', '91%', 'за месяц', 'check2'],
    ['Оплачено вовремя', '87%', 'абонементов', 'coins'],
  ],
  mirel: () => 'в группе «Английский B1» пропусков на 30% больше среднего. Перенос на 19:30 подойдёт 7 ученикам из 9.',
  statT: 'Учеников по группам',
  stats: groupsOf,

  work: [['journal', 'Журнал', schoolJournal]],
});
