import { type Data, data, html, ic, type Markup, type Piece } from '#kit';

const TONES: Record<string, string> = { err: 'err', warn: 'warn', ok: 'ok' };

/** Something that has happened, as a button: an icon in its tone, a title, a detail, and when. */
export const eventRow = (
  { ic: icon, sev, t, d }: { ic: string; sev: string; t: string; d: string },
  when: Piece,
  action: Data,
  cls = '',
): Markup =>
  html`<button type="button" class="event ${cls}"${data(action)}>
    <i class="tile ${TONES[sev] ?? 'acc'}">${ic(icon)}</i><span><b>${t}</b><small>${d}</small></span><time>${when}</time>
  </button>`;
