/** Reports of the same crash of an app. */
export interface Crash {
  id: string;
  /** The error's text. */
  e: string;
  /** The app and its version. */
  a: string;
  v: string;
  /** Users affected, and how often it happened. */
  u: number;
  ev: number;
  st: 'Новая' | 'В работе' | 'Исправлена' | 'Игнорируется';
  who: string;
}

export const CRASHES: Crash[] = [];
