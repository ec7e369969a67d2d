import { A, type Markup, monthName, S, seg } from '#kit';
import { refresh } from '#shell';

/** What the first key figures cover: the choice, how they name it, and its part of a month's figures. */
export const PERIOD = () =>
  ({
    today: ['Сегодня', 'сегодня', 0.034],
    week: ['Неделя', 'за неделю', 0.23],
    month: ['Месяц', `за ${monthName()}`, 0.54],
    quarter: ['Квартал', 'за квартал', 2.36],
  }) as const;

type Period = keyof ReturnType<typeof PERIOD>;

declare module '#kit/state/state.ts' {
  interface State {
    dashPeriod: Period;
  }
}
S.dashPeriod = 'month';

export const periodChoice = (): Markup =>
  seg(
    Object.entries(PERIOD()).map(([id, [label]]) => [id, label]),
    S.dashPeriod,
    'dashPeriod',
  );

A.dashPeriod = (el) => {
  S.dashPeriod = el.dataset.v as Period;
  refresh();
};
