/*
 * Adds a choice of persona to the sign-in screen and puts it into force when the code is entered.
 * The choice waits in `S.loginPersona`, from which `chosen` derives the marked chip, the e-mail
 * and the persona to apply. The handlers for signing out, going back and entering the code are
 * replaced by ones that call the former, so those must be registered before this module runs.
 */
import { $, A, chip, closeModal, html, ic, type Markup, mobileOn, openModal, patch, S, store, toast } from '#kit';
import { PER, XS } from '#records';
import { go, loginStep1 } from '#shell';
import { admU } from '../admin/users.ts';
import { personPerson } from '../personas/person.ts';
import type { Persona } from '../personas/persona.ts';
import { PER_BY, PERSONAS } from '../personas/personas.ts';
import { personaApply, takenFrom } from '../switching/apply.ts';
import { homeOf } from '../switching/home.ts';
import { ppListHTML } from '../switching/picker.ts';
import { welcomeOnce } from '../switching/switch.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** The persona that the visitor has chosen on the sign-in screen. */
    loginPersona?: string;
  }
}

/** The personas to choose from at once. */
const CHIPS = ['owner', 'cfo', 'sales', 'wh', 'picker', 'courier', 'guard', 'employee', 'client', 'supplier'];

/**
 * An id that matches no persona falls through like a missing one: to the active persona, then to
 * the first in the list.
 */
const chosen = (): Persona => PER_BY()[S.loginPersona ?? ''] ?? PER() ?? PERSONAS[0];

const role = ({ id, n, icon }: Persona): Markup =>
  chip(html`${ic(icon, 14)}${n}`, id === chosen().id, { a: 'lgRole', id });

const rolesHTML = (): Markup => html`<header>
    <h2>Демо: войти как</h2>
    <button type="button" class="link" data-a="lgRoleAll">Все роли (${PERSONAS.length})</button>
  </header>
  <div class="chips">${CHIPS.map((id) => role(PER_BY()[id]!))}</div>`;

loginStep1.wrap((inner) => () => html`${inner()}<section id="lgRoles">${rolesHTML()}</section>`);

/**
 * Needs the first step on the page, since it writes to `#lgEmail` and `#lgRoles`. The choice is
 * stored first because both the e-mail and the chips are computed from it.
 */
function choose(id?: string): void {
  S.loginPersona = id;
  $<HTMLInputElement>('#lgEmail')!.value = personPerson(chosen()).email ?? '';
  patch($('#lgRoles')!, rolesHTML());
}

A.lgRole = ({ dataset }) => choose(dataset.id);

A.lgRolePick = ({ dataset }) => {
  closeModal();
  choose(dataset.id);
};

A.lgRoleAll = () => {
  openModal({
    title: 'Войти как',
    sub: 'Выберите роль: интерфейс, права и данные откроются для неё',
    size: 'lg',
    body: html`<div class="roles">${ppListHTML('', chosen())}</div>`,
  });
};

const signOut = A.logout!;
const back = A.lgBack!;
const signIn = A.lgOtp!;

// Who acts for somebody else leaves as themselves, or they would come back as the other one.
A.logout = (el) => {
  if (takenFrom(XS)) personaApply(store.get('persona', null));
  signOut(el);
};

A.lgBack = (el) => {
  // The former handler goes first, as `choose` needs the first step's fields.
  back(el);
  choose(S.loginPersona);
};

A.lgOtp = (el) => {
  const isComplete = [...document.querySelectorAll<HTMLInputElement>('#login .code input')].every(({ value }) => value);
  // Checked before `personaApply`, so a blocked person's persona is not put into force; the choice
  // survives the way back.
  if (isComplete && admU(personPerson(chosen()).id)?.st === 'blocked') {
    A.lgBack!(el);
    return toast('Доступ заблокирован. Обратитесь к администратору', 'warn');
  }
  if (isComplete) {
    // `chosen()` has to be read before the choice is cleared, or it would fall back to the active
    // persona.
    personaApply(chosen().id);
    S.loginPersona = undefined;
  }
  signIn(el);
  if (!isComplete || !PER() || mobileOn()) return;
  go(...homeOf(PER()));
  welcomeOnce();
};
