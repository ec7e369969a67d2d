import { person } from '#data';
import { daily, dateStr, dDiff } from '#kit';
import { demoValue, layOver, replaceName } from '#records';

export const SCOPES = [
  'Все полномочия роли',
  'Согласование платежей до 10 млн ₽',
  'Очередь заявок подразделения',
  'Подпись документов ЭЦП',
];

export const REASONS = ['Отпуск', 'Командировка', 'Больничный', 'Другое'];

/** A persona that somebody has handed over for some days. */
export interface Delegation {
  id: string;
  /** Whose persona it is, by name, and the persona. */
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

/** All delegations, the newest first. */
export const DELEG: Delegation[] = daily(() => [
  {
    id: 'dl1',
    from: person('u2').name,
    fromP: 'cfo',
    to: person('u17').name,
    d1: dateStr(0),
    d2: dateStr(7),
    scope: SCOPES[1],
    why: REASONS[0],
  },
]);

const kept = demoValue<Delegation[] | null>('deleg', null, ['from', 'to', 'scope', 'why']);

/** The demo one begins every day, so that it can be tried. */
const lay = layOver(DELEG, (demo) => {
  const datesOf = (one: Delegation) => demo.find(({ id }) => id === one.id) ?? one;
  return kept.get()?.map((one) => ({ ...one, d1: datesOf(one).d1, d2: datesOf(one).d2 })) ?? demo;
});

export function keepDelegations(all: Delegation[]): void {
  kept.set(all);
  lay();
}

export const hasBegun = ({ d1 }: Delegation): boolean => (dDiff(d1) ?? 1) <= 0;
export const hasEnded = ({ d2 }: Delegation): boolean => (dDiff(d2) ?? -1) < 0;

replaceName.wrap((inner) => (renaming) => {
  const { holds, from, to } = renaming;
  const now = (name: string) => (name === from ? to : name);
  if (holds({ k: 'who', l: '', t: 'user' }) && DELEG.some((one) => one.from === from || one.to === from))
    keepDelegations(DELEG.map((one) => ({ ...one, from: now(one.from), to: now(one.to) })));
  return inner(renaming);
});
