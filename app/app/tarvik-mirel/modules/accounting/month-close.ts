import { CLOSE_STEPS, type CloseStep } from '#data';
import {
  A,
  addDays,
  btn,
  html,
  inStatus,
  isoDay,
  item,
  type Markup,
  MONTHS_G,
  MONTHS_N,
  panel,
  pill,
  plural,
  prog,
  toast,
  today0,
  untilNextUser,
} from '#kit';
import { demoValue, guardChange, layOver, mayChange, xAudit, xRows } from '#records';
import { refresh } from '#shell';

/** The day whose month is being closed: in the first ten days of a month, the one before. */
const closingDay = (): Date => addDays(today0(), -10);

const monthKey = (): string => isoDay(closingDay()).slice(0, 7);

/** What people have ticked and unticked, and in which month. */
const ticked = demoValue<{ month: string; done: Record<number, boolean> }>('closeSteps', { month: '', done: {} });

const marks = (): Record<number, boolean> => (ticked.get().month === monthKey() ? ticked.get().done : {});

const lay = layOver(CLOSE_STEPS, (steps) => steps.map((step) => ({ ...step, d: marks()[step.i] ?? step.d })));

export const doneSteps = (): number => CLOSE_STEPS.filter(({ d }) => d).length;

/** The part of the steps that is done, in percent. */
export const closed = (): number => Math.round((doneSteps() / CLOSE_STEPS.length) * 100);

const month = (): number => closingDay().getMonth();

/** Whether it is the month before today's. */
export const closesLastMonth = (): boolean => month() !== today0().getMonth();

/** "Закрытие октября" */
export const closing = (): string => `Закрытие ${MONTHS_G[month()]}`;

export const closeBar = (): Markup => prog(closed(), closed() === 100 ? 'ok' : 'acc', false, closing());

const toCheck = (): number => inStatus(xRows('advrep'), 'check');

/** Says that a step is done. Reports may have come since somebody has ticked theirs. */
function done({ t }: CloseStep): Markup {
  const open = t === 'Закрыть авансовые отчёты' ? toCheck() : 0;
  return open ? pill(`На проверке: ${open}`, 'warn') : pill('Готово', 'ok');
}

const step = (one: CloseStep): Markup => {
  const { i, t, who, d } = one;
  return item(html`
    <input type="checkbox" id="step${i}" data-ch="accStep" data-i="${i}"${d && html` checked`}${!mayChange('accounting') && html` disabled`}>
    <div><label for="step${i}"><b>${i + 1}. ${t}</b></label><small>${who}</small></div>
    ${d && done(one)}`);
};

export const monthClose = (): Markup =>
  panel(closing(), html`<div class="stack">${closeBar()}<div>${CLOSE_STEPS.map(step)}</div></div>`, {
    sub: `${doneSteps()} из ${CLOSE_STEPS.length} шагов. Отметьте шаг, когда он выполнен — следующий ответственный получит уведомление`,
    acts: btn('Mirel: проверить готовность', { cls: 'sm', icon: 'spark', a: 'accCheck' }),
  });

/** Ticks a step, or opens it again. */
export function tick({ i, t }: CloseStep, isDone = true): void {
  ticked.set({ month: monthKey(), done: { ...marks(), [i]: isDone } });
  lay();
  xAudit(isDone ? 'Закрыл шаг месяца' : 'Открыл шаг месяца', t);
}

A.accStep = ({ dataset, checked }: HTMLInputElement) => {
  const step = CLOSE_STEPS[Number(dataset.i)];
  if (!step || !guardChange('accounting')) return;
  tick(step, checked);
  refresh();
  const next = CLOSE_STEPS.find(({ d }) => !d);
  if (!checked) toast('Шаг снова открыт', 'info');
  else if (next) toast(`Готово. ${next.who} получит уведомление о шаге «${next.t}»`);
  else toast('Месяц закрыт! ОПиУ и баланс сформированы');
};

/** What the assistant finds missing before the month can be closed. */
function missing(): string[] {
  const reports = toCheck();
  const isWorn = CLOSE_STEPS.some(({ t, d }) => t === 'Начислить амортизацию' && d);
  return [
    reports
      ? `${plural(reports, 'не закрыт', 'не закрыты', 'не закрыто')} ${reports} ${plural(reports, 'авансовый отчёт', 'авансовых отчёта', 'авансовых отчётов')}`
      : '',
    isWorn ? '' : `не начислена амортизация за ${MONTHS_N[month()].toLowerCase()}`,
  ].filter(Boolean);
}

A.accCheck = () => {
  toast('Mirel проверяет обороты и остатки…', 'info');
  const answer = () => {
    const found = missing().join(' и ');
    if (found) toast(`${found[0].toUpperCase()}${found.slice(1)}. Остальное готово`, 'warn');
    else toast('Обороты и остатки сходятся');
  };
  setTimeout(untilNextUser(answer), 900);
};
