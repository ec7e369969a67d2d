/*
 * Registers the course type and the two actions that deal with its audience. Progress comes from
 * two counters, `asg` and `done`, which are read-only in the form and start at 0. `assign` raises
 * the first and makes the course active, while `remind` only reports how many are still to pass.
 */
import { COURSE_ST, COURSES, type Course } from '#data';
import { count, dateStr, gauge, percentOf, toast } from '#kit';
import { ent, lic, xAsk, xEnter, xGet } from '#records';

/** How many people are assigned a course with each choice. */
const AUDIENCES: Record<string, number> = {
  'Всем сотрудникам': 372,
  Новичкам: 14,
  'Складу и аутстаффу': 46,
  Охране: 58,
  'Курьерам и водителям': 44,
  Продажам: 18,
};

/** The percentage of those who have passed. */
const passed = ({ done, asg }: Course): number => percentOf(done, asg);

// A new course starts as a draft with nobody assigned; `assign` is what turns it active.
ent<Course>({
  type: 'course',
  one: 'Курс',
  many: 'Курсы',
  forms: ['курс', 'курса', 'курсов'],
  g: 'm',
  icon: 'award',
  route: 'hr',
  tab: 'learning',

  rows: () => COURSES,
  newId: 'КР-00',
  tk: 'n',
  sub: (r) => [r.kind, r.dur && `${r.dur} мин`, r.for].filter(Boolean).join(' · '),
  lead: lic((r) => (r.kind === 'Обязательный' ? 'warn' : 'acc'), 'award'),
  blank: { asg: 0, done: 0, st: 'draft' },

  fields: [
    { k: 'n', l: 'Название', req: true, max: 120, w: 2 },
    { k: 'kind', l: 'Тип', t: 'select', opts: ['Обязательный', 'Рекомендованный'], seg: true, def: 'Обязательный' },
    { k: 'dur', l: 'Длительность, мин', t: 'number', min: 5, def: 30 },
    { k: 'for', l: 'Для кого', req: true, def: 'Все сотрудники' },
    { k: 'asg', l: 'Назначено', t: 'number', ro: true },
    { k: 'done', l: 'Прошли', t: 'number', ro: true },
    { k: 'due', l: 'Пройти до', t: 'date', due: true, def: () => dateStr(30) },
    { k: 'st', l: 'Статус', t: 'select', opts: COURSE_ST },
  ],

  searchPh: 'Название или аудитория',
  cols: [
    'n',
    'kind',
    'for',
    {
      k: 'pass',
      l: 'Прогресс',
      w: 160,
      sv: passed,
      // The gauge changes its tone at 90 percent: 45 of 50 is already 'ok', 44 of 50 is not. The
      // column's `sv` is the same percentage, not the "45/50" label.
      r: (r) => gauge(passed(r), `${r.done}/${r.asg}`, passed(r) >= 90 ? 'ok' : 'acc'),
    },
    'due',
    'st',
  ],

  acts: [
    { l: 'Назначить', icon: 'users', primary: true, run: assign },
    { l: 'Напомнить отстающим', icon: 'bell', when: (r) => r.asg > r.done, run: remind },
  ],

  anew: ['due'],
  file: 'курсы',
});

function assign({ id, n }: Course): void {
  xAsk({
    title: 'Назначить курс',
    sub: n,
    ok: 'Назначить',
    fields: [{ k: 'to', l: 'Кому', t: 'select', opts: Object.keys(AUDIENCES), req: true, def: 'Новичкам' }],
    onOk({ to }) {
      // The choice is a key of `AUDIENCES`; the 10 stands in for a key that isn't found there.
      const size = AUDIENCES[to] ?? 10;
      // The counter is read again by id, because it may have changed while the dialog was open.
      // With 20 assigned before, choosing newcomers adds 14 and stores 34.
      const asg = (xGet('course', id)?.asg ?? 0) + size;
      const got = count(size, 'сотрудник получил', 'сотрудника получили', 'сотрудников получили');
      xEnter('course', id, { asg, st: 'active' }, () => `${got} курс в приложении`);
    },
  });
}

/**
 * The action is offered only while `asg` exceeds `done`, so the number is at least 1 when it is
 * started from there.
 */
function remind({ asg, done }: Course): void {
  toast(`${count(asg - done, 'сотрудник получит', 'сотрудника получат', 'сотрудников получат')} напоминание`);
}
