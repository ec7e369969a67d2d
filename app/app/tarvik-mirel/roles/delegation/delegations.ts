import { person } from '#data';
import { dateStr, refill, store } from '#kit';
import { replaceName } from '#records';

export const SCOPES = [
  'Все полномочия роли',
  'Согласование платежей до 10 млн ₽',
  'Очередь заявок подразделения',
  'Подпись документов ЭЦП',
];

export const REASONS = ['Отпуск', 'Командировка', 'Больничный', 'Другое'];

/** A role that somebody has handed over for some days. */
export interface Delegation {
  id: string;
  /** Whose role it is, by name, and the role. */
  from: string;
  fromP: string;
  /** The deputy's name. */
  to: string;
  /** The first and the last day. */
  d1: string;
  d2: string;
  scope: string;
  why: string;
}

/** All hand-overs, the newest first. */
export const DELEG: Delegation[] = store.get('deleg', [
  {
    id: 'dl1',
    from: person('u2').name,
    fromP: 'cfo',
    to: person('u17').name,
    d1: dateStr(6),
    d2: dateStr(13),
    scope: SCOPES[1],
    why: REASONS[0],
  },
]);

/** Changes the hand-overs, and keeps them. Another window may have changed them meanwhile. */
export function changeDelegations(change: (all: Delegation[]) => Delegation[]): void {
  refill(DELEG, change(store.get('deleg', [...DELEG])));
  store.set('deleg', DELEG);
}

replaceName.wrap((inner) => (renaming) => {
  const { holds, from, to } = renaming;
  const now = (name: string) => (name === from ? to : name);
  if (holds({ k: 'who', l: '', t: 'user' }) && DELEG.some((one) => one.from === from || one.to === from))
    changeDelegations((all) => all.map((one) => ({ ...one, from: now(one.from), to: now(one.to) })));
  return inner(renaming);
});
