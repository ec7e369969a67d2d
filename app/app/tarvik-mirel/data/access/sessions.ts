import { table } from '#kit';

/** The address that the current user works from. */
export const ME_IP = '203.0.113.24';
export const SPB_IP = '198.51.100.87';
export const ABROAD_IP = '192.0.2.141';
export const LAN_IP = '10.20.4.18';

/** A device on which the current user is signed in. */
export interface Session {
  dev: string;
  ip: string;
  city: string;
  /** The last activity, as shown. */
  t: string;
  icon: string;
  /** The session that looks at this. */
  cur?: true;
  /** It looks suspicious. */
  warn?: true;
}

export const SESSIONS: Session[] = table<Session>()(
  ['dev',                                     'ip',      'city',            't',            'icon',    'cur',     'warn'], [
  ['MacBook Pro, Tarvik Mirel Desktop 2.8.0', ME_IP,     'Москва',          'сейчас',       'laptop',  true,      undefined],
  ['iPhone 16 Pro, Tarvik Mirel 3.4.1',       ME_IP,     'Москва',          '12 мин назад', 'phone',   undefined, undefined],
  ['Chrome, Windows 11',                      SPB_IP,    'Санкт-Петербург', 'вчера, 19:40', 'monitor', undefined, undefined],
  ['iPad Air, Safari',                        ABROAD_IP, 'Дубай',           '3 дня назад',  'phone',   undefined, true],
]);
