import { afterEach, expect, test, vi } from 'vitest';
import { $, rnd } from '#kit';
import { parseCSV, saveFile, toCSV } from '#records';
import { readText } from '#records/exchange/import/read-text.ts';

test('whatever stands in the cells comes back as it was', () => {
  // The fixed seed gives the same tables at each run, so a failure can be repeated. Cells have 1
  // to 8 signs and tables 1 to 3 rows: a draw of 0.5 makes 1 + 0.5 * 8 = 5 signs. The leading x
  // keeps the first cell of a row from looking like a formula or a blank line.
  const next = rnd(7);
  const signs = ['"', ';', ',', '\n', '\t', "'", '=', '+', '-', '@', ' ', 'я', 'Ё', 'z', '1', '₽', '😀', '\uFEFF'];
  const text = () => Array.from({ length: 1 + next() * 8 }, () => signs[Math.floor(next() * signs.length)]).join('');
  for (let i = 0; i < 3000; i++) {
    const table = Array.from({ length: 1 + next() * 3 }, () => [`x${text()}`, text(), text()]);
    expect(parseCSV(toCSV(['Имя', 'Два', 'Три'], table))).toEqual([['Имя', 'Два', 'Три'], ...table]);
  }
});

// An apostrophe in front turns a formula into text. `+7-916-204` gets one because it could be
// calculated, while the phone number with brackets and the amount with a blank stay as they are. A
// number is written with a decimal comma, and undefined as an empty cell.
test.each([
  ['=1+1', `'=1+1`],
  ['+HYPERLINK("http://x";"y")', `'+HYPERLINK(""http://x"";""y"")`],
  ['-2+3+cmd|x!A1', `'-2+3+cmd|x!A1`],
  ['@SUM(A1)', `'@SUM(A1)`],
  ['\t=1', `'\t=1`],
  ['+7-916-204', `'+7-916-204`],
  // These begin like a formula, but are none.
  [-12.5, '-12,5'],
  ['-12 400,50', '-12 400,50'],
  ['+7 (916) 204-37-15', '+7 (916) 204-37-15'],
  [undefined, ''],
])('a spreadsheet does not run %j', (value, cell) => {
  // The output starts with a byte order mark, quotes each cell, parts rows by CRLF and has no line
  // break after the last row.
  expect(toCSV(['a'], [[value]])).toBe(`\uFEFF"a"\r\n"${cell}"`);
});

// The first row settles the separator, counted outside quotes: `a,b;c,d` has two commas against
// one semicolon, so commas win, and `"Сумма, руб, с НДС";b` has only its semicolon. One tab beats
// one semicolon. A quote counts only where it opens a cell and is properly closed; otherwise it
// stays in the text as a plain sign. Blank lines and the `sep=` line give a row with one empty
// cell, so that later rows keep their numbers.
test.each([
  [
    'the separator of the first row',
    'a;b\n1,5;2',
    [
      ['a', 'b'],
      ['1,5', '2'],
    ],
  ],
  [
    'commas where they are more',
    'a,b;c,d\n1,2,3',
    [
      ['a', 'b;c', 'd'],
      ['1', '2', '3'],
    ],
  ],
  [
    'a tab before all others',
    'a;b\tc\n1\t2',
    [
      ['a;b', 'c'],
      ['1', '2'],
    ],
  ],
  [
    'no separator inside quotes',
    '"Сумма, руб, с НДС";b\n1;2',
    [
      ['Сумма, руб, с НДС', 'b'],
      ['1', '2'],
    ],
  ],
  [
    'only a quote that opens a cell',
    'ООО "Роза; мимоза";5"\n"ООО ""Роза; мимоза""";1',
    [
      ['ООО "Роза', ' мимоза"', '5"'],
      ['ООО "Роза; мимоза"', '1'],
    ],
  ],
  [
    'any line ends, also inside cells',
    '\uFEFFa;b\r\n"x\r\ny";1\r2;3',
    [
      ['a', 'b'],
      ['x\ny', '1'],
      ['2', '3'],
    ],
  ],
  [
    'that a quote which is never closed ends with its cell',
    'a;"b\nc;d',
    [
      ['a', '"b'],
      ['c', 'd'],
    ],
  ],
  [
    'that the next quoted cell closes no other',
    'a;"b;c\r\n"d";"";"e"',
    [
      ['a', '"b', 'c'],
      ['d', '', 'e'],
    ],
  ],
  [
    'that a quote in a later row closes none',
    'a;b;c\n1;"x;\n2;"";y\n\n3;"z;z";24"\n4;5;6',
    [['a', 'b', 'c'], ['1', '"x', ''], ['2', '', 'y'], [''], ['3', 'z;z', '24"'], ['4', '5', '6']],
  ],
  [
    'line breaks in the only quoted cells',
    'a;b;c\n1;"x\ny;z\n";2\n3;4;"x\n\ny"',
    [
      ['a', 'b', 'c'],
      ['1', 'x\ny;z\n', '2'],
      ['3', '4', 'x\n\ny'],
    ],
  ],
  [
    'a cell with both the separator and a line break',
    'Товар;Город\n"Стол; дуб\nсветлый";Москва',
    [
      ['Товар', 'Город'],
      ['Стол; дуб\nсветлый', 'Москва'],
    ],
  ],
  [
    'that two cells with a single quote stay two',
    'a;b;c\n"x;5;1\n2;y";7',
    [
      ['a', 'b', 'c'],
      ['"x', '5', '1'],
      ['2', 'y"', '7'],
    ],
  ],
  ['the separator that the file names', 'sep=|\r\na;b|c', [[''], ['a;b', 'c']]],
  ['quotes around some words only', '"Роза" и "Мимоза";b', [['"Роза" и "Мимоза"', 'b']]],
  ['blanks around quotes', 'a, "b, c" ,d', [['a', 'b, c', 'd']]],
  ['blank rows keep their places', 'a\n\n;;\nb', [['a'], [''], ['', '', ''], ['b']]],
])('reading knows %s', (_, text, table) => {
  expect(parseCSV(text)).toEqual(table);
});

test('files are read in the encodings that spreadsheet programs save', async () => {
  const text = 'Имя;Ёлка №1';
  // "Имя;Ёлка №1" as the old Russian encoding has it.
  const old = [0xc8, 0xec, 0xff, 0x3b, 0xa8, 0xeb, 0xea, 0xe0, 0x20, 0xb9, 0x31];
  // UTF-16 with the low byte first: И is 0x0418 and becomes 0x18, 0x04. This text and the UTF-8
  // one begin with a byte order mark, the old encoding has none, and the mark must not show up in
  // the result.
  const wide = [...`\uFEFF${text}`].flatMap((char) => [char.charCodeAt(0) & 0xff, char.charCodeAt(0) >> 8]);
  for (const bytes of [new TextEncoder().encode(`\uFEFF${text}`), new Uint8Array(old), new Uint8Array(wide)])
    expect(await readText(new Blob([bytes]))).toBe(text);
});

afterEach(() => {
  // A toast left over would be found first by the next test, and a host left over would take its
  // file.
  globalThis.TVKAndroid = globalThis.claude = undefined;
  document.body.replaceChildren();
});

/**
 * Here the host is available, but its `save` fails with the given code.
 */
const failing = (code?: string) => ({
  use: async () => ({ save: () => Promise.reject(Object.assign(new Error(), { code })) }),
});

// The columns are the phone, the host and the message expected. Two codes, 'declined' and
// 'rate_limited', have words of their own; another one, such as 'disk', is shown in brackets.
test.each([
  ['the phone names the place', { save: () => 'Загрузки' }, undefined, 'Файл «a.csv» сохранён в Загрузки'],
  ['the phone fails', { save: () => null }, undefined, 'Не удалось сохранить файл'],
  ['the host saves', undefined, { use: async () => ({ save: async () => {} }) }, 'Файл «a.csv» сохранён'],
  ['the user declines', undefined, failing('declined'), 'Сохранение отменено'],
  ['one save at a time', undefined, failing('rate_limited'), 'Подтвердите предыдущее сохранение и попробуйте снова'],
  ['the host fails', undefined, failing('disk'), 'Не удалось сохранить файл (disk)'],
  ['the host may not', undefined, { use: async () => undefined }, 'Скачивание недоступно в этом просмотре'],
])('saving a file tells how it went: %s', async (_, phone, host, message) => {
  Object.assign(globalThis, { TVKAndroid: phone, claude: host });
  await saveFile('a.csv', 'текст');
  expect($('.toast p')?.textContent).toBe(message);
});

test('without a host the browser downloads the file', async () => {
  // The stub keeps the browser from really downloading, and its `contexts` hold the link that was
  // clicked.
  const click = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => {});
  const silent = vi.spyOn(console, 'error').mockImplementation(() => {});
  // A host that breaks is as good as none.
  globalThis.claude = { use: () => Promise.reject(new Error()) };
  await saveFile('Счёт: март.html', '<p>');
  const link = click.mock.contexts[0] as HTMLAnchorElement;
  // The colon becomes an underscore in the name of the file.
  expect(link.download).toBe('Счёт_ март.html');
  // The content is fetched after `saveFile` has returned, so the address in the link must still
  // work then.
  const content = await (await fetch(link.href)).blob();
  // Some browsers leave out what follows the type.
  expect([content.type.split(';')[0], await content.text()]).toEqual(['text/html', '<p>']);
  click.mockRestore();
  silent.mockRestore();
});
