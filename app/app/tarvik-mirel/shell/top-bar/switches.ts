/*
 * Applies the choice of device and of theme: each goes into S and the store first, and then the
 * frame or the theme is brought in line.
 */
import { $, A, applyTheme, ic, isDark, place, redrawView, S, type State, store } from '#kit';
import { showFrame } from '../app.ts';
import { refresh } from '../router/view.ts';

/** Changes between the desktop shell and the phone. Each comes back as it was left. */
export function setDevice(device: State['device']): void {
  S.device = device;
  S.forceDesktop = false;
  store.set('device', device);
  showFrame();
}

A.setDevice = (el) => setDevice(el.dataset.v as State['device']);

function setTheme(theme: State['theme']): void {
  S.theme = theme;
  store.set('theme', theme);
  applyTheme();
}

// Goes by the look, not the setting: 'system' on a dark page becomes 'light'.
A.toggleTheme = () => setTheme(isDark() ? 'light' : 'dark');
A.setTheme = (el) => setTheme(el.dataset.v as State['theme']);

redrawView.now = () => {
  const button = $('#themebtn');
  if (button) place(button, ic(isDark() ? 'sun' : 'moon', 18));
  refresh();
};
