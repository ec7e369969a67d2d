/*
 * Lists the dashboard's widgets with their labels and draw functions, and keeps the ids of the
 * hidden ones in S.dashHide. That set is filled from the store when the module loads; hideWidgets
 * later replaces the set and the stored list together.
 */
import { type Markup, S, store } from '#kit';
import { approvals } from './widgets/approvals.ts';
import { brief } from './widgets/brief.ts';
import { businesses } from './widgets/businesses.ts';
import { calendar } from './widgets/calendar.ts';
import { feed } from './widgets/feed.ts';
import { figures } from './widgets/figures.ts';
import { projects } from './widgets/projects.ts';
import { pulse } from './widgets/pulse.ts';
import { revenue } from './widgets/revenue.ts';
import { systems } from './widgets/systems.ts';
import { trading } from './widgets/trading.ts';

/** The widgets of the command center in their order. */
export const DASH_W: [id: string, label: string, draw: () => Markup][] = [
  ['pulse', 'Пульс холдинга', pulse],
  ['kpi', 'Ключевые показатели', figures],
  ['revenue', 'Выручка и расходы', revenue],
  ['brief', 'Сводка Mirel', brief],
  ['approvals', 'Требуют решения', approvals],
  ['biz', 'Бизнесы', businesses],
  ['feed', 'Лента событий', feed],
  ['systems', 'Системы', systems],
  ['trading', 'Трейдинг', trading],
  ['projects', 'Проекты', projects],
  ['calendar', 'Календарь', calendar],
];

declare module '#kit/state/state.ts' {
  interface State {
    /** The widgets that the user has hidden. */
    dashHide: Set<string>;
  }
}

/**
 * The stored value is read as unknown, so its shape has to be tested: anything but an array counts
 * as nothing hidden.
 */
const stored = store.get<unknown>('dashHide', []);
S.dashHide = new Set(Array.isArray(stored) ? stored : []);

/** Shows all widgets but these, from now on. */
export function hideWidgets(ids: readonly string[]): void {
  // The new list replaces the old one: hiding only 'feed' after 'biz' shows 'biz' again. Nothing
  // is redrawn here.
  S.dashHide = new Set(ids);
  // The store gets the array, not the Set, because the reading at load accepts only an array.
  store.set('dashHide', ids);
}
