import type { Chat } from '#data';
import { av, html, initials, type Markup, monoTile, tile } from '#kit';
import { cxTitle } from '../words.ts';

const SIDE = { client: '#9A6B12', supplier: '#7C4A1E' };
const ICONS: Partial<Record<Chat['kind'], string>> = { group: 'users', channel: 'megaphone', doc: 'file' };

/** A picture, with a mark while its person is there. */
export const face = (picture: Markup, isThere?: boolean): Markup =>
  html`<span class="face">${picture}${isThere && html`<i title="В сети"></i>`}</span>`;

/** The picture of a chat: the other person, the other company, or what kind of chat it is. */
export function cxAv(chat: Chat, size: number): Markup {
  const { kind, side = 'client' } = chat;
  if (kind === 'dm') return av(cxTitle(chat), size);
  if (kind !== 'ext') return tile(ICONS[kind] ?? 'msg', 'acc', size);
  return monoTile(initials(cxTitle(chat)), SIDE[side], size, Math.round(size * 0.28), Math.round(size * 0.36));
}
