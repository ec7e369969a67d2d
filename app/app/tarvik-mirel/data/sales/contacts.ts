/*
 * Builds the contact list by joining a table of personal details to the deals. A row brings its
 * own segment, city, role, phone and mail, and names a deal; the person's name, company and owner
 * are then read from that deal rather than repeated here. The deal's ID serves the join alone and
 * is dropped from the result. The lookup goes through `deal`, so the deals have to be built first,
 * which the import sees to.
 */
import { daily, dateStr, type Status, table } from '#kit';
import { deal } from './deals.ts';

/** A person at a client company. */
export interface Contact {
  id: string;
  n: string;
  /** The company's name. */
  co?: string;
  role?: string;
  ph?: string;
  em?: string;
  /**
   * The stored value is the label itself, so renaming a segment means changing this union, both
   * columns of `SEG_T` and the rows of `CONTACTS` together.
   */
  seg: 'Клиент' | 'Лид' | 'Партнёр' | 'VIP';
  /** The day of the last contact. */
  last: string;
  /**
   * A person's name, not an ID, because it is copied from the deal's `owner`.
   */
  owner: string;
  city?: string;
  /** The name in Telegram. */
  tg?: string;
  bday?: string;
  note?: string;
}

export const SEG_T: Status<Contact['seg']>[] = [
  ['Клиент',  'Клиент',  'ok'],
  ['Лид',     'Лид',     'info'],
  ['Партнёр', 'Партнёр', 'mute'],
  ['VIP',     'VIP',     'acc'],
];

/** Each is the contact of a deal. */
export const CONTACTS: Contact[] = daily(() => table<Contact & { deal: string }>()(
  ['id',    'deal',   'seg',     'last',       'city',            'role',                   'ph',                 'em'], [
  ['ct101', 'D-1042', 'Клиент',  dateStr(0),   'Москва',          'Директор по закупкам',   '+7 (910) 100-10-20', 'kirill@velmorahome.ru'],
  ['ct102', 'D-1043', 'Лид',     dateStr(0),   'Санкт-Петербург', 'Генеральный директор',   '+7 (920) 137-17-33', 'nadezhda@lugovinafoods.ru'],
  ['ct103', 'D-1044', 'Партнёр', dateStr(0),   'Казань',          'Финансовый директор',    '+7 (930) 174-24-46', 'eduard@hvostoteka.ru'],
  ['ct104', 'D-1045', 'VIP',     dateStr(0),   'Екатеринбург',    'Руководитель снабжения', '+7 (940) 211-31-59', 'lidia@severinpark.ru'],
  ['ct105', 'D-1046', 'Клиент',  dateStr(-1),  'Новосибирск',     'Собственник',            '+7 (950) 248-38-72', 'renat@orbifit.ru'],
  ['ct106', 'D-1047', 'Лид',     dateStr(-1),  'Самара',          'Директор по закупкам',   '+7 (960) 285-45-85', 'yana@morozhka.ru'],
  ['ct107', 'D-1048', 'Партнёр', dateStr(-1),  'Нижний Новгород', 'Генеральный директор',   '+7 (970) 322-52-98', 'grigoriy@motoriva.ru'],
  ['ct108', 'D-1049', 'VIP',     dateStr(-1),  'Тула',            'Финансовый директор',    '+7 (980) 359-59-32', 'bulat@voltbazar.ru'],
  ['ct109', 'D-1050', 'Клиент',  dateStr(-1),  'Москва',          'Руководитель отдела',    '+7 (990) 396-66-45', 'veronika@polisfera.ru'],
  ['ct110', 'D-1051', 'Лид',     dateStr(-9),  'Санкт-Петербург', 'Собственник',            '+7 (910) 433-73-58', 'anton@stroyvega.ru'],
  ['ct111', 'D-1052', 'Партнёр', dateStr(-10), 'Казань',          'Директор по закупкам',   '+7 (920) 470-80-71', 'margarita@knigolet.ru'],
  ['ct112', 'D-1053', 'VIP',     dateStr(-11), 'Екатеринбург',    'Генеральный директор',   '+7 (930) 507-87-84', 'fedor@elmobil.ru'],
  ['ct113', 'D-1054', 'Клиент',  dateStr(-12), 'Новосибирск',     'Финансовый директор',    '+7 (940) 544-94-97', 'konstantin@uralgastro.ru'],
  ['ct114', 'D-1055', 'Лид',     dateStr(-13), 'Самара',          'Руководитель отдела',    '+7 (950) 581-12-31', 'valentina@agrolira.ru'],
  ['ct115', 'D-1056', 'Партнёр', dateStr(-14), 'Нижний Новгород', 'Собственник',            '+7 (960) 618-19-44', 'sabina@belvika.ru'],
  ['ct116', 'D-1057', 'VIP',     dateStr(-15), 'Тула',            'Директор по закупкам',   '+7 (970) 655-26-57', 'dina@lenorra.ru'],
]).map(({ deal: id, ...person }) => {
  // For ct101 the ID is D-1042, so the owner becomes the name of person u4. An ID that is not in
  // the deals table makes `deal` return undefined, and this destructuring then throws while the
  // list is being built.
  const { contact: n, co, owner } = deal(id);
  return { ...person, n, co, owner };
}));
