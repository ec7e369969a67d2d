/*
 * Describes powers of attorney to the record system and derives their status from the end date. A
 * record that isn't revoked counts as active, expiring or expired according to the day, through
 * `termOf`. Prolonging writes a later end date, while revoking is a status change that `now` then
 * leaves alone.
 */
import { POA_ST, POAS, type PowerOfAttorney } from '#data';
import { av, dateStr, fmtD, toast } from '#kit';
import { ent, xEnter } from '#records';
import { isNear, yearLater } from '../term.ts';
import { isOver } from '../today.ts';

const isRevoked = ({ st }: PowerOfAttorney): boolean => st === 'revoked';

/** Whether the person may still sign by it. */
export const isValid = ({ st }: PowerOfAttorney): boolean => st === 'active' || st === 'expiring';

/**
 * The past is ruled out first, because `isNear` is false for it too and an expired document would
 * come out as active. An end 30 days ahead still gives expiring, 31 days ahead gives active.
 */
function termOf({ until }: PowerOfAttorney): PowerOfAttorney['st'] {
  if (isOver(until)) return 'expired';
  return isNear(until) ? 'expiring' : 'active';
}

ent<PowerOfAttorney>({
  type: 'poa',
  one: 'Доверенность',
  many: 'Доверенности',
  forms: ['доверенность', 'доверенности', 'доверенностей'],
  icon: 'key',
  route: 'legal',
  tab: 'poa',

  rows: () => POAS,
  newId: 'ДВ-000',
  tk: 'purp',
  sub: (r) => `${r.who} · до ${fmtD(r.until)}`,
  lead: (r, size) => av(r.who, size),
  owner: (r) => r.who,
  blank: { st: 'active' },

  fields: [
    // It was given to this person, and no successor may sign by it.
    { k: 'who', l: 'Кому', t: 'user', own: true, req: true },
    { k: 'purp', l: 'Полномочия', req: true, max: 160, w: 2 },
    { k: 'until', l: 'Действует до', t: 'date', req: true, due: true, doneIf: isRevoked, def: () => dateStr(365) },
    { k: 'st', l: 'Статус', t: 'select', opts: POA_ST, ro: true },
  ],

  searchPh: 'Сотрудник, номер или полномочия',
  cols: ['who', { k: 'purp', w: 320 }, 'until', 'st'],

  status: {
    k: 'st',
    next: { active: ['revoked'], expiring: ['revoked'] },
    after(_, to, __, quiet) {
      if (to === 'revoked' && !quiet) toast('Доверенность отозвана, контрагенты будут уведомлены', 'warn');
    },
  },
  acts: [
    { l: 'Продлить на год', icon: 'repeat', primary: true, when: (r) => !isRevoked(r), run: prolong },
    { l: 'Отозвать', icon: 'ban', danger: true, to: 'revoked' },
  ],

  now: (r) => (isRevoked(r) ? {} : { st: termOf(r) }),

  anew: ['until'],
  file: 'доверенности',
});

/**
 * The 365 days are added to the old end date, so days still left aren't lost. They count from
 * today only where that date can't be read.
 */
function prolong({ id, until }: PowerOfAttorney): void {
  xEnter(
    'poa',
    id,
    { until: yearLater(until), st: 'active' },
    () => 'Доверенность продлена: машиночитаемая доверенность (МЧД) подписана УКЭП и зарегистрирована в ФНС',
  );
}
