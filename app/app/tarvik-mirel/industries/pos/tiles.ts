import { cafeShift } from '#data';
import { money, sum } from '#kit';
import { isToday } from '#record-types/today.ts';
import { xRows } from '#records';
import { addTiles } from '#roles/workspace/tile.ts';

/** Who runs the cafés sees first what these take, and what they can't sell. */
addTiles('cafe', () => {
  const shifts = xRows('kshift').filter((r) => isToday(r) && cafeShift(r));
  const stopped = xRows('dish').filter(({ out }) => out).length;
  return [
    ['Выручка сегодня', money(sum(shifts.map((r) => r.sum))), 'по кассам кофеен', 'coins', 'pos', 'list'],
    ['Стоп-лист', stopped, ['позиция меню', 'позиции меню', 'позиций меню'], 'ban', 'menu', 'list'],
  ];
});
