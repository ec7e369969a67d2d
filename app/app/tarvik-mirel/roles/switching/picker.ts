/*
 * Lets the user choose a persona from grouped cards that a search narrows down. The dialog and the
 * search field both draw the list through ppListHTML, and a card only names an action and the
 * persona's id. For a signed-in user that action is personaGo, which does the switching elsewhere.
 */
import {
  $,
  A,
  btn,
  cardBtn,
  empty,
  findHTML,
  html,
  ic,
  type Markup,
  note,
  openModal,
  pill,
  place,
  S,
  tile,
} from '#kit';
import { PER } from '#records';
import { curPersona } from '../personas/person.ts';
import { PAPPS, PERSONA_GROUPS, type Persona } from '../personas/persona.ts';
import { PERSONAS } from '../personas/personas.ts';

/**
 * The text to search in, in lower case like the query. The fields are joined by spaces, so a query
 * may run from the end of one into the next.
 */
const about = ({ n, who, org = '', desc }: Persona): string => [n, who, org, desc].join(' ').toLowerCase();

function card(one: Persona, chosen: Persona): Markup {
  const { id, n, icon, who, org, desc, custom } = one;
  // A persona without an app, or with one that PAPPS doesn't know, gives no phone, and the last
  // line of the card is dropped.
  const [phone] = PAPPS[one.app ?? ''] ?? [];
  return cardBtn(
    html`<div class="row">
        ${tile(icon)}
        <span class="name grow"><b>${n}${custom && pill('своя', 'info', 'nd')}</b><small>${[who, org].filter(Boolean).join(', ')}</small></span>
        ${one === chosen && html`${ic('check', 18)}<span class="heard">Выбрана</span>`}
      </div>
      <p>${desc}</p>
      ${phone && html`<small class="row muted" title="Мобильное приложение">${ic('phone', 14)}${phone}</small>`}`,
    // Whoever isn't signed in yet only chooses.
    { a: S.logged ? 'personaGo' : 'lgRolePick', id },
  );
}

/** The personas that have the query in their title, person, company or description, by groups. */
export function ppListHTML(query = '', chosen = curPersona()): Markup {
  const wanted = query.trim().toLowerCase();
  // An empty query is part of every text, so it lists all personas.
  const found = PERSONAS.filter((one) => about(one).includes(wanted));
  if (!found.length) return empty('search', 'Роль не найдена', 'Измените запрос');
  // Groups keep the order of PERSONA_GROUPS, and those without a match are skipped. A persona
  // whose group isn't in that list is found but never drawn.
  return html`${PERSONA_GROUPS.map((group) => {
    const roles = found.filter(({ grp }) => grp === group);
    return (
      roles.length > 0 &&
      html`<section><h3>${group}</h3><div class="cards">${roles.map((one) => card(one, chosen))}</div></section>`
    );
  })}`;
}

// The way back to the owner is offered only while a persona is set; it goes through the same
// action as the cards, with the id "owner".
A.personaPick = () => {
  openModal({
    title: 'Сменить роль',
    sub: 'Посмотрите Tarvik Mirel глазами сотрудника, клиента или поставщика. Меню, права, стартовый экран, уведомления, подсказки Mirel и мобильное приложение меняются вместе с ролью',
    size: 'lg',
    body: html`<div class="toolbar">
        ${findHTML('', 'Роль, имя или подразделение', { in: 'ppQ' }, 'Поиск роли')}
        ${PER() && btn('Вернуться к владельцу', { icon: 'crown', a: 'personaGo', data: { id: 'owner' } })}
      </div>
      <div class="roles">${ppListHTML()}</div>
      ${note('info', 'Права ролей настраивает администратор в разделе «Администрирование → Роли». Матрицу прав без смены рабочего места можно проверить в «Безопасность → Роли и права».')}`,
  });
};

// Redraws only the list, so the search field keeps its text and focus. The field has to be inside
// a modal that holds an element with the class roles.
A.ppQ = (input: HTMLInputElement) => place($('.roles', input.closest('.modal')!)!, ppListHTML(input.value));
