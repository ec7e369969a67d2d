import { html, patch, place } from '#kit';

// Five hundred rows, of which one changes: what a live figure does to a list.

const table = (changed: number) => html`
  <table>${Array.from(
    { length: 500 },
    (_, i) => html`
    <tr data-id="${i}"><td>Сделка ${i}</td><td>Анна Соколова</td><td>${i === 250 ? changed : i * 1000} ₽</td></tr>`,
  )}
  </table>`;

const [left, right] = [0, 1].map(() => document.body.appendChild(document.createElement('div')));
let value = 0;

export function ours() {
  patch(left, table(value++));
  left.getBoundingClientRect();
}

export function plain() {
  place(right, table(value++));
  right.getBoundingClientRect();
}
