/*
 * Registers the calls, meetings, mails, messages and tasks of the CRM, and lets other modules
 * start one from a deal. `aboutDeal` supplies the deal's company, contact and owner, and
 * `planActivity` opens the form with them. The look of an activity and the views that list it
 * depend mostly on its status and on `daysTo`. It starts as planned unless told otherwise; marking
 * it as done or missed opens a dialog whose answer is stored in `res`.
 */
import { ACT_ST, ACT_T, ACTS, type Activity, type Deal, ME } from '#data';
import { avs, dateStr, dDiff, fmtD, html, ic, labelOf, type Markup, named, type Tone, tile, toast, untilNextUser } from '#kit';
import { ent, xNew, xOpen, xSeen, xUpdate } from '#records';
import { ofCompany } from './contact.ts';

const ICON = { call: 'call', meet: 'users', mail: 'mail', msg: 'msgc', task: 'listtodo' };
/**
 * A planned activity that is late doesn't use its entry: `face` shows it as `warn`.
 */
const TONE: Record<Activity['st'], Tone> = { plan: 'acc', done: 'ok', miss: 'err' };

const REMIND = ['Не напоминать', 'За 15 минут', 'За час', 'За день'];
/**
 * The chosen reason goes into `res`, the same field that holds the outcome of an activity that
 * took place. The first one is preselected.
 */
const MISS_WHY = ['Клиент не ответил', 'Перенесли', 'Отменили'];

/** The days until it; comparing what has no date gives false. */
const daysTo = ({ when }: Activity): number => dDiff(when) ?? Number.NaN;
const isPlanned = ({ st }: Activity): boolean => st === 'plan';
/**
 * Today gives 0 and isn't late yet; what is done or missed is never late, however old.
 */
const isLate = (r: Activity): boolean => isPlanned(r) && daysTo(r) < 0;

/** The icon of the type, in the colour of how the activity stands. */
const face = (r: Activity, size: number): Markup => tile(ICON[r.type], isLate(r) ? 'warn' : TONE[r.st], size);

/** What an activity about a deal starts with. */
export const aboutDeal = ({ id, co, contact, owner }: Deal) => ({ deal: id, co, contact, who: owner });

/** Opens the form of a meeting or a task about a deal. */
export const planActivity = (deal: Deal, type: 'meet' | 'task') =>
  xNew('activity', { ...aboutDeal(deal), type, subj: type === 'meet' ? `Встреча: ${deal.name}` : '' });

/** The day after the planned one, or after today when that has passed. */
function toNextDay(r: Activity): void {
  // Planned in 3 days, it moves to day 4. When it is five days overdue, -5 is raised to 0 and it
  // moves to tomorrow, as does one without a date.
  const when = dateStr(Math.max(0, dDiff(r.when) ?? 0) + 1);
  xUpdate('activity', r.id, { when });
  toast(`Перенесено на ${fmtD(when)}`);
}

// The `when` column sorts by the days left plus the time as a fraction: tomorrow at 14:30 is 1 +
// 1430 / 2400, about 1.6, and even 23:59 stays below the next day. Without a time it counts as the
// start of the day, and without a date it goes last in ascending order.
ent<Activity>({
  type: 'activity',
  one: 'Активность',
  many: 'Активности',
  forms: ['активность', 'активности', 'активностей'],
  icon: 'cal',
  route: 'crm',
  tab: 'activity',

  rows: () => ACTS,
  newId: 'A-',
  tk: 'subj',
  // Without a company the separator is dropped along with it.
  sub: (r) => [labelOf(ACT_T, r.type), r.co].filter(Boolean).join(' · '),
  lead: face,
  owner: (r) => r.who,
  of: 'deal',

  fields: [
    { k: 'type', l: 'Тип', t: 'select', opts: ACT_T, seg: true, req: true, def: 'call', w: 2 },
    { k: 'subj', l: 'Тема', req: true, max: 120, ph: 'Например, обсудить условия оплаты', w: 2 },
    { k: 'when', l: 'Дата', t: 'date', req: true, def: () => dateStr(0), due: true, doneIf: (r) => !isPlanned(r) },
    { k: 'time', l: 'Время', t: 'time', ph: '14:30' },
    { k: 'dur', l: 'Длительность, мин', t: 'number', min: 0, when: (r) => r.type === 'call' || r.type === 'meet' },
    { k: 'place', l: 'Место или ссылка', ph: 'Офис, Zoom или Google Meet', when: (r) => r.type === 'meet' },
    { k: 'deal', l: 'Сделка', t: 'ref', ref: 'deal' },
    { k: 'co', l: 'Компания', t: 'ref', ref: 'company', vkey: 'n', past: true },
    { k: 'contact', l: 'Контакт', t: 'ref', ref: 'contact', vkey: 'n', filter: ofCompany },
    { k: 'who', l: 'Ответственный', t: 'user', req: true, def: () => ME.name },
    { k: 'st', l: 'Статус', t: 'select', opts: ACT_ST, req: true, def: 'plan' },
    { k: 'remind', l: 'Напомнить', t: 'select', opts: REMIND, def: 'За 15 минут', adv: true },
    { k: 'res', l: 'Итог', t: 'textarea', ph: 'О чём договорились', w: 2, when: (r) => !isPlanned(r) },
  ],

  cols: [
    { k: 'subj', w: 280, r: (r) => named(face(r, 30), r.subj, [labelOf(ACT_T, r.type), r.deal].filter(Boolean).join(', ')) },
    // Those of one day go by the clock.
    { k: 'when', sv: ({ when, time }) => (dDiff(when) ?? Infinity) + Number(time?.replace(':', '') || 0) / 2400 },
    { k: 'time', w: 72 },
    'co',
    'who',
    'st',
    { k: 'contact', hide: true },
    { k: 'deal', hide: true },
  ],
  sort: { k: 'when', dir: 'asc' },
  views: [
    { id: 'today', l: 'Сегодня', f: (r) => daysTo(r) === 0 },
    { id: 'late', l: 'Просроченные', icon: 'alert', f: isLate },
    { id: 'week', l: 'На неделе', f: (r) => daysTo(r) >= 0 && daysTo(r) <= 7 },
    { id: 'mine', l: 'Мои', f: (r) => r.who === ME.name },
    { id: 'done', l: 'Выполненные', f: (r) => r.st === 'done' },
  ],
  bcard: (r) => html`
    ${named(face(r, 26), r.subj)}
    <div class="row muted">
      ${ic('cal', 14)}<span class="grow">${fmtD(r.when, { rel: true })}${r.time && `, ${r.time}`}</span>${avs([r.who], 20)}
    </div>`,

  status: {
    k: 'st',
    need: {
      done: {
        title: 'Отметить выполненной',
        ok: 'Сохранить',
        fields: [{ k: 'res', l: 'Итог', t: 'textarea', ph: 'О чём договорились, следующий шаг' }],
      },
      miss: {
        title: 'Не состоялось',
        ok: 'Сохранить',
        fields: [{ k: 'res', l: 'Причина', t: 'select', opts: MISS_WHY, def: MISS_WHY[0], req: true }],
      },
    },
  },
  acts: [
    { l: 'Выполнено', icon: 'check2', cls: 'okfill', primary: true, when: isPlanned, to: 'done' },
    { l: 'Перенести на завтра', icon: 'cal', primary: true, when: isPlanned, run: toNextDay },
    { l: 'Открыть сделку', icon: 'contact', perm: 'view', when: (r) => !!xSeen('deal', r.deal), run: (r) => xOpen('deal', r.deal) },
  ],

  // Only a planned meeting that wasn't created quietly is announced; one entered as already held
  // says nothing. The toast waits 600 ms, and `setTimeout` hands the text and the tone to the
  // wrapped `toast`.
  onCreate(r, { quiet }) {
    if (!quiet && r.type === 'meet' && isPlanned(r))
      setTimeout(untilNextUser(toast), 600, 'Приглашение отправлено участникам и добавлено в календарь', 'info');
  },

  began: 'when',
  anew: ['when'],
  file: 'активности',
});
