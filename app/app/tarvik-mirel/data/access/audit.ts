import { daily, dateStr, earlier, monthName, rnd, type Tone } from '#kit';
import { PARTY } from '../parties.ts';
import { person } from '../people.ts';
import { deal } from '../sales/deals.ts';
import { HOST } from '../technology/servers.ts';
import { ABROAD_IP, LAN_IP, ME_IP, SPB_IP } from './sessions.ts';

/** Who did what, and from where. */
export interface AuditRow {
  who: string;
  what: string;
  obj: string;
  sev: Tone;
  ip: string;
  /** When, as shown: "сегодня, 14:05". */
  t: string;
}

const deeds = (): [who: string, what: string, obj: string, sev: Tone][] => [
  [person('u1').name, 'Подтвердил платёж',       `Оплата ${PARTY.coffee}, 3,4 млн ₽`, 'ok'],
  ['Агент продаж',    'Подготовил КП',           `${deal('D-1044').co}, 124 млн ₽`,   'acc'],
  [person('u2').name, 'Изменила бюджет',         `Маркетинг, ${monthName(1)}`,        'info'],
  ['DevOps-агент',    'Перезапустил сервис',     `${HOST.worker2} / queue-consumer`,  'acc'],
  [person('u5').name, 'Деплой в прод',           'api 2.41.0',                        'info'],
  ['Риск-контролёр',  'Снизил плечо бота',       'Сетка BTC: 3x → 2x',                'warn'],
  ['Неизвестный',     'Неудачный вход',          'iPad, Дубай, 3 попытки',            'err'],
  [person('u6').name, 'Пригласила пользователя', person('u18').email,                 'info'],
  [person('u3').name, 'Создал API-ключ',         `Партнёр ${deal('D-1042').co}`,      'warn'],
  [person('u1').name, 'Включил 2FA для всех',    'Политика безопасности',             'ok'],
];

/** The audit log, newest first. The draws stand in a fixed order, so that every start shows the same. */
export const AUDIT: AuditRow[] = daily(() => {
  const next = rnd(5);
  return deeds().map(([who, what, obj, sev], i) => ({
    who,
    what,
    obj,
    sev,
    ip: [ME_IP, SPB_IP, LAN_IP, ABROAD_IP][Math.floor(next() * 4)],
    t: i < 3
      ? earlier(`${17 - i}:${String(Math.floor(next() * 60)).padStart(2, '0')}`, '18:00')
      : i < 6 ? 'вчера' : dateStr(-1 - i),
    // The suspicious session is of the same day and place.
    ...(who === 'Неизвестный' && { ip: ABROAD_IP, t: dateStr(-3) }),
  }));
});
