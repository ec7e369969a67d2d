import { html, type Markup, note, panel } from '#kit';
import { xRows } from '#records';
import { ganttHTML, scales } from './gantt.ts';

/** What holds up the opening of the café, for as long as that is late. */
const warning = (): Markup | false =>
  xRows('project').some(({ id, health }) => id === 'pr4' && health === 'err') &&
  note(
    'spark',
    html`<b>Mirel:</b> «Открытие Tarvik Café №4» отстаёт на 9 дней — подрядчик по вентиляции сдвинул монтаж. Критический путь: вентиляция → чистовая отделка → санэпидемстанция.`,
    'warn',
  );

export const timeline = (): Markup => html`
  ${panel('Все проекты холдинга', ganttHTML(), {
    cls: 'fill',
    sub: 'Нажмите на полосу, чтобы открыть доску проекта. Цвет — бизнес',
    acts: scales(),
    flush: true,
  })}
  ${warning()}`;
