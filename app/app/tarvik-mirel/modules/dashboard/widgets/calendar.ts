import { btn, html, ic, item, type Markup, panel } from '#kit';
import { xRows } from '#records';

const MEETINGS = [
  ['18:30', 'Ревью Tarvik Mirel 3.0', 'Офис, переговорная «Эльбрус»', 'users'],
  ['19:30', 'Ужин с партнёрами', 'Малая Бронная, 18', 'mappin'],
  ['Завтра, 10:00', 'Совет директоров', 'Офис, 12 этаж', 'briefcase'],
];

/** The call about a deal, while there is that deal and the user may see it. */
const calls = (): string[][] =>
  xRows('deal')
    .filter(({ id }) => id === 'D-1042')
    .map(({ co, contact }) => ['17:30', `Звонок с ${co}`, `Zoom, ${contact}`, 'video']);

/** The meetings of today and tomorrow: when, with whom and where, each with its icon. */
export const meetings = (): string[][] => [...calls(), ...MEETINGS];

export const calendar = (): Markup =>
  panel(
    'Календарь',
    html`${meetings().map(([time, title, place, icon]) =>
      item(html`${ic(icon, 18)}<div><b>${title}</b><small>${place}</small></div><time>${time}</time>`),
    )}${btn('Назначить встречу', { cls: 'meet', icon: 'plus', a: 'newMeeting' })}`,
    { cls: 'c3', sub: 'Сегодня и завтра', flush: true },
  );
