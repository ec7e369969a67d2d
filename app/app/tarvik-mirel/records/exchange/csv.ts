/**
 * What a spreadsheet would run as a formula when it opens the file.
 * Numbers and phone numbers in their mask begin like one, but do nothing.
 */
const FORMULA = /^'*(?:[=@\t]|[+-](?![\d\s.,]*$|\d+ \([\d ()-]*$))/;

const cell = (value: unknown): string => {
  const text = String(value ?? '');
  return `"${(FORMULA.test(text) ? `'${text}` : text).replaceAll('"', '""')}"`;
};

/** A table as a file that Russian spreadsheet programs open by a double click. */
export const toCSV = (head: readonly string[], rows: readonly (readonly unknown[])[]): string =>
  `\uFEFF${[head, ...rows].map((row) => row.map(cell).join(';')).join('\r\n')}`;

/** The sign between cells, judged by the first row without its quoted texts. */
function separatorOf(text: string): string {
  const [row] = /^(?:[^"\n]+|"[^"]*")*/.exec(text)!;
  const count = (sign: string) => row.replace(/"[^"]*"/g, '').split(sign).length;
  if (count('\t') > 1) return '\t';
  return count(';') >= count(',') ? ';' : ',';
}

/** Reads a table that any program has saved or copied. Blank rows are among the rows, so that each keeps its number. */
export function parseCSV(text: string): string[][] {
  const source = text.replace(/^\uFEFF/, '').replace(/\r\n?/g, '\n');
  const separator = separatorOf(source);
  // A quoted beginning, what follows up to the end of the cell, and that end.
  const next = new RegExp(`(?:"([^"]*(?:""[^"]*)*)"?)?([^${separator}\\n]*)(${separator}|\\n|$)`, 'y');
  const rows: string[][] = [[]];
  for (;;) {
    const [, quoted = '', rest, end] = next.exec(source)!;
    const value = quoted.replaceAll('""', '"') + rest;
    rows.at(-1)!.push(FORMULA.test(value) ? value.replace(/^'/, '') : value);
    if (end === '\n') rows.push([]);
    else if (!end) return rows;
  }
}
