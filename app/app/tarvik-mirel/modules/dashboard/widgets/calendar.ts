import { deal } from '#data';
import { btn, html, ic, item, type Markup, panel } from '#kit';

const { co, contact } = deal('D-1042');

const MEETINGS = [
  ['17:30', `Звонок с ${co}`, `Zoom, ${contact}`, 'video'],
  ['18:30', 'Ревью Tarvik Mirel 3.0', 'Офис, переговорная «Эльбрус»', 'users'],
  ['19:30', 'Ужин с партнёрами', 'Малая Бронная, 18', 'mappin'],
  ['Завтра, 10:00', 'Совет директоров', 'Офис, 12 этаж', 'briefcase'],
];

export const calendar = (): Markup =>
  panel(
    'Календарь',
    html`${MEETINGS.map(([time, title, place, icon]) =>
      item(html`${ic(icon, 18)}<div><b>${title}</b><small>${place}</small></div><time>${time}</time>`),
    )}${btn('Назначить встречу', { cls: 'meet', icon: 'plus', a: 'newMeeting' })}`,
    { cls: 'c3', sub: 'Сегодня и завтра', flush: true },
  );
