/*
 * Shows the active courses meant for the user as cards with their progress. myCourses() selects
 * them by audience, and card() takes the progress from the course's place in that selection, not
 * from the course itself.
 */
import { COURSES, type Course } from '#data';
import { A, btn, empty, fmtD, html, type Markup, nameHTML, panel, pill, prog, tile, toast } from '#kit';
import { PER } from '#records';

/**
 * Repeats after six places: place 7 gives 7 % 6 = 1, hence 60.
 */
const PROGRESS = [100, 60, 25, 0, 80, 40];

/** How far the user has come with the course at that place, in percent. */
export const progressOf = (i: number): number => PROGRESS[i % PROGRESS.length];

const EVERYBODY = 'Все сотрудники';

/** The courses for the user's persona, and those for everybody. */
export function myCourses(): Course[] {
  // A persona without `learn`, or no persona at all, leaves just the courses for everybody.
  const words = [EVERYBODY, ...(PER()?.learn ?? [])];
  // A course that matches several words is still listed once, as `some` only asks whether there is
  // a match.
  return COURSES.filter((course) => course.st === 'active' && words.some((word) => course.for.includes(word)));
}

/**
 * `i` is the index that map() passes, so a changed selection can give the same course another
 * progress.
 */
function card({ n, kind, dur, due }: Course, i: number): Markup {
  const done = progressOf(i);
  const tone = kind === 'Обязательный' ? 'warn' : 'info';
  return panel(
    null,
    html`<div class="stack">
      <div class="row">${tile('award', tone === 'warn' ? tone : 'acc', 40)}<span class="grow"></span>${pill(kind, tone)}</div>
      ${nameHTML(n, `${dur} мин · пройти до ${fmtD(due)}`)}
      ${prog(done, done === 100 ? 'ok' : 'acc')}
    </div>`,
    {
      foot: html`<span class="muted grow num">${done}%</span>${
        done === 100
          ? pill('Сертификат', 'ok')
          : btn(done ? 'Продолжить' : 'Начать', { cls: 'pri sm', a: 'ptlCourse', data: { n }, about: n })
      }`,
    },
  );
}

export function learning(): Markup {
  const courses = myCourses();
  return courses.length
    ? html`<div class="cards" style="--min:280px">${courses.map(card)}</div>`
    : panel(null, empty('award', 'Курсов нет', 'Назначенные курсы появятся здесь'));
}

A.ptlCourse = ({ dataset: { n } }) => toast(`Курс «${n}» открыт: прогресс сохраняется автоматически`, 'info');
