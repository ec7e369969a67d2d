import { type ChatMessage, element, html, logoSVG, type Markup, message, open } from '#kit';

/** One message of a conversation with the assistant. */
export const msgHTML = ({ me, text }: ChatMessage): Markup =>
  me
    ? message({ me, text })
    : html`<div class="msg"><i class="mark">${logoSVG(14)}</i><div class="answer">${text}</div></div>`;

/** Puts a question into a conversation, and the assistant's answer after it. */
export const chatSend = open((chat: HTMLElement, messages: ChatMessage[], text: string): void => {
  const question = text.trim();
  if (!question) return;
  const answer = html`<p>Вопрос записан, но ответы Mirel в этой версии ещё не подключены.</p>
    <p>Раздел, сделку, сервер или сотрудника быстро найдёт поиск: <kbd>Ctrl K</kbd></p>`;
  for (const line of [{ me: true, text: question }, { text: answer }]) {
    messages.push(line);
    chat.append(element(msgHTML(line)));
  }
});
