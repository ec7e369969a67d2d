/*
 * Shows the personas as cards under the titles of their groups, followed by the deputies. The
 * accounts are sorted by persona once, and each card gets its number of users from the result. The
 * buttons on a card carry just the persona's id and the name of an action. The rights editor is
 * imported for its effect alone: loading it registers the action behind one of these buttons.
 */
import { btn, count, groupBy, html, type Markup, nameHTML, note, panel, pill, tag, tile } from '#kit';
import { changeButton } from '#records';
import { isInUse, MODS, MODULE_IDS } from '#shell';
import { PAPPS, PERSONA_GROUPS, type Persona } from '../personas/persona.ts';
import { PERSONAS } from '../personas/personas.ts';
import { pMod } from '../rights/levels.ts';
import { homeOf } from '../switching/home.ts';
import { deputies } from './deputies.ts';
import './rights-editor.ts';
import type { User } from './users.ts';

/** How many sections a persona can open. */
const sections = (persona: Persona): string =>
  persona.all
    ? 'все разделы'
    : count(
        MODULE_IDS.filter((id) => MODS[id] && isInUse(id) && pMod(persona, id) !== 'none').length,
        'раздел',
        'раздела',
        'разделов',
      );

/**
 * Draws one persona. The start module and the phone app may be missing, and such tags are filtered
 * out before drawing, so a persona with neither shows two tags: its users and its sections.
 */
function card(persona: Persona, users: number): Markup {
  const { id, n, icon, who, org, desc, app, custom } = persona;
  const tags = [`${users} польз.`, sections(persona), MODS[homeOf(persona)[0]]?.name, PAPPS[app ?? '']?.[0]];
  return panel(
    null,
    html`<div class="stack">
      <div class="row"><div class="named grow">${tile(icon)}${nameHTML(n, [who, org].filter(Boolean).join(', '))}</div>${custom && pill('Своя', 'acc', 'nd')}</div>
      <p class="muted">${desc}</p>
      <div class="row">${tags.filter(Boolean).map((text) => tag(text))}</div>
    </div>`,
    {
      foot: html`${btn('Права', { cls: 'sm', a: 'prRights', data: { id }, about: n })}${changeButton('admin', 'Войти', { cls: 'sm', icon: 'login', a: 'personaGo', data: { id }, about: n })}`,
    },
  );
}

/** All personas with the number of their users, and who acts for whom. */
export function adminRolesHTML(users: User[]): Markup {
  // A persona that nobody has gets no entry in this map, which is why its card falls back to 0.
  const held = groupBy(users, ({ persona }) => persona);
  return html`<div class="stack">
    ${note('info', 'Роль — это права и рабочее место сразу: стартовый экран, меню, мобильное приложение, уведомления, подсказки Mirel и первые шаги. Сотрудник получает роль при найме, а клиенты и поставщики — при приглашении.', 'info')}
    ${PERSONA_GROUPS.map((group) => {
      const roles = PERSONAS.filter(({ grp }) => grp === group);
      return (
        roles.length > 0 &&
        html`<h3>${group}</h3><div class="cards" style="--min:280px">${roles.map((persona) => card(persona, held.get(persona.id)?.length ?? 0))}</div>`
      );
    })}
    ${deputies()}
  </div>`;
}
