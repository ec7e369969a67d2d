import { daily, dateStr, daysOfUse, everyDay, hhmm, type Status, table } from '#kit';
import { person } from '../people.ts';
import { PLACE } from '../places.ts';
import { deal } from '../sales/deals.ts';

export const VIS_ST: Status<Visitor['st']>[] = [
  ['plan',   'Ожидается',       'info'],
  ['in',     'На объекте',      'acc'],
  ['out',    'Ушёл',            'ok'],
  ['denied', 'Отказ во входе',  'err'],
  ['cancel', 'Отменён',         'mute'],
  ['miss',   'Не пришёл',       'mute'],
];

/** A pass for a guest or a vehicle. */
export interface Visitor {
  id: string;
  n: string;
  co: string;
  /** Whom the guest comes to. */
  host: string;
  obj: string;
  date: string;
  from: string;
  to: string;
  kind: 'Разовый' | 'Постоянный' | 'Автомобиль';
  /** The number plate, or nothing. */
  car: string;
  st: 'plan' | 'in' | 'out' | 'denied' | 'cancel' | 'miss';
  doc: string;
  /** Six digits that the guest shows on the post. */
  code: string;
  /** When the guest came and left. */
  in?: string;
  out?: string;
  /** Why the guest was refused. */
  why?: string;
  /** The request that has brought the pass. */
  src?: string;
}

const TRUCK = 'А018КХ 77';

export const VISITORS: Visitor[] = daily(() => everyDay(table<Visitor>()(
  ['id',      'n',                     'co',              'host',             'obj',        'kind',       'car', 'doc',
    'code', 'date', 'from', 'to', 'st', 'in', 'out'], [
  ['ГП-7741', 'Делегация, 4 человека', deal('D-1042').co, person('u4').name,  PLACE.office, 'Разовый',    '',    'Паспорт ••• 4182',
    '605271', dateStr(1),  '15:00', '17:00', 'plan', undefined, undefined],
  ['ГП-7742', deal('D-1046').contact,  deal('D-1046').co, person('u9').name,  PLACE.office, 'Разовый',    '',    'Паспорт ••• 0937',
    '369042', dateStr(0),  '11:00', '13:00', 'in',   '11:05',   undefined],
  ['ГП-7743', 'Сабир Гулузаде',        'PackPro',         person('u20').name, PLACE.moscow, 'Автомобиль', TRUCK, 'Паспорт ••• 5520',
    '928560', dateStr(0),  '07:00', '11:00', 'out',  '07:12',   '10:48'],
  ['ГП-7744', 'Леонид Сухоребров',     'Лифт-Надзор',     person('u26').name, PLACE.office, 'Постоянный', '',    'Паспорт ••• 7316',
    '157396', dateStr(0),  '09:00', '18:00', 'in',   '09:20',   undefined],
  ['ГП-7745', 'Алексей Будзинский',    '',                person('u6').name,  PLACE.office, 'Разовый',    '',    'Паспорт ••• 2841',
    '372950', dateStr(0),  '16:00', '17:30', 'plan', undefined, undefined],
  ['ГП-7740', 'Инна Вострецова',       'Аудит-Меридиан',  person('u17').name, PLACE.office, 'Разовый',    '',    'Паспорт ••• 6604',
    '264817', dateStr(-1), '10:00', '13:00', 'out',  '10:02',   '12:40'],
]).map((pass) => soFar({ ...pass, code: codeOfDay(pass.code) }))));

/** Every day has other codes, since passes of former days keep theirs. */
function codeOfDay(first: string): string {
  return String(100_000 + ((Number(first) - 100_000 + 7919 * daysOfUse()) % 900_000));
}

/** What the clock hasn't come to hasn't happened: who comes at 11:05 is still awaited before. */
function soFar(pass: Visitor): Visitor {
  const isAhead = (time = '') => pass.date === dateStr(0) && time > hhmm(new Date());
  if (isAhead(pass.in)) return { ...pass, st: 'plan', in: undefined, out: undefined };
  return isAhead(pass.out) ? { ...pass, st: 'in', out: undefined } : pass;
}

/** Someone or something that has passed a turnstile or a gate, or was refused. */
export type AccessEntry = [time: string, who: string, point: string, direction: string, result: 'ok' | 'deny'];

const PASSES: AccessEntry[] = [
  ['11:05', deal('D-1046').contact,       `${PLACE.office}, турникет 1`,  'Вход',  'ok'],
  ['10:48', `Фура ${TRUCK}`,              'Склад Москва, ворота 1',       'Выезд', 'ok'],
  ['09:46', person('u14').name,           `${PLACE.office}, турникет 2`,  'Вход',  'ok'],
  ['09:20', 'Леонид Сухоребров',          `${PLACE.office}, турникет 1`,  'Вход',  'ok'],
  ['09:03', 'Карта 20417, заблокирована', 'Склад Москва, КПП-1',          'Вход',  'deny'],
  ['08:54', person('u9').name,            `${PLACE.office}, турникет 2`,  'Вход',  'ok'],
  ['07:52', person('u30').name,           'Склад Москва, служебный вход', 'Вход',  'ok'],
  ['07:41', 'Карта 20417, чужая',         'Склад Москва, КПП-1',          'Вход',  'deny'],
  ['07:12', `Фура ${TRUCK}`,              'Склад Москва, ворота 1',       'Въезд', 'ok'],
];

/** Today's passes so far, newest first. */
export const ACCESS_LOG: AccessEntry[] = daily(() => PASSES.filter(([time]) => time <= hhmm(new Date())));
