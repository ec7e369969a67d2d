import { ME } from '#data';
import {
  $,
  $$,
  afterFrame,
  btn,
  data,
  drawCharts,
  firstName,
  html,
  ibtn,
  ic,
  isDark,
  logoSVG,
  type Markup,
  named,
  nameHTML,
  place,
  S,
  seg,
  tile,
} from '#kit';
import { mayChange, PER } from '#records';
import { curPersona } from '#roles/personas/person.ts';
import { curApp, MAPPS } from './apps.ts';
import { mScreenHTML } from './screen.ts';
import { aboutScreen, groups, isLocked, isOpen, MS, screens } from './screens.ts';

// What surrounds the phone in a window that has room for more.

/** Whose app it is, and the way to another's. */
function roleChip(): Markup {
  const { n, icon } = curPersona();
  return html`<button type="button" class="btn ghost cut" data-a="mRolePick" aria-haspopup="menu" title="Сменить роль">
    ${ic(icon)}<span>${n} · ${firstName(ME.name)}</span>${ic('chevd', 14)}
  </button>`;
}

const topBar = (): Markup => html`<header class="m-top" data-id="top">
  ${logoSVG(24)}${nameHTML(MAPPS[curApp()].n, `${MAPPS[curApp()].sub} · iOS и Android`)}
  ${roleChip()}
  <span class="demo" title="Все цифры в прототипе демонстрационные">Демо-данные</span>
  ${seg(
    [
      ['one', 'Интерактивно'],
      ['all', 'Все экраны'],
    ],
    S.m.all ? 'all' : 'one',
    'mAll',
  )}
  ${seg(
    [
      ['desktop', 'ПК', 'monitor'],
      ['mobile', 'Мобильное', 'phone'],
    ],
    'mobile',
    'setDevice',
  )}
  ${ibtn(isDark() ? 'sun' : 'moon', 'toggleTheme', 'Сменить тему')}
</header>`;

const screenList = (): Markup => html`<nav class="m-list" aria-label="Экраны мобильного приложения" data-id="list">
  ${groups().map(
    ([title, ids]) =>
      html`<section><h2>${title}</h2>${ids.map(
        (v) =>
          html`<button type="button"${data({ a: 'mJump', v })}${!S.m.all && v === S.m.screen && html` class="on" aria-current="page"`}>${MS[v]!.title}</button>`,
      )}</section>`,
  )}
</nav>`;

/** What the present screen is for, and what can be tried there. */
function sidePanel(): Markup {
  const { screen } = S.m;
  const { desc, hints } = aboutScreen(screen);
  const { n, icon } = curPersona();
  return html`<aside class="m-side" aria-label="О текущем экране" data-id="side">
    <section>
      <small>Роль и приложение</small>
      ${named(tile(icon), n, `${ME.name} · ${MAPPS[curApp()].n}`)}
      ${btn('Сменить роль', { cls: 'sm wide', a: 'mRolePick' })}
    </section>
    <section><small>Экран</small><h2>${MS[screen]!.title}</h2><p>${desc}</p></section>
    <section><h3>Что можно нажать</h3><ul>${hints.map((hint) => html`<li>${hint}</li>`)}</ul></section>
    <section>
      <h3>Проверить сценарии</h3>
      ${btn('Прислать push-уведомление', { icon: 'bell', a: 'mPushDemo' })}
      ${!isLocked() && mayChange('trading') && btn('Открыть шторку ордера', { icon: 'candles', a: 'mOrderDemo' })}
      ${btn('Экран входа по PIN', { icon: 'lock', a: 'mLock' })}
    </section>
    <p class="muted">Откройте эту страницу на смартфоне — приложение запустится во весь экран без рамки.</p>
  </aside>`;
}

/** The screen that the list beside the phone has in sight. */
let listed = '';

/** Brings the present screen into sight in the list, which otherwise stays as it was scrolled. */
export function followList(root: HTMLElement): void {
  if (listed === S.m.screen) return;
  listed = S.m.screen;
  const [list, now] = [$('.m-list', root), $('.m-list .on', root)];
  if (!list || !now) return;
  const [box, line] = [list, now].map((el) => el.getBoundingClientRect());
  if (line.top < box.top || line.bottom > box.bottom) list.scrollTop += line.top - box.top - box.height / 2;
}

/** The owner may look at all apps, everybody else at their own. */
const allScreens = (): Markup => html`<div class="m-all" data-id="all">
  ${screens().map(
    ([v, title]) =>
      (!PER() || isOpen(v)) &&
      html`<button type="button"${data({ a: 'mJump', v })}><span class="m-shot" data-own="${v}" aria-hidden="true"></span>${title}</button>`,
  )}
</div>`;

export const stageHTML = (phone: Markup): Markup =>
  html`${topBar()}${screenList()}${phone}${S.m.all && allScreens()}${sidePanel()}`;

/** What style sheets know a part by. */
const LOOKS = ['ft', 'accent'];

/** Draws the small picture of a screen. It looks as the screen does, but nothing in it can be used or moves. */
function drawShot(shot: HTMLElement): void {
  const id = shot.dataset.own!;
  place(shot, html`<div class="m-screen" inert>${mScreenHTML(id, '', true)}</div>`);
  MS[id]?.picture?.($('.m-body', shot)!);
  drawCharts(shot);
  // Nothing finds its parts by what they are marked with.
  afterFrame(() => {
    for (const el of $$('.m-screen *', shot)) {
      el.removeAttribute('id');
      for (const key in el.dataset) if (!LOOKS.includes(key)) delete el.dataset[key];
    }
  });
}

const sight = new IntersectionObserver((entries) => {
  for (const { target, isIntersecting } of entries) {
    if (!isIntersecting) continue;
    sight.unobserve(target);
    drawShot(target as HTMLElement);
  }
});

/** The pictures of all screens are drawn as they come into sight. */
export function drawShots(root: HTMLElement): void {
  for (const shot of $$('.m-shot:empty', root)) sight.observe(shot);
}
