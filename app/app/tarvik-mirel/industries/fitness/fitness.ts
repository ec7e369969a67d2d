/*
 * Describes gym memberships, as the record type `member`, and hands them to `vmod`, which builds
 * the module `fitness` from them as soon as this code is loaded. The status and the dates of a
 * membership are worked out by the functions from term.ts, and the number of visits is read-only
 * in the form because marking guests in a class changes it.
 */
import { MEMBER_ST, MEMBERS, type Membership } from '#data';
import { dateStr, fmtD, fnum, inStatus, late, named, plural } from '#kit';
import { termErr, yearLater } from '#record-types/term.ts';
import { lic } from '#records';
import { vmod } from '../engine/vmod.ts';
import { renew, statusOf } from './term.ts';

/**
 * The dynamic import keeps the class screen, with the grid and the dialog it needs, out of the
 * static imports here.
 */
const { fitClasses } = late(() => import('./classes.ts'));

/**
 * Adds `member` to the known record types, so that calls such as `xRows('member')` are typed as
 * memberships. It has no effect at run time.
 */
declare module '#records/descriptor/field.ts' {
  interface Rows {
    member: Membership;
  }
}

/**
 * Shared by the descriptor and the first column, which passes a size of 28. Whatever is neither
 * active nor frozen gets the error tone.
 */
const lead = lic<Membership>(({ st }) => (st === 'active' ? 'ok' : st === 'frozen' ? 'acc' : 'err'), 'dumbbell');

vmod<Membership>({
  id: 'fitness',
  about: 'Абонементы, визиты по QR, заморозки и продления',
  n: 'Абонементы и клиенты',
  icon: 'dumbbell',
  createL: 'Абонемент',
  kw: 'фитнес абонементы клиенты визиты заморозка тренировки спорт',
  listL: 'Абонементы',
  sub: 'Абонементы, визиты по QR, заморозки и продления',
  help: 'Абонементы клиентов: продажа и продление, вход по QR, заморозка, персональные тренировки и удержание.',

  ent: {
    type: 'member',
    one: 'Абонемент',
    many: 'Абонементы',
    forms: ['абонемент', 'абонемента', 'абонементов'],
    nw: 'Продать абонемент',
    g: 'm',
    icon: 'dumbbell',
    personal: true,
    // A function, so the array is read at each call and not just at registration.
    rows: () => MEMBERS,
    newId: 'АБ-',
    tk: 'n',
    sub: ({ plan, to }) => `${plan} · до ${fmtD(to)}`,
    lead,
    fields: [
      { k: 'n', l: 'Клиент', req: true, max: 60 },
      {
        k: 'plan',
        l: 'Абонемент',
        t: 'select',
        opts: ['Безлимит 12 мес', 'Безлимит 6 мес', 'Утренний 3 мес', 'Разовые 10 визитов'],
        def: 'Безлимит 12 мес',
      },
      { k: 'from', l: 'С', t: 'date', req: true, def: () => dateStr(0) },
      { k: 'to', l: 'По', t: 'date', req: true, def: () => yearLater(dateStr(0)) },
      { k: 'vis', l: 'Визитов', t: 'number', def: 0, ro: true },
      { k: 'sum', l: 'Стоимость', t: 'money', min: 0, def: 420_000 },
      { k: 'st', l: 'Статус', t: 'select', opts: MEMBER_ST, def: 'active', ro: true },
    ],
    cols: [{ k: 'n', w: 240, r: (r) => named(lead(r, 28), r.n, r.plan) }, 'to', 'vis', 'sum', 'st'],
    sort: { k: 'to', dir: 'asc' },
    status: { k: 'st', hideField: true, next: { active: ['frozen'], frozen: ['active'], expired: ['active'] } },
    check: termErr,
    prep: (r, _, changes) => renew(r, changes),
    now: statusOf,
    anew: ['from', 'to'],
  },

  kpis: (rows) => {
    const active = inStatus(rows, 'active') + 1240;
    // The word is chosen by the same total that is shown, so both agree: 3 active rows give 1243
    // and "абонемента".
    return [
      ['Активных', fnum(active), plural(active, 'абонемент', 'абонемента', 'абонементов'), 'users'],
      ['Истекают за 30 дней', '86', 'пора продлевать', 'alert'],
      ['Визитов сегодня', '412', 'вход по QR', 'qr'],
      ['Удержание', '74%', 'за 12 месяцев', 'heart'],
    ];
  },
  mirel: () =>
    '86 абонементов истекают в этом месяце. Скидка 10% на продление за 2 недели до конца удерживает трёх клиентов из четырёх.',
  statT: 'Визиты по абонементам',
  // One bar for each membership, not for each client: who has two gets two bars under the same
  // name. Past 20, `bars` in vmod.ts keeps those with the most visits.
  stats: (rows) => rows.map(({ n, vis }) => ({ l: n, v: vis })),

  work: [['classes', 'Расписание занятий', fitClasses]],
});
