import {
  GS_ST,
  GSHIFTS,
  type GuardShift,
  gpostN,
  isUnderway,
  ME,
  OS_SHIFTS,
  OS_WORKERS,
  OSS_ST,
  type StaffShift,
} from '#data';
import { dDiff, empty, fmtD, fnum, html, inFull, item, type Markup, panel, pillOf, type Status, tile } from '#kit';
import { byTurn, courierOf, routeOf } from '#record-types/delivery/courier-day.ts';
import { shiftNow } from '#record-types/guard/shift.ts';
import { ahead, isCurrent, isThisMonth } from '#record-types/today.ts';
import { opens, tmSpan, xLine, xRows } from '#records';
import { demoPlace } from '#records/storage/demo.ts';

/** The day of somebody who works in the field: three figures, and the work itself, each part with what is said when there is none. */
export interface FieldDay {
  /** How words begin that ask the assistant about it. */
  asked: string;
  figures(): (readonly [name: string, value: string | number])[];
  work: (readonly [title: string, lines: () => Markup[], none: string])[];
}

/** Shifts and earnings of a month before those that are known here. */
const BEFORE = { shifts: 9, earned: 164_000 };

/** Whether a shift isn't among those of before: it is one of these days, or somebody has entered it this month. */
const isKnown = (r: StaffShift): boolean =>
  demoPlace('osshift', r.id) !== undefined || (!('demoAdds' in r) && isThisMonth(r.date));

const shiftLine = (type: string, r: GuardShift | StaffShift, place: string, statuses: readonly Status[]): Markup =>
  item(
    html`${tile('clock')}<div><b>${place}</b><small>${fmtD(r.date, { rel: true })}, ${tmSpan(r)}</small></div>${pillOf(statuses, r.st)}`,
    opens(type, r.id),
  );

const deliveries = () => xRows('delivery').filter(isUnderway).sort(byTurn);
const patrols = () => xRows('patrol').filter(({ at }) => dDiff(at) === 0);
/** The most urgent first. */
const tasks = () =>
  xRows('wtask')
    .filter(({ st }) => st !== 'done')
    .sort((a, b) => a.pri.localeCompare(b.pri));

/** The days by the phone app in which people work. */
export const FIELD_DAYS: Record<string, FieldDay | undefined> = {
  courier: {
    asked: 'доставк маршрут адрес налич',
    figures() {
      const courier = courierOf(ME);
      const { done = 0, cash = 0 } = courier ?? {};
      return [
        ['Доставок сегодня', (courier ? routeOf(courier).length : 0) + done],
        ['Выполнено', done],
        ['Наличные', inFull(cash)],
      ];
    },
    work: [['Мои доставки', () => deliveries().map((r) => xLine('delivery', r)), 'Новые доставки появятся здесь']],
  },
  guard: {
    asked: 'пост. посту смен обход',
    figures() {
      const shift = shiftNow(GSHIFTS.filter(({ who }) => who === ME.name));
      return [
        ['Смена', shift ? tmSpan(shift) : '—'],
        ['Пост', shift ? gpostN(shift.post) : '—'],
        ['Обходов сегодня', patrols().length],
      ];
    },
    work: [
      ['Мои смены', () => ahead(xRows('gshift')).map((r) => shiftLine('gshift', r, gpostN(r.post), GS_ST)), 'Смен нет'],
      ['Мои обходы', () => xRows('patrol').map((r) => xLine('patrol', r, r.at)), 'Обходов нет'],
      [
        'Гости сегодня',
        () =>
          xRows('visitor')
            .filter(isCurrent)
            .map((r) => xLine('visitor', r)),
        'Сегодня гостей не ждут',
      ],
    ],
  },
  wms: {
    asked: 'задани сборк собрать приемк принять',
    figures: () => [
      ['Заданий', tasks().length],
      ['Срочных', tasks().filter(({ pri }) => pri === '1').length],
      ['Точность', '99,8%'],
    ],
    work: [['Мои задания', () => tasks().map((r) => xLine('wtask', r)), 'Новые задания появятся здесь']],
  },
  staff: {
    asked: 'смен заработ выплат рейтинг',
    figures() {
      const shifts = OS_SHIFTS.filter((r) => r.who === ME.name && isKnown(r)).length;
      const { earn = 0, paid = 0, r = 4.8 } = OS_WORKERS.find(({ n }) => n === ME.name) ?? {};
      return [
        ['Смен за месяц', shifts + BEFORE.shifts],
        ['Заработано', inFull(earn + paid + BEFORE.earned)],
        ['Рейтинг', fnum(r, 1)],
      ];
    },
    work: [['Мои смены', () => ahead(xRows('osshift')).map((r) => shiftLine('osshift', r, r.cl, OSS_ST)), 'Смен нет']],
  },
};

/** The records that the day is made of, as lines that open them. */
export const fieldWork = ({ work }: FieldDay): Markup =>
  html`<div class="grid">${work.map(([title, lines, none], i) => {
    const all = lines();
    // Two stand side by side, one alone takes the whole width.
    const cls = i + 1 < work.length || i % 2 ? 'c6' : '';
    return panel(title, all.length ? all.slice(0, 6) : empty('check2', none), { flush: true, cls });
  })}</div>`;
