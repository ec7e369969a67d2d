import { table } from '#kit';
import type { Rows } from '#records';
import { PLACE } from '../places.ts';

/** What comes with a message, or makes it up. */
export type Attachment =
  | { kind: 'file'; n: string; size: string }
  | { kind: 'img'; cap: string }
  /** A recording: "0:18", and what is said in it. */
  | { kind: 'voice'; dur: string; said?: string }
  /** A question, and its answers with the ids of those who have chosen them. */
  | { kind: 'poll'; q: string; o: (readonly [answer: string, who: readonly string[]])[] }
  | { kind: 'geo'; t: string }
  /** A card of a record. */
  | { kind: 'doc'; t: keyof Rows; id: string };

/** An attachment of that kind. */
export type Attached<Kind extends Attachment['kind']> = Extract<Attachment, { kind: Kind }>;

export interface ChatMessage {
  /** "m" and a number. Within a chat, later messages have higher ones. */
  id: string;
  /** The id of the chat, and of who has written it. */
  chat: string;
  a: string;
  at: number;
  /** Empty where the attachment says it all. */
  t: string;
  att?: Attachment;
  /** The id of the message that it answers. */
  re?: string;
  /** The Russian translation of a foreign text. */
  tr?: string;
  /** Tells what has happened in the chat: somebody has joined, a call has ended. */
  sys?: boolean;
  edited?: boolean;
  /** The ids of those who have reacted, by the reaction's icon. */
  react?: Record<string, readonly string[] | undefined>;
}

/** A conversation. People are named by their ids: those of the holding, and the outside contacts of `CX_EXT`. */
export interface Chat {
  id: string;
  /** With another company, of two people, of several, of all employees, about one document. */
  kind: 'ext' | 'dm' | 'group' | 'channel' | 'doc';
  /** What the other company is to the holding. */
  side?: 'client' | 'supplier';
  /** The name of a group or a channel. Others are named after who or what they are with. */
  n?: string;
  /** What it is about. */
  sub?: string;
  /** The invoice that is discussed. */
  doc?: string;
  /** Held in English. */
  lang?: 'en';
  /** None where all employees read it. */
  members?: readonly string[];
  /** Who may write in a channel. */
  post?: readonly string[];
  /** It stands at the top for those who haven't decided otherwise. */
  pin?: boolean;
  /** The id of the message that is pinned in it. */
  pinned?: string | null;
  /** How many of the messages that were there from the start the founder hasn't read. */
  unread?: number;
  /** Since when its first messages count their time, once somebody has written in it. */
  began?: number;
  /** Oldest first. */
  msgs: ChatMessage[];
}

/** What only one of them has. */
const MORE: Record<string, Partial<Chat> | undefined> = {
  'grp-mgmt':     { pinned: 'm13' },
  'ext-shenzhen': { lang: 'en' },
  'ch-news':      { post: ['u1', 'u6', 'u21'] },
  'doc-tengri':   { doc: 'СЧ-2026-0907' },
};

/** The conversations that there are from the start. */
export const FIRST_CHATS: readonly Omit<Chat, 'msgs'>[] = table<Chat>()(
  ['id',           'kind',    'members',                                                        'pin', 'unread', 'side',     'n',                            'sub'], [
  ['ext-altyn',    'ext',     ['x1', 'u4', 'u10', 'u1'],                                        true,  2,        'client',   undefined,                      'Заказы, счета и доставка'],
  ['dm-cfo',       'dm',      ['u1', 'u2'],                                                     true,  1,        undefined,  undefined,                      undefined],
  ['grp-mgmt',     'group',   ['u1', 'u2', 'u4', 'u3', 'u12', 'u13', 'u24', 'u6', 'u22'],       true,  3,        undefined,  'Руководители Tarvik Group',    undefined],
  ['ext-coffee',   'ext',     ['x4', 'u23', 'u20', 'u13', 'u1'],                                false, 1,        'supplier', undefined,                      'Поставки кофе и сиропов'],
  ['ext-shenzhen', 'ext',     ['sp301', 'u23', 'u1'],                                           false, 1,        'supplier', undefined,                      'Электроника · переписка на английском'],
  ['ch-news',      'channel', undefined,                                                        false, 1,        undefined,  'Новости холдинга',             undefined],
  ['grp-wh',       'group',   ['u20', 'u30', 'u31', 'u36', 'u1'],                               false, 0,        undefined,  'Склад Москва',                 undefined],
  ['grp-cour',     'group',   ['u36', 'u28', 'u32', 'u33'],                                     false, 2,        undefined,  'Курьеры: Москва',              undefined],
  ['grp-guard',    'group',   ['u22', 'u34', 'u29', 'u35'],                                     false, 0,        undefined,  `Охрана: ${PLACE.office}`,      undefined],
  ['doc-tengri',   'doc',     ['u2', 'u25', 'u1', 'u4'],                                        false, 0,        undefined,  undefined,                      undefined],
  ['dm-sales',     'dm',      ['u1', 'u4'],                                                     false, 0,        undefined,  undefined,                      undefined],
  ['grp-cafe',     'group',   ['u13', 'u27', 'u1'],                                             false, 0,        undefined,  'Tarvik Café: управляющие',     undefined],
  ['grp-it',       'group',   ['u21', 'u3', 'u5', 'u14'],                                       false, 0,        undefined,  'IT: дежурные',                 undefined],
  ['ext-silk',     'ext',     ['ct104', 'u3', 'u10'],                                           false, 0,        'client',   undefined,                      'Дилерские поставки'],
]).map((chat) => ({ ...chat, ...MORE[chat.id] }));

/** The reactions: icon and meaning. */
export const CX_REACT = [
  ['thumbup', 'Нравится'],
  ['check2',  'Принято'],
  ['heart',   'Спасибо'],
  ['flame',   'Срочно'],
  ['eye',     'Смотрю'],
] as const;
