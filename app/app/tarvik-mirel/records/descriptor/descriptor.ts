import type { SourceName } from '#assistant/context/sources.ts';
import type { Section, VatRate } from '#data';
import type { Markup, Piece } from '#kit';
import type { ModuleId } from '#shell';
import type { AnyField, Field, FormState, Row, Rows } from './field.ts';

/** A changed field: its key, the old and the new value. */
export interface Change {
  k: string;
  from: unknown;
  to: unknown;
  /** In how many places records referred to this one by the old value. They have the new one. */
  places?: number;
}

/** What an operation on records leaves out. Each word means the same wherever it stands. */
export interface LeftOut {
  /** No message says what has been done: the caller does. What can't be done is told anyway. */
  quiet?: boolean;
  /** The live feed has no event of it. */
  silent?: boolean;
  /** The page isn't drawn anew: the caller sees to that. */
  norefresh?: boolean;
}

/** How a record comes into being; `onCreate` gets all of it, with whatever else the caller put in. */
export interface CreateOptions extends LeftOut {
  src?: 'import' | 'mirel' | 'mobile';
  /** Where in the table the record goes; `end`: behind all others. */
  at?: number;
  end?: boolean;
  /** What the audit log says that the person did: "Деплой в прод" in place of "Создал деплой". */
  deed?: string;
  /** Told by `onCreate` of what the record has brought along, like the company of a deal, in place of a message. */
  along?(type: string, id: string): unknown;
  [extra: string]: unknown;
}

export interface UpdateOptions extends Omit<LeftOut, 'silent'> {
  /** The author of the change, when it isn't the current user. */
  who?: string;
  src?: 'import' | 'mirel' | 'mobile';
  /** What the audit log says in place of "Изменил пользователя". */
  entry?: readonly [what: string, obj: string, sev?: 'info' | 'warn'];
  /** The given values hold, also where the record has them already: the type works nothing out in their place. */
  exact?: boolean;
  /** As with a new record, for what the change has brought along. */
  along?: CreateOptions['along'];
}

export interface DeleteOptions extends Pick<LeftOut, 'quiet'> {
  /** In the trash, the records take no room from what people have deleted. */
  spare?: true;
}

/**
 * What a record adds to figures of another one, which it names by its id or its unique title. The history of that one says
 * `why`; without it, which record has done so.
 */
export type Addition = {
  [T in keyof Rows]: readonly [
    type: T,
    ref: string | undefined,
    figures: { [K in keyof Rows[T]]?: number },
    why?: string,
  ];
}[keyof Rows];

/** A column of lists: a field, or something computed by `r`. */
export interface RecordColumn<R> {
  k: string;
  l?: string;
  num?: boolean;
  /** The cell. */
  r?(r: R): Piece;
  /** What the column sorts by. */
  sv?(r: R): string | number;
  /** The width in pixels from which it grows. */
  w?: number;
  cls?: string;
  sum?: boolean;
  /** Not shown until someone adds it. */
  hide?: boolean;
  /** It tells how things stand with a record. In a narrow list it comes right after the name, as the status does otherwise. */
  state?: boolean;
}

/** Something that can be done with a record, from its menu or its panel. */
export type RecordAction<R> = {
  l: string;
  icon: string;
  /** Without this, one with `to` is offered wherever the process leads there. */
  when?(r: R): boolean;
  /** Also a button of the record panel; the first three of them show. */
  primary?: boolean;
  cls?: string;
  danger?: boolean;
  perm?: Act;
  /** The type of record that it creates: offered only to those who may. */
  makes?: string;
  /** It leads to a screen that only the desktop has. */
  desktop?: boolean;
} & (
  | { run(r: R, el?: HTMLElement): unknown; to?: undefined }
  /** The status that it moves the record to. */
  | { to: string; run?: undefined }
);

export type Act = 'view' | 'create' | 'edit' | 'delete';

/** Something that happens to a record by itself, once. */
export type Later<R> = {
  /** Whether the record waits for it. This is asked again when the time has come. */
  when(r: R): boolean;
  run(r: R): unknown;
} & (
  | {
      /** How many milliseconds after it has begun to wait: when it was created so, or an `xUpdate` has brought it there. */
      ms: number;
      on?: undefined;
    }
  | {
      /** The day or moment that it waits for, as a field has it: "5 окт", "сегодня, 14:05". */
      on(r: R): string | undefined;
      ms?: undefined;
    }
);

export interface View<R> {
  id: string;
  l: string;
  f?(r: R): boolean;
  icon?: string;
  sort?: Sort;
}

export interface Sort {
  k: string;
  dir: 'asc' | 'desc';
}

/** What has to be filled in before a record may reach a status. It is saved together with the status. */
export interface Need<R> {
  title: string;
  text?: Piece;
  ok?: string;
  fields: Field<R>[];
}

/** Records that belong to a record, shown in its panel. */
export interface Related {
  t: string;
  l?: string;
  rows: readonly object[];
  /** Values of a new one that is created from here. */
  add?: Row;
}

/**
 * A kind of record, described once. The engine does the rest: lists, forms, the record panel,
 * history, trash, import and export. Only the first group has to be there.
 */
export interface Descriptor<R extends object> {
  /** The name in stored data and links. */
  type: string;
  /** "Сделка" */
  one: string;
  /** "Сделки" */
  many: string;
  icon: string;
  /** The live table: the same array at every call. */
  rows(): R[];
  fields: Field<R>[];
  /** Columns of the list, in order. */
  cols: ((keyof R & string) | RecordColumn<R>)[];

  // Words
  /** Accusative, lower case, where that isn't `one`: "сделку". */
  acc?: string;
  /** After numbers: "сделка", "сделки", "сделок". */
  forms?: readonly [string, string, string];
  /** The noun's gender, feminine when absent. */
  g?: 'm' | 'f' | 'n';
  /** The title of the create form, where that isn't "Новая" and `one`. */
  nw?: string;

  // Place and rights
  /** The module, and its tab, that list the type. */
  route?: ModuleId;
  tab?: string;
  /** The section of the rights table that decides who may do what, where that isn't the module's. */
  perm?: Section;
  /** The assistant's source that it belongs to besides that of its module. */
  source?: SourceName;
  /** Its place in the menus "Создать", behind what they list themselves: the group and what is created, "Сделку". */
  create?: { group: string; label: string; icon?: string };
  /** The records are about private people, whom no outside service may hear of. */
  personal?: true;
  /** The partner whom a record is about reads its history, comments and files as well: they are written for both sides. */
  shared?: true;

  // What isn't offered
  /** Other records and screens alone work with these: no list, menu, search or conversation leads anybody to them. */
  inner?: true;
  noCreate?: boolean;
  noImport?: boolean;
  noExport?: boolean;
  noDup?: boolean;
  /** Of all records, or of some. */
  noDelete?: boolean | ((r: R) => boolean);
  noDeleteMsg?: string;
  /** Deleting asks for the id to be typed; this text says why. */
  hardDelete?: string;
  /** What else goes out of sight with the records, said where the person is asked whether to delete them. */
  deleteNote?(rows: R[]): string | 0;

  // Identity
  key?: keyof R & string;
  /**
   * What numbered ids begin with: with "D-", D-1043 comes after D-1042. Zeros at its end are the least width of the
   * number: with "УЦ-0000", УЦ-0415 comes after УЦ-0414. Or a function for ids of another kind.
   * Not needed where people enter the id.
   */
  newId?: string | ((r: R) => string);
  /** The field that holds the title, so that it can be edited there. */
  tk?: keyof R & string;
  /** The title where no field holds it. */
  title?(r: R): string;
  sub?(r: R): Piece;
  lead?(r: R, size: number): Markup;
  /** The name of the person responsible. */
  owner?(r: R): string | undefined;
  /** The field that holds the record's business. */
  bizK?: keyof R & string;
  /** The reference to the record that this one tells about: it is there for those alone who may see that one. */
  of?: keyof R & string;
  /**
   * false: not kept between runs. The name of another type: that one keeps the records, which are its own, too;
   * only their history, comments, files and marks are this one's.
   */
  persist?: false | string;
  /** New records go to the end of the table. */
  append?: boolean;
  /** What a new record holds besides the given values. */
  blank?: Partial<R>;

  // Lists
  sort?: Sort;
  views?: View<R>[];
  filters?: (keyof R & string)[];
  grpDef?: keyof R & string;
  mode?: 'table' | 'board' | 'cards';
  searchPh?: string;
  search?(r: R): string;
  card?(r: R): Markup;
  bcard?(r: R): Markup;
  /** false: no board, although there is a status. */
  board?: false;
  rowCls?(r: R): string;
  emptyT?: string;
  emptyX?: string;
  createBtn?: string;
  bulk?: { l: string; icon: string; perm?: Act; run(rows: R[], el: HTMLElement): unknown }[];

  // Status
  status?: {
    k: keyof R & string;
    /**
     * What is asked before a record reaches a status, by status. Forms offer a status that asks for something only
     * where people can fill in those required fields there, and then require them.
     */
    need?: Partial<Record<string, Need<R>>>;
    /**
     * What follows when a person has brought the record to a status, or a new one begins there: `from` is empty then.
     * May return what takes back what has happened to other records.
     */
    after?(r: R, to: string, from: string, quiet?: boolean): unknown;
    /**
     * The statuses that a person may choose now, or a table of them by status. Any, without this.
     * A new record begins at the first status, or a step further.
     */
    next?: Partial<Record<string, readonly string[]>> | ((r: R) => readonly string[]);
    hideBoard?: string[];
    hideField?: boolean;
  };
  acts?: RecordAction<R>[];

  // Rules for what people enter
  /** Messages by field. */
  check?(values: R, form: FormState): Partial<Record<keyof R & string, string>> | undefined;
  /** The field where people hear that others haven't got what the record takes from them. */
  takes?: keyof R & string;
  /** A warning shown once; saving again goes on. */
  beforeSave?(values: R, form: FormState): string | undefined;

  // What happens when a record is saved: `engine/operations/` has the steps in their order
  /** Normalises a record and fills what is computed. What it adds to `changes` is told in the history, too. */
  prep?(r: R, mode: 'create' | 'update', changes: Change[]): void;
  /**
   * What follows from the day and the hour: an invoice is overdue after its last day to pay. It may ask nothing but the
   * record itself and the clock.
   */
  now?(r: R): Partial<R>;
  /**
   * What the record adds to figures of others as it stands: a received order its goods to the stock. It may ask nothing but
   * the record itself: what depends on others is noted there when it comes to that.
   */
  adds?(r: R): readonly Addition[];
  /** What a record brings about elsewhere: a request for an approval, an entry in the books. */
  onCreate?(r: R, options: CreateOptions): void;
  onUpdate?(r: R, changes: Change[], options: UpdateOptions): void;
  onDelete?(r: R): void;
  /** It is back from the trash. */
  onRestore?(r: R): void;
  /**
   * What happens to a record by itself, by name: the bank executes a payment, a contract is prolonged on its last day.
   * It happens once, also when the window was closed meanwhile.
   */
  later?: Record<string, Later<R>>;

  // Storage
  /**
   * For types whose demo records are there anew every day: how one has ended once its day is over. It does so by itself as
   * long as people have only written about it. What they have changed of it stays.
   */
  afterwards?(r: R): Partial<R>;
  /**
   * Whether two records can't both be, since they take the same room or person at the same time. What the demo data plan for
   * a new day gives way to what people have entered for it.
   */
  clash?(r: R, other: R): boolean;
  /** Fields that move by themselves, like the load of a server. Their movement is no change that anyone has to name. */
  moving?: (keyof R & string)[];
  /** Fields outside the form that hold what people have said: a "завтра" there is no date that follows the day. */
  said?: (keyof R & string)[];

  // Copies
  /**
   * Fields that a copy begins anew, with their defaults. It does so in any case with its status and what was asked for it,
   * with what must be unique, and with all that nobody enters in a form.
   */
  anew?: (keyof R & string)[];
  /** Fields outside the form that a copy has as well. */
  copied?: (keyof R & string)[];
  /** A copy is only offered in the form: a new record sets off more than a click on "Дублировать" may want. */
  dupForm?: true;
  /** Adjusts a copy of a record, in place of "(копия)" behind the title. */
  dup?(copy: R, r: R): void;

  // Forms
  createLbl?: string;
  formSub?: string;
  /** Fields that keep their values for the next record in "Создать и ещё". */
  sticky?: (keyof R & string)[];
  /** A dialog of the type's own in place of the create form. */
  form?: { custom(options: FormOptions): unknown };

  // The record panel
  overview?(r: R): Piece;
  /** The assistant's hint. */
  mirel?(r: R): Piece;
  dtabs?: { id: string; l: string; r(r: R): Piece; n?(r: R): number }[];
  related?(r: R): Related[];
  /** Documents that the assistant prepares from the record. */
  docs?: { l: string; name(r: R): string }[];
  /** The field that says when the record came into being. The invented history of a demo record begins there. */
  began?: keyof R & string;
  /** Names of demo files, and demo comments. */
  files?: (string | ((r: R) => string))[];
  cm?: string[];

  // Events, exchange, assistant
  /** The pulse channel that hears of new records. */
  ev?: 'sales' | 'fin' | 'ops' | 'infra' | 'ai' | 'trade';
  /** The stem of exported files' names. */
  file?: string;
  /** The heading of the ids in exports, where they are no field. */
  idLabel?: string;
  /** The field by which an import finds a record that exists. */
  dupKey?: keyof R & string;
  sample?(): Partial<R>[];
  /** Turns what was recognised in a text into values of a new record. */
  ai?(found: Extract, text: string): Partial<R>;
  aiSample?: string;
  /** Prices of line items include VAT. */
  inclVat?: boolean | ((r: R) => boolean);
  /** The rate of their VAT, which comes on top unless they include it. */
  vatOf?(r: R): VatRate;
}

/** How the create or edit form opens. */
export interface FormOptions {
  preset?: Row;
  focus?: string;
  after?(r: Row): void;
  /**
   * Nothing waits for the record, although there is a `preset` or something comes `after`: the form offers to go on with a
   * draft in all other fields, and the phone goes on to the record.
   */
  forItself?: true;
  /** No "Создать и ещё". */
  single?: boolean;
}

/** What the assistant recognises in a pasted text. */
export interface Extract {
  /** The first line that isn't empty. */
  first: string;
  email?: string;
  phone?: string;
  bin?: string;
  kpp?: string;
  ogrn?: string;
  bik?: string;
  ks?: string;
  iban?: string;
  amount?: number;
  company?: string;
  person?: string;
  date?: string;
  city?: string;
}

type Filled = 'key' | 'title' | 'acc' | 'forms' | 'g' | 'nw' | 'views';

/** A registered type as the engine reads it: all defaults filled in. */
export interface Ent
  extends Omit<Descriptor<Row>, 'fields' | 'cols' | Filled>,
    Required<Pick<Descriptor<Row>, Filled>> {
  fields: AnyField[];
  /** The fields by key. */
  F: Record<string, AnyField | undefined>;
  cols: RecordColumn<Row>[];
}
