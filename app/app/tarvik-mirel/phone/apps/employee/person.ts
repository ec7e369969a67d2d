/*
 * Opens a card about a colleague and starts a call or a letter to them. Buttons carry only the
 * person's id, and each handler looks the person up in PEOPLE again, so the card hands over no
 * objects.
 */
import { ME, PEOPLE, type Person, presenceOf } from '#data';
import { A, av, btn, type Data, facts, html, type Markup, openModal, says } from '#kit';
import { chatLink } from '#shell';
import { startCall } from '../../records/calls/call.ts';
import { writeLetter } from '../../records/calls/letter.ts';
import { whomOf } from '../../records/calls/whom.ts';

/**
 * Without data for the press there is no button, so a way that cannot be used leaves no gap to
 * handle.
 */
const way = (label: string, icon: string, use: Data | undefined): Markup | undefined =>
  use && btn(label, { icon, data: use });

/** The ways to reach somebody else. */
const ways = ({ id, name }: Person): Markup | false =>
  id !== ME.id &&
  html`<div class="m-quick">
    ${way('Позвонить', 'call', { a: 'eCall', id })}
    ${way('Написать', 'msg', chatLink(id))}
    ${way('Почта', 'mail', { a: 'eMail', id })}
    ${way('Встреча', 'cal', says(`Встреча: ${name}`, 'info'))}
  </div>`;

const byId = (id: string | undefined): Person | undefined => PEOPLE.find((r) => r.id === id);

// An id that matches nobody opens nothing. Users who open their own card see the facts without the
// ways to reach them.
A.ePerson = ({ dataset: { id } }) => {
  const r = byId(id);
  if (!r) return;
  const [, label, tone] = presenceOf(r);
  openModal({
    title: r.name,
    sub: r.role,
    body: html`<div class="stack e-person">
      <div>${av(r.name, 72)}<p class="dotted ${tone}">${label} · ${r.city}</p></div>
      ${ways(r)}
      ${facts([
        ['Отдел', r.dept],
        ['Почта', r.email],
        ['Телефон', r.ph ?? 'Не указан'],
      ])}
    </div>`,
  });
};

// Goes by the id on the button, so it works from wherever a button with this action is drawn, not
// just from the card.
A.eCall = ({ dataset: { id } }) => {
  const r = byId(id);
  if (r) startCall(whomOf('employee', r)!);
};

A.eMail = ({ dataset: { id } }) => {
  const r = byId(id);
  if (r) writeLetter(whomOf('employee', r)!);
};
