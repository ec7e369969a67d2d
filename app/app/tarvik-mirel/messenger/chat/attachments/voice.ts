/*
 * Draws voice messages and runs their playing, which is a timer and a change of look. S.cx.playing
 * holds the id of at most one recording, and S.cx.told those whose text is unfolded. The bars are
 * computed from the message's number, so they look the same at each redraw.
 */
import type { Attached, ChatMessage } from '#data';
import { btn, html, ibtn, type Markup, S } from '#kit';
import { refresh } from '#shell';
import { numberOf } from '../chats.ts';
import { onMessage, turnOver } from '../writing/on-message.ts';

/** How high the bars of a recording are, which follows from its message. */
const wave = (seed: number): number[] =>
  Array.from({ length: 26 }, (_, i) => 6 + ((i * 7 + seed * 5 + ((i * i) % 11)) % 17));

/** A recording to hear, or to read. */
export function voice({ id }: ChatMessage, { dur, said }: Attached<'voice'>): Markup {
  const isPlaying = S.cx.playing === id;
  const isTold = S.cx.told.has(id);
  return html`<div class="voice ${isPlaying && 'on'}">
      ${ibtn(isPlaying ? 'pause' : 'play', { a: 'cxVoice', id }, isPlaying ? 'Пауза' : 'Слушать', { cls: 'sm' })}
      <span class="wave" aria-hidden="true">${wave(numberOf(id)).map((height) => html`<i style="height:${height}px"></i>`)}</span>
      <span class="num">${dur}</span>
      ${btn('Текстом', { cls: 'ghost xs', a: 'cxTranscribe', data: { id }, pressed: isTold })}
    </div>
    ${isTold && html`<p class="muted">«${said ?? 'Текст голосового сообщения будет здесь'}»</p>`}`;
}

/** How long a recording plays, in milliseconds. */
const PLAYS = 3200;

let end = 0;

onMessage('cxVoice', ({ id }) => {
  // The timer of the recording before must go first. Otherwise, if another were started after 1000
  // ms, it would be stopped 2200 ms later instead of after its full 3200.
  clearTimeout(end);
  S.cx.playing = S.cx.playing === id ? null : id;
  refresh();
  if (!S.cx.playing) return;
  end = window.setTimeout(() => {
    S.cx.playing = null;
    refresh();
  }, PLAYS);
});

onMessage('cxTranscribe', ({ id }) => turnOver(S.cx.told, id));
