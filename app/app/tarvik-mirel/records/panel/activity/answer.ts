import { pick, verb } from '#kit';
import { ENT } from '../../descriptor/registry.ts';
import { xNotify } from '../../engine/journal.ts';
import { xGet, xTitle } from '../../engine/lookup.ts';
import { xdRender } from '../shown.ts';
import { cmPush } from './comments.ts';

const answers = (who: string): string[] => [
  'Принято, посмотрю сегодня до конца дня',
  'Спасибо, беру в работу',
  'Ок, обновлю данные в карточке',
  `${verb(who, 'Согласен', 'Согласна')}, двигаемся так`,
];

/** Lets a colleague who was mentioned answer in the record, of which the bell tells whoever has written there, by id. */
export function answer(type: string, id: string, who: string, to: string): void {
  const r = xGet(type, id);
  if (!r) return;
  cmPush(type, id, pick(answers(who)), who);
  xNotify({
    t: `${who} ${verb(who, 'ответил', 'ответила')} в «${xTitle(type, r)}»`,
    d: 'Комментарий в карточке',
    route: ENT[type]!.route ?? 'dashboard',
    to,
    kind: 'men',
    ic: 'msg',
  });
  xdRender();
}
