/*
 * Sets up the salon's bookings: the record of a visit, its list, the figures and the schedule tab.
 * APPT_BOOK describes such a visit once, and both the record type here and the timetable of the
 * tab are built from it, so a change there shows in both places.
 */
import { APPT_ST, MASTERS, type SalonVisit, SDUR } from '#data';
import { groupBy, late, money, named } from '#kit';
import { isToday } from '#record-types/today.ts';
import { forViewers, xLead } from '#records';
import { appointments, isOfWeek, revenue, TIME_COLS, timeFields } from '../engine/appointments.ts';
import { vmod } from '../engine/vmod.ts';
import { APPT_BOOK, salonSched } from './schedule.ts';

late(() => import('./answers.ts'));

/**
 * Lets xRows('appt') and xNew('appt') be checked against the fields of a visit.
 */
declare module '#records/descriptor/field.ts' {
  interface Rows {
    appt: SalonVisit;
  }
}

// The services on offer are the keys of SDUR, the same table that gives APPT_BOOK the length of a
// visit. A service added there can be chosen at once and takes its proper time in the schedule.
vmod<SalonVisit>({
  id: 'salon',
  about: 'Онлайн-запись к мастерам, услуги и напоминания',
  n: 'Записи и мастера',
  icon: 'scissors',
  createL: 'Запись к мастеру',
  kw: 'салон красоты записи мастера услуги онлайн-запись барбершоп',
  listL: 'Записи',
  sub: 'Онлайн-запись к мастерам, услуги, напоминания и оплата',
  help: 'Онлайн-запись через сайт, Яндекс Карты и WhatsApp, расписание мастеров, напоминания клиентам, оплата и проценты мастерам.',

  ent: {
    type: 'appt',
    one: 'Запись',
    acc: 'запись',
    many: 'Записи',
    forms: ['запись', 'записи', 'записей'],
    nw: 'Новая запись',
    ...appointments(APPT_BOOK),
    newId: 'ЗП-',
    owner: ({ master }) => master,
    fields: [
      { k: 'cl', l: 'Клиент', req: true, max: 60 },
      { k: 'svc', l: 'Услуга', t: 'select', opts: Object.keys(SDUR), def: 'Стрижка и укладка' },
      { k: 'master', l: 'Мастер', t: 'select', opts: MASTERS, def: MASTERS[0] },
      ...timeFields(APPT_BOOK, '12:00'),
      { k: 'sum', l: 'Стоимость', t: 'money', min: 0, def: 14_000 },
      { k: 'st', l: 'Статус', t: 'select', opts: APPT_ST, def: 'plan', ro: true },
    ],
    cols: [
      { k: 'cl', w: 240, r: (r) => named(xLead('appt', r, 28), r.cl, r.svc) },
      'master',
      ...TIME_COLS,
      'sum',
      'st',
    ],
  },

  kpis: (rows) => [
    ['Записей сегодня', rows.filter(isToday).length, 'по расписанию', 'cal'],
    ['Загрузка мастеров', '78%', 'на этой неделе', 'users'],
    ['Выручка за неделю', money(1_240_000), '+12% к прошлой', 'coins'],
    ['Повторные визиты', '64%', 'клиентов', 'heart'],
  ],
  mirel: () => 'у Эммы Загряжской свободно 40% времени в будни до 13:00. Скидка 15% в эти часы заполнит её расписание.',
  statT: 'Выручка по услугам',
  statF: money,
  // Visits of this week are grouped by service, and each group becomes one entry with its revenue.
  // A service without visits this week has no entry.
  stats: (rows) => [...groupBy(rows.filter(isOfWeek), ({ svc }) => svc)].map(([l, all]) => ({ l, v: revenue(all) })),

  work: [['sched', 'Расписание', forViewers('appt', salonSched)]],
});
