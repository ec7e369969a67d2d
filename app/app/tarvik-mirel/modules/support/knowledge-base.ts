/*
 * Shows the help articles as cards with a search field above them. Typing stores the query and
 * refreshes, and knowledgeBase() then draws the cards again and keeps the matching ones. The query
 * lives in this module, outside the markup, so it outlasts a redraw.
 */
import {
  A,
  eachUser,
  empty,
  findHTML,
  fmx,
  fnum,
  html,
  type Markup,
  nameHTML,
  note,
  panel,
  pill,
  plainText,
  table,
  tag,
} from '#kit';
import { createButton } from '#records';
import { refresh } from '#shell';

interface Article {
  title: string;
  about: string;
  views: number;
  rating: number;
}

/**
 * Values are matched to the columns by position, so a row has to keep the order of the names
 * above.
 */
const ARTICLES = table<Article>()(
  ['title', 'about', 'views', 'rating'],
  [
    ['Сроки и стоимость доставки', 'Доставка', 1840, 4.8],
    ['Как оформить возврат', 'Возвраты', 1210, 4.6],
    ['Оплата по СБП и рассрочка', 'Оплата', 980, 4.7],
    ['Промокоды и акции', 'Маркетинг', 760, 3.9],
    ['Гарантия на электронику', 'Товары', 540, 4.5],
    ['Бронирование столиков Tarvik Café', 'Tarvik Café', 410, 4.9],
    ['Корпоративным клиентам: УПД и ЭДО', 'B2B', 230, 4.4],
    ['Как работает программа лояльности', 'Лояльность', 620, 4.2],
  ],
);

/**
 * Has no value until the callback below has run, and knowledgeBase() calls trim() on it straight
 * away.
 */
let query: string;
eachUser(() => {
  query = '';
});

/**
 * A rating under 4 is replaced by a call to improve the article: 3.9 gets the warning, 4.2 shows
 * its rating.
 */
const card = ({ title, about, views, rating }: Article): Markup =>
  panel(
    null,
    html`<div class="stack">
      ${nameHTML(title, `${fmx(views)} просмотров`)}
      <div class="row">${tag(about)}${rating < 4 ? pill('Доработать', 'warn') : pill(`Оценка ${fnum(rating, 1)}`, 'ok')}</div>
    </div>`,
  );

export function knowledgeBase(): Markup {
  const wanted = query.trim().toLowerCase();
  // The visible text of the whole card is searched, so a topic, a view count or the word
  // "доработать" finds articles too. A blank query keeps them all.
  const cards = ARTICLES.map(card).filter((one) => plainText(one).toLowerCase().includes(wanted));
  return html`<div class="toolbar">
      ${findHTML(query, 'Найти статью', { in: 'kbFilter' }, 'Поиск по базе знаний', wanted ? cards.length : undefined)}
      <span class="grow"></span>${createButton('post', 'Новая статья', { cls: 'pri' })}
    </div>
    ${note('bot', 'Агент поддержки обучен на 248 статьях. Последнее обновление — сегодня в 09:12. Статьи с низкой оценкой Mirel помечает на доработку.')}
    ${cards.length ? html`<div class="cards">${cards}</div>` : empty('search', 'Ничего не найдено', 'Попробуйте другой запрос')}`;
}

A.kbFilter = ({ value }: HTMLInputElement) => {
  query = value;
  refresh();
};
