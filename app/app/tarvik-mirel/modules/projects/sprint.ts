/*
 * Draws the sprint tab from figures written down here: key numbers, a burndown chart, the speed of
 * past sprints and the goal. Only the last day of the sprint is worked out, from today's date.
 * Both charts share FORMAT, so their height and units change together.
 */
import { addDays, chart, count, fmx, html, kpi, type Markup, panel, pill, seriesColor, spokenDay, today0 } from '#kit';

/**
 * Working days only. The same index in DAYS, PLAN and FACT means the same day, so all three need
 * the same length, here eleven.
 */
const DAYS = ['Пн', 'Вт', 'Ср', 'Чт', 'Пт', 'Пн', 'Вт', 'Ср', 'Чт', 'Пт', 'Пн'];
const PLAN = [64, 58, 51, 45, 38, 32, 26, 19, 13, 6, 0];
/**
 * Null stands for a day without a figure, where 0 would mean that all work is done. The last
 * figure, 35 of 64, fits the 29 points in figures and in the last bar of velocity, so these change
 * together.
 */
const FACT = [64, 62, 57, 55, 47, 42, 40, 35, null, null, null];

const FORMAT = {
  h: 250,
  // The three words are the Russian forms for numbers such as 1, 2 and 5.
  fmt: (n: number) => count(n, 'очко', 'очка', 'очков'),
  yfmt: (n: number) => fmx(n, 0),
};

/** The sprint ends on a Friday. */
function lastDay(): string {
  const today = today0();
  // Friday is day 5, and 12 is 5 + 7, which keeps the difference positive. Monday gives 11 % 7 = 4
  // days, Friday 0 and so today itself, Saturday 6, Sunday 12 % 7 = 5.
  return spokenDay(addDays(today, (12 - today.getDay()) % 7));
}

const figures = (): Markup => html`<div class="kpis">
  ${kpi({ label: 'Спринт 42', value: 'Дни 7 из 10', dl: `до ${lastDay()}`, icon: 'timer' })}
  ${kpi({ label: 'Сделано', value: '29 из 64 очков', dl: '45%', icon: 'check' })}
  ${kpi({ label: 'Скорость команды', value: '58 очков', d: 4, dl: 'средняя за 6 спринтов', icon: 'gauge' })}
  ${kpi({ label: 'Риск', value: 'Средний', dl: 'отставание 9 очков', icon: 'alert' })}
</div>`;

function burndown(): Markup {
  const series = [
    { name: 'План', values: PLAN, dash: true, color: 'var(--muted)' },
    { name: 'Факт', values: FACT, color: seriesColor(1) },
  ];
  return chart('line', { labels: DAYS, series }, FORMAT);
}

function velocity(): Markup {
  const series = [{ name: 'Очки', values: [52, 61, 55, 59, 63, 29] }];
  return chart('bar', { labels: [37, 38, 39, 40, 41, 42], series }, FORMAT);
}

const goal = (): Markup => html`<div class="stack">
  <p>Единый поиск и командная палитра доступны всем пользователям холдинга, аудит действий AI-агентов работает в продакшене.</p>
  <div class="row">${pill('Поиск: в работе', 'info')}${pill('Палитра: на проверке', 'warn')}${pill('Аудит AI: на проверке', 'warn')}</div>
</div>`;

export const sprint = (): Markup => html`${figures()}
  <div class="grid">
    ${panel('Сгорание задач', burndown(), { cls: 'c7', sub: 'Оставшийся объём в очках' })}
    ${panel('Скорость по спринтам', velocity(), { cls: 'c5', sub: 'Спринт 42 ещё идёт' })}
  </div>
  ${panel('Цель спринта', goal())}`;
