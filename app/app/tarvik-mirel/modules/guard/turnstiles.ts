import { ACCESS_LOG, type AccessEntry, COURIERS, PLACE, person, VISITORS } from '#data';
import { $, empty, html, isMarked, item, type Markup, patch, pick, tile } from '#kit';
import { passBy } from '#record-types/guard/access-log.ts';
import { LIVE_HOOKS } from '#shell';

const GATE = 'Склад Москва, ворота 1';
const DOORS = [`${PLACE.office}, турникет 1`, `${PLACE.office}, турникет 2`, GATE, 'Склад Москва, служебный вход'];

const STAFF = ['u9', 'u14', 'u16', 'u19', 'u30'];

const isTruck = (who: string): boolean => who.startsWith('Фура ');

/** Who may be at a door now. */
const passers = (): string[] => [
  ...STAFF.map((id) => person(id).name),
  ...VISITORS.flatMap(({ car }) => (car ? `Фура ${car}` : [])).slice(0, 1),
  ...COURIERS.slice(0, 1).map(({ n }) => `Курьер ${n}`),
];

const INWARD = /Вход|Въезд|Начало/;

/** A line of the access log, which says where that was, or more about it. */
export function gAccRow([time, who, door, direction, result]: AccessEntry, about = door): Markup {
  const icon = result === 'deny' ? 'ban' : INWARD.test(direction) ? 'login' : 'logout';
  const mark = tile(icon, result === 'deny' ? 'err' : 'ok');
  return item(html`${mark}<div><b>${who}</b><small>${about}</small></div><time class="muted">${time}</time>`);
}

export const noPasses = empty('login', 'Сегодня ещё никто не проходил');

/** The latest lines of the access log. */
export const latestPasses = (): Markup =>
  ACCESS_LOG.length ? html`${ACCESS_LOG.slice(0, 7).map((entry) => gAccRow(entry))}` : noPasses;

LIVE_HOOKS.push(() => {
  if (Math.random() >= 0.18) return;
  const who = pick(passers());
  // A truck fits through the gate alone.
  passBy(who, isTruck(who) ? GATE : pick(DOORS), pick(['Вход', 'Выход']));
  const list = $('#gAccess');
  if (list && !isMarked(list)) patch(list, latestPasses());
});
