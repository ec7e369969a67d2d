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

/** Opens a chat, and waits until its messages are drawn. */
async function show(chat: typeof LONG): Promise<void> {
  openChat(chat);
  await drawn();
  await drawn();
}

/** How long it takes until something has happened on the page. */
async function timed(run: () => void): Promise<number> {
  const start = performance.now();
  run();
  await drawn();
  return performance.now() - start;
}

let turn = 0;

/** Somebody reacts to one of the latest messages. */
export async function react(chat: typeof LONG): Promise<number> {
  await show(chat);
  return timed(() => changeMessage(chat.msgs.at(-2)!, { react: { heart: turn++ % 2 ? ['u2'] : [] } }));
}

/** Somebody types a letter into the search of the chat. */
export async function search(chat: typeof LONG): Promise<number> {
  await show(chat);
  $('[data-a=cxFindT]')!.click();
  await drawn();
  const field = $<HTMLInputElement>('[data-in=cxFind]')!;
  field.value = 'бухгалтерии'.slice(0, 1 + (turn++ % 9));
  return timed(() => field.dispatchEvent(new Event('input', { bubbles: true })));
}
