/*
 * Turns a fixed list of articles into cards with topic, title and reading time, where each card
 * answers with a message that names its article.
 */
import { cardBtn, html, type Markup, pill, says } from '#kit';

/**
 * The order is title, topic, minutes. Being const keeps the entries as tuples, so the three parts
 * keep their own types when taken apart below.
 */
export const ARTICLES = [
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
  html`<div class="cards" style="--min:240px">${ARTICLES.map(([title, about, minutes]) =>
    cardBtn(
      html`<div class="row">${pill(about, 'info', 'nd')}</div>
          <div><b class="clamp">${title}</b><small class="muted">${minutes} мин чтения</small></div>`,
      says(`Статья «${title}» открыта`, 'info'),
    ),
  )}</div>`;
