import {
  $,
  APP,
  closeDrawer,
  closeModal,
  closePop,
  hideTT,
  html,
  mobileOn,
  open,
  phone,
  place,
  S,
  topModal,
} from '#kit';
import { yieldCop } from './dock/ask.ts';
import { copilotHTML } from './dock/dock.ts';
import { loginHTML } from './login/login.ts';
import { pulseStart } from './pulse/loop.ts';
import { renderView } from './router/view.ts';
import { slideSide } from './sidebar/fold.ts';
import { sideHTML } from './sidebar/sidebar.ts';
import { topHTML } from './top-bar/top-bar.ts';

/** Closes everything that floats above the page, unsaved or not. */
export function closeAll(): void {
  hideTT();
  closePop();
  slideSide(false);
  yieldCop();
  closeDrawer();
  while (topModal()) closeModal(true);
}

/** Draws the whole page: the desktop shell, the phone frame or the sign-in screen. */
export const renderApp = open((): void => {
  closeAll();
  document.title = APP.name;
  const app = $('#app')!;
  if (mobileOn()) phone.now!.renderMobile();
  else if (!S.logged) place(app, loginHTML());
  else {
    place(
      app,
      html`<div id="shell" class="${S.mini && 'mini'} ${S.cop && 'cop'}">
        <button type="button" class="skip" data-a="skipMain">Перейти к содержимому</button>
        <aside id="side" aria-label="Меню">${sideHTML()}</aside>
        <div class="veil" data-a="sideClose"></div>
        <div id="main">
          <header id="top">${topHTML()}</header>
          <main id="view" class="screen" tabindex="-1"></main>
        </div>
        <aside id="dock" aria-label="Mirel">${copilotHTML()}</aside>
      </div>`,
    );
    renderView();
  }
  pulseStart();
});
