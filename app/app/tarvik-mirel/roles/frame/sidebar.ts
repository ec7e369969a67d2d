import { bizTileOf, html, initials, nameHTML, tile } from '#kit';
import { aboveUser, bizButton, brandSub, isViewOnly, MODS, navGroups, whoButton } from '#shell';
import { role } from '../personas/persona.ts';
import { pMod } from '../rights/levels.ts';

/** A partner's cabinet: what it is called, and its colour. */
const CABINETS: Record<string, readonly [name: string, color: string] | undefined> = {
  client: ['Кабинет клиента', '#9A6B12'],
  supplier: ['Кабинет поставщика', '#7C4A1E'],
};

navGroups.wrap((inner) => () => {
  const active = role();
  if (!active) return inner();
  const groups = active.ext
    ? [['Кабинет', [active.home[0], 'chat', 'settings'].flatMap((id) => MODS[id] ?? [])] as const]
    : inner();
  return groups
    .map(([label, modules]) => [label, modules.filter(({ id }) => pMod(active, id) !== 'none')] as const)
    .filter(([, { length }]) => length > 0);
});

isViewOnly.wrap((inner) => (module) => (role() ? pMod(role(), module) === 'read' : inner(module)));

brandSub.wrap((inner) => () => (role()?.ext ? 'Кабинет партнёра Tarvik Group' : inner()));

bizButton.wrap((inner) => () => {
  const active = role();
  if (!active?.ext) return inner();
  const [name, color] = CABINETS[active.id]!;
  const company = active.org!;
  return html`<div class="who">${bizTileOf({ short: initials(company), color })}${nameHTML(company, name)}</div>`;
});

aboveUser.wrap((inner) => () => {
  const active = role();
  if (!active) return inner();
  return whoButton('personaPick', 'Сменить роль', tile(active.icon, 'acc', 28), active.n, 'Роль · сменить', 'dialog');
});
