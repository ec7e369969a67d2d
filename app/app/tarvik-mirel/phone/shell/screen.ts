import { data, empty, hhmm, html, ic, logoSVG, type Markup, type Piece } from '#kit';
import { cxTotal } from '#messenger/chat/mine.ts';
import { LIVE, live } from '#shell';
import { curApp, drawIn, MAPPS, type Tab } from './apps.ts';
import { mNav } from './parts.ts';
import { appsOf, isHere, isOpen, MS, refusal } from './screens.ts';

LIVE.clock = () => hhmm(new Date());

/** What stands above the screen of a real phone, and is drawn only in the frame. */
const statusBar = (): Markup => html`<div class="m-status" aria-hidden="true">
  <b>${live('clock')}</b><i></i><span>${ic('signal', 16)}${ic('wifi', 16)}${ic('battery', 20)}</span>
</div>`;

/** The last tab, behind which each app has the way to the chats, says when somebody has written. */
const tabBar = (tabs: readonly Tab[], current: string): Markup => html`<nav class="m-tabs" aria-label="Навигация">
  ${tabs.map(([v, label, icon]) => {
    const isNew = v === tabs.at(-1)?.[0] && isOpen('mc_list') && cxTotal() > 0;
    const use = html`${data({ a: 'mTab', v })}${v === current && html` class="on" aria-current="page"`}${isNew && html` data-new aria-description="Есть новые сообщения"`}`;
    return icon
      ? html`<button type="button"${use}>${ic(icon, 22)}<span>${label}</span></button>`
      : html`<button type="button"${use} aria-label="${label}"><i>${logoSVG(24)}</i></button>`;
  })}
</nav>`;

/** What a screen shows; one that is closed or fails leaves the way back. */
function content(id: string, p: string, closed?: Markup): Piece {
  const { title, render } = MS[id]!;
  if (closed) return html`${mNav(title)}${closed}`;
  try {
    return render(p);
  } catch (error) {
    console.error('mscreen', id, error);
    return html`${mNav(title)}${empty('alert', 'Экран не загрузился')}`;
  }
}

/** A screen with all that stands around it. */
function whole(id: string, p: string, framed: boolean): Markup {
  const screen = MS[id]!;
  const { title, tab, foot, fab } = screen;
  const closed = refusal(screen);
  const body = content(id, p, closed);
  const below = !closed && foot?.(p);
  const button = !closed && fab?.(p);
  const tabs = MAPPS[curApp()].tabs.filter(([one]) => isOpen(one));
  return html`${framed && statusBar()}
    <main class="m-body screen" tabindex="-1" aria-label="${title}" data-id="${id}|${p}">${body}</main>
    ${button && html`<div class="m-fab">${button}</div>`}
    ${below && html`<footer class="m-foot">${below}</footer>`}
    ${tab && tabBar(tabs, tab)}
    ${framed && html`<div class="m-home" aria-hidden="true"></div>`}`;
}

/** A screen as it looks in its app. `framed` adds what a real phone has of its own. */
export const mScreenHTML = (id: string, p: string, framed: boolean): Markup =>
  drawIn(isHere(id) ? curApp() : appsOf(id)[0], () => whole(id, p, framed));
