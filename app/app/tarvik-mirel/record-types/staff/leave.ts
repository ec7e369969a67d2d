import { LEAVE_REQ, LEAVE_ST, type Leave, LV, ME } from '#data';
import { av, count, dateStr, fmtD, named, parseRu, toast } from '#kit';
import { ent, xAsk, xEnter, xLog, xNotify, xSeqAll, xUpdate } from '#records';
import { daysFor, settleDays } from './vacation-balance.ts';

const NO_WHY = ['Пиковая нагрузка', 'Нет замещающего', 'Перенести на другие даты'];

const KINDS = Object.entries(LV).map(([id, [label]]) => [id, label] as const);

const span = ({ from, to }: Leave): string => `${fmtD(from)} – ${fmtD(to)}`;

/** The calendar days from the first to the last. */
function daysOf({ from, to }: Leave): number {
  const [first, last] = [parseRu(from), parseRu(to)];
  return first && last ? Math.max(1, Math.round((last.getTime() - first.getTime()) / 86_400_000) + 1) : 1;
}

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
  perm: 'HR',

  rows: () => LEAVE_REQ,
  newId: () => xSeqAll('LV-', LEAVE_REQ),
  title: (r) => `${LV[r.type]?.[0] ?? 'Отсутствие'}: ${r.who}`,
  sub: (r) => `${span(r)} · ${count(r.days, 'день', 'дня', 'дней')}`,
  lead: (r, size) => av(r.who, size),
  owner: (r) => r.who,

  fields: [
    { k: 'who', l: 'Сотрудник', t: 'user', req: true, def: () => ME.name },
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

  status: { k: 'st' },
  acts: [
    { l: 'Согласовать', icon: 'check2', cls: 'okfill', primary: true, when: (r) => r.st === 'pend', run: approve },
    { l: 'Отклонить', icon: 'x', primary: true, when: (r) => r.st === 'pend', run: reject },
  ],

  prep(r, mode) {
    r.days = daysOf(r);
    if (mode === 'create') r.st = r.type === 'sick' ? 'ok' : 'pend';
  },
  check(r, { id }) {
    const [first, last] = [parseRu(r.from), parseRu(r.to)];
    if (first && last && last < first) return { to: 'Дата окончания раньше начала' };
    const days = daysFor(
      r.who,
      LEAVE_REQ.find((request) => request.id === id),
    );
    if (r.type === 'vac' && first && last && days !== undefined && daysOf(r) > days)
      return { to: `У ${r.who} доступно только ${days} дн. отпуска` };
    if (r.sub && r.sub === r.who) return { sub: 'Сотрудник не может замещать сам себя' };
  },
  onCreate(r) {
    const t = `Заявка на отсутствие: ${r.who}`;
    if (r.st === 'pend') xNotify({ ic: 'cal', sev: 'info', kind: 'imp', t, d: span(r), route: 'hr' });
  },
  onUpdate: settleDays,

  createLbl: 'Отправить',
});

function approve({ id, who }: Leave): void {
  xEnter('leave', id, { st: 'ok' }, () => `Отсутствие согласовано, ${who} получит уведомление`);
}

function reject({ id, who }: Leave): void {
  xAsk({
    title: 'Отклонить заявку',
    sub: who,
    danger: true,
    ok: 'Отклонить',
    fields: [{ k: 'why', l: 'Причина', t: 'select', opts: NO_WHY, req: true, def: NO_WHY[0] }],
    onOk({ why }) {
      xUpdate('leave', id, { st: 'no' });
      xLog('leave', id, `Причина отказа: ${why}`);
      toast('Заявка отклонена, сотрудник получит объяснение', 'info');
    },
  });
}
