import { cafeShift } from '#data';
import { money, plural, sum } from '#kit';
import { isToday } from '#record-types/today.ts';
import { xRows } from '#records';
import { addTiles } from '#roles/workspace/tile.ts';

/** Who runs the cafés sees first what these take, and what they can't sell. */
addTiles('cafe', () => {
  const shifts = xRows('kshift').filter((r) => isToday(r) && cafeShift(r));
  const stopped = xRows('dish').filter(({ out }) => out).length;
  const dishes = plural(stopped, 'позиция меню', 'позиции меню', 'позиций меню');
  return [
    ['Выручка сегодня', money(sum(shifts.map((r) => r.sum))), 'по кассам кофеен', 'coins', 'pos', 'list'],
    ['Стоп-лист', stopped, dishes, 'ban', 'menu', 'list'],
  ];
});
