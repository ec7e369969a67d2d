import { type Data, html, kpi, type Piece } from '#kit';
import { ENT, PER } from '#records';
import { FIELD_DAYS } from '#roles/workspace/field-day.ts';
import { personaTiles } from '#roles/workspace/tile.ts';
import { MODMAP } from '../../shell/modules.ts';
import { mSec, mxLinks } from '../../shell/parts.ts';
import { toScreen } from '../../shell/screens.ts';
import { figures } from './figures.ts';

const toModule = (route: string): Data | undefined => (MODMAP[route] ? toScreen(MODMAP[route]) : undefined);

/** The figures of the day: the holding's, or those that matter in the user's role, with the day's work. */
export function ownDay(): Piece {
  const active = PER();
  if (!active) return figures();
  const day = FIELD_DAYS[active.app ?? ''];
  const tiles = day
    ? day.figures().map(([label, value]) => kpi({ label, value }))
    : personaTiles(active).map(([label, value, dl, icon, route]) =>
        kpi({ label, value, dl, icon, data: toModule(route) }),
      );
  return html`
    ${tiles.length > 0 && html`<div class="kpis m-day">${tiles}</div>`}
    ${day?.work.map(([title, lines]) => {
      const all = lines();
      return all.length > 0 && mSec(title, all.slice(0, 4));
    })}
    ${active.ext && mxLinks(Object.keys(ENT))}`;
}
