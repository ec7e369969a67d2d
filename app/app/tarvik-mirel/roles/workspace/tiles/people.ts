/*
 * Registers the tiles of personas who look after staff, guards and hired workers. Each function
 * counts anew, mostly from the rows of shifts and orders, and leaves formatting and access to
 * `personaTiles`.
 */
import { HSTAFF } from '#data';
import { dDiff, inStatus, money, sum } from '#kit';
import { waitingIn } from '#modules/desk/department.ts';
import { passing } from '#modules/hr/learning.ts';
import { isSearching } from '#modules/outstaff/overview.ts';
import { isOnDuty } from '#record-types/guard/shift.ts';
import { isHere } from '#record-types/outstaffing/shift.ts';
import { isCurrent, isToday } from '#record-types/today.ts';
import { ENT, xRows } from '#records';
import { outOf, TILES } from '../tile.ts';

TILES.hrd = () => [
  ['Сотрудников', HSTAFF(), 'во всех бизнесах', 'users', 'hr', 'people'],
  ['Отпуска', inStatus(xRows('leave'), 'pend'), 'ждут решения', 'cal', 'hr', 'leave'],
  ['Обучение', passing().part, 'пройдено', 'award', 'hr', 'learning'],
  ['Заявки в HR', waitingIn('HR'), 'открыто', 'inbox', 'desk', 'queue'],
];

TILES.sec = () => {
  const posts = xRows('gpost');
  const onDuty = xRows('gshift').filter(isOnDuty).length;
  const patrols = xRows('patrol').filter(({ at }) => dDiff(at) === 0);
  // A guest who is inside counts whatever the planned day, so one who stayed overnight isn't lost.
  // A planned visit counts only on its day.
  const guests = xRows('visitor').filter((r) => r.st === 'in' || (r.st === 'plan' && isToday(r)));
  // The whole is the number of guards needed, not of posts: posts that need 1, 2 and 2 with 4 on
  // duty give "4 из 5".
  return [
    ['На постах', outOf(onDuty, sum(posts.map((r) => r.need))), 'охранников', 'users', 'guard', 'overview'],
    ['Тревоги', inStatus(posts, 'alarm'), 'сейчас', 'siren', 'guard', 'posts'],
    ['Обходы', outOf(inStatus(patrols, 'done'), patrols.length), 'пройдено сегодня', 'mappin', 'guard', 'patrols'],
    ['Гости', guests.length, 'сегодня', 'idcard', 'guard', 'visitors'],
  ];
};

TILES.staffd = () => {
  const workers = xRows('osworker');
  const here = xRows('osshift').filter((r) => isHere(r) && (isToday(r) || isCurrent(r)));
  // Adds up the open places, not the orders: 3 of 5 filled and 1 of 4 filled leave 2 + 3, shown as
  // 5 "человек".
  const missing = sum(
    xRows('osorder')
      .filter(isSearching)
      .map((r) => r.qty - r.filled),
  );
  // What is to be paid covers all workers in the base, not just those on site.
  return [
    ['На объектах', here.length, ENT.osworker!.forms, 'users', 'outstaff', 'shifts'],
    ['Нужно найти', missing, ['человек', 'человека', 'человек'], 'search', 'outstaff', 'orders'],
    ['В базе', workers.length, ENT.osworker!.forms, 'idcard', 'outstaff', 'workers'],
    ['К выплате', money(sum(workers.map((r) => r.earn))), 'исполнителям', 'coins', 'outstaff', 'billing'],
  ];
};
