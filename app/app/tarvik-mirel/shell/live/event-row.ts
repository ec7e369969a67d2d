import { type Data, type FeedEvent, html, item, type Markup, type Piece, tile } from '#kit';

/** Something that has happened, as a row that can be pressed: an icon in its tone, a title, a detail, and when. */
export const eventRow = (
  event: Pick<FeedEvent, 'ic' | 'sev' | 't' | 'd'>,
  when: Piece,
  action?: Data,
  cls = '',
): Markup =>
  item(
    html`${tile(event.ic, event.sev === 'info' ? 'acc' : event.sev)}
      <div><b>${event.t}</b><small>${event.d}</small></div>
      <time>${when}</time>`,
    action,
    `event ${cls}`,
  );
