/*
 * Draws the payroll box and plays its calculation out as a timed progress. The payday kept in
 * `calculated` decides which face the box shows: the steps with their button, or the finished
 * result. A click on the button goes through `A.runPayroll` to `calculate`, which patches the box
 * again and again and stores the payday at the end. The sums themselves come from `HR_FOT` at
 * once, so the timer only paces the display. From the result, `A.payrollSend` files one approval
 * request for that payday.
 */
import { APPR_LOG, APPROVALS, HSTAFF } from '#data';
import {
  $,
  A,
  btn,
  dStore,
  earlier,
  fmx,
  html,
  isoDay,
  item,
  type Markup,
  money,
  monthName,
  note,
  patch,
  prog,
  says,
  tile,
  toast,
} from '#kit';
import { founder } from '#record-types/staff/heads.ts';
import { can, demoValue, guard, xCreate, xGet } from '#records';
import { HR_FOT, payday, payMonth } from './payroll-figures.ts';

const step = (title: string, text: string, isDone = false): Markup =>
  item(html`${isDone ? tile('check', 'ok') : tile('clock', 'mute')}<div><b>${title}</b><small>${text}</small></div>`);

/** The payday for which a payroll was calculated last. */
const calculated = demoValue('payroll', '');

/**
 * This day is the key of a payroll, both in `calculated` and in the `about` of its request. After
 * the 25th it names the next month's payday, so the stored value no longer matches and the steps
 * come back without a reset.
 */
const nextPayday = (): string => isoDay(payday());

/** Where the payroll is calculated: what is ready for it and what is to come, then its progress, at last what it comes to. */
export const calculation = (): Markup =>
  html`<div class="stack" id="payroll">${calculated.get() === nextPayday() ? result() : steps()}</div>`;

const steps = (): Markup => html`
  <div>
    ${step('Табели получены из 1С:ЗУП', earlier('09:00'), true)}
    ${step('Отпуска и больничные учтены', '18 событий', true)}
    ${step('Налоги и взносы', 'ждёт расчёта')}
    ${step('Ведомость в банк', 'после согласования')}
  </div>
  <div>${btn('Рассчитать зарплату', { cls: 'pri', icon: 'sigma', a: 'runPayroll', disabled: !can('employee', 'edit') })}</div>`;

/** What is worked on until so much is done, in percent. */
function phases(): [until: number, phase: string][] {
  // The text shows the first and the last rate as a range, so the list must be in order and must
  // not be empty.
  const rates = HR_FOT().per.N.ndfl.map(([, rate]) => rate);
  return [
    [1, 'Начисления по табелям'],
    [40, `НДФЛ по шкале ${fmx(rates[0])}–${fmx(rates.at(-1)!)}% нарастающим итогом`],
    [70, 'Страховые взносы единым тарифом и взнос на травматизм'],
    [100, 'Формирую ведомость'],
  ];
}

const progress = (done: number, phase: string): Markup => html`
  <div class="row"><i class="spin"></i><b>Считаю зарплату ${fmx(HSTAFF())} сотрудников…</b></div>
  ${prog(done, 'acc', false, 'Расчёт зарплаты')}
  <span class="muted" role="status">${phase}</span>`;

function result(): Markup {
  const { pay, ndfl, ins, injury, per } = HR_FOT();
  // `per.N.injury` is a rate in percent, while `injury` above is a sum; hence the new name.
  const { insRate, insOver, injury: rate } = per.N;
  const [paid, tax, insurance, accidents] = [pay, ndfl, ins, injury].map((sum) => money(sum, { full: true }));
  return html`
    ${note(
      'check',
      html`<b>Ведомость готова:</b> на руки ${paid}; удержан НДФЛ ${tax}; страховые взносы работодателя (${fmx(insRate)}% до предельной базы, ${fmx(insOver)}% сверх) ${insurance} и взнос на травматизм ${fmx(rate)}% ${accidents}. Расхождений с прошлым месяцем больше 5% нет.`,
      'ok',
    )}
    <div class="row">
      ${btn('Отправить в банк на согласование', { cls: 'pri', icon: 'send', a: 'payrollSend' })}
      ${btn('Расчётные листки', { icon: 'file', data: says('Расчётные листки разосланы сотрудникам в приложение', 'info') })}
    </div>`;
}

/**
 * Takes the first phase whose bound lies above `done`, which grows by 14. So 0 is the first phase,
 * 14 and 28 the second, 42 and 56 the third, and 70, 84 and 98 the last. At 112 no phase is left
 * and the result is drawn, after eight waits of 300 ms.
 */
function calculate(box: HTMLElement, done = 0): void {
  const phase = phases().find(([until]) => done < until)?.[1];
  // The payday is stored only at the end: a run that is broken off leaves the steps to start from
  // again.
  if (!phase) calculated.set(nextPayday());
  patch(box, phase ? progress(done, phase) : result());
  // Once the box has left the page, the chain of timers ends here.
  if (phase) setTimeout(() => box.isConnected && calculate(box, done + 14), 300);
}

A.runPayroll = () => {
  // A box that is already busy doesn't match, so a second click can't start a second chain of
  // timers.
  const box = $('#payroll:not([data-busy])');
  if (!box || !guard('employee', 'edit')) return;
  // It stays as it is while the screen is brought up to date.
  box.dataset.busy = '';
  // Nothing below it moves while it changes.
  box.style.minHeight = `${box.offsetHeight}px`;
  calculate(box);
};

/** Nobody is paid twice: a payroll is sent again only after it was turned down. */
A.payrollSend = () => {
  if (!guard('employee', 'edit')) return;
  // Requests that wait and those decided are both searched by this exact text, so it must be built
  // the same way each time.
  const about = `payroll ${nextPayday()}`;
  if (APPROVALS.some((request) => request.about === about)) return toast('Ведомость уже ждёт согласования', 'info');
  const decision = APPR_LOG.find((request) => request.about === about);
  if (decision && decision.dec !== 'no') return toast('Эта ведомость уже отправлена', 'info');
  const request = {
    about,
    t: `Зарплата за ${monthName(payMonth())}, 2 часть`,
    type: 'Платёж',
    who: xGet('employee', 'u17')?.name ?? founder(),
    sum: 206_000_000,
    biz: 'retail',
    why: `Ведомость на ${fmx(HSTAFF())} сотрудников, рассчитана в Tarvik Mirel`,
    due: dStore(payday()),
  } as const;
  xCreate('approval', request, { quiet: true });
  toast('Ведомость отправлена на согласование');
};
