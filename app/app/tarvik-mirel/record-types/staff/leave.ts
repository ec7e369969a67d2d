/*
 * Registers requests for absence and carries them from filing to decision. `check` refuses
 * reversed dates, days already requested and a balance that is too small; `prep` works out the
 * days and decides whether the request has to wait. The hooks and actions then notify whoever is
 * concerned: those who decide, the person and the substitute. The status drives all of it, as only
 * an approved request takes vacation days or binds a substitute.
 */
import { LEAVE_REQ, LEAVE_ST, type Leave, LV, ME } from '#data';
import { av, count, DAY, dateStr, fmtSpan, named, parseRu, toast } from '#kit';
import { asBefore, type Change, ent, isChanged, lacking, tellOther, xAsk, xEnter, xLog, xNotify, xOnly, xSeqAll, xUpdate } from '#records';

const NO_WHY = ['Пиковая нагрузка', 'Нет замещающего', 'Перенести на другие даты'];

/**
 * Turns the table of kinds into pairs of id and label for the select; the label is the first
 * element of each entry.
 */
const KINDS = Object.entries(LV).map(([id, [label]]) => [id, label] as const);

const span = ({ from, to }: Leave): string => fmtSpan(from, to);

/**
 * Either date may be missing when it can't be parsed, so `daysOf` and `check` test both before
 * they calculate.
 */
const datesOf = ({ from, to }: Leave) => [parseRu(from), parseRu(to)] as const;

/** The calendar days from the first to the last. */
function daysOf(r: Leave): number {
  const [first, last] = datesOf(r);
  // Both ends count: from the 10th to the 14th is a difference of 4, so 5 days. Rounding absorbs
  // the hour that a clock change adds or takes away. Reversed or missing dates give 1.
  return first && last ? Math.max(1, Math.round((last.getTime() - first.getTime()) / DAY) + 1) : 1;
}

/** Another request of the same person for some of these days, unless it was turned down. */
function rivalOf(r: Leave, id?: string): Leave | undefined {
  const [first, last] = datesOf(r);
  return LEAVE_REQ.find((other) => {
    const [start, end] = datesOf(other);
    // Two spans overlap when each starts no later than the other ends, so 10–14 and 14–16 collide
    // on the 14th. The request's own id is left out, otherwise an edit would collide with itself.
    return other.id !== id && other.who === r.who && other.st !== 'no' && start! <= last! && end! >= first!;
  });
}

/** Whether it has become a request for another kind of absence, or for days on which nobody has decided yet. */
function isOther(r: Leave, changes: readonly Change[]): boolean {
  const before = asBefore(r, changes);
  const [[start, end], [first, last]] = [datesOf(before), datesOf(r)];
  // Only days outside the former span count. Shortening 10–14 to 11–13 keeps the decision, while
  // stretching it to 10–15 needs a new one.
  return before.type !== r.type || first! < start! || last! > end!;
}

/** Whether the user decides on requests. Who sees none but their own has sent those. */
const decides = (): boolean => !xOnly('leave');

const waits = ({ st }: Leave): boolean => st === 'pend' && decides();

/** Nobody chooses to be ill, so that needs no decision. */
const undecided = ({ type }: Leave): Leave['st'] => (type === 'sick' ? 'ok' : 'pend');

ent<Leave>({
  type: 'leave',
  one: 'Заявка на отсутствие',
  many: 'Заявки на отсутствие',
  acc: 'заявку',
  forms: ['заявка', 'заявки', 'заявок'],
  nw: 'Оформить отсутствие',
  icon: 'cal',
  route: 'hr',
  tab: 'leave',

  rows: () => LEAVE_REQ,
  newId: () => xSeqAll('LV-', LEAVE_REQ),
  title: (r) => `${LV[r.type]?.[0] ?? 'Отсутствие'}: ${r.who}`,
  sub: (r) => `${span(r)} · ${count(r.days, 'день', 'дня', 'дней')}`,
  lead: (r, size) => av(r.who, size),
  owner: (r) => r.who,

  fields: [
    { k: 'who', l: 'Сотрудник', t: 'user', own: true, req: true, def: () => ME.name },
    { k: 'type', l: 'Тип', t: 'select', opts: KINDS, seg: true, def: 'vac' },
    { k: 'from', l: 'С', t: 'date', req: true, def: () => dateStr(7) },
    { k: 'to', l: 'По', t: 'date', req: true, def: () => dateStr(11) },
    { k: 'sub', l: 'Замещает', t: 'user' },
    { k: 'days', l: 'Дней', t: 'number', calc: true },
    { k: 'st', l: 'Статус', t: 'select', opts: LEAVE_ST, ro: true },
    { k: 'note', l: 'Комментарий', t: 'textarea', rows: 2, w: 2 },
  ],

  cols: [{ k: 'who', r: (r) => named(av(r.who, 30), r.who, LV[r.type]?.[0] ?? '—') }, 'from', 'to', 'days', 'sub', 'st'],
  sort: { k: 'from', dir: 'asc' },
  views: [{ id: 'pend', l: 'Ждут решения', f: (r) => r.st === 'pend' }],

  // One that was turned down may have been replaced by another.
  status: {
    k: 'st',
    // Turning down is possible at any time. Every other status needs the days to be free of a
    // rival, and any but 'pend' also needs a user who decides.
    next: (r) => LEAVE_ST.map(([id]) => id).filter((id) => id === 'no' || (!rivalOf(r, r.id) && (id === 'pend' || decides()))),
    // Nobody is told when there was no earlier status.
    after: (r, _, from) => from && tellDecision(r),
  },
  acts: [
    { l: 'Согласовать', icon: 'check2', cls: 'okfill', primary: true, when: waits, run: approve },
    { l: 'Отклонить', icon: 'x', primary: true, when: waits, run: reject },
  ],

  prep(r, mode, changes) {
    r.days = daysOf(r);
    const from = r.st;
    // A new request, or one that has become another, gets its status from its kind. If the same
    // update sets the status on purpose, that choice stands.
    if (mode === 'create' || (isOther(r, changes) && !isChanged(changes, 'st'))) r.st = undecided(r);
    // The hooks learn of the new status only from the list of changes, so it is added by hand. An
    // approved 10–14 stretched to 10–16 gets 7 days and goes from 'ok' to 'pend'; `asBefore` needs
    // that entry to restore 'ok' for `tellSubstitute`.
    if (mode === 'update' && r.st !== from) changes.push({ k: 'st', from, to: r.st });
  },
  // An approved vacation of 5 days counts as -5 on the person's `vac`. Other kinds, and requests
  // not approved, take nothing.
  adds: ({ type, st, who, days }) => (type === 'vac' && st === 'ok' ? [['employee', who, { vac: -days }]] : []),
  check(r, { id }) {
    const [first, last] = datesOf(r);
    if (first && last && last < first) return { to: 'Дата окончания раньше начала' };
    const rival = first && last && rivalOf(r, id);
    if (rival) return { from: `На эти дни уже есть заявка: ${span(rival)}` };
    // The request is tested as if it were approved, because a waiting one takes no days and a
    // short balance would go unnoticed until the decision. The days are worked out afresh for the
    // dates being checked.
    const lack = first && last && lacking('leave', [id], [{ ...r, days: daysOf(r), st: 'ok' }]);
    if (lack) return { to: lack };
    if (r.sub && r.sub === r.who) return { sub: 'Сотрудник не может замещать сам себя' };
  },
  onCreate: askDecision,
  onUpdate(r, changes) {
    if (isOther(r, changes)) askDecision(r);
    tellSubstitute(r, asBefore(r, changes));
  },

  createLbl: 'Отправить',
  dupForm: true,
});

/**
 * A sick leave starts as 'ok', so it raises no request for a decision.
 */
function askDecision(r: Leave): void {
  const t = `Заявка на отсутствие: ${r.who}`;
  if (r.st === 'pend')
    xNotify({ ic: 'cal', sev: 'info', kind: 'imp', t, d: span(r), route: 'hr', tab: 'leave', rec: ['leave', r.id], st: r.st });
}

/** Tells whoever is to stand in for the time, or no longer has to. */
function tellSubstitute(r: Leave, before: Leave): void {
  // A substitute counts only while the request is approved. Approval turns '' into a name and that
  // person is told; replacing B by C tells both; the same name on both sides tells nobody.
  const [old, now] = [before, r].map(({ st, sub }) => (st === 'ok' && sub) || '');
  if (old === now) return;
  const about = { ic: 'cal', kind: 'imp', route: 'portal', tab: 'pay' } as const;
  tellOther(old, { ...about, t: `Замещать не нужно: ${r.who}`, d: span(before) });
  tellOther(now, { ...about, t: `Вы замещаете: ${r.who}`, d: span(r) });
}

function tellDecision(r: Leave, why = ''): void {
  const { id, st, who } = r;
  if (st === 'pend') return;
  const about = { ic: 'cal', kind: 'imp', route: 'portal', tab: 'pay', rec: ['leave', id], st } as const;
  const [said, sev] = st === 'ok' ? (['согласовано', 'ok'] as const) : (['отклонено', 'warn'] as const);
  // Without a reason the message carries the label of the kind of absence instead.
  tellOther(who, { ...about, sev, t: `Отсутствие ${said}: ${span(r)}`, d: why || LV[r.type][0] });
}

/**
 * No message is sent from here; telling the person is the part of `tellDecision`, which hangs on
 * the status hook `after`.
 */
function approve({ id, who }: Leave): void {
  xEnter('leave', id, { st: 'ok' }, () => `Отсутствие согласовано, ${who} получит уведомление`);
}

function reject(r: Leave): void {
  const { id, who } = r;
  xAsk({
    title: 'Отклонить заявку',
    sub: who,
    danger: true,
    ok: 'Отклонить',
    fields: [{ k: 'why', l: 'Причина', t: 'select', opts: NO_WHY, req: true, def: NO_WHY[0] }],
    onOk({ why }) {
      xUpdate('leave', id, { st: 'no' });
      xLog('leave', id, `Причина отказа: ${why}`);
      // This has to follow the update, because `tellDecision` reads the status from the record and
      // returns at once while it is 'pend'. It is called directly since the status hook passes no
      // reason.
      tellDecision(r, String(why));
      toast('Заявка отклонена, сотрудник получит объяснение', 'info');
    },
  });
}
