import { A, html, type Markup, openPop } from '#kit';
import { can, creatable, ENT, PER } from '#records';
import { pCreatable } from '#roles/frame/create-menu.ts';
import type { Persona } from '#roles/personas/persona.ts';
import { mTiles } from '../shell/parts.ts';

/** All that there is to create, by its groups. */
const groups = (): Markup[] =>
  creatable().flatMap(([group, entries]) => {
    const open = entries.filter(([type]) => ENT[type] && can(type, 'create'));
    const tiles = open.map(([t, icon, label]) => [label, icon, { a: 'xCreateT', t }] as const);
    return tiles.length > 0 ? html`<h3>${group}</h3>${mTiles(tiles)}` : [];
  });

/** So many types are near enough to somebody's work. */
const MOST = 12;

/** What is nearest to a role's work. */
const nearest = (active: Persona): Markup =>
  mTiles(
    pCreatable(active)
      .slice(0, MOST)
      .map((t) => [ENT[t]!.one, ENT[t]!.icon, { a: 'xCreateT', t }]),
  );

/** Offers to create whatever the user may. */
A.mxCreate = (button) => {
  const active = PER();
  const about = active ? `Записи, доступные роли «${active.n}»` : 'Новая запись откроется в форме с проверкой полей';
  openPop(
    button,
    html`<div class="m-create"><h2>Создать</h2><p>${about}</p>${active ? nearest(active) : groups()}</div>`,
  );
};
