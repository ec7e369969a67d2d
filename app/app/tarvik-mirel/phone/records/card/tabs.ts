import { counter, html, ic, item, type Markup } from '#kit';
import { ENT, idOf, type Row } from '#records';
import { mSec } from '../../shell/parts.ts';
import { isUnfolded } from './unfolded.ts';

/** What the record's type shows in tabs of its own on the desktop, folded until somebody wants to see it. */
export function ownTabs(type: string, r: Row): Markup | undefined {
  const { dtabs } = ENT[type]!;
  return (
    dtabs &&
    mSec(
      null,
      dtabs.map(({ id, l, n, r: show }) => {
        const isOpen = isUnfolded(type, idOf(type, r), id);
        const number = n?.(r);
        return html`<div data-tab="${id}">${item(
          html`<div><b>${l}</b></div>${!!number && counter(number)}<span class="muted">${ic(isOpen ? 'chevu' : 'chevd', 18)}</span>`,
          { a: 'mxOpenSec', s: id },
        )}${isOpen && html`<div class="m-tab">${show(r)}</div>`}</div>`;
      }),
    )
  );
}
