import { html, kpi, type Markup, type Piece } from '#kit';
import { ENT, PER } from '#records';
import { dealings as ofClient } from '#roles/client/home.ts';
import type { Persona } from '#roles/personas/persona.ts';
import { dealings as ofSupplier } from '#roles/supplier/home.ts';
import { FIELD_DAYS } from '#roles/workspace/field-day.ts';
import { personaTiles } from '#roles/workspace/tile.ts';
import { screenOf } from '../../shell/modules.ts';
import { mSec, mxLinks } from '../../shell/parts.ts';
import { toScreen } from '../../shell/screens.ts';
import { figures } from './figures.ts';

/** What partners see first of all, by the section in which they begin. */
const DEALINGS: Record<string, (() => Markup[]) | undefined> = { client: ofClient, vendor: ofSupplier };

/** The figures that matter in a role. */
function tiles(active: Persona): Markup[] {
  const day = FIELD_DAYS[active.app ?? ''];
  if (day) return day.figures().map(([label, value]) => kpi({ label, value }));
  const dealings = DEALINGS[active.home[0]];
  if (dealings) return dealings();
  return personaTiles(active).map(([label, value, dl, icon, route, tab]) => {
    const [screen = 'home', p] = screenOf(route, tab) ?? [];
    return kpi({ label, value, dl, icon, data: screen === 'home' ? undefined : toScreen(screen, p) });
  });
}

/** The figures of the day: the holding's, or those that matter in the user's role, with the day's work. */
export function ownDay(): Piece {
  const active = PER();
  if (!active) return figures();
  const all = tiles(active);
  return html`
    ${all.length > 0 && html`<div class="kpis m-day">${all}</div>`}
    ${FIELD_DAYS[active.app ?? '']?.work.map(([title, lines]) => {
      const work = lines();
      return work.length > 0 && mSec(title, work.slice(0, 4));
    })}
    ${active.ext && mxLinks(Object.keys(ENT))}`;
}
