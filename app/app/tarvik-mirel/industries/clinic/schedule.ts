/*
 * Describes how a visit is read as a booking and draws the doctors' day from it. clinicSched works
 * out how busy each doctor is, shows the figures and gives VISIT_BOOK to timetable with a column
 * per doctor. An empty slot names the action vxVisit, which starts a new visit for that doctor and
 * time on the day held in S.vxDay.
 */
import { DOC_SP, VDUR, VISIT_ST, VISITS, type Visit } from '#data';
import { A, dateStr, html, inStatus, type Markup, S, sum } from '#kit';
import { xNew, xRows } from '#records';
import type { Book } from '../engine/appointments.ts';
import { onDay, timetable } from '../engine/timetable.ts';
import { figures } from '../engine/vmod.ts';

export const VISIT_BOOK: Book<Visit> = {
  type: 'visit',
  icon: 'stethoscope',
  rows: VISITS,
  states: VISIT_ST,
  client: ({ pt }) => pt,
  what: ({ sp }) => sp,
  whom: ({ doc }) => doc,
  // The length depends on the speciality alone, with 30 minutes for one that VDUR does not list.
  // The load of the doctors is summed from the same function.
  minutes: ({ sp }) => VDUR[sp] ?? 30,
  taken: ({ tm, pt }) => `У врача уже есть пациент в ${tm}: ${pt}`,
};

/** The hours of the clinic. */
const [OPENS, CLOSES] = [9, 19];

/** The doctors' day, with how much of it is taken. */
export function clinicSched(): Markup {
  const visits = onDay(xRows('visit'));
  // Those that the user may not see take time too.
  const all = onDay(VISITS);
  const doctors = DOC_SP.map(({ n, sp }) => {
    const taken = sum(all.filter(({ doc }) => doc === n).map(VISIT_BOOK.minutes));
    // From 9 to 19 there are 600 minutes, so 150 taken minutes make a load of 25%. Nothing caps
    // the result, and overlapping visits can bring it above 100%.
    return { n, sp, load: Math.round((taken / ((CLOSES - OPENS) * 60)) * 100) };
  });
  // This is the mean of the doctors' loads, already rounded. Each doctor weighs the same, as all
  // are measured against the same hours.
  const load = Math.round(sum(doctors.map((doctor) => doctor.load)) / doctors.length);
  // These are visits that the user may see, unlike the load, which counts all of them. On a day
  // without visits the divisor below becomes 1, so the share reads 0% and not NaN.
  const insured = visits.filter(({ pay }) => pay === 'ОМС').length;
  return html`${figures([
    ['Приёмов в день', visits.length, `${inStatus(visits, 'done')} завершено`, 'stethoscope'],
    ['Загрузка врачей', `${load}%`, `с ${OPENS}:00 до ${CLOSES}:00`, 'gauge'],
    ['По ОМС', `${Math.round((insured / (visits.length || 1)) * 100)}%`, 'остальное платно и ДМС', 'shield'],
    ['Неявки', inStatus(visits, 'noshow'), 'напоминание за 24 и 2 часа', 'bell'],
  ])}
  ${timetable(VISIT_BOOK, {
    cols: doctors.map(({ n, sp, load }) => ({ k: n, l: n, sub: `${sp} · загрузка ${load}%` })),
    from: OPENS,
    to: CLOSES,
    about: ({ sp, pay }) => `${sp} · ${pay}`,
    empty: 'vxVisit',
  })}`;
}

A.vxVisit = ({ dataset: { col, tm } }) => {
  // The column key is the doctor's name, as set in cols above, so the speciality can be found from
  // it. For a name that is not in DOC_SP it stays undefined.
  const sp = DOC_SP.find(({ n }) => n === col)?.sp;
  xNew('visit', { doc: col, sp, date: dateStr(S.vxDay), tm }, { focus: 'pt' });
};
