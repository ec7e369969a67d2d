type Cells<Row, Columns extends readonly (keyof Row)[]> = { readonly [I in keyof Columns]: Row[Columns[I]] };

/**
 * Rows written as a table: the columns once, then a line a row.
 *
 *     export const CITIES: City[] = table<City>()(
 *       ['id',  'name'  ], [
 *       ['msk', 'Москва'],
 *     ]);
 *
 * Every cell is checked against its column. An `undefined` cell leaves the field out.
 */
export const table =
  <Row extends object>() =>
  <const Columns extends readonly (keyof Row)[]>(
    columns: Columns,
    rows: readonly Cells<Row, Columns>[],
  ): Pick<Row, Columns[number]>[] =>
    rows.map((cells) => {
      const row: Partial<Row> = {};
      for (let i = 0; i < columns.length; i++) {
        const cell = cells[i] as Row[keyof Row] | undefined;
        if (cell !== undefined) row[columns[i]] = cell;
      }
      return row as Pick<Row, Columns[number]>;
    });
