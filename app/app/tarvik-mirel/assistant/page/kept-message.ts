import type { ChatMessage } from '#kit';
import { lmPlain } from '../chat/plain.ts';
import { forModel } from '../context/visible.ts';
import { lmMd } from '../model/written.ts';

/** A message as it is kept: an answer as its text, and as a language model may read it. */
export type KeptMessage = Pick<ChatMessage, 'me' | 'text' | 'acts' | 'raw'> & { plain?: string };

export const toKeep = ({ me, text, html, acts, raw }: ChatMessage): KeptMessage =>
  me ? { me, text } : { acts, plain: raw || lmPlain(html), raw: raw ?? lmPlain(forModel(html)) };

export const recalled = ({ plain = '', ...said }: KeptMessage): ChatMessage =>
  said.me ? said : { ...said, html: lmMd(plain).html };
