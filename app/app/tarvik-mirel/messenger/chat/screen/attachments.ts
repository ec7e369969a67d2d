/*
 * Draws what comes with a chat message and handles the clicks on it. The attachment's kind chooses
 * the markup, and the buttons carry ids or names in data attributes, from which the actions below
 * find their target again. Documents are looked up at drawing time, so a card follows its record.
 * Playback is simulated: the id of the playing message sits in S.cx.playing, and one shared timer
 * clears it.
 */
import { type Attachment, type ChatMessage, ME } from '#data';
import { A, btn, count, html, ibtn, ic, item, type Markup, named, openModal, percentOf, S, tile } from '#kit';
import { ENT, PER, saveFile, xFmt, xGet, xLead, xOpen, xTitle } from '#records';
import { refresh } from '#shell';
import { chatById } from '../chats.ts';
import { cxIsExt } from '../people.ts';
import { cxAmount } from '../words.ts';
import { maySend } from '../writing/papers.ts';

type Of<Kind extends Attachment['kind']> = Extract<Attachment, { kind: Kind }>;

/**
 * A record as it stands now. All members see its card; opening it takes the right. People of another company see no more of it
 * once it has become somebody else's.
 */
function docCard(chat: string, att: Of<'doc'>): Markup {
  const { t, id } = att;
  const d = ENT[t];
  const r = xGet<string>(t, id);
  // Falls back to a bare tile with the id when the type is unknown, the record is gone, or an
  // outsider may not send this paper. Nothing else of the record is shown then.
  if (!d || !r || (cxIsExt(ME.id) && !maySend(chatById(chat)!, att)))
    return item(html`${tile('file', 'mute')}<div><b>${id}</b></div>`);
  const status = d.status && r[d.status.k];
  const amount = cxAmount(t, r);
  // The pay button takes the place of the open button for a client in the portal whose invoice is
  // waiting or overdue. With any other status, or for anybody else, the card offers to open the
  // record.
  const isDue = PER()?.id === 'client' && t === 'invoice' && (status === 'wait' || status === 'overdue');
  return item(
    html`${named(xLead(t, r, 32), xTitle(t, r), html`${d.one}${amount && ` · ${amount}`}`)}
      <span class="row">${d.status && xFmt(d.F[d.status.k]!, status, r)}
      ${isDue ? btn('Оплатить', { cls: 'pri sm', a: 'clPay', data: { id } }) : btn('Открыть', { cls: 'sm', a: 'cxOpenDoc', data: { t, id } })}</span>`,
    undefined,
    'doc',
  );
}

const fileIcon = (name: string): string => (name.endsWith('.xlsx') ? 'table' : name.endsWith('.pdf') ? 'file' : 'clip');

const BARS = 26;

/** A recording, whose shape follows from its message. */
function voice({ id }: ChatMessage, { dur, said }: Of<'voice'>): Markup {
  const isPlaying = S.cx.playing === id;
  const isTold = S.cx.told.has(id);
  // Relies on ids being one character followed by digits, so "m3" gives 3. Anything else would
  // make the heights NaN.
  const seed = Number(id.slice(1));
  // Heights run from 6 to 22 pixels and are the same at every redraw, as nothing here is random.
  // For "m3", the bar at index 4 gets 28 + 15 + 5 = 48, which leaves 14 after division by 17, so
  // it is 20 pixels high.
  const bars = Array.from({ length: BARS }, (_, i) => 6 + ((i * 7 + seed * 5 + ((i * i) % 11)) % 17));
  return html`<div class="voice ${isPlaying && 'on'}">
      ${ibtn(isPlaying ? 'pause' : 'play', { a: 'cxVoice', id }, isPlaying ? 'Пауза' : 'Слушать', { cls: 'sm' })}
      <span class="wave" aria-hidden="true">${bars.map((height) => html`<i style="height:${height}px"></i>`)}</span>
      <span class="num">${dur}</span>
      ${btn('Текстом', { cls: `ghost xs ${isTold ? 'on' : ''}`, a: 'cxTranscribe', data: { id }, attrs: html`aria-pressed="${String(isTold)}"` })}
    </div>
    ${isTold && html`<p class="muted">«${said ?? 'Текст голосового сообщения будет здесь'}»</p>`}`;
}

function poll({ id }: ChatMessage, { q, o }: Of<'poll'>): Markup {
  // Counts votes, not people: somebody listed under two answers counts twice. Shares are rounded
  // one by one, so three answers with a vote each show 33% and add up to 99.
  const votes = o.reduce((total, [, who]) => total + who.length, 0);
  return html`<div class="poll" role="group" aria-label="${q}"><b>${q}</b>
    ${o.map(([answer, who], i) => {
      const share = Math.round(percentOf(who.length, votes));
      const isMine = who.includes(ME.id);
      return html`<button type="button" style="--share:${share}%" aria-pressed="${String(isMine)}" data-a="cxVote" data-id="${id}" data-v="${i}"><span class="grow">${answer}</span>${isMine && ic('check', 14)}<span class="num">${share}%</span></button>`;
    })}
    <small>${count(votes, 'голос', 'голоса', 'голосов')}</small></div>`;
}

/** What comes with a message. */
export function attachment(message: ChatMessage, att: Attachment): Markup {
  switch (att.kind) {
    case 'doc':
      return docCard(message.chat, att);
    case 'file':
      return item(
        html`${tile(fileIcon(att.n))}<div><b>${att.n}</b><small>${att.size}</small></div>${ic('download', 16)}`,
        { a: 'cxFile', n: att.n },
      );
    case 'img':
      return html`<button type="button" class="photo" aria-label="Фото: ${att.cap}" data-a="cxImg" data-n="${att.cap}">${ic('image', 32)}<span>${att.cap}</span></button>`;
    case 'voice':
      return voice(message, att);
    case 'geo':
      return item(html`${tile('mappin')}<div><b>Геопозиция</b><small>${att.t}</small></div>`);
    case 'poll':
      return poll(message, att);
  }
}

A.cxOpenDoc = ({ dataset: { t = '', id } }) => xOpen(t, id);

// Saves a line of text in place of the real file, hence the new ending: "plan.pdf" becomes
// "plan.txt", while an ending not listed here stays in front of ".txt".
A.cxFile = ({ dataset: { n = '' } }) =>
  saveFile(`${n.replace(/\.(pdf|xlsx|docx)$/, '')}.txt`, `Демо-файл из Tarvik Connect: ${n}`);

A.cxImg = ({ dataset: { n = '' } }) =>
  openModal({ title: n, body: html`<div class="empty">${ic('image', 48)}<p>Фото из переписки</p></div>` });

/** How long a recording plays, in milliseconds. */
const PLAYS = 3200;

/**
 * The timer of the recording that plays now. There is one for all messages, since only one plays
 * at a time.
 */
let end = 0;

A.cxVoice = ({ dataset: { id = '' } }) => {
  // Without this, the timer of an earlier recording would cut short the one started now.
  clearTimeout(end);
  // A second click on the same recording stops it; a click on another one switches over.
  S.cx.playing = S.cx.playing === id ? null : id;
  refresh();
  if (!S.cx.playing) return;
  end = window.setTimeout(() => {
    S.cx.playing = null;
    // The state is cleared wherever the user has gone, but a redraw is needed only where the
    // recording can be seen.
    if (S.route === 'chat') refresh();
  }, PLAYS);
};
