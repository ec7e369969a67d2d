import { A, closeModal, phone, S, store } from '#kit';
import { PER } from '#records';
import { renderApp } from '#shell';
import { PAPPS, type Persona } from '../personas/persona.ts';

/** The phone app in which a persona works, once the phone can show it. */
export const appOf = (persona: Persona | null) => (phone.now?.mAppOpen ? PAPPS[persona?.app ?? ''] : undefined);

export const ownApp = () => appOf(PER());

/** Turns the window into the phone, with the persona's own app. */
A.personaApp = () => {
  const app = PER()?.app;
  if (!app || !phone.now?.mAppOpen) return;
  S.device = 'mobile';
  S.forceDesktop = false;
  store.set('device', S.device);
  phone.now.mAppOpen(app);
  renderApp();
};

/** The same from a dialog. */
A.personaAppM = (el) => {
  closeModal();
  A.personaApp!(el);
};
