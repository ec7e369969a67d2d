import type { Piece } from '../markup/html.ts';
import { APP } from './edition.ts';
import { store } from './store.ts';

/** An entry of the live feed. */
export interface FeedEvent {
  id: string;
  ic: string;
  sev: 'ok' | 'info' | 'warn' | 'err';
  /** The pulse channel that it belongs to. */
  ch: string;
  t: string;
  d: string;
  at: number;
  /** The module that a click opens, and its tab unless that is the first. */
  route: string;
  tab?: string;
  /** The record that it tells of. Who may not see that one doesn't hear of the event. */
  rec?: [type: string, id: string];
  /** It tells of people's work, and isn't invented. */
  own?: true;
}

/** A message of a conversation with the assistant. */
export interface ChatMessage {
  me?: boolean;
  /** What somebody has asked. */
  text?: string;
  /** An answer. One that grows is a list of its elements. */
  html?: Piece;
  /** It isn't finished yet, and so not read out. */
  busy?: boolean;
  /** The buttons below an answer. */
  acts?: readonly AnswerAct[];
  /** The answer as a language model has written it. */
  raw?: string;
}

/** What a button says, and what it does: "go:crm.deals", "ask:Что важного сегодня?" or "do:createPO". */
export type AnswerAct = readonly [label: string, does: string];

/**
 * What the page shows now. A section that keeps a field of its own here
 * adds it to this type (`declare module`) and sets its first value where it does so.
 */
export interface State {
  route: string;
  tab: string | null;
  device: 'desktop' | 'mobile';
  theme: 'system' | 'light' | 'dark';
  accent: string;
  /** The sidebar shows icons only. */
  mini: boolean;
  /** The assistant's dock is open. */
  cop: boolean;
  /** The sidebar of a narrow window is slid in. */
  sideOpen: boolean;
  /** "all" or the id of the one business whose data are shown. */
  biz: string;
  cur: string;
  logged: boolean;
  /** The live feed, newest first. */
  events: FeedEvent[];
  copMsgs: ChatMessage[];
  aiMsgs: ChatMessage[];
  mMsgs: ChatMessage[];
  forceDesktop: boolean;
  /** A phone of one's own is locked: it stays that, however it is turned. */
  phoneHeld: boolean;
  /** All trading bots are stopped. */
  kill: boolean;
  lang: string;
  density: 'comfort' | 'compact';
}

const first: Partial<State> = {
  route: 'dashboard',
  tab: null,
  device: store.get('device', 'desktop'),
  theme: store.get('theme', 'system'),
  accent: store.get('accent', 'ultra'),
  mini: store.get('mini', false),
  cop: false,
  sideOpen: false,
  biz: 'all',
  cur: store.get('cur', APP.cur),
  logged: true,
  events: [],
  copMsgs: [],
  aiMsgs: [],
  mMsgs: [],
  forceDesktop: false,
  phoneHeld: store.get('phoneHeld', false),
  kill: false,
  lang: store.get('lang', 'ru'),
  density: store.get('density', 'comfort'),
};

export const S = first as State;
