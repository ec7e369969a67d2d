import { BPLAN, BSTAGES, type BuildObject, type BuildPlan } from '#data';
import { data, empty, html, type Markup, MONTHS_C, monthDay, nameHTML, today0 } from '#kit';
import { ganttFrame, span } from '#modules/projects/gantt-frame.ts';
import { xRows } from '#records';

/** The month with which the chart begins, counted from this one, and how many it shows at least. */
const FIRST = Math.min(...Object.values(BPLAN).map((plan) => plan!.from));
const LEAST = 24;

/** The stages of an object, each with the month in which it begins, counted from the first of the chart. */
function stagesOf({ from, months }: BuildPlan) {
  let next = from - FIRST;
  return BSTAGES.map((name, i) => {
    const start = next;
    next += months[i];
    return { name, i, start, end: next, months: months[i] };
  }).filter((stage) => stage.months);
}

/** When the stages of each object are planned, and where today is. */
export function stageChart(): Markup {
  const objects = xRows('cobj').flatMap((r) => {
    const plan = BPLAN[r.id];
    return plan ? [{ r, plan, stages: stagesOf(plan) }] : [];
  });
  if (!objects.length) return empty('hardhat', 'Нет объектов с графиком', 'Здесь будет видно, когда какой этап идёт');
  const length = Math.max(LEAST, ...objects.map(({ stages }) => stages.at(-1)!.end));
  const at = (month: number): number => (month / length) * 100;

  const head = (_: unknown, k: number) => {
    const month = monthDay(today0(), FIRST + k);
    const year = (!k || !month.getMonth()) && month.getFullYear();
    return { from: at(k), to: at(k + 1), l: html`<small>${year}</small>${MONTHS_C[month.getMonth()]}` };
  };
  const bars = (r: BuildObject, stages: ReturnType<typeof stagesOf>, isFirst: boolean) => {
    const current = BSTAGES.indexOf(r.stage);
    return stages.map(({ name, i, start, end, months }, n) => {
      const [state, said] = i < current ? ['past', ', пройден'] : i === current ? ['now', ', текущий этап'] : [];
      const time = `${months} мес.`;
      return html`<span class="stage ${state}" role="img" aria-label="${name}: ${time}${said}" tabindex="${isFirst && !n ? 0 : -1}" style="${span(at(start), at(end))}"${data({ tt: name, ttv: time })}>${months > 1 && html`<b>${name}</b>`}</span>`;
    });
  };

  return ganttFrame({
    cls: 'by-months',
    corner: 'Объект',
    heads: Array.from({ length }, head),
    today: at(today0().getDate() / 31 - FIRST),
    rows: objects.map(({ r, plan, stages }, i) => ({
      lead: nameHTML(r.n, `${r.stage} · ${r.pr}% · ${plan.contractor}`),
      bars: bars(r, stages, !i),
    })),
  });
}
