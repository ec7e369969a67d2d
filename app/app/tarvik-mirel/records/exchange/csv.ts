/**
 * What a spreadsheet would run as a formula when it opens the file.
 * Numbers and phone numbers in their mask begin like one, but do nothing.
 */
const FORMULA = /^'*(?:[=@\t]|[+-](?![\d\s.,]*$|\d+ \([\d ()-]*$))/;

/** A value in quotes that no program runs as a formula. Numbers have their comma: "1.5" would be read as a date. */
export const csvCell = (value: unknown): string => {
  const text = typeof value === 'number' ? String(value).replace('.', ',') : String(value ?? '');
  return `"${(FORMULA.test(text) ? `'${text}` : text).replaceAll('"', '""')}"`;
};

/** A table as a file that Russian spreadsheet programs open by a double click. */
export const toCSV = (head: readonly string[], rows: readonly (readonly unknown[])[]): string =>
  `\uFEFF${[head, ...rows].map((row) => row.map(csvCell).join(';')).join('\r\n')}`;

/** The first line by which spreadsheet programs tell each other the sign between cells. */
const SEPARATOR = /^"?sep=([^\w\s"]|\t)"?(?=[\r\n])/i;

/** The sign between cells: the one that the file names, or else judged by the first row without its quoted texts. */
function separatorOf(text: string): string {
  const named = SEPARATOR.exec(text);
  if (named) return named[1];
  const [row] = /^(?:[^"\r\n]+|"[^"]*")*/.exec(text)!;
  const count = (sign: string) => row.replace(/"[^"]*"/g, '').split(sign).length;
  if (count('\t') > 1) return '\t';
  return count(';') >= count(',') ? ';' : ',';
}

/** A row of a table, with its number there. */
export interface TableRow {
  at: number;
  cells: string[];
  /** A quote opens one of the cells, and none closes it. */
  unclosed?: true;
}

/** Whether a cell that isn't rightly quoted begins with a quote that has no other. */
const isUnclosed = (cell: string): boolean => /^ *"/.test(cell) && cell.split('"').length % 2 === 0;

/**
 * Reads a table that any program has saved or copied, and tells on the way how far it is, in per cent.
 * Blank rows are among the rows.
 */
export function* readTable(text: string): Generator<number, TableRow[]> {
  const file = text.replace(/^\uFEFF/, '');
  const separator = separatorOf(file);
  const source = file.replace(SEPARATOR, '');
  // A text in quotes, or else whatever stands in the cell, quotes too, and the end of the cell. So a quote that is never
  // closed doesn't reach beyond its cell.
  const cell = (inQuotes: string) =>
    new RegExp(
      `(?: *"(${inQuotes}*(?:""${inQuotes}*)*)" *|([^\\${separator}\\r\\n]*))(\\${separator}|\\r?\\n|\\r|$)`,
      'y',
    );
  const next = cell('[^"]');
  const inLine = cell('[^"\\r\\n]');
  let row: TableRow = { at: 1, cells: [] };
  const rows = [row];
  /** The number of cells in the heading row. */
  let width = 0;
  let allQuoted = true;

  /** Whether the row has the width of the table when its next cell is read as a text in quotes, whatever stands in that. */
  function fits(start: number, before: number): boolean {
    next.lastIndex = start;
    let cells = before + 1;
    while (next.exec(source)![3] === separator) cells++;
    return cells === width;
  }

  /** Whether the lines from one place to another, the first of which has so many cells before, are rows of the table. */
  function areRows(from: number, to: number, before: number): boolean {
    inLine.lastIndex = from;
    for (let cells = before + 1; ; cells++) {
      const [text, , , end] = inLine.exec(source)!;
      if (end === separator) continue;
      if (cells !== width && (cells > 1 || text.trim())) return false;
      if (!end || inLine.lastIndex >= to) return true;
      cells = 0;
    }
  }

  for (;;) {
    const start = next.lastIndex;
    let [, quoted, plain, end] = next.exec(source)!;
    if (width > 1 && !allQuoted && quoted && /[\r\n]/.test(quoted)) {
      const after = next.lastIndex;
      const before = row.cells.length;
      if (!fits(start, before) && areRows(start, after, before)) {
        // The quote that seems to close this one stands in a later row.
        inLine.lastIndex = start;
        [, quoted, plain, end] = inLine.exec(source)!;
        next.lastIndex = inLine.lastIndex;
      } else next.lastIndex = after;
    }
    const value = quoted?.replaceAll('""', '"').replace(/\r\n?/g, '\n') ?? plain;
    row.cells.push(FORMULA.test(value) ? value.replace(/^'/, '') : value);
    if (plain) allQuoted = false;
    if (plain && isUnclosed(plain)) row.unclosed = true;
    if (!end) return rows;
    if (end === separator) continue;
    if (!width && row.cells.some((text) => text.trim())) width = row.cells.length;
    row = { at: rows.length + 1, cells: [] };
    rows.push(row);
    yield (100 * next.lastIndex) / source.length;
  }
}

/** The cells of a table that is short enough to be read at once. */
export function parseCSV(text: string): string[][] {
  const work = readTable(text);
  for (;;) {
    const { done, value } = work.next();
    if (done) return value.map(({ cells }) => cells);
  }
}
