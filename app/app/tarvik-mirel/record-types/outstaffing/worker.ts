/*
 * Registers workers as a record type, with their payouts, blocking and dated reminders. Whoever
 * isn't busy has no client: saving clears it and adds that to the list of changes, from which the
 * update handler learns which place to leave. Going back to busy with a client takes the place
 * again. Hours and earnings are read-only here, since shifts add them and payouts lower what is
 * owed.
 */
import { CITIES, OS_POS, OS_WORKERS, OSW_ST, type StaffWorker } from '#data';
import { av, fnum, html, money, sum, toast } from '#kit';
import { ent, xAsk, xEnter, xUpdate } from '#records';
import { isDue } from '../term.ts';
import { leavePlace, retakePlace } from './assignment.ts';
import { askPayout, monthAfterPayout, oweAnew } from './payout.ts';
import { reminders } from './tell-worker.ts';

const BLOCKED_WHY = ['Невыход без предупреждения', 'Жалоба клиента', 'Нарушение правил объекта', 'Просрочена медкнижка'];

ent<StaffWorker>({
  type: 'osworker',
  one: 'Исполнитель',
  many: 'Исполнители',
  acc: 'исполнителя',
  forms: ['исполнитель', 'исполнителя', 'исполнителей'],
  g: 'm',
  nw: 'Новый исполнитель',
  icon: 'idcard',
  route: 'outstaff',
  tab: 'workers',
  personal: true,

  rows: () => OS_WORKERS,
  newId: 'ИС-',
  tk: 'n',
  sub: (r) => html`${r.pos} · ${r.city}${r.cl && html` · сейчас у ${r.cl}`}`,
  lead: (r, size) => av(r.n, size),

  fields: [
    // Shifts know their worker by the name.
    { k: 'n', l: 'ФИО', req: true, max: 80, uniq: true },
    { k: 'pos', l: 'Должность', t: 'select', opts: OS_POS, def: OS_POS[0] },
    { k: 'city', l: 'Город', t: 'select', opts: CITIES, def: 'Москва' },
    { k: 'ph', l: 'Телефон', t: 'phone', req: true },
    { k: 'med', l: 'Медкнижка до', t: 'date', due: true },
    { k: 'st', l: 'Статус', t: 'select', opts: OSW_ST, def: 'free' },
    { k: 'r', l: 'Рейтинг', t: 'number', ro: true, min: 1, max: 5, fmt: (r) => fnum(r, 1) },
    { k: 'cl', l: 'Сейчас у клиента', ref: 'company', vkey: 'n', ro: true },
    { k: 'hrs', l: 'Часов за месяц', t: 'number', ro: true, per: 'month' },
    { k: 'accrued', l: 'Начислено за месяц', t: 'money', ro: true, per: 'month' },
    // Until a month ends with something owed, that is the same.
    { k: 'earn', l: 'К выплате', t: 'money', ro: true, when: (r) => r.earn !== r.accrued },
    { k: 'note', l: 'Заметка', t: 'textarea', w: 2, adv: true },
  ],

  cols: ['n', 'pos', 'city', { k: 'r', num: true, r: (r) => (r.r ? fnum(r.r, 1) : '—') }, 'hrs', 'accrued', 'st'],
  sort: { k: 'r', dir: 'desc' },
  views: [
    { id: 'free', l: 'Свободны', f: (r) => r.st === 'free' },
    { id: 'med', l: 'Медкнижка истекает', icon: 'alert', f: (r) => isDue(r.med, 30) },
  ],

  acts: [
    { l: 'Выплатить за месяц', icon: 'send', primary: true, when: (r) => r.earn > 0, run: askPayout },
    { l: 'Заблокировать', icon: 'ban', danger: true, when: (r) => r.st !== 'blocked', run: block },
    { l: 'Разблокировать', icon: 'unlock', when: (r) => r.st === 'blocked', run: unblock },
  ],

  prep(r, mode, changes) {
    if (mode === 'create') {
      r.st ||= 'free';
      // Hours and money start at nothing, whatever was filled in. A missing or zero rating becomes
      // 5.
      Object.assign(r, { r: r.r || 5, hrs: 0, accrued: 0, earn: 0 });
    }
    if (r.st === 'busy' || !r.cl) return;
    // Without this entry, onUpdate wouldn't see that the client is gone and would leave the place
    // taken.
    changes.push({ k: 'cl', from: r.cl, to: '' });
    r.cl = '';
  },
  later: { newMonth: { on: monthAfterPayout, when: (r) => !!r.paid, run: oweAnew }, ...reminders },
  onUpdate(r, changes) {
    // Either is undefined when that field hasn't changed, hence the optional reads below.
    const [st, cl] = ['st', 'cl'].map((key) => changes.find(({ k }) => k === key));
    // The client is already cleared on the record by now, so the old one comes from the change.
    if (st?.from === 'busy' && cl?.from) leavePlace(r, cl.from as string);
    else if (st?.to === 'busy' && r.cl) retakePlace(r);
  },
  onDelete: (r) => leavePlace(r, r.cl),
  onRestore: retakePlace,
  deleteNote(rows) {
    // A negative balance counts as nothing, so it can't hide what others are owed: 3000 and −500
    // make 3000. A sum of 0 is returned as it is, without a text.
    const owed = sum(rows.map(({ earn }) => Math.max(0, earn)));
    return owed && `Не выплачено ${money(owed, { full: true })}.`;
  },

  anew: ['st', 'ph', 'med', 'note'],
  file: 'исполнители',
  dupKey: 'n',
});

function block({ id, n }: StaffWorker): void {
  xAsk({
    title: 'Заблокировать исполнителя',
    sub: n,
    danger: true,
    ok: 'Заблокировать',
    fields: [{ k: 'why', l: 'Причина', t: 'select', opts: BLOCKED_WHY, req: true, def: BLOCKED_WHY[0] }],
    onOk({ why }) {
      // The reason takes the place of the worker's note. As blocked isn't busy, prep also drops
      // the client.
      xUpdate('osworker', id, { st: 'blocked', note: why });
      toast('Исполнитель заблокирован и не получит новых смен', 'warn');
    },
  });
}

/**
 * Leads to free, not back to the former client: only a busy worker with a client retakes a place.
 */
function unblock({ id }: StaffWorker): void {
  xEnter('osworker', id, { st: 'free' }, () => 'Исполнитель снова может получать смены');
}
