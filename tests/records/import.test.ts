/*
 * Drives the import dialog as a person does, from a file or typed text through the matching of
 * columns and the preview to the result, and compares the records with what was written. `choose`
 * opens the dialog and loads bytes, `next` presses its main button, and `finish` presses it once
 * more and runs the import on fake timers. Exports caught by `saved` go back in by the same way,
 * which shows what a round trip changes. Ids and counts rest on the two records that `probe`
 * starts with, П-1 and П-2.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { $, $$, A, closeModal, element, html, MODALS } from '#kit';
import {
  type AnyField,
  can,
  cellReader,
  DB,
  ENT,
  ent,
  META,
  type Row,
  TRASH,
  xCreate,
  xDelete,
  xExport,
  xGet,
  xl,
  xMeta,
} from '#records';
import { comesFrom } from '#records/exchange/names.ts';
import { button, probe } from './probe.ts';

// Without a usable id, a row of a file finds its record by this field, so the tests below count on
// equal names being twins.
probe.dupKey = 'name';

/** The bytes of a text in the encoding in which Russian spreadsheet programs save by default. */
const old = (text: string): Uint8Array<ArrayBuffer> =>
  Uint8Array.from([...text], (char) => {
    // The blank at the front of the lookup string takes index 0, so `at > 0` is false both for a
    // blank and for a character that is not in the string. Russian letters are shifted as a block:
    // 0x410 becomes 0xc0 and 0x44f becomes 0xff. Other characters keep their code, of which the
    // array stores only the lowest eight bits, so samples must stay within these sets.
    const code = char.charCodeAt(0);
    const at = ' Ё№«»ё'.indexOf(char);
    return at > 0
      ? [0xa8, 0xb9, 0xab, 0xbb, 0xb8][at - 1]
      : code >= 0x410 && code <= 0x44f
        ? code - 0x410 + 0xc0
        : code;
  });

const HEAD =
  'Название;Сумма, руб;Состояние;Город;Почему не Москва;Ответственный;Срок;Метки;Команда;Телефон;ИНН;Связана с;Состав;Чек-лист;Ключ';
/**
 * Row numbers in the messages count as a spreadsheet does: the heading is 1, the name with a line
 * break inside its quotes is 3 as a whole, the blank row is 4, and «Доставка» is 5, although it
 * stands on the sixth line of the text.
 */
const FILE = [
  HEAD,
  'ООО "Ромашка";1 250 000,50;В работе;Москва;;Анна Берестова;05.03.2019;опт, срочно;Анна Берестова;8 916 204-37-15;7707083893;Доставка;"Монтаж x 2 по 1500.5; Выезд; срочный x 1 по 900";"[x] Договор; [ ] Счёт";тайна',
  '"Склад ""Север""',
  'вторая очередь";4,5 млн;новая;;;;;;;;;;;;',
  '',
  'Доставка;много;Готово;Казань;;;32.13;;;123;7707083894;Нет такой;;;',
  'Ёлка;;;;;;;;;;;;;;',
].join('\r\n');

/**
 * Runs of white space, no-break spaces among them, become one blank, so that expected texts don't
 * depend on markup or on the spacing inside numbers.
 */
const body = () => $('.modal .body')!.textContent!.replace(/\s+/g, ' ');
const next = () => $('.modal footer .pri')!.click();

/**
 * A file input accepts only a FileList, which DataTransfer can build, and setting it from a script
 * fires no event, so `change` is sent by hand. The file is read asynchronously, hence the polling.
 * The newest toast is searched along with the dialog, so a test can wait for a failure message as
 * well as for success.
 */
async function choose(bytes: Uint8Array<ArrayBuffer>, answer = 'Mirel сопоставил', type = 'probe') {
  A.xImport!(element(html`<i data-t="${type}"></i>`));
  const input = $<HTMLInputElement>('.modal [type=file]')!;
  const files = new DataTransfer();
  files.items.add(new File([bytes], 'Таблица.csv'));
  input.files = files.files;
  input.dispatchEvent(new Event('change', { bubbles: true }));
  await expect.poll(() => body() + $('.toast:last-child')?.textContent).toContain(answer);
}

/** Lets the progress bar run through. */
async function finish() {
  // The clock has to be faked before the button is pressed, or the timers that the import starts
  // would be real ones and advancing would not reach them. Real time returns at the end for the
  // steps that follow.
  vi.useFakeTimers();
  next();
  await vi.advanceTimersByTimeAsync(5000);
  vi.useRealTimers();
}

/**
 * Deep copies, because an import may change the records in place, and a snapshot that shared them
 * would change along with them.
 */
const rows = () => probe.rows().map((r) => structuredClone(r));

/** What a list and the settings save as files. */
async function saved(...exports: (() => unknown)[]): Promise<string[]> {
  // The stub hands the same `save` to each export, so the results stand in the order of the calls.
  // Saving is asynchronous, therefore the stub stays until as many files have arrived as exports
  // were started.
  const save = vi.fn();
  globalThis.claude = { use: async () => ({ save }) as never };
  for (const run of exports) run();
  await expect.poll(() => save.mock.calls.length).toBe(exports.length);
  globalThis.claude = undefined;
  return save.mock.calls.map(([{ data }]) => data);
}

const asCSV = () => xExport(xl('probe'), 'all', 'csv');

beforeEach(() => {
  META.clear();
  // However slow the machine is, nothing here is long work.
  vi.spyOn(performance, 'now').mockReturnValue(0);
});

test('a table from a spreadsheet: errors are corrected, then export and import change nothing', async () => {
  await choose(old(FILE));
  expect(body()).toContain('Найдено 4 строки и 15 колонок. Mirel сопоставил 14 из них');
  next();

  // Rows have the numbers that the spreadsheet shows, whatever line breaks and blank rows there are.
  expect($$('.modal .kpi .value').map((el) => el.textContent)).toEqual(['3', '1', '0']);
  // The third row of the preview is row 5 of the file. It asks for «Почему не Москва» because its
  // city is Казань; the first row has Москва and may leave that cell empty.
  const wrong = $$('.modal tbody tr:nth-child(3) small').map((el) => el.textContent);
  expect($('.modal .note')!.textContent).toContain('Строка 5: Сумма: введите число');
  expect(wrong).toEqual([
    'Сумма: введите число, например 42 000 или 4,5 млн',
    'Состояние: нет значения «Готово»',
    'Почему не Москва: заполните поле',
    'Связана с: нет значения «Нет такой»',
    'Срок: дата в формате 18.10.2026',
    'Телефон: нужно 11 цифр, например +7 (916) 123-45-67',
    'ИНН: контрольная цифра ИНН не сходится. Проверьте номер',
  ]);

  // Two steps back lead from the preview over the columns to the text itself, which can be
  // corrected there without choosing the file again.
  button('Назад').click();
  button('Назад').click();
  const area = $<HTMLTextAreaElement>('#xImpText')!;
  // A dot in the pattern matches no line break, so the replacement ends with this row and leaves
  // «Ёлка» below it alone.
  area.value = area.value.replace(/Доставка;много.*/, 'Доставка;300000;Готова;Казань;Там склад;;31.12.2019;;;;;;;;');
  next();
  next();
  await userEvent.click($('[value=update]')!);
  await finish();
  expect(body()).toContain('Импорт завершён');
  // The same digits as in the preview, with another meaning: three records were created and one,
  // П-2, was updated, which the correction has turned from a wrong row into a match.
  expect($$('.modal .kpi .value').map((el) => el.textContent)).toEqual(['3', '1', '0']);

  // New records stand in front of the older ones in the order of the file. A semicolon separates
  // lines of «Состав» only after a complete "x quantity по price", so "Выезд; срочный" stays one
  // name. 4,5 млн is stored as 4500000, and the line break inside a name as a plain \n.
  expect(probe.rows().slice(0, 3)).toMatchObject([
    {
      name: 'ООО "Ромашка"',
      sum: 1_250_000.5,
      st: 'work',
      city: 'Москва',
      who: 'Анна Берестова',
      due: '5 мар 2019',
      tags: ['опт', 'срочно'],
      team: ['Анна Берестова'],
      ph: '+7 (916) 204-37-15',
      inn: '7707083893',
      parent: 'П-2',
      lines: [
        { n: 'Монтаж', q: 2, p: 1500.5 },
        { n: 'Выезд; срочный', q: 1, p: 900 },
      ],
      todo: [
        { t: 'Договор', d: true },
        { t: 'Счёт', d: false },
      ],
    },
    { name: 'Склад "Север"\nвторая очередь', sum: 4_500_000, st: 'new' },
    // An empty cell leaves what a new record starts with.
    { name: 'Ёлка', st: 'new', sum: undefined },
  ]);
  expect(probe.rows()[0].key, 'no secrets from files').toBeFalsy();
  expect(xGet('probe', 'П-2')).toMatchObject({ sum: 300_000, st: 'done', why: 'Там склад' });
  button('Готово').click();

  const before = rows();
  // The length of each history is compared too: an update with equal values must not leave an
  // entry, which comparing the records alone would not show.
  const history = before.map((r) => xMeta('probe', r.id).h.length);
  const [file] = await saved(asCSV);
  await choose(new TextEncoder().encode(file));
  next();
  expect(body()).not.toContain('Строка 2:');
  await userEvent.click($('[value=update]')!);
  await finish();
  expect(rows()).toEqual(before);
  expect(before.map((r) => xMeta('probe', r.id).h.length)).toEqual(history);
  // The second export has to equal the first to the last character, so nothing may drift in how
  // numbers, dates and quotes are written and read.
  expect(await saved(asCSV)).toEqual([file]);
});

test('an update writes only what the file has columns for', async () => {
  const before = structuredClone(xGet('probe', 'П-1')!);
  // Names match whatever their case, so both upper rows mean П-1. The 5 is dropped in favour of
  // 1234,5678, which the record has already, and the capital letter of the name is all that
  // changes. The empty sum of «Доставка» changes nothing.
  await choose(new TextEncoder().encode('Название;Сумма\nОснащение склада;5\nоснащение склада;1234,5678\nДоставка;'));
  next();
  expect($$('.modal .kpi .value')[2].textContent).toBe('3');
  // Of several rows for one record the last counts.
  await userEvent.click($('[value=update]')!);
  await finish();
  expect(xGet('probe', 'П-1')).toEqual({ ...before, name: 'оснащение склада' });
  expect(probe.rows()).toHaveLength(2);
});

test('a corrected export changes the records that it came from, whatever they are called', async () => {
  // Now П-2 and П-3 have the same name, and only the id can tell which of them a row means.
  xCreate('probe', { name: 'Доставка', sum: 7 }, { end: true });
  const [file] = await saved(asCSV);
  // П-2 gets another name and П-3 another sum, both found by id. The row of П-1 loses its id and
  // is still found by its name, though that is written with a small letter.
  const corrected = file
    .replace('"П-2";"Доставка"', '"П-2";"Перевозка"')
    .replace('"П-3";"Доставка";"7"', '"П-3";"Доставка";"8"')
    .replace('"П-1";"Оснащение склада"', '"";"оснащение склада"')
    // A new one, and a record that is gone by now.
    .concat('\r\n"";"Доставка";"10"\r\n"П-99";"Доставка";"9"');
  await choose(new TextEncoder().encode(corrected));
  expect($<HTMLSelectElement>('.modal tbody select')!.value).toBe('id');
  next();
  expect(body()).toContain('Что делать с совпадениями по полям «Название» и «ID»');
  await userEvent.click($('[value=update]')!);
  await finish();
  // Both added rows become new records, and П-99 is not taken over as an id. New ids are given
  // from the last row upwards, П-4 before П-5, while the list keeps the order of the file.
  expect(probe.rows().map(({ id, name, sum }) => [id, name, sum])).toEqual([
    ['П-5', 'Доставка', 10],
    ['П-4', 'Доставка', 9],
    ['П-1', 'оснащение склада', 1234.5678],
    ['П-2', 'Перевозка', undefined],
    ['П-3', 'Доставка', 8],
  ]);
  button('Готово').click();

  // Ids that another program has given find nothing here, so names do.
  await choose(new TextEncoder().encode('ID;Название\n17;Перевозка'));
  expect($<HTMLSelectElement>('.modal tbody select')!.value).toBe('');
  next();
  expect(body()).toContain('Что делать с совпадениями по полю «Название»');
});

test('an export of former days adds what was deleted once, however often it is imported', async () => {
  const [file] = await saved(asCSV);
  xDelete('probe', 'П-1', { quiet: true });
  // In the first round nothing answers to the row of the deleted record, so it is added. In the
  // second the row finds what the first has added, and the list stays at two.
  for (const status of ['Новая', 'Совпадение']) {
    await choose(new TextEncoder().encode(file));
    next();
    expect($('.modal tbody tr')!.textContent).toContain(status);
    await userEvent.click($('[value=update]')!);
    await finish();
    expect(probe.rows().map((r) => r.name)).toEqual(['Оснащение склада', 'Доставка']);
    button('Готово').click();
  }
});

// Each line has the exact value, what a file may have made of it, and whether the two count as
// one. Leading zeros may be lost, and 500100732259 rounded to six digits is 5,00101E+11 but not
// 5,00102E+11. Accents may be dropped, though no letters. A sign that an encoding lacks becomes a
// question mark, and the emoji two, as it takes two code units.
test.each([
  ['0071234567', '71234567', true],
  ['500100732259', '5,00101E+11', true],
  ['500100732259', '5,00102E+11', false],
  ['Tarvik Café', 'Tarvik Cafe', true],
  ['Tarvik Café', 'Tarvik Caf', false],
  ['−15%: чай × 2 по 50 ₽ 😀', '-15%: чай x 2 по 50 ? ??', true],
])('another program may have made of %s: %s', (known, text, is) => {
  expect(comesFrom(text, known)).toBe(is);
});

test('a number that a spreadsheet has rounded leaves the exact one', async () => {
  xGet('probe', 'П-1')!.sum = 123_456_789_000;
  xGet('probe', 'П-2')!.sum = 5;
  // 1,23457E+11 is what 123456789000 looks like after rounding, so the exact sum stays. 1,2E+6
  // cannot have come from 5, so it is a real change and is written.
  await choose(new TextEncoder().encode('ID;Название;Сумма\nП-1;Склад;1,23457E+11\nП-2;Доставка;1,2E+6'));
  next();
  await userEvent.click($('[value=update]')!);
  await finish();
  expect(probe.rows()).toMatchObject([
    { name: 'Склад', sum: 123_456_789_000 },
    { name: 'Доставка', sum: 1_200_000 },
  ]);
});

test('a copied row overwrites nothing, and accounts stay as they are', async () => {
  xCreate('probe', { name: 'Со счётом', acc: '40702810438000123456' }, { end: true });
  const before = rows();
  const [file] = await saved(asCSV);
  expect(file).toContain('"40702 810 4 3800 0123456"');
  // The copied row has the id in a small letter and must still be recognised as П-1. The heading
  // and three records take rows 1 to 4, which makes the copy row 5. It is refused, and the
  // original in row 2 stays untouched.
  await choose(new TextEncoder().encode(`${file}\r\n"п-1";"Копия"`));
  next();
  expect($('.modal .note')!.textContent).toContain(
    'Строка 5: п-1 уже есть в строке 2. У новой записи оставьте «ID» пустым',
  );
  await userEvent.click($('[value=update]')!);
  await finish();
  expect(rows()).toEqual(before);
});

test('an empty cell clears a field only where the row has the id', async () => {
  // Both files meet the same record, and the second clears its sum, so the case that keeps it has
  // to come first.
  for (const [file, sum] of [
    ['Название;Сумма\nОснащение склада;', 1234.5678],
    ['ID;Название;Сумма\nП-1;Оснащение склада;', undefined],
  ] as const) {
    await choose(new TextEncoder().encode(file));
    next();
    await userEvent.click($('[value=update]')!);
    await finish();
    expect(xGet('probe', 'П-1')!.sum).toBe(sum);
    button('Готово').click();
  }
});

test.each([
  ['Сумма', ['1.250.000', '850.000', '-1.250 ₽', '12.5'], [1_250_000, 850_000, -1250, 12.5]],
  ['Сумма', ['1.234.567', '1.500 млн'], [1_234_567, 1_500_000]],
  ['Сумма', ['850,000', '1,250,000', '0,125'], [850_000, 1_250_000, 0.125]],
  ['Сумма', ['1.250,00', '850.000'], [1250, 850_000]],
  ['Сумма', ['850.000', '1,250', '18.10.2026'], [850_000, '1,250', '18.10.2026']],
  ['Сумма, тыс. руб.', ['124 000', '2,3 ₽', '4,5 млн', 'много'], [124_000_000, 2300, 4_500_000, 'много']],
  ['Сумма (в миллионах)', ['2,3'], [2_300_000]],
  ['Сумма, т.р.', ['850', '850к'], [850_000, 850_000]],
  ['Сумма, т', ['850'], [850]],
])('numbers are read as their column tells: %s %j', (heading, cells, numbers) => {
  // The reader is made once with all cells of the column, since a single 850.000 does not tell
  // what its dot means.
  const read = cellReader({ k: 'sum', l: 'Сумма', t: 'money' }, heading, cells);
  expect(cells.map((text) => read(text, {}))).toEqual(numbers);
});

test('a magnitude in the heading shows in the full amounts, also where a record has the same digits', async () => {
  // The record has 124 and the file says 124 thousand. Comparing the digits before applying the
  // magnitude would take the row for unchanged.
  xGet('probe', 'П-2')!.sum = 124;
  await choose(new TextEncoder().encode('Название;Сумма, тыс. руб.\nОкна;124 000\nДоставка;124'));
  next();
  expect($('.modal tbody')!.textContent!.replace(/\s/g, ' ')).toContain('124 000 000 ₽');
  await userEvent.click($('[value=update]')!);
  await finish();
  expect(xGet('probe', 'П-2')!.sum).toBe(124_000);
});

test('names that look the same are the same', () => {
  xCreate('probe', { name: 'ООО «Вектор»' });
  xCreate('probe', { name: 'Ёлка' });
  const name = { t: 'ref', ref: 'probe', vkey: 'name' } as const;
  // Blanks, case and the two ways to encode Ё don't matter, and a match gives the spelling of the
  // record. Е without its dots is another letter, so «Елка» stays a name of its own. What finds
  // nothing comes back as typed, with single blanks, and a person is also found with the surname
  // first.
  const cases: [f: Partial<AnyField>, text: string, value: unknown][] = [
    [name, 'ООО\u00a0«Вектор»', 'ООО «Вектор»'],
    [name, 'ооо  «Вектор»', 'ООО «Вектор»'],
    [name, 'Е\u0308лка', 'Ёлка'],
    [name, 'Елка', 'Елка'],
    [name, 'Новый \u00a0 дом', 'Новый дом'],
    [{ t: 'text' }, 'Новый \u00a0 дом', 'Новый дом'],
    [{ t: 'biz' }, 'Tarvik  Cafe', 'cafe'],
    [{ t: 'select', opts: [['a', 'Café au lait']] }, 'cafe\u00a0au lait', 'a'],
    [{ t: 'user' }, 'роман ладынин', 'Роман Ладынин'],
    [{ t: 'user' }, 'Пётр  Неизвестный', 'Пётр Неизвестный'],
    [{ t: 'users' }, 'Ладынин Роман; Анна Берестова', ['Роман Ладынин', 'Анна Берестова']],
  ];
  for (const [f, text, value] of cases)
    expect(cellReader({ k: 'x', l: 'X', ...f } as AnyField, '', [])(text, {}), text).toEqual(value);
});

test('a row that is not rightly written is told and changes nothing', async () => {
  // The open quote spoils row 2 alone, and reading goes on with the next line. In row 4 the
  // decimal comma is also the separator, which makes four cells for three columns. In row 5 the
  // month would be 18.
  await choose(new TextEncoder().encode('Название,Срок,Сумма\n"Окна,,1\nДвери,,"2"\nПолы,,1,5\nКрыша,10.18.2026,1'));
  // The second click must not run on through the preview, where the mistakes are shown; `finish`
  // still has the import to start.
  await userEvent.dblClick($('.modal footer .pri')!);
  expect($$('.modal .note > div > div').map((el) => el.textContent)).toEqual([
    'Строка 2: не закрыта кавычка',
    'Строка 4: ячеек больше, чем колонок',
    'Строка 5: Срок: дата в формате 18.10.2026',
  ]);
  await finish();
  expect(probe.rows()[0]).toMatchObject({ name: 'Двери', sum: 2 });
  expect(probe.rows()).toHaveLength(3);
});

describe('records that others refer to by name', () => {
  const SHOPS: { id: string; n: string; inn?: string }[] = [];
  const ORDERS: { id: string; shop?: string; sum?: number }[] = [];

  beforeEach(() => {
    SHOPS.splice(0, SHOPS.length, { id: 'М-1', n: 'Ромашка', inn: '1' }, { id: 'М-2', n: 'Мимоза', inn: '2' });
    ORDERS.length = 0;
    // Shops are matched by `inn` while their names must be unique, so a row can mean one shop and
    // carry the name of another.
    ent<(typeof SHOPS)[number]>({
      type: 'shop',
      one: 'Магазин',
      many: 'Магазины',
      forms: ['магазин', 'магазина', 'магазинов'],
      icon: 'box',
      rows: () => SHOPS,
      newId: 'М-',
      tk: 'n',
      dupKey: 'inn',
      fields: [
        { k: 'n', l: 'Имя', req: true, uniq: true },
        { k: 'inn', l: 'ИНН' },
      ],
      cols: ['n'],
    });
    ent<(typeof ORDERS)[number]>({
      type: 'shoporder',
      one: 'Заказ',
      many: 'Заказы',
      forms: ['заказ', 'заказа', 'заказов'],
      g: 'm',
      icon: 'box',
      rows: () => ORDERS,
      newId: 'З-',
      fields: [
        { k: 'shop', l: 'Магазин', t: 'ref', ref: 'shop', vkey: 'n' },
        { k: 'sum', l: 'Сумма', t: 'money' },
      ],
      cols: ['shop'],
      // `along` tells the import which record came into being with the order, so that taking the
      // import back can remove it too. The optional call also skips its arguments: without
      // `along`, no shop is created.
      onCreate({ shop }, { along }) {
        if (!SHOPS.some(({ n }) => n === shop)) along?.('shop', xCreate('shop', { n: shop }).id as string);
      },
    });
  });
  afterEach(() => {
    // The registry of types is shared, so both leave it again and don't show up in later tests.
    delete ENT.shop;
    delete ENT.shoporder;
  });

  test.each(['update', 'create'])('two never get the same name by "%s"', async (onTwin) => {
    await choose(new TextEncoder().encode('Имя;ИНН\nмимоза;1\nРомашка;3\nРоза;2\nроза;4\nФиалка;5'), 'Найдено', 'shop');
    next();
    await userEvent.click($(`[value=${onTwin}]`)!);
    expect($('.modal .note')!.textContent).toMatch(
      /Строка 2: Имя: уже есть: «Мимоза»\s*Строка 3: Имя: уже есть: «Ромашка»\s*Строка 5: Имя: уже есть: «Роза»$/,
    );
    await finish();
    // Under "update" row 2 would rename М-1 to the name of М-2. It is refused even though row 4
    // then gives М-2 another name. Row 4 has become «Роза» by the time row 5 asks for that name.
    const names = onTwin === 'update' ? ['Фиалка', 'Ромашка', 'Роза'] : ['Роза', 'Фиалка', 'Ромашка', 'Мимоза'];
    expect(SHOPS.map(({ n }) => n)).toEqual(names);
  });

  test('what an import has brought along goes with it, and pushes nothing out of the trash', async () => {
    const many = Array.from({ length: 199 }, (_, i) => xCreate('probe', { name: `Проба ${i}` }).id);
    xDelete('probe', many, { quiet: true });
    // A copy of the list, since the same array goes on changing and is emptied at the end.
    const deleted = [...TRASH];
    const file = 'Магазин;Сумма\nРомашка;1\nРоза;2\nроза;3\nФиалка;4';
    await choose(new TextEncoder().encode(file), 'Найдено', 'shoporder');
    next();
    await finish();
    expect(body()).toContain('Вместе с ними добавлено: 2 магазина');
    expect(SHOPS.map(({ n }) => n).sort()).toEqual(['Мимоза', 'Роза', 'Ромашка', 'Фиалка']);
    // This order was made after the import and uses a shop that the import brought. Undoing
    // therefore removes the four imported orders and «Роза», but leaves «Фиалка», which is still
    // needed.
    xCreate('shoporder', { shop: 'Фиалка' });
    button('Отменить импорт').click();
    expect($$('.toast').at(-1)!.textContent).toContain('Импорт отменён: удалено 4 заказа и 1 магазин');
    expect(SHOPS.map(({ n }) => n)).toEqual(['Фиалка', 'Ромашка', 'Мимоза']);
    expect(ORDERS).toHaveLength(1);
    expect(TRASH).toEqual(expect.arrayContaining(deleted));
    TRASH.length = 0;
  });
});

test('long work shows how far it is, happens once, and ends with its dialog', async () => {
  // Every look at the clock finds that it is time to let the page answer.
  let now = 0;
  const clock = vi.spyOn(performance, 'now').mockImplementation(() => (now += 1000));
  const seen: number[] = [];
  // Without a progress bar the reading counts as 100, so the changes of the page after the bar has
  // gone still fit a rising sequence.
  const watch = new MutationObserver(() => seen.push(Number($('.modal [role=progressbar]')?.ariaValueNow ?? 100)));
  watch.observe(document.body, { subtree: true, childList: true, attributes: true });
  const rows = Array.from({ length: 9 }, (_, i) => `Строка ${i}`).join('\n');
  A.xImport!(element(html`<i data-t="probe"></i>`));
  $<HTMLTextAreaElement>('#xImpText')!.value = `Название\n${rows}`;
  next();
  // While the work runs there is no main button, so it cannot be started a second time.
  expect($('.modal footer .pri')).toBeNull();
  await expect.poll(body).toContain('Найдено 9 строк');
  watch.disconnect();
  expect(seen.length).toBeGreaterThan(5);
  expect(seen).toEqual(seen.toSorted((a, b) => a - b));
  next();
  await expect.poll(body).toContain('Готово к импорту');
  next();
  await expect.poll(body).toContain('Импорт завершён');
  expect(probe.rows()).toHaveLength(11);
  button('Готово').click();

  A.xImport!(element(html`<i data-t="probe"></i>`));
  $<HTMLTextAreaElement>('#xImpText')!.value = `Название\n${rows}`;
  next();
  // The dialog is kept by reference, because after «Отмена» it can no longer be looked up. The
  // pause gives work left over from it the time to write into it, which must not happen.
  const [dialog] = MODALS;
  button('Отмена').click();
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect(dialog.textContent).not.toContain('Найдено');
  clock.mockRestore();
});

test('an import changes only records that the person may edit', async () => {
  const others = new Set<unknown>(['П-2']);
  // Only editing is refused, and only for ids in the set. Nothing here takes the wrapper off
  // again, so emptying the set at the end is what makes it let through whatever the inner check
  // allows.
  can.wrap((inner) => (type, act, r) => inner(type, act, r) && !(act === 'edit' && others.has((r as Row | null)?.id)));
  await choose(new TextEncoder().encode('Название;Сумма\nОснащение склада;5\nДоставка;6'));
  next();
  await userEvent.click($('[value=update]')!);
  expect($('.modal .note')!.textContent).toContain('Строка 3: эту запись изменяют другие');
  await finish();
  others.clear();
  expect([xGet('probe', 'П-1')?.sum, xGet('probe', 'П-2')?.sum]).toEqual([5, undefined]);
});

test('an import whose dialog was closed meanwhile can be taken back by its message', async () => {
  await choose(new TextEncoder().encode('Название\nОдин\nДва'));
  next();
  let now = 0;
  // The clock starts to jump only after the preview, so the import pauses early and the dialog can
  // be closed in the middle of it. The work goes on, and its toast carries the button that takes
  // it back.
  vi.spyOn(performance, 'now').mockImplementation(() => (now += 1000));
  next();
  closeModal();
  await expect.poll(() => $$('.toast').at(-1)?.textContent).toContain('Импорт: создано 2, обновлено 0');
  expect(probe.rows()).toHaveLength(4);
  $('.toast:last-child button')!.click();
  expect(probe.rows()).toHaveLength(2);
});

test('an import can be taken back, and one that the browser did not keep is not called done', async () => {
  // Writes that are still waiting are sent off before the storage begins to refuse them.
  DB.flush();
  await choose(new TextEncoder().encode('Название\nОдин\nДва\nДоставка'));
  next();
  const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError');
  });
  const silent = vi.spyOn(console, 'error').mockImplementation(() => {});
  await finish();
  full.mockRestore();
  silent.mockRestore();
  expect(body()).toContain('Импорт не сохранён');
  // The records are in memory although storing them failed, and the import can still be taken back
  // from there.
  expect(probe.rows().map((r) => r.name)).toEqual(['Один', 'Два', 'Оснащение склада', 'Доставка']);
  button('Отменить импорт').click();
  expect(probe.rows()).toHaveLength(2);
  expect($$('.toast').at(-1)!.textContent).toContain('Импорт отменён: удалено 2 проба');
});

test('what is required must have a column; a table needs rows', async () => {
  A.xImport!(element(html`<i data-t="probe"></i>`));
  const area = $<HTMLTextAreaElement>('#xImpText')!;
  area.value = 'Сумма';
  next();
  expect($$('.toast').at(-1)!.textContent).toContain('Нужна строка заголовков и хотя бы одна строка данных');
  area.value = 'Сумма\n5';
  next();
  // The first press leads to the columns, the second is refused there because nothing is matched
  // to the required name.
  next();
  expect($$('.toast').at(-1)!.textContent).toContain('Сопоставьте обязательные поля: Название');
  expect(MODALS).toHaveLength(1);
});

test('a workbook is no table of texts', async () => {
  // The second argument is the failure message, so `choose` waits for that instead of matched
  // columns.
  await choose(Uint8Array.from([0x50, 0x4b, 3, 4, 0, 0, 0x0a, 0xd0]), 'Не удалось прочитать файл');
});

test('secrets leave in no file', async () => {
  xCreate('probe', { name: 'С ключом', key: 'тайна' });
  const files = await saved(
    asCSV,
    () => xExport(xl('probe'), 'all', 'json'),
    () => A.xBackup!(document.body),
  );
  for (const file of files) {
    // The name proves that the record is in the file at all; without it, a missing secret would
    // prove nothing.
    expect(file).toContain('С ключом');
    expect(file).not.toContain('тайна');
  }
});
