/*
 * Builds a month calendar in a popover and hands the picked day back as stored text. `at` is the
 * day the view and the keys stand on, `chosen` the selected one. Clicks, keys and typed text
 * change them and go through `show`, which redraws the month from both. A day, a quick chip or
 * Enter in the typed field ends in `pick`, which closes the popover before it calls `onPick`.
 */
import {
  $,
  addDays,
  closePop,
  dStore,
  fmtD,
  html,
  ibtn,
  inp,
  MONTHS_N,
  mobileOn,
  monthDay,
  monthOn,
  openPop,
  parseRu,
  patch,
  placePop,
  toast,
  today0,
  typedDay,
} from '#kit';
import { NO_DATE } from '../fields/kinds/date.ts';

const WD_S = ['пн', 'вт', 'ср', 'чт', 'пт', 'сб', 'вс'];

/**
 * Counts from Monday as 0, while `getDay` counts from Sunday: Sunday gives (0 + 6) % 7 = 6.
 */
const weekday = (date: Date) => (date.getDay() + 6) % 7;

/** Where the keys lead from a day: to its neighbours, the ends of its week, the next months. */
const STEPS: Record<string, (from: Date) => Date> = {
  ArrowLeft: (day) => addDays(day, -1),
  ArrowRight: (day) => addDays(day, 1),
  ArrowUp: (day) => addDays(day, -7),
  ArrowDown: (day) => addDays(day, 7),
  // From a Wednesday, `weekday` is 2, so Home goes back two days to Monday and End goes on four to
  // Sunday.
  Home: (day) => addDays(day, -weekday(day)),
  End: (day) => addDays(day, 6 - weekday(day)),
  PageUp: (day) => monthOn(day, -1),
  PageDown: (day) => monthOn(day, 1),
};

/**
 * Opens a calendar. `onPick` gets the date as records keep it, or an empty text. Returns the popover.
 * It takes the focus, unless it is to follow what is typed in a field: one beside it, or its own.
 */
export function xDatePop(
  anchor: HTMLElement,
  value: string,
  onPick: (date: string) => void,
  field?: HTMLInputElement | 'own',
): HTMLElement {
  const today = today0();
  let chosen = parseRu(value);
  // A sheet of the phone has room for more, but not for a keyboard.
  const isSheet = mobileOn() && !(field instanceof HTMLInputElement);
  // A sheet opened without a value has nothing to clear, so the chip is left out there unless the
  // calendar is to have its own field.
  const canClear = !isSheet || !!value || field === 'own';
  const all: ([label: string, date: Date | null] | false)[] = [
    ['Сегодня', today],
    ['Завтра', addDays(today, 1)],
    isSheet && ['Послезавтра', addDays(today, 2)],
    ['Через неделю', addDays(today, 7)],
    isSheet && ['Через 2 недели', addDays(today, 14)],
    ['Конец месяца', monthDay(today, 1, 0)],
    canClear && ['Очистить', null],
  ];
  // `data-quick` is an index into this filtered list, so chips and clicks must both use it, not
  // `all`.
  const quick = all.filter((one) => one !== false);
  const whole = new Intl.DateTimeFormat('ru-RU', { dateStyle: 'full' });
  /** The day that the keys move from; its month is shown. */
  let at = chosen ?? today;

  const content = () => {
    const first = monthDay(at, 0);
    // Day 0 of the next month is the last of this one, so its date is the number of days.
    const days = monthDay(at, 1, 0).getDate();
    return html`<section class="calendar">
        <div class="month">${ibtn('chevl', '', 'Предыдущий месяц')}<b aria-live="polite">${MONTHS_N[at.getMonth()]} ${at.getFullYear()}</b>${ibtn('chevr', '', 'Следующий месяц')}</div>
        <div class="days">
          ${WD_S.map((day) => html`<span aria-hidden="true">${day}</span>`)}
          ${Array.from({ length: days }, (_, i) => {
            const day = monthDay(at, 0, i + 1);
            const is = (other: Date | null) => other?.toDateString() === day.toDateString();
            const cls = [is(chosen) && 'on', is(today) && 'today', day.getDay() % 6 === 0 && 'off'];
            return html`<button type="button" data-day="${i + 1}" tabindex="${is(at) ? 0 : -1}" class="${cls.filter(Boolean).join(' ')}" aria-label="${whole.format(day)}" aria-pressed="${String(!!is(chosen))}"${
              is(today) && html` aria-current="date"`
            }${i === 0 && html` style="grid-column:${weekday(first) + 1}"`}>${i + 1}</button>`;
          })}
        </div>
        <div class="chips">${quick.map(([label, date], i) => {
          const day = isSheet && date && dStore(date);
          const on = day && day === dStore(chosen);
          return html`<button type="button" class="chip ${on && 'on'}" data-quick="${i}">${label}${day && html`<small>${fmtD(day)}, ${WD_S[weekday(date!)]}</small>`}</button>`;
        })}</div>
      </section>`;
  };
  const watch = new AbortController();
  const own =
    field === 'own' && !isSheet && inp('', 'дд.мм.гггг', '', 'text', html`aria-label="Дата" autocomplete="off"`);
  const pop = openPop(anchor, html`${own}<div></div>`, {
    w: 288,
    align: 'right',
    beside: field instanceof HTMLInputElement,
    onClose: () => watch.abort(),
  });
  // In a sheet no own field is made, so `typed` is undefined and the days take the focus.
  const typed = field === 'own' ? ($<HTMLInputElement>('input', pop) ?? undefined) : field;
  const show = (date: Date, isEntered = false) => {
    at = date;
    // Only the last element is redrawn; an own field stands before it and keeps its text and
    // caret.
    patch(pop.lastElementChild!, content());
    if (isEntered) $('.days [tabindex="0"]', pop)?.focus();
  };
  const pick = (date: Date | null) => {
    closePop();
    onPick(dStore(date));
  };

  pop.addEventListener('click', (event) => {
    event.stopPropagation();
    const button = (event.target as Element).closest('button');
    if (button?.dataset.day) pick(monthDay(at, 0, Number(button.dataset.day)));
    else if (button?.dataset.quick) pick(quick[Number(button.dataset.quick)][1]);
    else if (button) show(monthDay(at, button.matches(':first-child') ? -1 : 1));
  });
  pop.addEventListener('keydown', (event) => {
    const isTyped = event.target === typed;
    // Steps work only from a day button, so Home, End and the arrows left and right still move the
    // caret in a field.
    const step = (event.target as HTMLElement).dataset.day && STEPS[event.key];
    if (step) show(step(at), true);
    else if (isTyped && event.key === 'ArrowDown') show(at, true);
    else if (isTyped && event.key === 'Enter' && chosen) pick(chosen);
    else if (isTyped && event.key === 'Enter') {
      toast(NO_DATE, 'warn');
      typed.select();
    } else return;
    event.preventDefault();
  });
  const follow = () => {
    // Text that gives no date clears the choice, but the month shown stays.
    chosen = typedDay(typed!.value);
    show(chosen ?? at);
  };
  // A field of the page outlives the popover, so closing it must end this listener.
  typed?.addEventListener('input', follow, { signal: watch.signal });
  // Pressing a button would otherwise take the focus from the field.
  if (typed) pop.addEventListener('mousedown', (event) => event.target !== typed && event.preventDefault());
  show(at, !typed);
  placePop();
  return pop;
}
