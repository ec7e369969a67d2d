import { A, closeModal, phone, S, store } from '#kit';
import { PER } from '#records';
import { renderApp } from '#shell';
import { PAPPS } from '../personas/persona.ts';

/** The phone app in which the user works, where that is one of its own. */
export const ownApp = () => phone.now && PAPPS[PER()?.app ?? ''];

/** Turns the window into the phone, with the persona's own app. */
A.personaApp = () => {
  const app = PER()?.app;
  if (!app || !phone.now) return;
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
