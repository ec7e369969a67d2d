import { $, A, focusBack, menuHTML, openPop, S, wayBack } from '#kit';
import { screenKey, xRows } from '#records';
import { refresh, SHORTCUTS } from '#shell';
import { inFolder, openTicket } from './chosen.ts';

const box = () => $('#tktText');

/** Gives a key a meaning in the inbox. Whoever is typing there holds Alt. */
function inboxKey(key: string, act: () => void): void {
  const use = () => {
    const at = document.activeElement!;
    if ($('#tickets') && (at === document.body || at.closest('#view'))) act();
  };
  screenKey(key, use);
  screenKey(`Alt+${key}`, use, true);
}

/** Opens the next ticket of the folder, or the one before. Whoever was writing goes on to the next answer. */
function step(back: boolean): void {
  const all = xRows('ticket');
  const at = all.indexOf(openTicket()!);
  const next = back ? all.slice(0, at).findLast(inFolder) : all.slice(at + 1).find(inFolder);
  if (!next) return;
  const isWriting = document.activeElement === box();
  S.tkt = next.id;
  refresh();
  (isWriting ? box() : $('#tickets [aria-current]'))?.focus({ preventScroll: true });
}

/** Offers what a select holds. Whoever has chosen is back where they were. */
function offer(id: string): void {
  const select = $<HTMLSelectElement>(`#${id}:enabled`);
  if (!select) return;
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
  select.dispatchEvent(new Event('change', { bubbles: true }));
};

inboxKey('KeyJ', () => step(false));
inboxKey('KeyK', () => step(true));
inboxKey('KeyR', () => box()?.focus());
inboxKey('KeyS', () => offer('tktStatus'));
inboxKey('KeyA', () => offer('tktWho'));
screenKey('KeyN', () => $('#tickets') && $('.page-head [data-a=xlNew]')?.click());
for (const n of [1, 2, 3, 4]) inboxKey(`Digit${n}`, () => $(`#tickets footer .strip > :nth-child(${n})`)?.click());

SHORTCUTS.push([
  'В обращениях',
  [
    ['Следующее и предыдущее обращение', 'J K'],
    ['Написать ответ', 'R'],
    ['Готовые ответы', '1 2 3 4'],
    ['Отправить ответ', 'Ctrl Enter'],
    ['Статус и ответственный', 'S A'],
    ['Вернуться к списку', 'Esc'],
    ['То же самое, пока пишете ответ', 'Alt J'],
  ],
]);
