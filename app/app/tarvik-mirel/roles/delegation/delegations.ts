import { person } from '#data';
import { dateStr, store, whenStored } from '#kit';
import { replaceName, xRedraw } from '#records';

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

const kept = (): Delegation[] =>
  store.get('deleg', [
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

/** All hand-overs, the newest first. */
export let DELEG = kept();
whenStored('deleg', () => {
  DELEG = kept();
  xRedraw();
});

export function keepDelegations(all: Delegation[]): void {
  DELEG = all;
  store.set('deleg', all);
}

replaceName.wrap((inner) => (renaming) => {
  const { holds, from, to } = renaming;
  const now = (name: string) => (name === from ? to : name);
  if (holds({ k: 'who', l: '', t: 'user' }) && DELEG.some((one) => one.from === from || one.to === from))
    keepDelegations(DELEG.map((one) => ({ ...one, from: now(one.from), to: now(one.to) })));
  return inner(renaming);
});
