/*
 * Sample data for a salon's appointment book: who works there, what the services take in minutes,
 * and the visits that join the two. A visit names its service and its master by their plain text,
 * so the duration of a visit is found by looking its `svc` up in `SDUR`. The dates are counted
 * from the current day inside the `daily` callback.
 */
import { daily, dateStr, everyDay, type Status, table } from '#kit';
import type { Appointment } from './appointments.ts';

/** The masters of the salon. */
export const MASTERS = ['Алиса Тугаринова', 'Марфа Кизилова', 'Эмма Загряжская'];

/** The services, with how many minutes they take. */
export const SDUR: Record<string, number> = {
  'Стрижка и укладка': 60,
  Окрашивание: 120,
  'Маникюр с покрытием': 90,
  Педикюр: 60,
  'Брови и ресницы': 45,
};

/** The visit of a client to a master. */
export interface SalonVisit extends Appointment {
  /** The client. */
  cl: string;
  /** One of `SDUR`. */
  svc: string;
  /** One of `MASTERS`. */
  master: string;
}

/**
 * Each row holds the stored status, the label shown for it and its tone.
 */
export const APPT_ST: Status<SalonVisit['st']>[] = [
  ['plan',   'Записан',   'info'],
  ['came',   'Пришёл',    'warn'],
  ['done',   'Обслужен',  'ok'],
  ['noshow', 'Не пришёл', 'err'],
];

/**
 * Taken by position, so reordering `MASTERS` would hand the visits below to other people.
 */
const [ALISA, MARFA, EMMA] = MASTERS;

/**
 * Start times leave room for the durations in `SDUR`: Марфа's pedicure at 12:00 takes 60 minutes
 * and ends just as her 13:00 manicure begins. The rows aren't sorted by time.
 */
export const APPTS: SalonVisit[] = daily(() => everyDay(table<SalonVisit>()(
  ['id',      'cl',                   'svc',                 'master', 'date',     'tm',    'st',   'sum'], [
  ['ЗП-7301', 'Диана Ртищева',        'Стрижка и укладка',   ALISA,    dateStr(0), '11:00', 'done', 14_000],
  ['ЗП-7302', 'Жанна Тютрюмова',      'Маникюр с покрытием', MARFA,    dateStr(0), '13:00', 'came', 9000],
  ['ЗП-7303', 'Лариса Усольцева',     'Окрашивание',         ALISA,    dateStr(0), '15:00', 'plan', 38_000],
  ['ЗП-7304', 'Полина Сумбатова',     'Педикюр',             MARFA,    dateStr(1), '10:00', 'plan', 11_000],
  ['ЗП-7305', 'Стелла Заварзина',     'Окрашивание',         ALISA,    dateStr(0), '13:00', 'plan', 32_000],
  ['ЗП-7306', 'Таисия Дубасова',      'Маникюр с покрытием', MARFA,    dateStr(0), '10:00', 'done', 12_000],
  ['ЗП-7307', 'Ирма Мезенцева',       'Педикюр',             MARFA,    dateStr(0), '12:00', 'came', 14_000],
  ['ЗП-7308', 'Кира Баратова',        'Маникюр с покрытием', MARFA,    dateStr(0), '16:30', 'plan', 12_000],
  ['ЗП-7309', 'Ева Голенищева',       'Брови и ресницы',     EMMA,     dateStr(0), '11:00', 'done', 9000],
  ['ЗП-7310', 'Лидия Полуэктова',     'Брови и ресницы',     EMMA,     dateStr(0), '15:00', 'plan', 9000],
  ['ЗП-7311', 'Вадим Сухотин',        'Стрижка и укладка',   ALISA,    dateStr(1), '10:00', 'plan', 14_000],
  ['ЗП-7312', 'Рената Верещагина',    'Маникюр с покрытием', MARFA,    dateStr(1), '11:00', 'plan', 12_000],
])));
