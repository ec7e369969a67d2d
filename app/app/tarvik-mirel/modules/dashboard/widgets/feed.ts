import { html, type Markup, panel, pill, S } from '#kit';
import { feedItem } from '#shell';

const ROWS = 7;

export const feed = (): Markup =>
  panel(
    'Лента событий',
    html`<div class="feed"><div data-feed="${ROWS}">${S.events.slice(0, ROWS).map((event) => feedItem(event))}</div></div>`,
    {
      cls: 'c4',
      sub: 'Всё, что происходит в системах',
      flush: true,
      acts: pill('Онлайн', 'ok', 'live'),
    },
  );
