/*
 * Registers guard posts with ent and handles their alarms. A post gathers its shifts, rounds and
 * incidents by its id, and figures sums up the present state from the first and the last of these.
 * Raising an alarm asks what is going on, changes the status of the post and writes an incident;
 * alarmPost does the latter two and is exported, so that an alarm can be raised without the
 * question.
 */
import { GP_ST, GPOSTS, GSHIFTS, type GuardIncident, type GuardPost, ME, PATROL_PTS, PATROLS, SINC_CAT, SINCS } from '#data';
import { dDiff, type Markup, stats, toast } from '#kit';
import { type CreateOptions, ent, lic, xAsk, xCreate, xEnter, xNew, xUpdate } from '#records';
import { guards } from './guards.ts';
import { isOnDuty } from './shift.ts';

const MODES = ['Круглосуточный', 'Дневной', 'Ночной', 'Мобильная группа'] as const;

const ORDERS = [
  '1. Проверять пропуска и документы на входе.',
  '2. Обход по маршруту каждые 2 часа.',
  '3. При тревоге: звонок начальнику охраны и в полицию 102.',
].join('\n');

/**
 * Decides between two actions, so that a post offers either to raise an alarm or to end it.
 */
const isAlarmed = ({ st }: GuardPost): boolean => st === 'alarm';

ent<GuardPost>({
  type: 'gpost',
  one: 'Пост',
  many: 'Посты охраны',
  forms: ['пост', 'поста', 'постов'],
  g: 'm',
  icon: 'shield',
  route: 'guard',
  tab: 'posts',

  rows: () => GPOSTS,
  newId: 'ПОСТ-00',
  tk: 'n',
  sub: (r) => `${r.obj} · ${r.type}`,
  lead: lic((r) => (isAlarmed(r) ? 'err' : r.st === 'warn' ? 'warn' : 'ok'), 'shield'),
  owner: (r) => r.lead,

  fields: [
    { k: 'n', l: 'Название поста', req: true, max: 80, w: 2 },
    { k: 'obj', l: 'Объект', req: true, max: 120 },
    { k: 'cl', l: 'Заказчик', max: 80, def: 'Tarvik Group' },
    { k: 'type', l: 'Режим', t: 'select', opts: MODES, def: 'Круглосуточный' },
    { k: 'need', l: 'Охранников в смене', t: 'number', min: 1, max: 20, def: 1 },
    { k: 'armed', l: 'Вооружённая охрана', t: 'bool' },
    { k: 'cam', l: 'Камер на объекте', t: 'number', min: 0, def: 0 },
    { k: 'lead', l: 'Старший поста', t: 'select', ref: 'employee', vkey: 'name', opts: guards, def: () => guards()[1] },
    { k: 'st', l: 'Состояние', t: 'select', opts: GP_ST },
    { k: 'instr', l: 'Инструкция поста', t: 'textarea', rows: 4, w: 2, def: ORDERS, adv: true },
  ],

  cols: ['n', { k: 'obj', w: 200 }, 'type', 'need', { k: 'lead', w: 160 }, 'st'],

  status: { k: 'st', hideField: true },
  acts: [
    { l: 'Назначить смену', icon: 'cal', primary: true, makes: 'gshift', run: ({ id }) => xNew('gshift', { post: id }) },
    { l: 'Снять тревогу', icon: 'check2', cls: 'okfill', primary: true, when: isAlarmed, run: endAlarm },
    { l: 'Объявить тревогу', icon: 'alert', danger: true, when: (r) => !isAlarmed(r), makes: 'sinc', run: raiseAlarm },
  ],

  prep(r) {
    // An empty field or a zero becomes 1, so the figures never say that nobody is needed.
    r.need ||= 1;
    // A missing number of cameras is stored as 0 and shown as such.
    r.cam ||= 0;
  },

  overview: figures,
  related: ({ id }) => [
    { t: 'gshift', l: 'Смены', rows: GSHIFTS.filter(({ post }) => post === id), add: { post: id } },
    // There is nothing to walk where no checkpoints are.
    { t: 'patrol', l: 'Обходы', rows: PATROLS.filter(({ post }) => post === id), add: PATROL_PTS[id] && { post: id } },
    { t: 'sinc', l: 'Происшествия', rows: SINCS.filter(({ post }) => post === id), add: { post: id } },
  ],

  file: 'посты',
});

function figures({ id, need, cam }: GuardPost): Markup {
  // Counts the guards who have come and whose shift is current; a planned shift alone doesn't add
  // to it.
  const standing = GSHIFTS.filter((shift) => shift.post === id && isOnDuty(shift)).length;
  // Days in the past are negative: an incident 29 days old counts, one of 30 days doesn't. A date
  // that yields NaN fails the comparison and is left out.
  const lately = SINCS.filter(({ post, at }) => post === id && Number(dDiff(at)) > -30).length;
  return stats([
    ['На посту сейчас', `${standing} из ${need}`],
    ['Камер', cam],
    ['Происшествий за месяц', lately],
  ]);
}

/**
 * Only the post returns to 'ok'. The incident written when the alarm was raised stays open until
 * somebody closes it with the measures taken.
 */
function endAlarm({ id }: GuardPost): void {
  xEnter('gpost', id, { st: 'ok' }, () => 'Тревога снята, пост в норме');
}

/** Puts a post into alarm, and writes down as an incident what is going on there. */
export function alarmPost(id: string, t: string, options?: CreateOptions): GuardIncident {
  // Comes before the incident, whose creation lifts a post from 'ok' to 'warn': finding 'alarm'
  // here, it leaves the status alone. The other way round the post would pass through 'warn'
  // first.
  xUpdate('gpost', id, { st: 'alarm' });
  // The danger is always high and the category the first of the list. The new incident goes back
  // to the caller, and the options are handed on to xCreate as they came.
  return xCreate('sinc', { t, post: id, cat: SINC_CAT[0], sev: 'err', who: ME.name }, options);
}

/**
 * Nothing changes until the question is confirmed. The required answer becomes the title of the
 * incident, and its limit of 200 characters is the one that the incident's own form sets.
 */
function raiseAlarm({ id, n }: GuardPost): void {
  xAsk({
    title: 'Объявить тревогу на посту?',
    sub: n,
    text: 'Начальник охраны, мобильная группа и владелец объекта получат push и звонок.',
    danger: true,
    ok: 'Объявить тревогу',
    fields: [{ k: 't', l: 'Что происходит', t: 'textarea', req: true, max: 200 }],
    onOk({ t }) {
      alarmPost(id, t);
      toast('Тревога объявлена. Мобильная группа выехала, прибытие через 7 минут', 'err');
    },
  });
}
