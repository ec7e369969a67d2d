import { $ } from '#kit';
import { changeMessage, chatById } from '#messenger/chat/chats.ts';
import { openChat } from '#messenger/chat/open.ts';
import { drawn } from '../command-center/page.ts';

// A chat of five thousand messages, and one of fifty.

export const [LONG, SHORT] = ['grp-mgmt', 'grp-wh'].map((id) => chatById(id)!);

for (const [chat, count] of [
  [LONG, 5000],
  [SHORT, 50],
] as const) {
  for (let i = 0; i < count; i++)
    chat.msgs.push({
      id: `m${1000 + i}`,
      chat: chat.id,
      a: chat.members![(i >> 1) % 5],
      at: Date.now() - (count - i) * 60_000,
      t: `${'Документы уже в бухгалтерии. '.repeat(1 + ((i * 7) % 5))}${i}`,
    });
}

/** How long something takes in a chat, once that is open. */
async function timed(chat: typeof LONG, run: () => void): Promise<number> {
  openChat(chat);
  await drawn();
  await drawn();
  const start = performance.now();
  run();
  await drawn();
  return performance.now() - start;
}

let turn = 0;

/** Somebody reacts to one of the latest messages. */
export const react = (chat: typeof LONG): Promise<number> =>
  timed(chat, () => changeMessage(chat.msgs.at(-2)!, { react: { heart: turn++ % 2 ? ['u2'] : [] } }));

/** Somebody types a letter into the search of the chat. */
export const search = (chat: typeof LONG): Promise<number> =>
  timed(chat, () => {
    if (!$('[data-in=cxFind]')) $('[data-a=cxFindT]')!.click();
    const field = $<HTMLInputElement>('[data-in=cxFind]')!;
    field.value = 'бухгалтерии'.slice(0, 1 + (turn++ % 9));
    field.dispatchEvent(new Event('input', { bubbles: true }));
  });
