/*
 * Draws the panel of latest events; data-feed holds the same number of rows as is asked of latest,
 * so both must come from ROWS.
 */
import { html, type Markup, panel, pill } from '#kit';
import { feedItem, latest } from '#shell';

const ROWS = 7;

export const feed = (): Markup =>
  panel(
    'Лента событий',
    html`<div class="feed"><div data-feed="${ROWS}">${latest(ROWS).map((event) => feedItem(event))}</div></div>`,
    {
      cls: 'c4',
      sub: 'Всё, что происходит в системах',
      flush: true,
      acts: pill('Онлайн', 'ok', 'live'),
    },
  );
