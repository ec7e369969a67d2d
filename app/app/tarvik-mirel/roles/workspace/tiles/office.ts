/*
 * Registers the tiles of office personas and of an employee. The figures are counted at each call
 * from records, bookings and the lists of other modules, then pass through `personaTiles`, which
 * formats numbers and leaves out closed screens. Only `ROOMS` is worked out once, on loading.
 */
import { BIZ_BY, ME, openReq, RESOURCES } from '#data';
import { dateStr, fmx, sum } from '#kit';
import { waitingIn } from '#modules/desk/department.ts';
import { isRunningOut, SUPPLIES } from '#modules/facility/supplies.ts';
import { rating } from '#modules/quality/scores.ts';
import { STANDARDS } from '#modules/quality/standards.ts';
import { isMyRequest } from '#record-types/desk/request.ts';
import { isDisputed } from '#record-types/legal/case.ts';
import { endsSoon, isPending } from '#record-types/legal/contract.ts';
import { bookedOn, isMyBooking } from '#record-types/office/booking.ts';
import { isMyTask } from '#record-types/projects/task.ts';
import { ENT, xRows, xShown } from '#records';
import { TILES } from '../tile.ts';

/**
 * Kinds are compared by their exact text, so renaming one in the data empties it from this list.
 */
const ROOMS = RESOURCES.filter(({ kind }) => kind === 'Переговорная' || kind === 'Зал').map(({ id }) => id);

/**
 * Shared by `quality` and `cafe`. Any state but `done` counts, so a new state is included by
 * itself.
 */
const checks = (): number => xRows('audit').filter(({ st }) => st !== 'done').length;

// `personaTiles` falls back on this entry for personas without tiles and calls it unchecked, so it
// has to exist.
TILES.employee = () => {
  const tasks = xRows('task').filter((r) => isMyTask(r) && r.st !== 'done');
  const requests = xRows('req').filter((r) => isMyRequest(r) && openReq(r));
  const meetings = bookedOn(dateStr(0)).filter(isMyBooking);
  return [
    ['Мои задачи', tasks.length, 'в работе', 'listtodo', 'projects', 'list'],
    ['Мои заявки', requests.length, 'открыто', 'inbox', 'desk', 'mine'],
    ['Встречи', meetings.length, 'сегодня', 'cal', 'booking', 'schedule'],
    ['Отпуск', `${fmx(ME.vac ?? 0)} дн.`, 'доступно', 'sun', 'portal', 'pay'],
  ];
};

TILES.lawyer = () => {
  // The first two tiles test the same rows separately, so a contract that fits both is counted in
  // both.
  const contracts = xShown('contract');
  return [
    ['На согласовании', contracts.filter(isPending).length, ENT.contract!.forms, 'signature', 'legal', 'contracts'],
    ['Истекают', contracts.filter(endsSoon).length, 'в 30 дней', 'alert', 'legal', 'contracts'],
    ['Претензии и суды', xRows('lcase').filter(isDisputed).length, 'в работе', 'scale', 'legal', 'cases'],
    ['Заявки юристам', waitingIn('Юристы'), 'открыто', 'inbox', 'desk', 'queue'],
  ];
};

TILES.aho = () => {
  // Today's bookings of other resources are left out, so that the figure matches its note about
  // rooms and halls.
  const booked = bookedOn(dateStr(0)).filter(({ res }) => ROOMS.includes(res));
  return [
    ['Заявки офиса', waitingIn('АХО'), 'открыто', 'inbox', 'facility', 'requests'],
    ['Брони сегодня', booked.length, 'переговорные и залы', 'cal', 'facility', 'rooms'],
    ['Хозтовары', SUPPLIES.filter(isRunningOut).length, 'ниже минимума', 'box', 'facility', 'supplies'],
  ];
};

TILES.quality = () => {
  const scores = rating().map(({ v }) => v);
  // Scores of 90, 85 and 93 add up to 268, a mean of 89.33, and show as "89%".
  return [
    ['Проверки', checks(), 'запланировано', 'sqcheck', 'quality', 'audits'],
    ['Средняя оценка', `${Math.round(sum(scores) / scores.length)}%`, 'за квартал', 'star', 'quality', 'scores'],
    ['Стандарты', STANDARDS.length, ['чек-лист', 'чек-листа', 'чек-листов'], 'file', 'quality', 'standards'],
  ];
};

TILES.cafe = () => {
  const asked = xShown('prq').filter(({ st }) => st !== 'done' && st !== 'rej');
  // Without a `cafe` entry or a staff figure in `BIZ_BY` the tile shows 0.
  return [
    ['Проверки', checks(), 'запланировано', 'sqcheck', 'quality', 'audits'],
    ['Закупки', asked.length, 'в работе', 'cart', 'procurement', 'requests'],
    ['Персонал смен', BIZ_BY.cafe?.staff ?? 0, ENT.employee!.forms, 'users', 'hr', 'people'],
  ];
};
