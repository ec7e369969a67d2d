/*
 * Builds a page with 20 000 generated orders shown twice: `renderApp` draws the system's list into
 * `#app`, and `show` writes rows into `#plain` over the right half. Everything is set up as the
 * module loads, with the entity, module and route in place before the first drawing. Benchmarks
 * then change, sort or search `SALES` and await `drawn`, so that their time includes the frame.
 */
import { $, EMPTY, html, place, rnd, S } from '#kit';
import { ent, XS, xView } from '#records';
import { type ModuleId, mod, renderApp, sideHTML } from '#shell';
import '#shell/styles.css';
import '#kit/styles.css';
import '#records/styles.css';

// The same 20 000 orders twice on one page: in a list of the system, and in a plain one written by hand.

interface Sale {
  id: string;
  name: string;
  client: string;
  city: string;
  owner: string;
  status: string;
  amount: number;
  due: string;
  phone: string;
  mail: string;
}

/**
 * All generated fields draw from this one sequence, so one more call inside `SALES` shifts every
 * value after it.
 */
const next = rnd(7);
const any = (words: string): string => {
  const list = words.split(' ');
  return list[Math.floor(next() * list.length)];
};
/**
 * A whole number from 0 to `limit - 1`, as long as `next()` stays below 1: `up(3)` is then a valid
 * index into `STATUS`.
 */
const up = (limit: number): number => Math.floor(next() * limit);

const WHAT = 'Поставка Монтаж Аудит Сервис Лицензии Ремонт Аренда Запуск Обучение Интеграция';
const OF = 'склада офиса сервера кофе фитнеса охраны сайта курса магазина завода';
const FIRST = 'Анна Борис Вера Глеб Дарья Егор Жанна Захар Ирина Кирилл';
const LAST = 'Лебедь Мороз Шевчук Коваль Бондарь Гончар Ткач Мельник';
const STATUS = [
  ['new', 'Новая', 'info'],
  ['work', 'В работе', 'acc'],
  ['done', 'Готова', 'ok'],
] as const;

export const SALES: Sale[] = Array.from({ length: 20_000 }, (_, i) => ({
  id: `S-${i + 1}`,
  name: `${any(WHAT)} ${any(OF)} ${up(9000)}`,
  client: `ООО «${any(LAST)} и ${any(FIRST)}»`,
  city: any('Москва Казань Пермь Тверь Омск'),
  owner: `${any(FIRST)} ${any(LAST)}`,
  status: STATUS[up(3)][0],
  amount: up(9_000_000),
  due: `${1 + up(28)} ${any('янв фев мар апр')}`,
  phone: `+7 (916) ${100 + up(899)}-12-34`,
  mail: `sale${i}@example.ru`,
}));

ent<Sale>({
  type: 'sold',
  one: 'Продажа',
  many: 'Продажи',
  icon: 'cart',
  persist: false,
  // Hands out the array itself, so a benchmark that writes to `SALES` changes what the system's
  // list reads.
  rows: () => SALES,
  title: (r) => r.name,
  tk: 'name',
  fields: [
    { k: 'id', l: 'Номер' },
    { k: 'name', l: 'Название' },
    { k: 'client', l: 'Клиент' },
    { k: 'city', l: 'Город' },
    { k: 'owner', l: 'Кто ведёт', t: 'user' },
    { k: 'status', l: 'Статус', t: 'select', opts: STATUS },
    { k: 'amount', l: 'Сумма', t: 'money' },
    { k: 'due', l: 'Срок', t: 'date' },
    { k: 'phone', l: 'Телефон', t: 'phone' },
    { k: 'mail', l: 'Почта', t: 'email' },
  ],
  cols: ['id', 'name', 'client', 'city', 'owner', 'status', 'amount', 'due', 'phone', 'mail'],
  status: { k: 'status' },
  views: [{ id: 'open', l: 'Открытые', f: (r) => r.status !== 'done' }],
});

XS.persist = false;
localStorage.setItem('kolmo.lv.sold', '{"ps":50}');
mod({ id: 'sales' as ModuleId, perm: null, name: 'Продажи', icon: 'cart', render: () => xView('sold') });
S.route = 'sales';
// What moves in the sidebar is no part of a list.
sideHTML.wrap(() => () => EMPTY);
place(
  document.body,
  html`<div id="app"></div><div id="plain" style="position:fixed;inset:0 0 0 50%;z-index:1;overflow:auto;background:#fff"></div>`,
);
renderApp();

/** The plain list: 50 rows as markup. */
export function show(rows: readonly Sale[]): void {
  // Columns follow the order in which `SALES` sets its properties, and a status appears as its
  // key, such as `new`, not as its label.
  const cells = (r: Sale) => Object.values(r).map((value) => html`<td>${value}</td>`);
  place($('#plain')!, html`<table class="tbl">${rows.slice(0, 50).map((r) => html`<tr>${cells(r)}</tr>`)}</table>`);
}

/**
 * Search texts are worked out once, by record object, so `find` pays only for the comparison. A
 * status changed later doesn't reach them.
 */
const texts = new Map(SALES.map((r) => [r, textOf(r)]));

function textOf(r: Sale): string {
  return Object.values(r).join(' ').toLowerCase();
}

/** What a search in the plain list finds. */
export const find = (q: string): Sale[] => SALES.filter((r) => texts.get(r)!.includes(q));

const { port1, port2 } = new MessageChannel();

/** Until the frame with all that has changed is drawn. */
export const drawn = (): Promise<void> =>
  new Promise((resolve) => {
    // The message is posted from the frame callback and arrives as a later task, which lets the
    // browser draw in between. There is one handler for all callers: a second call before the
    // first has resolved would replace it and leave the first waiting forever.
    port1.onmessage = () => {
      // A changed row stays lit for a second, but not while others are measured.
      for (const animation of document.getAnimations()) animation.finish();
      resolve();
    };
    requestAnimationFrame(() => port2.postMessage(null));
  });
