import { type Data, data, html, ic, type Markup, type Piece } from '#kit';

/** Something that has happened, as a row that can be pressed: an icon in its tone, a title, a detail, and when. */
export const eventRow = (
  event: { ic: string; sev: string; t: string; d: string },
  when: Piece,
  action: Data,
  cls = '',
): Markup =>
  html`<button type="button" class="item event ${cls}"${data(action)}>
    <span class="tile ${event.sev === 'info' ? 'acc' : event.sev}">${ic(event.ic)}</span>
    <div><b>${event.t}</b><small>${event.d}</small></div>
    <time>${when}</time>
  </button>`;
