import { A, html, type Markup, openModal } from '#kit';

type Key = [label: string, keys: string, action?: string];

/**
 * The list of keys by groups: what they do, and the keys with blanks between them. Sections add their own.
 * Keys for an action of another section are left out until it is there.
 */
export const SHORTCUTS: [group: string, keys: Key[]][] = [
  [
    'Везде',
    [
      ['Поиск и команды', 'Ctrl K'],
      ['Открыть Mirel', 'Ctrl J'],
      ['Свернуть меню', 'Ctrl B'],
      ['Новая задача', 'Alt N', 'newTask'],
      ['Отменить последнее действие', 'Ctrl Z'],
      ['Закрыть окно', 'Esc'],
      ['Справка по разделу', 'F1', 'helpOpen'],
      ['Эта справка', '?'],
    ],
  ],
];

/** What some keys do, under a heading. */
export const keysHTML = (group: string, keys: readonly Key[]): Markup => html`<section class="keys">
  <h3>${group}</h3>
  ${keys.map(([label, caps, action]) => (!action || A[action]) && html`<p>${label}<span>${caps.split(' ').map((cap) => html`<kbd>${cap}</kbd>`)}</span></p>`)}
</section>`;

A.shortcuts = () => {
  openModal({
    title: 'Горячие клавиши',
    size: 'sm',
    noFocus: true,
    body: SHORTCUTS.map(([group, keys]) => keysHTML(group, keys)),
  });
};
