/*
 * Goes through the types of fields and checks how a value is shown, what is found wrong with it
 * and what its control gives back. `field()` makes a bare description that goes straight to
 * `xFmt`, `xPlain` or `xCheck`. `edit()` puts the control on the page and starts a form for it, so
 * that masks and `xReadOne` deal with a live input. The type 'probe', from its own module,
 * supplies the records for references, due dates and checklists.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { $, dateStr, element, html, plainText } from '#kit';
import {
  type AnyField,
  formId,
  type Row,
  startForm,
  xCheck,
  xCtl,
  xFld,
  xFmt,
  xGet,
  xLinesTotHTML,
  xPlain,
  xReadOne,
} from '#records';
import { probe } from './probe.ts';

const field = (t: AnyField['t'], more: Partial<AnyField> = {}): AnyField => ({ k: 'x', l: 'Поле', t, ...more });

/** A field alone on the page, as in a cell that is being edited. */
function edit(f: AnyField, value: unknown) {
  // The control and the form are tied by this id, so both have to get the same one. The control
  // must be in the page before the form starts.
  const fid = formId();
  const root = element(html`<div>${xCtl(f, value, {}, fid)}</div>`);
  document.body.append(root);
  const form = startForm({ root, fid, t: 'probe', mode: 'edit', fields: { x: f }, first: { x: value } });
  const control = $('.ctl', root)!;
  return { form, control, input: $<HTMLInputElement>('input, select, textarea', control)! };
}

/**
 * An option is its value, its label and perhaps a tone; the first one does without.
 */
const TONED = [
  ['new', 'Новая'],
  ['done', 'Готова', 'ok'],
] as const;

test('values as people read them', () => {
  const shown = (f: AnyField, value: unknown, r: Row = {}) => plainText(xFmt(f, value, r));
  // Six types times four kinds of nothing all give a dash. Zero is not among them and is shown as
  // a number below.
  for (const t of ['text', 'money', 'select', 'tags', 'lines', 'date'] as const)
    for (const nothing of [undefined, null, '', []]) expect(shown(field(t), nothing)).toBe('—');
  expect(shown(field('money'), 42_000_000)).toBe('42\u00a0млн\u00a0₽');
  expect(shown(field('number', { unit: 'кг' }), 0)).toBe('0 кг');
  expect(shown(field('select', { opts: TONED }), 'done')).toBe('Готова');
  expect(shown(field('select', { opts: TONED }), 'gone')).toBe('gone');
  expect(shown(field('ref', { ref: 'probe' }), 'П-2')).toBe('Доставка');
  // Neither record exists, but the two are shown differently: П-99 as it is written, and p99 as
  // deleted.
  expect(shown(field('ref', { ref: 'probe' }), 'П-99')).toBe('П-99');
  expect(shown(field('ref', { ref: 'probe' }), 'p99')).toBe('удалено');
  expect(shown(field('biz'), 'all')).toContain('Холдинг');
  expect(shown(field('secret'), 'abc')).toBe('••••••••');
  expect(shown(field('bool'), true)).toBe('Да');
  expect(shown(field('bool', { on: 'Закрыт', off: 'Открыт' }), false)).toBe('Открыт');
  expect(shown(field('url'), 'https://tarvik.ru/a')).toBe('tarvik.ru/a');
  // An empty list and undefined must not reach `fmt`, as undefined has no `join` and the error
  // would be logged. 'Анна' is a text without `join`, so there `fmt` does fail, and a dash is
  // shown instead of breaking the page.
  const names = field('users', { fmt: (v) => (v as string[]).join(' и ') });
  const broken = vi.spyOn(console, 'error').mockReturnValue();
  expect([['Анна', 'Лев'], [], undefined].map((value) => shown(names, value))).toEqual(['Анна и Лев', '—', '—']);
  expect(broken).not.toHaveBeenCalled();
  expect(shown(names, 'Анна'), 'what it can not show').toBe('—');
  broken.mockRestore();
  expect(shown(field('text'), '<b>')).toBe('<b>');
  expect(xPlain(field('tags'), [])).toBe('—');
  // 2 * 10.5 = 21, and the unit price itself isn't told.
  expect(xPlain(field('lines'), [{ n: 'Монтаж', q: 2, p: 10.5 }])).toBe('1 позиция на 21\u00a0₽');
  expect(
    xPlain(field('check'), [
      { t: 'а', d: true },
      { t: 'б', d: false },
    ]),
  ).toBe('1 из 2');
});

test('a star asks for what has to be filled in, not for a choice that is always there', () => {
  const hasStar = (t: AnyField['t'], value: unknown, more?: Partial<AnyField>) =>
    !!$('i', element(xFld(field(t, { req: true, opts: TONED, ...more }), value, {}, 'f')));
  // The star stays when a text is filled in, because it can be emptied again. A select that has a
  // value can't be, and a read-only field asks for nothing.
  expect([hasStar('text', ''), hasStar('text', 'Склад'), hasStar('select', '')]).toEqual([true, true, true]);
  expect([hasStar('select', 'new'), hasStar('text', '', { ro: true })]).toEqual([false, false]);
});

test('a date that has passed is overdue until the work is done', () => {
  // The date is yesterday, and 'err' in the markup marks it as overdue. A plain date field,
  // without the settings of `due`, doesn't get the mark.
  const late = (f: AnyField, r: Row) => String(xFmt(f, dateStr(-1), r)).includes('err');
  expect(late(probe.F.due!, { st: 'new' })).toBe(true);
  expect(late(probe.F.due!, { st: 'done' })).toBe(false);
  expect(late(field('date'), {})).toBe(false);
});

test('what is wrong with a value, by the type of its field', () => {
  // Each case is a field, a value and the message, where an empty one means that nothing is wrong.
  // Amounts end at 10^12 either way, so 999 999 999 999.99 just passes. Line items are held to
  // this by their total, where 1e200 * 1e200 overflows to Infinity, and by each quantity: 1e13 at
  // a price of 0 is refused too. 31.02.2027 has the right form but is no day. For ИНН 7707083893
  // the weighted sum of the first nine digits is 267, and 267 mod 11 = 3 is its last digit; with 4
  // it fails.
  const cases: [AnyField, unknown, string][] = [
    [field('text', { req: true }), '', 'Заполните поле'],
    [field('lines', { req: true }), [], 'Добавьте хотя бы одну позицию'],
    [field('text', { max: 3 }), 'абвг', 'Не длиннее 3 символов'],
    [field('money'), 'много', 'Введите число, например 42 000 или 4,5 млн'],
    [field('number', { min: 0 }), -1, 'Не меньше 0'],
    [field('pct', { max: 99.5 }), 100, 'Не больше 99,5'],
    [field('number', { min: 0, max: 9 }), 0, ''],
    [field('money'), 1e308, 'Не больше 1\u00a0000\u00a0000\u00a0000\u00a0000'],
    [field('money'), -1e13, 'Не меньше −1\u00a0000\u00a0000\u00a0000\u00a0000'],
    [field('money'), 999_999_999_999.99, ''],
    [
      field('lines'),
      [{ n: 'а', q: 1e200, p: 1e200 }],
      'Не больше 1\u00a0000\u00a0000\u00a0000\u00a0000\u00a0₽ за все позиции',
    ],
    [
      field('lines'),
      [{ n: 'а', q: 1e13, p: 0 }],
      'Не больше 1\u00a0000\u00a0000\u00a0000\u00a0000\u00a0₽ за все позиции',
    ],
    [field('email'), 'a@b', 'Почта в формате imya@company.ru'],
    [field('email'), 'a@b.ru', ''],
    [field('phone'), '+7 (916) 123', 'Нужно 11 цифр, например +7 (916) 123-45-67'],
    [field('url'), 'не сайт', 'Адрес в формате company.ru'],
    [field('bin'), '770708', 'ИНН — 10 цифр у организации или 12 у ИП и физлица'],
    [field('bin'), '7707083894', 'Контрольная цифра ИНН не сходится. Проверьте номер'],
    [field('bin'), '7707083893', ''],
    [field('iban'), '4070281', 'Расчётный счёт — 20 цифр, например 40702 810 4 3800 0123456. У нерезидента — IBAN'],
    [field('date'), 'скоро', 'Дата в формате 18.10.2026'],
    [field('date'), '31.02.2027', 'Дата в формате 18.10.2026'],
    [
      field('lines'),
      [
        { n: 'а', q: 1, p: 0 },
        { n: 'б', q: 0, p: 1 },
      ],
      'Строка 2: укажите наименование, количество больше нуля и цену',
    ],
    [field('text', { check: (v) => (v === 'да' ? 'Точнее' : undefined) }), 'да', 'Точнее'],
  ];
  for (const [f, value, wrong] of cases)
    expect(xCheck(f, value, {}, { t: '', mode: 'create' }), `${f.t} ${value}`).toBe(wrong);
});

test('looking at a value and leaving its control doesn’t change it', () => {
  // These are values that a control could easily spoil: the option 2 is a number, though the page
  // knows only texts; Тула isn't among the options; 0.125 and 1 234 567.89 have more digits than a
  // short form would show; and the text has an empty line in it.
  const values: [AnyField, unknown][] = [
    [field('text'), 'Склад «Север»'],
    [field('textarea'), 'Первая\n\nтретья'],
    [field('number'), 0.125],
    [field('money'), 1_234_567.89],
    [field('range'), 40],
    [
      field('select', {
        opts: [
          [1, 'Один'],
          [2, 'Два'],
        ],
      }),
      2,
    ],
    [field('select', { opts: TONED, seg: true }), 'done'],
    [field('select', { opts: ['Москва'], req: true }), 'Тула'],
    [field('bool'), true],
    [field('color'), '#BE185D'],
    [field('date'), dateStr(-200)],
    [field('date'), dateStr(200)],
    [field('tags'), ['опт', 'срочно']],
    [field('phone'), '+7 (916) 204-37-15'],
    [field('iban'), '40702 810 4 3800 0123456'],
    [field('lines'), [{ n: 'Смарт-часы', q: 0.125, p: 99.5 }]],
    [field('check'), [{ t: 'Позвонить', d: true }]],
  ];
  for (const [f, value] of values) {
    const { control, input } = edit(f, value);
    // Both events are sent with the value untouched, as if a person had come and gone, so the
    // control reads and formats what it holds.
    for (const type of ['input', 'change']) input.dispatchEvent(new Event(type, { bubbles: true }));
    expect(xReadOne(control), f.t).toEqual(value);
  }
});

test('masks give way to the person who types', async () => {
  const { control, input } = edit(field('phone'), '');
  const type = async (keys: string) => {
    await userEvent.keyboard(keys);
    return input.value;
  };
  input.focus();
  expect(await type('9161234567')).toBe('+7 (916) 123-45-67');
  // Three presses take three digits, 7, 6 and 5; the hyphens go along and cost no press of their
  // own. Five more take 4, 3, 2, 1 and 6, and 91 is left.
  expect(await type('{Backspace}{Backspace}{Backspace}')).toBe('+7 (916) 123-4');
  // Over the hyphen, the blank and the bracket.
  expect(await type('{Backspace}{Backspace}{Backspace}{Backspace}{Backspace}')).toBe('+7 (91');
  expect(await type('61234567')).toBe('+7 (916) 123-45-67');
  // In the middle: before "45" a digit of the group in front goes, and another one takes its place.
  input.setSelectionRange(13, 13);
  // Position 13 is right behind the hyphen, so the digit that goes is the 3 in front of it. The
  // rest moves up: 12 and 4567 become 124-56-7.
  expect(await type('{Backspace}')).toBe('+7 (916) 124-56-7');
  expect(await type('9')).toBe('+7 (916) 129-45-67');
  // The 9 closes its group, and the caret steps over the hyphen to stand before 45 again, ready
  // for the next digit.
  expect(input.selectionStart).toBe(13);
  expect(xReadOne(control)).toBe('+7 (916) 129-45-67');
  // A leading 8 is rewritten as +7, while a number with another country code keeps the form in
  // which it was entered.
  await userEvent.fill(input, '8 903 518 60 42');
  expect(input.value).toBe('+7 (903) 518-60-42');
  await userEvent.fill(input, '+375 29 123-45-67');
  expect(input.value).toBe('+375 29 123-45-67');
});

test('a time of day needs no colon to be typed, and has one', async () => {
  const { control, input } = edit(field('time'), '');
  input.focus();
  // The steps go on in the same input. Four presses empty 11:30, which has five signs, so the
  // colon goes together with a digit. 930 becomes 9:30, with an hour of one digit.
  for (const [keys, value] of [
    ['1100', '11:00'],
    ['{Backspace}{Backspace}30', '11:30'],
    ['{Backspace}{Backspace}{Backspace}{Backspace}', ''],
    ['930', '9:30'],
  ]) {
    await userEvent.keyboard(keys);
    expect(xReadOne(control), keys).toBe(value);
  }
  await userEvent.fill(input, '7:05');
  expect(input.value).toBe('7:05');
});

test('a checklist is worked through where it is shown', () => {
  const r = xGet('probe', 'П-1')!;
  r.todo = [{ t: 'Позвонить', d: false }];
  const list = element(html`<div>${xFmt(probe.F.todo!, r.todo, r, { t: 'probe', id: 'П-1' })}</div>`);
  document.body.append(list);
  // It is the only item, so one tick completes the list and brings the toast. The tick and the new
  // item must both reach the stored record `r`, not just the page.
  $('label input', list)!.click();
  expect($('.toast')!.textContent).toContain('Все пункты чек-листа выполнены');
  const adder = $<HTMLInputElement>('[data-add]', list)!;
  adder.value = ' Отправить ';
  // The item is added on `change`, without the blanks around its text and not yet done.
  adder.dispatchEvent(new Event('change', { bubbles: true }));
  expect(r.todo).toEqual([
    { t: 'Позвонить', d: true },
    { t: 'Отправить', d: false },
  ]);
});

test('totals of line items, with VAT on top, inside or none', () => {
  const items = [{ n: 'Монтаж', q: 2, p: 500 }];
  // Amounts are written with no-break spaces, which are turned into plain ones to keep the
  // expected texts readable.
  const total = (vat: string | undefined, included = false) =>
    plainText(xLinesTotHTML(items, vat, included)).replace(/\u00a0/g, ' ');
  expect(total(undefined)).toBe('Итого 1 000 ₽');
  // '0' states that there is no VAT, while undefined says nothing about it.
  expect(total('0')).toBe('Без НДС · Итого 1 000 ₽');
  expect(total('20')).toBe('Без НДС 1 000 ₽ · НДС 20% 200 ₽ · Итого 1 200 ₽');
  // On top, 20% of 1000 is 200 and the total grows to 1200. Inside, the total stays 1000 and the
  // tax is 1000 * 20 / 120 = 166.67.
  expect(total('20', true)).toBe('Итого 1 000 ₽ · в т. ч. НДС 20% 166,67 ₽');
});
