import { table } from '#kit';

/** Something that people are told of: always in the app and by push, and at first also by mail or Telegram. */
export interface NotifEvent {
  n: string;
  mail: boolean;
  tg: boolean;
}

export const NOTIF_EV: NotifEvent[] = table<NotifEvent>()(
  ['n',                           'mail', 'tg'], [
  ['Согласования платежей',       true,   true],
  ['Инциденты на серверах',       false,  true],
  ['Сделки выиграны и проиграны', false,  true],
  ['Упоминания и комментарии',    true,   false],
  ['Риск-лимиты трейдинга',       false,  true],
  ['Отчёты по расписанию',        false,  false],
  ['Действия AI-агентов',         true,   false],
]);
