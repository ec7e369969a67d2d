/*
 * Registers the booking module with its three tabs: the schedule, the list of bookings and the
 * resources. The schedule's code is imported on demand, while the table of resources is built here
 * from RESOURCES and today's bookings.
 */
import { RESOURCES } from '#data';
import { dateStr, html, late, type Markup, pageHead, panel, tableHTML } from '#kit';
import { bookedOn } from '#record-types/office/booking.ts';
import { createButton, forViewers, xView } from '#records';
import { mod } from '#shell';

const { schedule } = late(() => import('./schedule.ts'));

function resources(): Markup {
  // Fetched once for each drawing and then filtered by resource in every row: two bookings of one
  // room and one of another show as 2 and 1. The day is today, whichever one the schedule has been
  // left on.
  const booked = bookedOn(dateStr(0));
  return panel(
    'Ресурсы',
    tableHTML(
      [
        { l: 'Ресурс', r: ({ n }) => html`<b>${n}</b>` },
        { l: 'Тип', k: 'kind' },
        { l: 'Где', k: 'place' },
        { l: 'Вместимость', k: 'cap', num: true },
        { l: 'Оснащение', k: 'eq' },
        { l: 'Броней сегодня', r: ({ id }) => booked.filter(({ res }) => res === id).length, num: true },
      ],
      RESOURCES,
    ),
    { flush: true },
  );
}

mod({
  id: 'booking',
  name: 'Брони и записи',
  icon: 'cal',
  perm: null,
  catalog: ['Продажи и клиенты', 'Запись клиентов и бронирование переговорных, столов, рамп и машин'],
  kw: 'бронирование переговорные столы запись ресурсы рампа автомобиль',
  help: 'Бронирование переговорных, столов в кафе, погрузочных рамп и служебных автомобилей. Тот же модуль подходит для записи клиентов в клинику, салон или автосервис.',
  head: () =>
    pageHead(
      'Брони и записи',
      'Переговорные, столы, рампы и автомобили. Нажмите на свободное время, чтобы забронировать',
      createButton('booking', 'Забронировать', { cls: 'pri' }),
    ),
  tabs: [
    ['schedule', 'Расписание', forViewers('booking', schedule)],
    ['list', 'Все брони', () => xView('booking')],
    ['resources', 'Ресурсы', forViewers('booking', resources)],
  ],
});
