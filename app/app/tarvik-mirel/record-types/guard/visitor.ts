/*
 * Defines the pass of a visitor and what happens to it from issue to exit. A new pass gets its
 * code and the status `plan` in `prep`, and then `announce` tells the host. Guards and hosts move
 * it on through the statuses that `next` allows, and `passed` stamps the time, writes the guard
 * log and tells the host of an arrival. Apart from these moves, `now` derives the status from the
 * day of the visit, so a pass can change with nobody touching it.
 */
import { ME, VIS_ST, VISITORS, type Visitor } from '#data';
import { av, dateStr, dDiff, fmtD, hhmm, named, tile, toast, verb } from '#kit';
import { type CreateOptions, ent, tellOther, tmAfter, tmSpan, xGet, xLead, xLog, xOnly, xPlateOk, xUpdate } from '#records';
import { isCurrent, isOver, isToday } from '../today.ts';
import { guardLog } from './access-log.ts';
import { code6, savePass, VIS_OBJ } from './visitor-pass.ts';

/**
 * `isCar` compares with the text of the last kind, so a new wording here has to be made there too,
 * or cars lose their plate field and their icon.
 */
const KINDS = ['Разовый', 'Постоянный', 'Автомобиль'] as const;

/**
 * Offered when entry is refused, with the first one chosen beforehand. The answer is kept in
 * `why`, which the card shows only while the status is `denied`.
 */
const WHY = ['Нет документа', 'Пропуск не на эту дату', 'Принимающий не подтвердил', 'Нарушение правил объекта'];

/** What a guest's status becomes once the day of the visit is over. */
const AFTERWARDS: Partial<Record<Visitor['st'], Visitor['st']>> = { plan: 'miss', in: 'out' };

/**
 * Where a pass can go by hand from each status. `out` and `miss` have no entry, so nothing follows
 * them, while a refused or cancelled pass has to become `plan` again before the guest can be let
 * in.
 */
const NEXT: Partial<Record<Visitor['st'], Visitor['st'][]>> = {
  plan: ['in', 'denied', 'cancel'],
  in: ['out'],
  denied: ['plan'],
  cancel: ['plan'],
};

/** Whether the visit can't go on. A late guest of yesterday may stay after midnight. */
const hasLeft = (r: Visitor): boolean => isOver(r.date) && !isCurrent(r);

/** What those decide about a pass who see none but their own guests'. The guards let people in and out. */
const BY_HOSTS: Visitor['st'][] = ['plan', 'cancel'];

/**
 * Once the visit is over, or when `NEXT` has no entry, the list is empty. Those who see only their
 * own guests keep just the moves in `BY_HOSTS`: from `plan` a guard gets `in`, `denied` and
 * `cancel`, but such a host gets only `cancel`, and from `in` nothing at all.
 */
function next(r: Visitor): Visitor['st'][] {
  const all = (!hasLeft(r) && NEXT[r.st]) || [];
  return xOnly('visitor') ? all.filter((to) => BY_HOSTS.includes(to)) : all;
}

/**
 * Decides whether the plate is asked for and shown, so a plate left on a pass of another kind
 * stays out of sight.
 */
const isCar = ({ kind }: Visitor): boolean => kind === 'Автомобиль';

ent<Visitor>({
  type: 'visitor',
  one: 'Пропуск',
  many: 'Пропуска и гости',
  forms: ['пропуск', 'пропуска', 'пропусков'],
  g: 'm',
  icon: 'idcard',
  route: 'guard',
  tab: 'visitors',
  personal: true,

  rows: () => VISITORS,
  newId: 'ГП-',
  tk: 'n',
  // For other kinds `isCar(r) && r.car` is false, and `filter` drops it as it drops an empty
  // plate, so no stray space follows the kind. A guest without a company is shown as a private
  // person.
  sub: (r) => [[r.kind, isCar(r) && r.car].filter(Boolean).join(' '), r.co || 'частное лицо', `к ${r.host}`].join(' · '),
  lead: (r, size) => (isCar(r) ? tile('truck', 'acc', size) : av(r.n, size)),
  owner: (r) => r.host,

  fields: [
    { k: 'n', l: 'ФИО гостя', req: true, max: 80, ph: 'Как в удостоверении' },
    { k: 'co', l: 'Компания', ref: 'company', vkey: 'n', max: 80 },
    { k: 'kind', l: 'Тип пропуска', t: 'select', opts: KINDS, seg: true, def: 'Разовый' },
    {
      k: 'car',
      l: 'Госномер',
      req: true,
      ph: 'А018КХ 77',
      when: isCar,
      // Undefined means that the plate is fine; a text is the error to show.
      check: (plate) => (xPlateOk(plate) ? undefined : 'Формат: А018КХ 77'),
    },
    { k: 'host', l: 'К кому', t: 'user', req: true, def: () => ME.name },
    { k: 'obj', l: 'Объект', t: 'select', opts: VIS_OBJ, def: VIS_OBJ[0] },
    {
      k: 'date',
      l: 'Дата визита',
      t: 'date',
      req: true,
      // A function, so that the day is worked out when the default is needed and not once when the
      // module loads.
      def: () => dateStr(0),
      // The pass of a former guest can still be mended.
      check: (date, _, { id }) => (date !== xGet('visitor', id)?.date && Number(dDiff(date)) < 0 ? 'Дата уже прошла' : undefined),
    },
    { k: 'from', l: 'С', t: 'time', def: '10:00', ph: '10:00' },
    {
      k: 'to',
      l: 'До',
      t: 'time',
      def: '12:00',
      ph: '12:00',
      // The pass of who has come late in the evening ends after midnight.
      check(to, r, { id }) {
        // The check is skipped only if both times are as stored; changing either one brings
        // `tmAfter` back. A new pass has nothing stored, so a time that is filled in gets checked.
        const before = xGet('visitor', id);
        return to === before?.to && r.from === before?.from ? undefined : tmAfter('from')(to, r);
      },
    },
    { k: 'doc', l: 'Документ', ph: 'Удостоверение или паспорт', adv: true },
    { k: 'st', l: 'Статус', t: 'select', opts: VIS_ST, ro: true },
    { k: 'code', l: 'Код пропуска', ro: true },
    { k: 'in', l: 'Пришёл', ro: true, when: (r) => !!r.in },
    { k: 'out', l: 'Ушёл', ro: true, when: (r) => !!r.out },
    { k: 'why', l: 'Причина отказа', ro: true, when: (r) => r.st === 'denied' },
  ],

  searchPh: 'Гость, компания, госномер или код',
  cols: [
    { k: 'n', w: 240, r: (r) => named(xLead('visitor', r, 28), r.n, `${r.id} · код ${r.code || '—'}`) },
    'kind',
    'host',
    { k: 'obj', w: 176 },
    'date',
    { k: 'time', l: 'Время', r: tmSpan, sv: (r) => r.from },
    'st',
  ],
  sort: { k: 'date', dir: 'asc' },
  views: [
    { id: 'today', l: 'Сегодня', f: isToday },
    { id: 'in', l: 'Сейчас на объектах', icon: 'users', f: (r) => r.st === 'in' },
    { id: 'car', l: 'Автомобили', icon: 'truck', f: isCar },
  ],

  status: {
    k: 'st',
    hideField: true,
    next,
    need: {
      denied: {
        title: 'Отказать во входе',
        ok: 'Отказать',
        fields: [{ k: 'why', l: 'Причина', t: 'select', opts: WHY, req: true, def: WHY[0] }],
      },
    },
    after: passed,
  },
  acts: [
    { l: 'Впустить', icon: 'login', cls: 'okfill', primary: true, to: 'in' },
    { l: 'Выпустить', icon: 'logout', primary: true, to: 'out' },
    { l: 'Отказать во входе', icon: 'ban', to: 'denied' },
    { l: 'Отправить код повторно', icon: 'send', when: (r) => r.st === 'plan', run: sendCode },
    { l: 'Распечатать пропуск', icon: 'file', perm: 'view', run: savePass },
  ],

  // Runs its body for new passes only, so an edit keeps the code that the guest already has. A
  // copy made from another pass gets a code of its own and starts as `plan`, whatever the source
  // held. The plate is put in capitals, and a missing one becomes an empty string.
  prep(r, mode) {
    if (mode === 'create') Object.assign(r, { code: code6(), st: 'plan', car: r.car?.toUpperCase() ?? '' });
  },
  afterwards: (r) => (hasLeft(r) && (r.st === 'plan' || r.st === 'in') ? { st: 'out' } : {}),
  // After the visit `plan` turns into `miss` and `in` into `out`, while other statuses stay.
  // Before that, `miss` turns back into `plan`: if a guest missed yesterday and the date is moved
  // to tomorrow, `hasLeft` is false again and the pass can be used.
  now: (r) => ({ st: hasLeft(r) ? (AFTERWARDS[r.st] ?? r.st) : r.st === 'miss' ? 'plan' : r.st }),
  onCreate: announce,

  createLbl: 'Оформить',
  createBtn: 'Оформить пропуск',
  dupForm: true,
  anew: ['date'],
  file: 'пропуска',
});

/**
 * Tells the host alone, unless that is who is sitting here, and as long as the pass has the status `st`. The pass opens from
 * there, as hardly any host sees the guards' section.
 */
function tellHost({ id, host }: Visitor, t: string, d: string, st?: Visitor['st']): void {
  tellOther(host, { ic: 'idcard', kind: 'men', t, d, route: 'portal', rec: ['visitor', id], st });
}

/**
 * Imported passes are announced to nobody, so a long list doesn't flood the hosts. `quiet` holds
 * back only the toast here; the host still gets the message.
 */
function announce(r: Visitor, { src, quiet }: CreateOptions): void {
  if (src === 'import') return;
  tellHost(r, `Пропуск для ${r.n}`, `${fmtD(r.date)}, ${tmSpan(r)}`);
  if (!quiet) toast(`Пропуск ${r.id} оформлен. Код ${r.code} отправлен гостю в SMS, пост охраны видит пропуск`);
}

/** What follows when the guard has let a guest in or out, or has refused one. */
function passed(r: Visitor, to: string, _from: string, quiet?: boolean): void {
  // A refusal is logged as an attempt to enter and ends at the next line, so it stamps no time and
  // sends the host nothing.
  if (to === 'denied') guardLog(r.n, r.obj, 'Вход', 'deny');
  if (to !== 'in' && to !== 'out') return;
  // `to` is both the new status and the name of the time field: moving to `in` fills `in`, and
  // moving to `out` fills `out`. Renaming a status without its field would break this.
  xUpdate('visitor', r.id, { [to]: hhmm(new Date()) });
  guardLog(r.n, r.obj, to === 'in' ? 'Вход' : 'Выход');
  if (to === 'out') return;
  // Handing over `to`, which can only be `in` by now, ties the message to the guest's being on the
  // site.
  tellHost(r, `${r.n} ${verb(r.n, 'пришёл', 'пришла')}`, `${r.obj}, встречайте на ресепшене`, to);
  if (!quiet) toast(`${r.host} получит push: гость на ресепшене`, 'info');
}

function sendCode({ id, code }: Visitor): void {
  // The code stays as it is, so what the guest received before still matches the pass.
  xLog('visitor', id, 'Код отправлен повторно');
  toast(`Код ${code} отправлен гостю повторно`);
}
