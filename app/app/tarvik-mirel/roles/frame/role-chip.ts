/*
 * Draws the button that names the current persona and leads to `personaPick`; without an active
 * persona it shows the first of `PERSONAS`.
 */
import { html, ic } from '#kit';
import { XS } from '#records';
import { roleChip } from '#shell';
import { curPersona } from '../personas/person.ts';

roleChip.now = () => {
  const { n, icon } = curPersona();
  return html`<button type="button" class="btn ghost cut role-chip ${XS.imp && 'warn'}" data-a="personaPick" aria-haspopup="dialog" title="${n} · сменить роль" aria-label="Роль: ${n}. Сменить роль">
    ${ic(icon)}<span>${n}</span>${ic('chevd', 14)}
  </button>`;
};
