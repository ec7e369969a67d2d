import { mirelText } from '#assistant/model/text.ts';
import { sound } from '#assistant/tools/new-name.ts';
import { type Chat, ME } from '#data';
import { A, inFrame, keepUse, last, putText, toast, topDialog } from '#kit';
import { chatById } from '../chats.ts';
import { cxCur } from '../mine.ts';
import { openChat } from '../open.ts';
import { cxShort } from '../people.ts';
import { gistOf, lastWords } from './talk.ts';

/** A reply that Mirel has written for the user, and what they had come to when they asked for it. */
interface Draft {
  chat: string;
  text: string;
  /** What stood in the composer. */
  before: string;
  /** The id of their last message in the chat. */
  said?: string;
}

/** Drafts by the id of their composer, which is another one for each chat and user, until that is on the page. */
const waiting = new Map<string, Draft>();

const boxOf = (id: string) => inFrame<HTMLTextAreaElement>(`.composer[data-id="${CSS.escape(id)}"] textarea`);

const lastOwn = (chat?: string): string | undefined => chatById(chat)?.msgs.findLast(({ a }) => a === ME.id)?.id;

/** "Ли" in an English text is "Li". */
const inEnglish = (name: string): string => sound(name).replace(/^./, (first) => first.toUpperCase());

/** A reply for when no language model writes one. */
function plainReply(chat: Chat): string {
  const other = chat.msgs.findLast(({ a, sys }) => a !== ME.id && !sys);
  const first = other && cxShort(other.a);
  const name = first && chat.lang ? inEnglish(first) : first;
  const gist = gistOf(chat);
  if (gist && name && other === last(chat.msgs)) return gist.reply(name);
  const to = name ? `, ${name}` : '';
  return chat.lang
    ? `Thank you${to}! Noted, I will get back to you today.`
    : `Спасибо${to}! Принято, вернусь с ответом сегодня.`;
}

A.cxSuggest = async (button) => {
  const chat = cxCur()!;
  const { id } = button.closest<HTMLElement>('.composer')!.dataset;
  const box = boxOf(id!)!;
  const { value: before, placeholder } = box;
  const draft = { chat: chat.id, text: plainReply(chat), before, said: lastOwn(chat.id) };
  keepUse(box);
  box.placeholder = 'Mirel пишет черновик…';
  const text = await mirelText(
    `Напиши короткий вежливый ответ от имени ${ME.name} (${ME.role}) на последнее сообщение в рабочем чате. ${chat.lang ? 'Пиши по-английски.' : 'Пиши по-русски.'} Только текст ответа, без кавычек.\n\nПереписка:\n${lastWords(chat, 10)}`,
  );
  box.placeholder = placeholder;
  waiting.set(id!, text ? { ...draft, text } : draft);
  putDrafts();
};

/** Puts what Mirel has written into its composer, once that is on the page. Who has gone on meanwhile is asked first. */
export function putDrafts(): void {
  for (const [id, { chat, text, before, said }] of waiting) {
    const box = boxOf(id);
    if (!box) continue;
    waiting.delete(id);
    const busy = topDialog() || (document.activeElement !== box && document.activeElement!.matches('input, textarea'));
    if (!busy && box.value === before && lastOwn(chat) === said) putText(box, text);
    else toast('Mirel написал черновик ответа', 'info', { label: 'Вставить', fn: () => insert(id, chat, text) });
  }
}

function insert(id: string, chat: string, text: string): void {
  if (!boxOf(id)) openChat(chatById(chat)!);
  putText(boxOf(id)!, text);
}
