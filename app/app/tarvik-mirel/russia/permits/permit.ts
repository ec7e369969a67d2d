/*
 * Describes licences and permits to the record system and tells other modules which ones need
 * attention. Only 'active' and 'pending' can be chosen as the stored status; permSt derives the
 * finer one, such as expired or running out. A permit goes round in a circle: a renewal request
 * makes it pending, and receive() asks for number and term and makes it active again. pressing()
 * and standing() supply the order and the wording for summaries elsewhere.
 */
import { needsAction, PERM_ST, type Permit, permSt, RU_PK, RUPERM, ruOrgN, ruOrgOpts } from '#data';
import { dateStr, fmtD, html, named, pillOf } from '#kit';
import { isReversed } from '#record-types/term.ts';
import { ent, lic, xAsk, xEnter, xRows } from '#records';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    rupermit: Permit;
  }
}

/**
 * Looks up the row for the computed status; the assertion needs PERM_ST to have one for each value
 * of permSt.
 */
const state = (r: Permit) => PERM_ST.find(([st]) => st === permSt(r))!;
const lead = lic<Permit>((r) => state(r)[2]!, 'key');

/**
 * The order here is the order of urgency that pressing() returns.
 */
const URGENT: readonly ReturnType<typeof permSt>[] = ['expired', 'soon', 'pending'];

/** The permits that somebody has to look after, the most urgent first. */
export function pressing(): Permit[] {
  const all = xRows('rupermit').filter(needsAction);
  // Goes through the statuses in turn and keeps the list's order within each: A running out, B
  // expired and C running out give B, A, C. A permit whose status isn't in URGENT is left out,
  // even if needsAction picked it.
  return URGENT.flatMap((st) => all.filter((r) => permSt(r) === st));
}

/** How a permit stands, as the end of a line; `write` puts the day. */
export function standing(r: Permit, write: (day: string) => string = fmtD): string {
  // The statuses are ruled out one by one, so the last branch is left for those running out, which
  // have an end date. An active permit may have none and then gets no day.
  const now = permSt(r);
  if (now === 'pending') return 'на рассмотрении';
  if (now === 'active') return r.to ? `действует до ${write(r.to)}` : 'действует';
  return now === 'expired' ? 'просрочено' : `истекает ${write(r.to)}`;
}

/**
 * Tests the stored status as well, so a permit whose renewal is already pending isn't offered
 * another one.
 */
const isRunningOut = (r: Permit): boolean => r.st === 'active' && needsAction(r);

/**
 * Returns the message for a reversed term and undefined for a good one. The edit form and the
 * dialog in receive() share it.
 */
const termError = (from: string, to: string): string | undefined =>
  isReversed(from, to) ? 'Срок заканчивается раньше даты выдачи' : undefined;

ent<Permit>({
  type: 'rupermit',
  one: 'Лицензия или разрешение',
  acc: 'разрешение',
  many: 'Лицензии и разрешения',
  forms: ['разрешение', 'разрешения', 'разрешений'],
  g: 'n',
  nw: 'Новая лицензия или разрешение',
  icon: 'key',
  route: 'ru',
  tab: 'permits',

  rows: () => RUPERM,
  newId: 'РЗ-00',
  tk: 'n',
  // A permit without an issuer shows the company alone, with no separator after it.
  sub: ({ org, iss }) => [ruOrgN(org), iss].filter(Boolean).join(' · '),
  lead,
  owner: ({ resp }) => resp,

  fields: [
    { k: 'n', l: 'Название', req: true, max: 90 },
    { k: 'kind', l: 'Вид', t: 'select', opts: RU_PK, def: RU_PK[0] },
    { k: 'org', l: 'Юрлицо', t: 'select', opts: ruOrgOpts, def: 'ЮЛ-02' },
    { k: 'num', l: 'Номер', max: 60 },
    { k: 'iss', l: 'Кто выдал', max: 80 },
    { k: 'from', l: 'Выдано', t: 'date' },
    {
      k: 'to',
      l: 'Действует до',
      t: 'date',
      due: true,
      // Tied to needsAction, so the due date is treated as settled while nobody has to act.
      doneIf: (r) => !needsAction(r),
      hint: 'Пусто — без срока',
      // Compares with the issue date entered in the same form.
      check: (to, { from }) => termError(from, to),
    },
    { k: 'resp', l: 'Ответственный', t: 'user' },
    {
      k: 'st',
      l: 'Статус',
      t: 'select',
      opts: PERM_ST.filter(([st]) => st === 'active' || st === 'pending'),
      def: 'pending',
      // Shows the computed status in place of the stored one: a permit stored as active may read
      // as expired.
      fmt: (_, r) => pillOf(PERM_ST, permSt(r)),
      col: false,
      grp: false,
    },
  ],

  searchPh: 'Название, номер или кто выдал',
  cols: [
    { k: 'n', l: 'Разрешение', w: 312, r: (r) => named(lead(r, 28), r.n, r.kind) },
    { k: 'org', w: 196, r: ({ org }) => html`<span class="clamp">${ruOrgN(org)}</span>` },
    { k: 'num', w: 190, r: ({ num }) => html`<span class="clamp">${num || '—'}</span>` },
    { k: 'to', l: 'До', w: 96 },
    {
      k: 'state',
      l: 'Состояние',
      w: 152,
      state: true,
      r: (r) => pillOf(PERM_ST, permSt(r)),
      // Sorts by the position of the status in PERM_ST, not by its label.
      sv: (r) => PERM_ST.indexOf(state(r)),
    },
    'resp',
  ],
  views: [
    { id: 'act', l: 'Требуют действий', icon: 'alert', f: needsAction },
    { id: 'staff', l: 'Tarvik Staff и охрана', f: ({ org }) => org === 'ЮЛ-04' || org === 'ЮЛ-05' },
  ],

  acts: [
    {
      l: 'Подать на продление',
      icon: 'refresh',
      primary: true,
      when: isRunningOut,
      // Only the status changes. Number and dates stay until receive() replaces them, so the
      // dialog there can offer the old number.
      run: ({ id, n }) =>
        xEnter(
          'rupermit',
          id,
          { st: 'pending' },
          () => `Заявление на продление «${n}» подано через Госуслуги и Мос.ру`,
        ),
    },
    { l: 'Отметить как полученное', icon: 'check', when: ({ st }) => st === 'pending', run: receive },
  ],

  began: 'from',
  anew: ['num', 'from', 'to', 'st'],
  file: 'разрешения',
});

function receive({ id, num }: Permit): void {
  // Fixed when the dialog opens, so the term is checked against the same day that is saved as the
  // issue date, even if midnight passes in between.
  const from = dateStr(0);
  xAsk({
    title: 'Разрешение получено',
    fields: [
      { k: 'num', l: 'Номер', req: true, max: 60, def: num },
      { k: 'to', l: 'Действует до', t: 'date', def: dateStr(1095), check: (to) => termError(from, to) },
    ],
    ok: 'Сохранить',
    // The form supplies num and to; from and st follow the spread, so the form can't override
    // them. The suggested term is 1095 days, three years of 365, and it may be cleared, as an
    // empty end date means no limit.
    onOk: (values) =>
      xEnter(
        'rupermit',
        id,
        { ...values, from, st: 'active' },
        () => 'Разрешение сохранено, напоминание о продлении — за 45 дней',
      ),
  });
}
