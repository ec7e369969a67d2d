import { $, isTyping, mobileOn, S, topModal } from '#kit';
import type { Chat } from '#shell';
import { locked } from '#shell/idle-lock/lock.ts';

/** Only beside the dock is there a screen that can change: the other conversations would leave theirs. */
export const canShow = (chat: Chat): boolean => chat === 'copchat' && !mobileOn();

/** Whether nobody is there: then the page is closed, and so is what it knows. */
export const isAway = (): boolean => !S.logged || locked();

/** Fails while the person is in the middle of something that another form or screen would interrupt, or isn't there. */
export function expectFree(): void {
  const field = document.activeElement as HTMLInputElement;
  const isWriting = isTyping() && (!!field.value || field.isContentEditable);
  if (isWriting || topModal() || $('.save-bar') || isAway())
    throw new Error(
      'Ничего не открыто: пользователь сейчас пишет или заполняет другую форму. Предложи сделать это следующим вопросом.',
    );
}
