/*
 * Registers a record type with a table in memory and gives tests the means to find its controls:
 * by field key in the top dialog, or by the text of a button. Importing it is enough to get the
 * hooks, which put two known records into the table before a test and afterwards clear popover,
 * dialogs, drafts and page. Tests may therefore leave a form open, but must not count on records
 * made by the test before.
 */
import { afterEach, beforeEach } from 'vitest';
import type { CheckItem, LineItem } from '#data';
import { $, $$, closeModal, closePop, MODALS } from '#kit';
import { ent, XDRAFT } from '#records';
import '#kit/styles.css';
import '../../app/app/tarvik-mirel/records/styles.css';
import { replaceRows } from '#records/storage/demo.ts';

/** A record with a field of every type that behaves in a way of its own. */
export interface Probe {
  id: string;
  name: string;
  sum?: number;
  level?: number;
  st?: 'new' | 'work' | 'done';
  city?: string;
  why?: string;
  who?: string;
  parent?: string;
  due?: string;
  tags?: string[];
  team?: string[];
  ph?: string;
  inn?: string;
  acc?: string;
  key?: string;
  vat?: string;
  lines?: LineItem[];
  todo?: CheckItem[];
  result?: string;
}

const PROBES: Probe[] = [];

export const probe = ent<Probe>({
  type: 'probe',
  one: 'Проба',
  many: 'Пробы',
  icon: 'box',
  tk: 'name',
  rows: () => PROBES,
  newId: 'П-',
  title: (r) => r.name,
  sticky: ['city'],
  status: {
    k: 'st',
    // From 'new' only 'work' is offered; in other cases, a missing status among them, 'new' and
    // 'done'. So П-2, which is in work, can go either way, and 'done' asks for the result first.
    next: (r) => (r.st === 'new' ? ['work'] : ['new', 'done']),
    need: { done: { title: 'Чем закончилось?', fields: [{ k: 'result', l: 'Итог', req: true }] } },
  },
  ai: ({ amount, company }) => ({ name: company, sum: amount }),
  fields: [
    { k: 'name', l: 'Название', req: true, max: 40, uniq: true },
    { k: 'sum', l: 'Сумма', t: 'money', min: 0 },
    {
      k: 'level',
      l: 'Уровень',
      t: 'select',
      opts: [
        [1, 'Первый'],
        [2, 'Второй'],
      ],
    },
    {
      k: 'st',
      l: 'Состояние',
      t: 'select',
      seg: true,
      def: 'new',
      opts: [
        ['new', 'Новая'],
        ['work', 'В работе'],
        ['done', 'Готова', 'ok'],
      ],
    },
    { k: 'city', l: 'Город', t: 'select', opts: ['Москва', 'Казань'] },
    { k: 'why', l: 'Почему не Москва', req: true, when: (r) => r.city === 'Казань' },
    { k: 'who', l: 'Ответственный', t: 'user' },
    { k: 'parent', l: 'Связана с', t: 'ref', ref: 'probe', create: true },
    { k: 'due', l: 'Срок', t: 'date', due: true, doneIf: (r) => r.st === 'done' },
    { k: 'tags', l: 'Метки', t: 'tags', sugg: ['опт', 'срочно'] },
    { k: 'team', l: 'Команда', t: 'users' },
    { k: 'ph', l: 'Телефон', t: 'phone' },
    { k: 'inn', l: 'ИНН', t: 'bin' },
    { k: 'acc', l: 'Счёт', t: 'iban' },
    { k: 'key', l: 'Ключ', t: 'secret' },
    {
      k: 'vat',
      l: 'НДС',
      t: 'select',
      seg: true,
      opts: [
        ['22', '22%'],
        ['0', 'Без НДС'],
      ],
    },
    { k: 'lines', l: 'Состав', t: 'lines', cat: 'sku' },
    { k: 'todo', l: 'Чек-лист', t: 'check' },
  ],
  cols: ['name', 'sum'],
});

/** The control of a field in the dialog on top, and what a person works with in it. */
export const ctl = (key: string): HTMLElement => $(`[data-fk=${key}]`, MODALS.at(-1))!;
/**
 * For a date this is the text field, not the button that opens the calendar; for line items and
 * checklists, a field of the first row.
 */
export const input = (key: string): HTMLInputElement =>
  $<HTMLInputElement>('input, textarea, select, button', ctl(key))!;

/** The button of the dialog or popover on top that carries the text. */
export const button = (text: string): HTMLButtonElement =>
  $$<HTMLButtonElement>('.pop button, .modal button').findLast((el) => el.textContent?.includes(text))!;

export const message = (key: string): string => $('.fh', ctl(key).parentElement!)!.textContent!;

// The sum, quantity and price have more decimals than money is shown with, so rounding on the way
// through a form would be noticed. П-2 has only a name and a status.
beforeEach(() => {
  replaceRows('probe', [
    {
      id: 'П-1',
      name: 'Оснащение склада',
      sum: 1234.5678,
      level: 2,
      st: 'new',
      due: '7 мар 2019',
      lines: [{ n: 'Монтаж', q: 0.125, p: 99.999 }],
    },
    { id: 'П-2', name: 'Доставка', st: 'work' },
  ]);
});

// closeModal must take a dialog off the stack at each turn, or the loop never ends. Drafts are
// deleted one by one, because XDRAFT is an import that other modules hold as the same object.
afterEach(() => {
  closePop();
  while (MODALS.length) closeModal(true);
  for (const type in XDRAFT) delete XDRAFT[type];
  document.body.replaceChildren();
});
