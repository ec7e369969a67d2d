/*
 * Registers the requests that people send to departments, from the form to the notices. `prep`
 * settles a request before it is stored: its category, its assignee, its deadline and the day on
 * which it was done. A move to another department passes it to the head there and notes this among
 * the changes, by which `tellTaker` decides whom to inform. Changes of status run through
 * `status`, whose `after` tells the author. The dialogs behind the actions are in `actions.ts`.
 */
import { type DeskRequest, lateReq, ME, openReq, REQ_CAT, REQ_DEPT, REQ_HEAD, REQ_SLA, REQS, RQ_ST, RQK, rqDept, rqField } from '#data';
import { av, dateStr, fmtD, html, labelOf, named, nowT, pill, type Status, tag } from '#kit';
import { type Change, ent, type Field, isChanged, lic, tellOther, xOnly } from '#records';
import { askAuthor, escalate, passOn, rate, remind, take, tellWorker } from './actions.ts';
import { requestAdvice } from './advice.ts';
import { sendOn } from './send-on.ts';

const PRI: Status<DeskRequest['pri']>[] = [
  ['high', 'Срочно', 'err'],
  ['mid', 'Обычная', 'warn'],
  ['low', 'Не горит', 'mute'],
];

/**
 * Goes by the author's name, so it covers what the user has asked for, not what they have to do.
 */
export const isMyRequest = ({ who }: DeskRequest): boolean => who === ME.name;

/** Whether the user may take it on: it is for them, or they see the requests of others, too. */
const isForMe = ({ st, as }: DeskRequest): boolean => st === 'new' && (as === ME.name || !xOnly('req'));

/** Whether the user has to work on it. */
export const isMyWork = (r: DeskRequest): boolean => r.as === ME.name && openReq(r);

/**
 * In hours; a department without an entry has 24.
 */
const slaOf = (dept: string): number => REQ_SLA[dept] ?? 24;

/**
 * The outcome comes before the urgency: an urgent request that is done gets `ok`, not `warn`.
 */
const lead = lic<DeskRequest>(
  ({ st, pri }) => (st === 'done' ? 'ok' : st === 'rej' ? 'err' : pri === 'high' ? 'warn' : 'acc'),
  ({ dept }) => rqDept(dept)[2],
);

/** What the departments can be asked for. The form shows the field of the chosen one, and `cat` says the same everywhere else. */
const CATEGORIES = Object.entries(RQK).map(
  ([dept, short]): Field<DeskRequest> => ({
    k: `c_${short}`,
    l: 'Тип заявки',
    t: 'select',
    opts: REQ_CAT[dept],
    def: REQ_CAT[dept][0],
    req: true,
    // There is one such field for each department, each under a key of its own, and this lets the
    // form show just the one that fits. Lists, files and the log leave them out, since `cat`
    // repeats the chosen value.
    when: (r) => r.dept === dept,
    detail: false,
    col: false,
    grp: false,
    ie: false,
    bulk: false,
    csv: false,
    imp: false,
    nolog: true,
  }),
);

ent<DeskRequest>({
  type: 'req',
  one: 'Заявка',
  many: 'Заявки',
  acc: 'заявку',
  forms: ['заявка', 'заявки', 'заявок'],
  icon: 'inbox',
  route: 'desk',
  tab: 'all',

  rows: () => REQS,
  newId: 'RQ-',
  tk: 't',
  sub: (r) => `${r.id} · ${rqDept(r.dept)[1]} · ${r.who}`,
  lead,
  owner: (r) => r.as,
  blank: { st: 'new' },

  fields: [
    { k: 'dept', l: 'Подразделение', t: 'select', opts: REQ_DEPT.map(([key, label]) => [key, label]), req: true, def: 'IT' },
    ...CATEGORIES,
    { k: 'cat', l: 'Тип', calc: true, imp: true },
    { k: 't', l: 'Тема', req: true, max: 140, w: 2, ph: 'Коротко: что нужно сделать' },
    { k: 'desc', l: 'Подробности', t: 'textarea', rows: 3, max: 2000, w: 2, ph: 'Детали, сроки, кого касается' },
    { k: 'pri', l: 'Срочность', t: 'select', opts: PRI, seg: true, def: 'mid' },
    { k: 'who', l: 'Автор', t: 'user', own: true, ro: true },
    // Who has done it stays known.
    { k: 'as', l: 'Исполнитель', t: 'user', editOnly: true, fixed: (r) => !openReq(r) },
    { k: 'st', l: 'Статус', t: 'select', opts: RQ_ST, ro: true },
    { k: 'due', l: 'Срок по SLA', t: 'date', ro: true, due: true, doneIf: (r) => !openReq(r) },
    { k: 'at', l: 'Создана', ro: true, moment: true },
    { k: 'res', l: 'Результат', t: 'textarea', ro: true, when: (r) => !!r.res },
    { k: 'why', l: 'Причина отказа', t: 'textarea', ro: true, when: (r) => r.st === 'rej' },
    { k: 'rate', l: 'Оценка автора', t: 'number', unit: 'из 5', ro: true, when: (r) => !!r.rate },
  ],

  searchPh: 'Тема, номер, автор или исполнитель',
  cols: [
    { k: 't', w: 280, r: (r) => named(lead(r, 28), r.t, `${r.id} · ${r.cat}`), sv: (r) => r.t.toLowerCase() },
    'dept',
    'st',
    'who',
    'as',
    'due',
    'pri',
    { k: 'id', l: 'Номер', hide: true },
  ],
  sort: { k: 'id', dir: 'desc' },
  views: [
    { id: 'mine', l: 'Мои заявки', icon: 'user', f: isMyRequest },
    { id: 'tome', l: 'Мне назначено', icon: 'inbox', f: isMyWork },
    { id: 'open', l: 'Открытые', f: openReq },
    { id: 'late', l: 'Просроченные', icon: 'alert', f: lateReq },
  ],
  filters: ['dept', 'st', 'pri', 'as', 'who'],
  createBtn: 'Новая заявка',
  bcard: (r) => html`
    <div class="row"><b class="grow">${r.t}</b>${r.as && av(r.as, 22)}</div>
    <div class="row">${tag(r.dept)}${r.pri === 'high' && pill('Срочно', 'err')}<small class="muted">${fmtD(r.due, { rel: true })}</small></div>`,

  status: {
    k: 'st',
    hideField: true,
    next: { new: ['work', 'rej'], work: ['wait', 'done', 'rej'], wait: ['work', 'done', 'rej'], done: ['work'], rej: ['new'] },
    need: {
      rej: {
        title: 'Отклонить заявку',
        text: 'Автор увидит причину и сможет создать заявку заново.',
        ok: 'Отклонить',
        fields: [{ k: 'why', l: 'Причина', t: 'textarea', req: true, ph: 'Почему заявку нельзя выполнить' }],
      },
      done: {
        title: 'Заявка выполнена',
        ok: 'Закрыть заявку',
        // What is there already, like the number of a pass, stays unless somebody says more.
        fields: [{ k: 'res', l: 'Что сделано', t: 'textarea', def: (r) => r.res ?? '', ph: 'Автор получит этот ответ' }],
      },
    },
    // Without an earlier status there has been no change to report.
    after: (r, to, from) => from && tellAuthor(r, to),
  },
  acts: [
    { l: 'Взять в работу', icon: 'play', primary: true, when: isForMe, run: take },
    { l: 'Выполнено', icon: 'check2', cls: 'okfill', primary: true, to: 'done' },
    { l: 'Оценить', icon: 'star', primary: true, when: (r) => r.st === 'done' && !r.rate && isMyRequest(r), run: rate },
    { l: 'Запросить уточнение', icon: 'msg', when: (r) => r.st === 'work' && r.as === ME.name, run: askAuthor },
    { l: 'Передать другому', icon: 'users', when: openReq, run: passOn },
    { l: 'Напомнить исполнителю', icon: 'bell', when: (r) => isMyRequest(r) && openReq(r), run: remind },
    { l: 'Эскалировать', icon: 'alert', when: lateReq, run: escalate },
  ],

  // Runs for new and edited requests alike, so each step has to leave alone what is settled
  // already.
  prep(r, mode, changes) {
    const isNew = mode === 'create';
    // For a new request the category always counts as said, because there is no change to tell it
    // by.
    settleCategory(r, isNew || isChanged(changes, 'cat'), isChanged(changes, 'dept'));
    if (isNew) {
      // Author and assignee stay if they were given; otherwise they are the user and the head of
      // the department.
      r.who ||= ME.name;
      r.as ||= REQ_HEAD[r.dept] ?? '';
      r.at = nowT();
      r.sla = slaOf(r.dept);
      // Less than a day means today, and anything longer is rounded up to whole days: 4 hours give
      // 0, 24 give 1 and 30 give 2.
      r.due = dateStr(r.sla < 24 ? 0 : Math.ceil(r.sla / 24));
    } else if (isChanged(changes, 'dept')) {
      // The hours of the new department apply from now on.
      r.sla = slaOf(r.dept);
      passToHead(r, changes);
    }
    // Keeps the first day when a finished request is edited later, as `doneThisMonth` counts by
    // it. Reopening removes it, so that the next completion gets a day of its own.
    if (r.st === 'done') r.done ??= dateStr(0);
    else delete r.done;
  },
  onCreate: sendOn,
  onUpdate: tellTaker,

  mirel: requestAdvice,

  began: 'at',
  file: 'заявки',
  dupForm: true,
  createLbl: 'Отправить',
  formSub: 'Заявка попадёт в очередь подразделения. Исполнитель и срок назначатся автоматически по правилам SLA',
});

/**
 * The category may have been said in words, as a file does, or chosen in the field of the department. A request that comes
 * to another one begins with its first.
 */
function settleCategory(r: DeskRequest, isSaid: boolean, isMoved: boolean): void {
  // A department without such a field keeps the category as it is.
  const field = rqField(r.dept);
  if (!field) return;
  const own = REQ_CAT[r.dept];
  // A category said in words is written to the field only if the department knows it. Otherwise a
  // moved request, or one without any category, gets the department's first, unless the field
  // holds an earlier choice.
  if (isSaid && own.includes(r.cat)) r[field] = r.cat;
  else if (isMoved || !r.cat) r[field] ||= own[0];
  // The field has the last word, so choosing in the form changes `cat` too. After a move, the
  // category of the old department gives way here to that of the new one. If the field is empty,
  // the words stay.
  r.cat = r[field] || r.cat;
}

/** Whoever moves a request to another department may name somebody there; otherwise its head gets it. */
function passToHead(r: DeskRequest, changes: Change[]): void {
  const [from, to] = [r.as, REQ_HEAD[r.dept]];
  // Nothing happens if the department has no head, if the head has the request already or if the
  // same edit names an assignee.
  if (!to || to === from || isChanged(changes, 'as')) return;
  r.as = to;
  // Without this entry `tellTaker` could not see that the request has a new assignee.
  changes.push({ k: 'as', from, to });
}

/**
 * Called after each change from an earlier status, with the new one in `to`.
 */
function tellAuthor({ id, t, who, res, why }: DeskRequest, to: string): void {
  const sev = to === 'done' ? 'ok' : 'info';
  // The answer goes along only with `done` and the reason only with `rej`, as both may remain from
  // earlier. Empty parts drop out, so a request closed without an answer shows its topic alone.
  const d = [t, to === 'done' && res, to === 'rej' && why].filter(Boolean).join('. ');
  // Opens the author's own requests, whereas the worker's notice leads to the tab with all of
  // them.
  const there = { route: 'desk', tab: 'mine', rec: ['req', id] } as const;
  tellOther(who, { ic: 'inbox', sev, kind: 'imp', t: `Заявка ${id}: ${labelOf(RQ_ST, to)}`, d, ...there });
}

/** Tells somebody to whom a request was passed on. */
function tellTaker(r: DeskRequest, changes: readonly Change[]): void {
  // A change of status at the same time means that somebody took the request on or closed it, not
  // that it was passed on. Finished and rejected requests need nobody's attention.
  if (isChanged(changes, 'as') && !isChanged(changes, 'st') && openReq(r)) tellWorker(r, `Вам передали заявку ${r.id}`);
}
