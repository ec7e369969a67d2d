/*
 * Fits the sidebar to the active persona: its groups, view-only marks, brand line and the buttons
 * for business and role. Each wrap calls `PER()` when it runs, not when it is installed, so a
 * changed persona takes effect at the next call.
 */
import { html, nameHTML, tile } from '#kit';
import { PER } from '#records';
import { aboveUser, bizButton, brandSub, isViewOnly, MODS, navGroups, whoButton } from '#shell';
import { partnerLogo } from '../portals/logo.ts';
import { pMod } from '../rights/levels.ts';

navGroups.wrap((inner) => () => {
  const active = PER();
  if (!active) return inner();
  // A partner's single group is put together from ids instead of the inner groups; an id without a
  // module becomes an empty array, which `flatMap` drops.
  const groups = active.ext
    ? [['Кабинет', [active.home[0], 'chat', 'settings'].flatMap((id) => MODS[id] ?? [])] as const]
    : inner();
  // Modules go first and empty groups second, so a group whose modules are all at `none` loses its
  // heading too.
  return groups
    .map(([label, modules]) => [label, modules.filter(({ id }) => pMod(active, id) !== 'none')] as const)
    .filter(([, { length }]) => length > 0);
});

isViewOnly.wrap((inner) => (module) => (PER() ? pMod(PER(), module) === 'read' : inner(module)));

brandSub.wrap((inner) => () => (PER()?.ext ? 'Кабинет партнёра Tarvik Group' : inner()));

bizButton.wrap((inner) => () => {
  const active = PER();
  if (!active?.ext) return inner();
  const { id, org = '', home } = active;
  return html`<div class="who">${partnerLogo(id, org)}${nameHTML(org, MODS[home[0]]?.name)}</div>`;
});

aboveUser.wrap((inner) => () => {
  const active = PER();
  if (!active) return inner();
  return whoButton('personaPick', 'Сменить роль', tile(active.icon, 'acc', 28), active.n, 'Роль · сменить', 'dialog');
});
