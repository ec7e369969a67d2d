import { A, html, openModal } from '#kit';

/** The list of keys by groups: what they do, and the keys with blanks between them. Sections add their own. */
export const SHORTCUTS: [group: string, keys: [label: string, keys: string][]][] = [
  [
    'Везде',
    [
      ['Поиск и команды', 'Ctrl K'],
      ['Открыть Mirel', 'Ctrl J'],
      ['Свернуть меню', 'Ctrl B'],
      ['Новая задача', 'Alt N'],
      ['Отменить последнее действие', 'Ctrl Z'],
      ['Закрыть окно', 'Esc'],
      ['Эта справка', '?'],
    ],
  ],
];

A.shortcuts = () =>
  openModal({
    title: 'Горячие клавиши',
    size: 'sm',
    noFocus: true,
    body: SHORTCUTS.map(
      ([group, keys]) => html`<section class="keys">
        <h3>${group}</h3>
        ${keys.map(([label, caps]) => html`<p>${label}<span>${caps.split(' ').map((cap) => html`<kbd>${cap}</kbd>`)}</span></p>`)}
      </section>`,
    ),
  });
