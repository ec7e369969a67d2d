import { HOST, person, SERVERS, type Server } from '#data';
import { $, element, html, type Markup, S } from '#kit';
import { xGet } from '#records';

declare module '#kit/state/state.ts' {
  interface State {
    /** The server that was chosen for the terminal. */
    termSrv: string;
  }
}
S.termSrv = HOST.api1;

/** The server that the terminal is connected to: the first in place of one that is gone. */
export const termServer = (): Server => xGet('server', S.termSrv) ?? SERVERS[0];

/** The owner's name on the servers. */
export const LOGIN = person('u1').email.split('@')[0];

export const prompt = (): Markup =>
  html`<span class="toned ok">${LOGIN}@${termServer().id}</span><span class="muted">:~$</span>`;

export const termBanner =
  (): Markup => html`<div class="muted">Tarvik Mirel secure shell, сессия записывается. Подключено к ${termServer().id}.
Введите <span class="toned acc">help</span>, чтобы увидеть команды.</div>`;

/** Where the lines of the terminal on the page stand. */
export const termLines = (): HTMLElement | null => $('.terminal [role=log]');

/** Adds a line to a terminal. One that has been left no longer hears of what was begun in it. */
export function termOut(lines: HTMLElement, line: Markup): void {
  lines.append(element(html`<div>${line}</div>`));
}
