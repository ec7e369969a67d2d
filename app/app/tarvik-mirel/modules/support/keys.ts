/*
 * Binds the keyboard shortcuts of the inbox. They act through what is on the page, by clicking
 * buttons, focusing the text box or changing a select, so the rules of those controls apply to
 * keys as well. Moving between tickets is the exception: it sets S.tkt and refreshes. The keys are
 * registered when the module loads and look for #tickets when pressed.
 */
import { $, A, focusBack, interrupt, isTyping, menuHTML, openPop, S, toast, wayBack } from '#kit';
import { screenKey, xRows } from '#records';
import { refresh, SHORTCUTS } from '#shell';
import { inFolder, openTicket } from './chosen.ts';
import { box, isWriting } from './conversation.ts';

/** Gives a key a meaning in the inbox. Whoever is writing an answer holds Alt. */
function inboxKey(key: string, act: () => void): void {
  const use = () => {
    // Typing in a field outside the inbox, such as a search, must not trigger these actions.
    const isElsewhere = isTyping() && !document.activeElement!.closest('#tickets, .toast');
    if ($('#tickets') && !isElsewhere) act();
  };
  screenKey(key, use);
  screenKey(`Alt+${key}`, use, true);
}

/** Opens the next ticket of the folder, or the one before. Whoever was writing goes on to its answer. */
function step(back: boolean): void {
  // The search runs over all tickets, since the open one may lie outside the folder. With open,
  // closed, open and the first one chosen, a step forward in the open folder skips the second and
  // lands on the third.
  const all = xRows('ticket');
  const at = all.indexOf(openTicket()!);
  const next = back ? all.slice(0, at).findLast(inFolder) : all.slice(at + 1).find(inFolder);
  // A function, because refresh() may replace the elements and the line has to be looked up
  // afterwards.
  const line = () => $('#tickets [aria-current]') ?? $('#tickets [role=group]');
  // Asked before refresh(), which can take the focused text box off the page.
  const wasWriting = isWriting();
  if (next) {
    S.tkt = next.id;
    refresh();
  }
  // Scrolling is left to drawLines(), so focusing must not move the list a second time.
  (next && wasWriting ? box() : line())?.focus({ preventScroll: true });
  if (next) return;
  const message = back ? 'Выше в этой папке обращений нет' : 'Дальше в этой папке обращений нет';
  if (wasWriting) interrupt(message);
  else toast(message, 'info');
}

/** Offers what a select holds. Whoever has chosen is back where they were. */
function offer(id: string): void {
  // A select that is disabled for lack of rights is not matched, so the key does nothing then.
  const select = $<HTMLSelectElement>(`#${id}:enabled`);
  if (!select) return;
  // Taken before the menu opens, while the focus is still where the user left it.
  const way = wayBack();
  const choices = [...select.options].map(({ text, value, selected }) => ({
    label: text,
    check: selected,
    a: 'tktChoose',
    data: { id, v: value },
  }));
  openPop(select, menuHTML(choices), { onClose: () => focusBack(way) });
}

A.tktChoose = ({ dataset: { id, v = '' } }) => {
  const select = $<HTMLSelectElement>(`#${id}`)!;
  select.value = v;
  // Setting value from code fires no event, so the change is announced by hand. It bubbles so that
  // a listener further up can catch it.
  select.dispatchEvent(new Event('change', { bubbles: true }));
};

inboxKey('KeyJ', () => step(false));
inboxKey('KeyK', () => step(true));
inboxKey('KeyR', () => box()?.focus());
inboxKey('KeyI', () => {
  $('#tickets [name=tick]')?.click();
  box()?.focus();
});
inboxKey('KeyS', () => offer('tktStatus'));
inboxKey('KeyA', () => offer('tktWho'));
screenKey('KeyN', () => $('#tickets') && $('.page-head [data-a=xlNew]')?.click());
// Digits and nth-child both count from 1, so 1 is the suggestion and 2 to 4 are the ready replies.
for (const n of [1, 2, 3, 4]) inboxKey(`Digit${n}`, () => $(`#tickets footer > .row > :nth-child(${n})`)?.click());

// This is help text and binds nothing, so a changed key has to be changed here too.
SHORTCUTS.push([
  'В обращениях',
  [
    ['Следующее и предыдущее обращение', 'J K'],
    ['Написать ответ', 'R'],
    ['Внутренняя заметка или снова ответ', 'I'],
    ['Готовые ответы', '1 2 3 4'],
    ['Отправить ответ', 'Ctrl Enter'],
    ['Статус и ответственный', 'S A'],
    ['Вернуться к списку', 'Esc'],
    ['То же самое, пока пишете ответ', 'Alt J'],
  ],
]);
