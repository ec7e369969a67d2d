import { daily, dateStr, table } from '#kit';
import { HOST } from '../technology/servers.ts';

/** An entry of the vault. The secret itself isn't kept. */
export interface Secret {
  id: string;
  n: string;
  /** Where it is used. */
  scope: string;
  /** How often it should be changed. */
  rotate?: string;
  /** When it was changed last. */
  rot: string;
  /** `warn`: it should be changed by now. */
  sev: 'ok' | 'warn';
}

export const SECRETS: Secret[] = daily(() => table<Secret>()(
  ['id',   'n',                          'scope',                           'rotate',           'rot',          'sev'], [
  ['sec1', 'Пароль базы данных',         `${HOST.db}, все модули`,          'Каждые 90 дней',   dateStr(-182),  'warn'],
  ['sec2', 'Токен Telegram-бота',        `${HOST.worker1}, уведомления`,    'Каждые 90 дней',   dateStr(-34),   'ok'],
  ['sec3', 'Ключ доступа к бирже',       'trade-tyo-01, трейдинг',          'Каждые 30 дней',   dateStr(-12),   'ok'],
  ['sec4', 'Ключ подписи приложений',    'Сборка приложений, релизы',       'Не напоминать',    dateStr(-240),  'ok'],
  ['sec5', 'Пароль почтового сервера',   `${HOST.worker2}, рассылки`,       'Каждые 180 дней',  dateStr(-61),   'ok'],
  ['sec6', 'Ключ резервных копий',       `${HOST.backup}, резервные копии`, 'Каждые 180 дней',  dateStr(-97),   'ok'],
]));
