import { html, ic } from '#kit';
import { XS } from '#records';
import { roleChip } from '#shell';
import { curPersona } from '../rights/person.ts';

roleChip.now = () => {
  const { n, icon } = curPersona();
  return html`<button type="button" class="btn ghost cut role-chip ${XS.imp && 'warn'}" data-a="personaPick" aria-haspopup="dialog" title="Сменить роль" aria-label="Роль: ${n}. Сменить роль">
    ${ic(icon)}<span>${n}</span>${ic('chevd', 14)}
  </button>`;
};
