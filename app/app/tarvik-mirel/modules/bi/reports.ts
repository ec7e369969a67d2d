/*
 * Shows the scheduled reports in a table and lets people switch each one on or off. A switch calls
 * FN.reportOn, which stores the choice by report id over the report's own default, and the refresh
 * then draws the table from isOn and next.
 */
import { PEOPLE, REPORTS, type Report } from '#data';
import { addDays, avs, FN, fmtD, hhmm, html, type Markup, panel, says, tableHTML, toast, today0 } from '#kit';
import { changeButton, changeSwitch, demoValue, guardChange } from '#records';
import { refresh } from '#shell';

/** What people have switched, by report. */
const switched = demoValue<Record<string, boolean | undefined>>('reports', {});

/**
 * Only a missing choice falls back to the default: a stored false keeps a report off.
 */
const isOn = ({ id, on }: Report): boolean => switched.get()[id] ?? on;

/** When a report is sent next: at its time on its day, or else as the next hour begins. */
function next({ day, time }: Report): string {
  const now = new Date();
  const hour = `${String((now.getHours() + 1) % 24).padStart(2, '0')}:00`;
  const at = time ?? hour;
  // Compared as text, which needs two-digit hours and minutes on both sides. A time equal to the
  // present minute counts as over.
  const isOver = at <= hhmm(now);
  const away = day === undefined ? 0 : (day - now.getDay() + 7) % 7;
  // On a Wednesday (3), a report for Monday (1) is 5 days away. One for Wednesday whose time is
  // over waits 7 days, and one without a day waits 1.
  const days = away || (isOver ? (day === undefined ? 1 : 7) : 0);
  return `${fmtD(addDays(today0(), days), { rel: true })}, ${at}`;
}

/**
 * Faces follow the order of PEOPLE, not of the report's list.
 */
const recipients = ({ to }: Report): Markup => avs(PEOPLE.filter(({ id }) => to.includes(id)).map(({ name }) => name));

export const reports = (): Markup =>
  panel(
    'Отчёты по расписанию',
    tableHTML(
      [
        { l: 'Отчёт', r: ({ name }) => html`<b>${name}</b>` },
        { l: 'Получатели', r: recipients },
        { l: 'Расписание', r: ({ every, time }) => (time ? `${every}, ${time}` : every) },
        { l: 'Формат', cls: 'extra', k: 'format' },
        { l: 'Следующая отправка', r: (report) => (isOn(report) ? next(report) : '—') },
        {
          l: 'Вкл.',
          r: (report) =>
            changeSwitch('bi', isOn(report), ['Включён', 'Выключен'], { fn: 'reportOn', id: report.id }, report.name),
        },
        {
          l: '',
          r: ({ name }) =>
            html`<div class="acts">${changeButton('bi', 'Отправить сейчас', { cls: 'sm', icon: 'send', title: 'Отправить сейчас', data: says('Отчёт сформирован и отправлен получателям'), about: name })}</div>`,
        },
      ],
      REPORTS,
    ),
    {
      flush: true,
      acts: changeButton('bi', 'Новый отчёт', { cls: 'sm', icon: 'plus', data: says('Мастер отчёта открыт', 'info') }),
    },
  );

FN.reportOn = (on: boolean, { dataset }) => {
  if (guardChange('bi')) {
    // Copied whole, so the choices for other reports survive.
    switched.set({ ...switched.get(), [dataset.id!]: on });
    toast(on ? 'Отчёт включён' : 'Отчёт выключен', on ? 'ok' : 'info');
  }
  // Also after a refusal, when the stored choice is unchanged.
  refresh();
};
