import type { CheckItem, LineItem } from '#data';
import type { Piece, Tone } from '#kit';

/** Which field types suit a value, so that the compiler and the editor offer only those. */
type TypeOf<V> = V extends number
  ? 'number' | 'money' | 'pct' | 'range' | 'select'
  : V extends boolean
    ? 'bool'
    : V extends readonly string[]
      ? 'tags' | 'users'
      : V extends readonly LineItem[]
        ? 'lines'
        : V extends readonly { t: string; d: CheckItem['d'] | null }[]
          ? 'check'
          : V extends string
            ?
                | 'text'
                | 'textarea'
                | 'code'
                | 'select'
                | 'date'
                | 'time'
                | 'user'
                | 'biz'
                | 'ref'
                | 'color'
                | 'secret'
                | Identifier
            : never;

type Identifier = 'phone' | 'email' | 'url' | 'bin' | 'iban';

export type FieldType = TypeOf<number> | TypeOf<boolean> | TypeOf<string[]> | 'lines' | 'check' | TypeOf<string>;

/** A choice: a value that is its own label, or value, label and, for statuses, the tone. */
export type FieldOption = string | number | readonly [value: string | number, label: string, tone?: Tone];

/** The form in which a value is being edited. */
export interface FormState {
  t: string;
  /** The edited record's id; none while one is being created. */
  id?: string;
  mode: 'create' | 'edit';
}

/** What all fields may have; `R` is the record, `V` the field's value in it. */
export interface FieldOptions<R, V> {
  /** The label. */
  l: string;
  /** What it begins with; a function gets what the record holds so far. */
  def?: V | ((r: R) => V);
  /** A text says what is missing, in words of the field's own. */
  req?: boolean | string;
  opts?: readonly FieldOption[] | ((r: R) => readonly FieldOption[]);
  /** Never entered; the form of an existing record shows it. */
  ro?: boolean;
  /** Computed by the type's `prep`, so in no form. */
  calc?: boolean;
  /** The field exists only while this holds. */
  when?(r: R): boolean;
  min?: number;
  /** The largest number; for texts, the greatest length. */
  max?: number;
  /** 2: spans both columns. */
  w?: 2;
  ph?: string;
  /** A function, where it tells norms that follow the day. */
  hint?: Piece | (() => Piece);
  /** A message when the value won't do. */
  check?(value: V, values: R, form: FormState): string | undefined;
  /** Other records never take more of this figure than leaves `min`. Tells people who want to that only `left` is there. */
  short?(left: number, r: R): string;
  /** A figure of the day or the month, which begins anew with it. What adds to it has to count for its own one alone. */
  per?: 'day' | 'month';
  /** No other record of the type may have the value. */
  uniq?: boolean;
  /** Stands in the form's folded section "Дополнительно". */
  adv?: boolean;
  /** The heading of the form section that begins with the field. */
  sect?: string;
  /** A select drawn as buttons side by side, for up to six options; or a yes/no field, where a switch that is on would promise something good. */
  seg?: boolean;
  /** Lines of a text area. */
  rows?: number;
  unit?: string;
  /** The labels of a yes/no field. */
  on?: string;
  off?: string;
  /** The record type that a reference points to. A select that offers names of records says it, too, and follows them. */
  ref?: string;
  /** A second type, whose records are named there as well: a client or a supplier. */
  orRef?: string;
  /** The reference keeps this field of the target instead of its id. */
  vkey?: string;
  /** It holds a list of objects that name their targets as these name themselves: goods by article (`sku`) and name (`n`). */
  items?: true;
  /** The reference tells of the past: it keeps the name that the target had then. */
  past?: true;
  /** Names whose record it is, like an author, and not who takes care of it: nobody takes it over when that person leaves. */
  own?: true;
  /** What choosing a value in a form enters in other fields of it. */
  brings?(value: V, values: R): Partial<R>;
  /** The picker may create a target. */
  create?: boolean;
  /** Which people or records the picker offers. */
  filter?(target: never, values: R): boolean;
  /** The business picker doesn't offer the whole holding. */
  noAll?: boolean;
  /** Suggested tags. */
  sugg?: readonly string[];
  /** A date that has passed shows as overdue, unless `doneIf` holds. */
  due?: boolean;
  doneIf?(r: R): boolean;
  /** A text that names a moment, like "сегодня, 22:40": it still names that one on later days. */
  moment?: true;
  /** Offered as a filter of lists, where its type isn't anyway. */
  f?: boolean;
  /** How the value is shown. A field that is empty shows a dash. */
  fmt?(value: V, r: R): Piece;
  /**
   * Not for every eye that falls on the page: only `fmt` decides what shows there. The search and the assistant don't know
   * it, and the history tells no more than that it has changed. A function says of which records.
   */
  sens?: true | ((r: R) => boolean);
  /**
   * Line items: where names come from, and which price they carry. A function tells what has to be paid for
   * a name, if it is on sale; nobody types the price then.
   */
  cat?: 'sku';
  price?: 'net' | 'cost' | ((name: string) => number | undefined);
  createOnly?: boolean;
  editOnly?: boolean;
  /**
   * Entered once: of an existing record, people only see it, and no undo takes it back. A function says from when on, or
   * with a text, what to do first.
   */
  fixed?: true | ((r: R) => boolean | string);
  /** false: left out of forms, the record panel, inline editing, columns, grouping, sums or bulk changes. */
  form?: false;
  detail?: false;
  ie?: false;
  col?: false;
  grp?: false;
  sum?: false;
  bulk?: false;
  /** false: not exported; a function: its text in exports. */
  csv?: false | ((value: V, r: R) => string);
  /** false: no import fills it; true: one does, although no form shows it. */
  imp?: boolean;
  /** Changes leave no entry in the history. */
  nolog?: boolean;
  /** Nobody sees it: no form, panel, list, table or history has it. */
  inner?: true;
}

/** A field of the record `R`: its key, and the types and checks that suit what the record keeps under it. */
export type Field<R> = {
  [K in keyof R & string]: FieldOptions<R, NonNullable<R[K]>> & { k: K; t?: TypeOf<NonNullable<R[K]>> };
}[keyof R & string];

/** A record as the engine sees it. */
export type Row = Record<string, unknown>;

/** The row of each record type by its name. Types are added where they are listed. */
// biome-ignore lint/suspicious/noEmptyInterface: it is filled by `declare module`.
export interface Rows {}

/** A record as those see it who name its type: `xGet('deal', id)` has the fields of a deal. */
export type RowOf<T extends string> = T extends keyof Rows ? Rows[T] : Row;

/** A field as the engine sees it, for any type of record. */
export interface AnyField extends FieldOptions<Row, unknown> {
  k: string;
  t: FieldType;
}
