/*
 * Keeps contracts from draft to end. People move a contract through review and signing; once it is
 * in force, `termOf` works out its status from the last day, and `now` applies it. Signing takes
 * two steps, joined by the `signing` flag: `sign` raises it and the delayed `finishSigning` puts
 * the contract in force. Terms are extended by hand in `prolong` or, for contracts that renew
 * themselves, by `goOn` on the last day.
 */
import { CONTRACTS, type Contract, CT_ST, ME } from '#data';
import { dateStr, fmtD, money, named, S, toast } from '#kit';
import { ent, isChanged, lic, unused, xEnter, xLog, xUpdate } from '#records';
import { isNear, isReversed, yearLater } from '../term.ts';
import { goesOn, isOver } from '../today.ts';

/**
 * `risks` looks for the lease by its exact text, so that one can't be reworded here alone.
 */
const KINDS: Contract['kind'][] = ['Поставка', 'Аренда', 'Услуги', 'Аутстаффинг', 'Охрана', 'Трудовой', 'NDA', 'Займ'];

/** Whether it holds now. */
export const isInForce = ({ st }: Contract): boolean => st === 'active' || st === 'expiring';

/** Whether somebody still has to agree to it or sign it. */
export const isPending = ({ st }: Contract): boolean => st === 'review' || st === 'sign';

/**
 * Looks at the date and not at whether the contract is in force, so a draft with a near last day
 * counts as well.
 */
export const endsSoon = ({ st, end }: Contract): boolean => st !== 'ended' && isNear(end);

/** How a contract in force stands by its term. One that goes on by itself has no last day. */
function termOf({ end, auto }: Contract): Contract['st'] {
  // The past is tested first, so that an old date isn't judged by nearness. A contract that renews
  // itself stays `expiring` after its last day, which keeps it in force, so that `goOn` can still
  // extend it; any other becomes `ended`.
  if (isOver(end)) return auto ? 'expiring' : 'ended';
  return isNear(end) ? 'expiring' : 'active';
}

const lead = lic<Contract>(({ st }) => (st === 'expiring' ? 'warn' : st === 'active' ? 'ok' : 'acc'), 'signature');

ent<Contract>({
  type: 'contract',
  one: 'Договор',
  many: 'Договоры',
  forms: ['договор', 'договора', 'договоров'],
  g: 'm',
  icon: 'signature',
  route: 'legal',
  tab: 'contracts',

  rows: () => CONTRACTS,
  // The number follows the count: with 12 contracts it tries 142. The count falls when one is
  // removed, so the number may already be taken, hence `unused`.
  newId: () => unused(`ДГ-2026-${130 + CONTRACTS.length}`),
  tk: 't',
  // A sum of zero reads the same as no sum.
  sub: (r) => `${r.id} · ${r.cp} · ${r.sum ? money(r.sum) : 'без суммы'}`,
  lead,
  owner: (r) => r.resp,
  bizK: 'biz',

  fields: [
    { k: 't', l: 'Предмет договора', req: true, max: 160, w: 2 },
    { k: 'cp', l: 'Контрагент', ref: 'company', vkey: 'n', req: true, max: 100 },
    { k: 'kind', l: 'Вид', t: 'select', opts: KINDS, def: 'Услуги' },
    { k: 'sum', l: 'Сумма', t: 'money', min: 0 },
    { k: 'start', l: 'Начало', t: 'date', def: () => dateStr(0) },
    { k: 'end', l: 'Окончание', t: 'date', due: true, doneIf: (r) => r.st === 'ended' },
    { k: 'auto', l: 'Автопролонгация', t: 'bool' },
    { k: 'resp', l: 'Ответственный', t: 'user', def: () => ME.name },
    { k: 'st', l: 'Статус', t: 'select', opts: CT_ST, def: 'draft' },
    { k: 'biz', l: 'Бизнес', t: 'biz', def: () => S.biz },
    { k: 'signing', l: 'Подпись УКЭП', t: 'bool', calc: true, nolog: true, detail: false, col: false, grp: false, csv: false },
  ],

  searchPh: 'Предмет, номер или контрагент',
  cols: [{ k: 't', w: 280, r: (r) => named(lead(r, 28), r.t, r.id) }, 'cp', 'kind', 'sum', 'end', 'resp', 'st'],
  sort: { k: 'end', dir: 'asc' },
  filters: ['st', 'kind', 'resp', 'biz', 'auto'],
  views: [
    { id: 'exp', l: 'Истекают в 30 дней', icon: 'alert', f: endsSoon },
    { id: 'appr', l: 'На согласовании и подписи', f: isPending },
  ],

  status: {
    k: 'st',
    // Who ends a contract early does so by hand; whether it runs or runs out, its term says.
    next: (r) => ['draft', 'review', 'sign', termOf(r), 'ended'],
    after(_, to, __, quiet) {
      if (to === 'review' && !quiet) toast('Согласующие: юрист, финансовый директор, руководитель направления', 'info');
    },
  },
  acts: [
    { l: 'Отправить на согласование', icon: 'send', primary: true, when: (r) => r.st === 'draft', to: 'review' },
    {
      l: 'Подписать УКЭП',
      icon: 'signature',
      cls: 'okfill',
      primary: true,
      // Hidden while a signature is under way, so that the same contract isn't sent for signing
      // twice.
      when: (r) => isPending(r) && !r.signing,
      run: sign,
    },
    { l: 'Продлить на год', icon: 'repeat', when: (r) => isInForce(r) || (r.st === 'ended' && isOver(r.end)), run: prolong },
    { l: 'Mirel: проверить риски', icon: 'spark', run: (r) => toast(`Mirel: ${risks(r)}`, 'info') },
  ],

  // Dropping `signing` when the status changes also calls off a signature under way, since the
  // `signed` step runs only while the flag is up. A contract sent back to draft in that short time
  // therefore doesn't become active.
  prep(r, _, changes) {
    // Who changes the status meanwhile has the last word.
    if (isChanged(changes, 'st')) r.signing = false;
    // An ended contract that goes on after this edit has to be in force again, as `now` leaves
    // ended ones alone.
    if (goesOn(r, changes, 'ended')) {
      r.st = 'active';
      // Put in the list by hand, since the person changed something else and the status only
      // followed.
      changes.push({ k: 'st', from: 'ended', to: r.st });
    }
  },
  // Drafts, contracts under review and ended ones keep the status that they were given. One
  // without renewal goes from `active` to `expiring` to `ended` as its last day nears and passes,
  // and then stays ended until somebody extends it.
  now: (r) => (isInForce(r) ? { st: termOf(r) } : {}),
  check: ({ start, end }) => (isReversed(start, end) ? { end: 'Окончание раньше начала' } : undefined),
  later: {
    signed: { ms: 800, when: (r) => !!r.signing, run: finishSigning },
    prolonged: { on: (r) => r.end, when: (r) => r.auto && isInForce(r), run: goOn },
  },

  mirel: risks,

  anew: ['start', 'end'],
  file: 'договоры',
});

/**
 * Only raises the flag; the contract is still pending until the `signed` step runs 800 ms later.
 */
function sign({ id }: Contract): void {
  toast('Подписание через КриптоПро…', 'info');
  xUpdate('contract', id, { signing: true });
}

/**
 * Doesn't lower `signing` itself: `prep` does that for any change of status.
 */
function finishSigning({ id }: Contract): void {
  xUpdate('contract', id, { st: 'active' });
  toast('Договор подписан УКЭП и отправлен контрагенту через ЭДО');
}

/**
 * Sets the status as well as the date, because it is also offered for contracts that have ended.
 * The new year is counted from the old last day, so no gap arises between the terms.
 */
function prolong({ id, end }: Contract): void {
  xEnter('contract', id, { end: yearLater(end), st: 'active' }, () => 'Сформировано доп. соглашение о продлении');
}

/** Nobody has given notice until the last day. */
function goOn({ id, end }: Contract): void {
  // Both the change and the log entry go under the system's name, as no person made them. The
  // status needs no change: this runs only for contracts in force, and `now` works it out again
  // from the new date.
  const who = 'Система';
  xUpdate('contract', id, { end: yearLater(end) }, { who });
  xLog('contract', id, { k: 'act', who, text: 'Договор продлён на год: сработала автопролонгация' });
}

/**
 * Serves both the button and the record's own advice, so the two say the same.
 */
function risks(r: Contract): string {
  // Comes before the term, so a lease under review gets this advice even when its last day is
  // near.
  if (r.kind === 'Аренда' && r.st === 'review')
    return 'в редакции арендодателя пункт 4.3 даёт право повышать ставку в одностороннем порядке. Предложите ограничить рост 10% в год.';
  // From here on only the term matters, and the sentence below adds the notice to give when the
  // contract renews itself.
  if (!endsSoon(r)) return 'существенных рисков не найдено.';
  return `договор истекает ${fmtD(r.end)}${r.auto ? ', продлится автоматически, если не уведомить за 10 дней' : ''}.`;
}
