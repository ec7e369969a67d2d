/*
 * Lists the news and handles its buttons: following an entry and hiding the list both set the same
 * stored flag first. An entry leads to its route and tab, except that 'ai' opens the assistant
 * without changing the screen.
 */
import { A, S, store } from '#kit';
import { closeAll } from './app.ts';
import { toggleCop } from './dock/ask.ts';
import { go } from './router/go.ts';
import { refresh } from './router/view.ts';

/** What the last versions have brought, and the route and tab where it is found. */
export const V4: [icon: string, title: string, text: string, route: string, tab?: string][] = [
  ['bank', 'Россия: ООО и ИП', 'Режимы, налоговый календарь и проверки по каждому юрлицу', 'ru', 'legal'],
  ['receipt', 'Касса в Москве', 'Чеки по 54-ФЗ, СБП и цифровой рубль', 'pos', 'pos'],
  ['flow', 'Сквозные процессы', 'Путь от заявки до денег через все отделы, шаг за шагом', 'flows', 'list'],
  ['msg', 'Tarvik Connect', 'Мессенджер для сотрудников, клиентов и поставщиков', 'chat'],
  ['spark', 'Mirel на Claude', 'Помощник отвечает по данным холдинга и выполняет задачи', 'ai', 'chat'],
  ['cart', 'Торговля как в 1С:УТ', 'Цены, соглашения, кредитные лимиты и заказы', 'trade', 'sales'],
  ['refresh', 'Обмен с 1С', 'Документы и справочники уходят в бухгалтерию пакетами', 'onec', 'sync'],
  ['file', 'ЭДО и госсистемы', 'Электронные документы, маркировка и ветеринарные свидетельства', 'gov', 'edo'],
  ['layers', 'Глубина отраслей', 'Модули и шаблоны для одиннадцати отраслей', 'catalog', 'modules'],
  ['eye', 'Доступность', 'Крупный текст, контраст и управление с клавиатуры', 'settings', 'look'],
];

const seen = () => store.set('v5seen', true);

A.v4Go = ({ dataset: { r = '', t } }) => {
  seen();
  if (r !== 'ai') go(r, t);
  else {
    closeAll();
    // This toggles, so it is called only while S.cop is false; otherwise it would shut an
    // assistant that is already open.
    if (!S.cop) toggleCop();
  }
};

A.v4Hide = () => {
  seen();
  // Redraws the current screen once the flag is stored, so that what depends on it can change.
  refresh();
};
