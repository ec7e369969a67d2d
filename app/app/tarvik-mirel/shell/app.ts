import {
  $,
  APP,
  closeDrawer,
  closeModal,
  closePop,
  EMPTY,
  fitPop,
  hideTT,
  html,
  mobileOn,
  open,
  patch,
  phone,
  place,
  S,
  topModal,
  typedIntoSight,
} from '#kit';
import { yieldCop } from './dock/ask.ts';
import { copilotHTML } from './dock/dock.ts';
import { loginHTML } from './login/login.ts';
import { pulseStart } from './pulse/loop.ts';
import { renderView } from './router/view.ts';
import { slideSide } from './sidebar/fold.ts';
import { sideHTML, updSide } from './sidebar/sidebar.ts';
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

/** Draws the whole page anew: the desktop shell, the phone or the sign-in screen. */
export const renderApp = open((): void => {
  closeAll();
  document.title = APP.name;
  // Neither frame keeps what was on it, maybe for somebody else.
  place($('#app')!, EMPTY);
  $('#phone')?.remove();
  showFrame();
});

/** Shows the frame that fits now. The other one waits as it was left, and what lies above them stays open. */
export function showFrame(): void {
  hideTT();
  const app = $('#app')!;
  const isPhone = mobileOn();
  app.hidden = isPhone;
  const screen = $('#phone');
  if (screen) screen.hidden = !isPhone;
  fitPop();
  if (isPhone) phone.now!.renderMobile();
  else if (!S.logged) place(app, loginHTML());
  else if ($('#shell')) {
    patch($('#top')!, topHTML());
    updSide();
    renderView(true);
  } else {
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
  typedIntoSight();
  pulseStart();
}
