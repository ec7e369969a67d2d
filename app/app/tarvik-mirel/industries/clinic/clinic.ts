/*
 * Registers the clinic module with its record type visit, key figures, chart and timetable tab.
 * VISIT_BOOK from schedule.ts is the shared description of a booking: appointments and timeFields
 * build parts of the record type from it, and clinicSched draws the day with it. The figures are
 * worked out from the rows passed in, apart from a few that are fixed texts.
 */
import { DOC_SP, VDUR, VISIT_ST, type Visit } from '#data';
import { inStatus, money, named } from '#kit';
import { isToday } from '#record-types/today.ts';
import { forViewers, xLead } from '#records';
import { appointments, isOfWeek, revenue, TIME_COLS, timeFields } from '../engine/appointments.ts';
import { vmod } from '../engine/vmod.ts';
import { clinicSched, VISIT_BOOK } from './schedule.ts';

/**
 * This merges visit into the shared Rows interface, which ties the name of the record type to the
 * shape of its records.
 */
declare module '#records/descriptor/field.ts' {
  interface Rows {
    visit: Visit;
  }
}

/** How many patients each speciality has had this week before those on the list. */
const BEFORE = { Терапевт: 142, Педиатр: 96, Стоматолог: 71, УЗИ: 64, Кардиолог: 38 };

// Within ent the result of appointments is spread before newId, fields and cols, so these win over
// any keys of the same name in it.
vmod<Visit>({
  id: 'clinic',
  about: 'Запись к врачам, приёмы по ОМС и ДМС, платные услуги',
  n: 'Пациенты и приёмы',
  icon: 'stethoscope',
  createL: 'Запись к врачу',
  kw: 'клиника пациенты приёмы врачи омс дмс запись медицина',
  listL: 'Приёмы',
  sub: 'Запись к врачам, приёмы по ОМС и ДМС, платные услуги, неявки и напоминания пациентам',
  help: 'Расписание врачей, онлайн-запись, напоминания в WhatsApp, приёмы по ОМС и ДМС, платные услуги с оплатой картой и по СБП.',

  ent: {
    type: 'visit',
    one: 'Приём',
    acc: 'приём',
    many: 'Приёмы',
    forms: ['приём', 'приёма', 'приёмов'],
    nw: 'Записать пациента',
    g: 'm',
    ...appointments(VISIT_BOOK),
    newId: 'ПР-',
    fields: [
      { k: 'pt', l: 'Пациент', req: true, max: 60 },
      { k: 'sp', l: 'Специальность', t: 'select', opts: Object.keys(VDUR), def: 'Терапевт' },
      { k: 'doc', l: 'Врач', t: 'select', opts: DOC_SP.map(({ n }) => n), def: DOC_SP[0].n },
      ...timeFields(VISIT_BOOK, '10:00'),
      { k: 'pay', l: 'Оплата', t: 'select', opts: ['ОМС', 'Платно', 'ДМС'], seg: true, def: 'ОМС' },
      { k: 'sum', l: 'Стоимость', t: 'money', min: 0, def: 0 },
      { k: 'st', l: 'Статус', t: 'select', opts: VISIT_ST, def: 'plan', ro: true },
    ],
    cols: [
      { k: 'pt', w: 240, r: (r) => named(xLead('visit', r, 28), r.pt, `${r.sp} · ${r.doc}`) },
      ...TIME_COLS,
      'pay',
      'sum',
      'st',
    ],
  },

  kpis: (rows) => {
    // The figures cover different spans: planned and waiting visits are counted among today's,
    // while the revenue takes the rows of the week. The share of missed visits is a fixed text and
    // does not follow the rows.
    const today = rows.filter(isToday);
    return [
      ['Приёмов сегодня', today.length, `${inStatus(today, 'plan')} ещё впереди`, 'cal'],
      ['В очереди', inStatus(today, 'came'), 'пришли и ждут', 'users'],
      ['Неявки', '6%', 'за месяц, −2 п.п.', 'userx'],
      ['Платные услуги', money(revenue(rows.filter(isOfWeek))), 'за неделю', 'coins'],
    ];
  },
  mirel: () =>
    'напоминание в WhatsApp за 3 часа снизило неявки с 8% до 6%. Включите подтверждение записи кнопкой в сообщении.',
  statT: 'Приёмы по специальностям',
  // The bars follow the keys of BEFORE, so a speciality that is missing there gets none, even if
  // it has visits. The names must match sp exactly. Three visits to a Терапевт this week make 142
  // + 3 = 145.
  stats: (rows) =>
    Object.entries(BEFORE).map(([l, before]) => ({
      l,
      v: before + rows.filter((r) => r.sp === l && isOfWeek(r)).length,
    })),

  work: [['sched', 'Расписание', forViewers('visit', clinicSched)]],
});
