import { A, dateStr, html, type Markup, S, seg } from '#kit';
import { refresh } from '#shell';

declare module '#kit/state/state.ts' {
  interface State {
    /** The day that the schedules of the industries show, counted from today. */
    vxDay: number;
  }
}
S.vxDay = 0;

/** The choice of the day that all schedules share, with a hint for those who may book and for those who may not. */
export function vxDaySeg(mayBook: boolean): Markup {
  const days = [
    [-1, 'Вчера'],
    [0, 'Сегодня'],
    [1, 'Завтра'],
    [2, dateStr(2)],
  ] as const;
  return html`<div class="row">
    ${seg(days, S.vxDay, 'vxDay', undefined, 'День')}
    <small class="muted">Нажмите на ${mayBook && 'свободное время, чтобы записать, или на '}запись, чтобы открыть её</small>
  </div>`;
}

A.vxDay = ({ dataset }) => {
  S.vxDay = Number(dataset.v);
  refresh();
};
