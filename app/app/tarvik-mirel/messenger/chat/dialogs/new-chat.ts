/*
 * Lets the user pick colleagues and starts a chat with them. One action opens the dialog, another
 * narrows its list while the user types, and the last turns the ticked boxes into a chat. The
 * dialog's own DOM holds the choice between these steps, so filtering hides rows instead of
 * drawing them anew. One person leads to a personal chat, several to a new group that begins with
 * a system message.
 */
import { ME, PEOPLE, type Person } from '#data';
import {
  $,
  $$,
  A,
  av,
  btn,
  closeModal,
  field,
  findHTML,
  firstName,
  formVals,
  html,
  inp,
  type Markup,
  mobileOn,
  openModal,
  toast,
  topModal,
  verb,
} from '#kit';
import { guardChange, guardFields, PER } from '#records';
import { addChat, addMessage } from '../chats.ts';
import { chatWith, openChat } from '../open.ts';
import { finder } from '../screen/hits.ts';

/**
 * The box carries the person's id as its value, which cxNewOk reads back. The filter matches the
 * text of the whole label, role included.
 */
const line = ({ id, name, role }: Person): Markup =>
  html`<label class="item"><input type="checkbox" value="${id}">${av(name, 28)}<div><b>${name}</b><small>${role}</small></div></label>`;

A.cxNew = () => {
  if (PER()?.ext || !guardChange('chat')) return;
  const modal = openModal({
    title: 'Новый чат',
    sub: 'Выберите одного человека для личного чата или нескольких для группы',
    noFocus: true,
    body: html`<div class="stack">
      ${field('Название группы (необязательно)', inp('cxName', '', '', 'text', html`maxlength="60"`))}
      ${findHTML('', 'Найти сотрудника', { in: 'cxNewFind' })}
      <div class="members" role="group" aria-label="Сотрудники">${PEOPLE.filter(({ id }) => id !== ME.id).map(line)}<p class="muted" hidden>Никого не нашлось</p></div>
    </div>`,
    foot: html`${btn('Отмена', { a: 'closeModal' })}${btn('Создать', { cls: 'pri', a: 'cxNewOk' })}`,
  });
  guardFields(modal);
  // On a phone, the keyboard would hide the people.
  if (!mobileOn()) $('[type=search]', modal)!.focus();
};

/** Leaves only the people whose name or work contains what is typed. Those who are ticked stay so. */
A.cxNewFind = (field: HTMLInputElement) => {
  const wanted = finder(field.value);
  const list = $('.members', field.closest('.modal')!)!;
  const people = $$('.item', list);
  // Without a pattern nobody is hidden. Rows stay in the DOM, which is what keeps their ticks.
  for (const person of people) person.hidden = !!wanted && !wanted.test(person.textContent);
  $('p', list)!.hidden = people.some(({ hidden }) => !hidden);
  // Who is found stands between the field and the keyboard.
  if (mobileOn()) field.scrollIntoView();
};

/** What a group is called when nobody has named it. */
function namesOf(people: readonly Person[]): string {
  const first = people.slice(0, 3).map(({ name }) => firstName(name));
  // Five people give three first names and "и ещё 2"; with up to three, the rest is 0 and nothing
  // is added.
  const more = people.length - first.length;
  return `${first.join(', ')}${more ? ` и ещё ${more}` : ''}`;
}

A.cxNewOk = () => {
  const modal = topModal()!;
  const ticked = $$<HTMLInputElement>('.item :checked', modal).map(({ value }) => value);
  // Ticked people count even while the filter hides them. They come in the order of PEOPLE, not of
  // ticking, and so do the names in a group's title.
  const people = PEOPLE.filter(({ id }) => ticked.includes(id));
  if (!people.length) return toast('Выберите хотя бы одного человека', 'warn');
  const { cxName } = formVals(modal);
  closeModal(true);
  // A typed group name is dropped here, and chatWith returns the personal chat that exists
  // already, if there is one.
  if (people.length === 1) return openChat(chatWith(people[0].id));
  const members = [ME.id, ...people.map(({ id }) => id)];
  const chat = addChat({ kind: 'group', n: cxName || namesOf(people), members });
  addMessage(chat, { a: ME.id, t: `${ME.name} ${verb(ME.name, 'создал', 'создала')} группу`, sys: true });
  openChat(chat);
};
