import { data, html, type Markup, nameHTML, pill, says } from '#kit';

const ARTICLES = [
  ['Как подключиться к VPN', 'Сеть', 4],
  ['Настройка почты на телефоне', 'Почта', 6],
  ['Что делать, если принтер этикеток не печатает', 'Склад', 3],
  ['Как сбросить пароль Tarvik Mirel', 'Доступы', 9],
  ['Правила работы с паролями', 'Безопасность', 5],
  ['Как оформить заявку на оборудование', 'Оборудование', 2],
  ['Подключение ТСД Zebra к Wi-Fi склада', 'Склад', 4],
  ['Как работать с КриптоПро и УКЭП', 'Подпись', 7],
] as const;

/** What employees can read before they ask. */
export const articles = (): Markup =>
  html`<div class="cards" style="--min:240px">${ARTICLES.map(
    ([title, about, minutes]) =>
      html`<button type="button" class="panel"${data(says(`Статья «${title}» открыта`, 'info'))}>
        <div class="panel-body stack">${pill(about, 'info', 'nd')}${nameHTML(title, `${minutes} мин чтения`)}</div>
      </button>`,
  )}</div>`;
