/*
 * Registers suppliers as a record type with their form, cards, list and buttons. Purchase orders
 * and goods refer to a supplier by name and not by id, so the name works as a key: it has to be
 * unique, and onUpdate hands a rename on to renameBidder. The same name fills in the supplier of
 * an order or item created from here.
 */
import { PO, SKUS, SUPPLIERS, type Supplier } from '#data';
import { coTile, facts, fnum, html, ic, money, named, pct, stars, toast } from '#kit';
import { ent, xNew } from '#records';
import { toChat } from '#shell';
import { renameBidder } from '../procurement/rename-bidder.ts';

const TERMS = ['100% предоплата', '50% предоплата', 'Отсрочка 14 дней', 'Отсрочка 30 дней', 'Отсрочка 60 дней'];

const CATEGORIES = ['Электроника', 'Бытовая техника', 'Кофе', 'Упаковка', 'Косметика', 'Спорт', 'Детские товары', 'Продукты', 'Услуги'];

ent<Supplier>({
  type: 'supplier',
  one: 'Поставщик',
  many: 'Поставщики',
  acc: 'поставщика',
  forms: ['поставщик', 'поставщика', 'поставщиков'],
  g: 'm',
  icon: 'factory',
  route: 'procurement',
  tab: 'suppliers',

  rows: () => SUPPLIERS,
  newId: 'sp',
  tk: 'n',
  // Missing parts are dropped before joining, so no separator is left hanging: "Россия, Москва ·
  // Кофе" with a category, "Россия, Москва" without one.
  sub: (r) => [r.c, r.cat].filter(Boolean).join(' · '),
  lead: (r, size) => coTile(r.n, size),

  fields: [
    { k: 'n', l: 'Название', req: true, uniq: true, max: 80, w: 2 },
    { k: 'c', l: 'Страна и город', req: true, ph: 'Россия, Москва' },
    { k: 'cat', l: 'Категория', t: 'select', opts: CATEGORIES },
    { k: 'contact', l: 'Контактное лицо' },
    { k: 'em', l: 'Почта', t: 'email' },
    { k: 'terms', l: 'Условия оплаты', t: 'select', opts: TERMS },
    { k: 'cur', l: 'Валюта расчётов', t: 'select', opts: ['RUB', 'USD', 'EUR', 'CNY', 'KZT'], def: 'RUB' },
    { k: 'lead', l: 'Срок поставки', ph: '14 дней' },
    { k: 'r', l: 'Рейтинг', t: 'number', min: 0, max: 5, hint: 'От 0 до 5' },
    { k: 'ot', l: 'Поставки вовремя', t: 'pct', min: 0, max: 100 },
    { k: 'vol', l: 'Закупки за год', t: 'money', ro: true },
    { k: 'note', l: 'Заметки', t: 'textarea', adv: true },
  ],

  cols: [
    { k: 'n', w: 240, r: (r) => named(coTile(r.n, 30), r.n, r.c) },
    'cat',
    { k: 'r', r: (r) => r.r != null && html`<span class="row">${ic('star', 14)}${fnum(r.r, 1)}</span>` },
    'ot',
    'lead',
    'terms',
    'vol',
  ],
  sort: { k: 'vol', dir: 'desc' },
  views: [
    { id: 'kz', l: 'Россия', f: (r) => r.c.startsWith('Россия') },
    { id: 'late', l: 'Срывают сроки', f: (r) => r.ot != null && r.ot < 85 },
  ],
  // A missing rating or yearly total is shown as zero, but missing punctuality as a dash.
  // Comparing with null keeps a real 0 % apart from no data.
  card: (r) => html`
    ${named(coTile(r.n, 40), r.n, r.c)}
    <div class="row">${stars(r.r ?? 0)}<b class="num">${fnum(r.r ?? 0, 1)}</b></div>
    ${facts([
      ['Вовремя', r.ot == null ? '—' : pct(r.ot, 0, false)],
      ['Срок', r.lead || '—'],
      ['За год', money(r.vol ?? 0)],
    ])}`,

  acts: [
    { l: 'Создать заказ', makes: 'po', icon: 'truck', cls: 'pri', primary: true, run: (r) => xNew('po', { sup: r.n }) },
    {
      l: 'Написать',
      icon: 'mail',
      primary: true,
      // Asking for a chat and opening it are two steps: toChat gives a function where there is a
      // chat with this supplier. Otherwise only a toast about a draft letter appears, addressed to
      // the contact person or, without one, to the company.
      run(r) {
        const write = toChat(r.n);
        if (write) write();
        else toast(`Черновик письма для ${r.contact || r.n} создан. Mirel перевёл его на английский`, 'info');
      },
    },
  ],

  onUpdate(_, changes) {
    // Edits of other fields end here. A rename needs both names, the old one to find what refers
    // to it and the new one to put there.
    const name = changes.find(({ k }) => k === 'n');
    if (name) renameBidder(String(name.from), String(name.to));
  },

  // Matched by name, so a record whose sup differs in a single letter is missing from these lists.
  // Add carries the same name, which makes a new record appear in the list it was created from.
  related: (r) => [
    { t: 'po', l: 'Заказы', rows: PO.filter(({ sup }) => sup === r.n), add: { sup: r.n } },
    { t: 'sku', l: 'Товары', rows: SKUS.filter(({ sup }) => sup === r.n), add: { sup: r.n } },
  ],

  file: 'поставщики',
});
