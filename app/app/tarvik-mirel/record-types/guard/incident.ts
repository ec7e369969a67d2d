/*
 * Registers security incidents with ent, tells people of new ones and drafts a report on them.
 * prep stamps a new incident with its time, its status and, if need be, its reporter; report then
 * sends the notification and may change the state of the post. From there the actions lead to
 * 'work' and 'closed', and closing asks for the measures taken. Those measures also go into the
 * text that draftReport leaves among the comments.
 */
import { type GuardIncident, gpostN, ME, SI_SEV, SI_ST, SINC_CAT, SINCS } from '#data';
import { dayMonth, nowT, toast, today0, verb } from '#kit';
import { type CreateOptions, cmPush, ent, lic, xdRender, xGet, xNotify, xUpdate } from '#records';

const isClosed = ({ st }: GuardIncident): boolean => st === 'closed';

ent<GuardIncident>({
  type: 'sinc',
  one: 'Происшествие',
  many: 'Происшествия',
  forms: ['происшествие', 'происшествия', 'происшествий'],
  g: 'n',
  nw: 'Сообщить о происшествии',
  icon: 'alert',
  route: 'guard',
  tab: 'incidents',

  rows: () => SINCS,
  newId: 'ОХ-',
  tk: 't',
  sub: (r) => `${r.id} · ${gpostN(r.post)} · ${r.at}`,
  lead: lic((r) => (isClosed(r) ? 'ok' : r.sev === 'err' ? 'err' : 'warn'), 'alert'),
  owner: (r) => r.who,

  fields: [
    { k: 't', l: 'Что произошло', req: true, max: 200, w: 2 },
    { k: 'post', l: 'Пост', t: 'ref', ref: 'gpost', req: true },
    { k: 'cat', l: 'Категория', t: 'select', opts: SINC_CAT, req: true, def: SINC_CAT[0] },
    { k: 'sev', l: 'Опасность', t: 'select', opts: SI_SEV, seg: true, def: 'warn' },
    { k: 'who', l: 'Кто сообщил', ref: 'employee', vkey: 'name', own: true, def: () => ME.name },
    { k: 'police', l: 'Вызвана полиция', t: 'bool' },
    { k: 'at', l: 'Когда', ro: true },
    { k: 'st', l: 'Статус', t: 'select', opts: SI_ST, ro: true },
    { k: 'act', l: 'Принятые меры', t: 'textarea', rows: 3, w: 2 },
  ],

  cols: [{ k: 't', w: 300 }, { k: 'post', w: 180 }, 'cat', 'sev', 'at', 'st', { k: 'id', l: 'Номер', hide: true }],
  sort: { k: 'id', dir: 'desc' },
  views: [
    { id: 'open', l: 'Открытые', f: (r) => !isClosed(r) },
    { id: 'high', l: 'Высокая опасность', icon: 'alert', f: (r) => r.sev === 'err' },
  ],

  status: {
    k: 'st',
    hideField: true,
    need: {
      closed: {
        title: 'Закрыть происшествие',
        ok: 'Закрыть',
        // What the guards have done at once stays, unless somebody says more.
        fields: [{ k: 'act', l: 'Принятые меры', t: 'textarea', req: true, def: (r) => r.act ?? '', ph: 'Что сделано, кто уведомлён' }],
      },
    },
  },
  acts: [
    { l: 'Разбираемся', icon: 'play', primary: true, when: (r) => r.st === 'new', to: 'work' },
    { l: 'Закрыть', icon: 'check2', cls: 'okfill', primary: true, to: 'closed' },
    { l: 'Mirel: отчёт для заказчика', icon: 'spark', run: draftReport },
  ],

  prep(r, mode) {
    // A reporter who was named stays, and an empty one becomes the current user. Time and status
    // are set whatever the form or another caller passed in.
    if (mode === 'create') Object.assign(r, { who: r.who || ME.name, at: nowT(), st: 'new' });
  },
  onCreate: report,

  createLbl: 'Сообщить',
  createBtn: 'Сообщить',
  dupForm: true,
  anew: ['who', 'police'],
  began: 'at',
  file: 'происшествия',
});

/** Lets those know who have to act. */
function report({ t, post, sev, who }: GuardIncident, { src, quiet }: CreateOptions): void {
  // Imported incidents are merely recorded: they send no notification and leave their posts as
  // they are.
  if (src === 'import') return;
  // 'err' is the one level that counts as high; the others all go out as 'warn'.
  const isHigh = sev === 'err';
  const d = `${gpostN(post)}, ${verb(who, 'сообщил', 'сообщила')} ${who}`;
  xNotify({ ic: 'alert', sev: isHigh ? 'err' : 'warn', kind: 'imp', t: `Происшествие: ${t}`, d, route: 'guard', tab: 'incidents' });
  // Lifts a post from 'ok' to 'warn' and nothing else. alarmPost sets 'alarm' before it creates
  // its incident, and a plain update here would weaken that to 'warn'. A post that is gone is
  // passed over.
  if (isHigh && xGet('gpost', post)?.st === 'ok') xUpdate('gpost', post, { st: 'warn' });
  // Quiet creation suppresses just the toast: the notification and the state of the post are dealt
  // with by now.
  if (quiet) return;
  if (isHigh) toast('Начальник охраны и владелец объекта получили звонок и push', 'warn');
  else toast('Начальник охраны получил уведомление');
}

/**
 * Stands in for the measures when none were written down; it follows «Меры: », hence the small
 * first letter.
 */
const BY_ORDERS = 'охрана действовала по инструкции поста, начальник охраны уведомлён';

function draftReport({ id, t, post, cat, at, act }: GuardIncident): void {
  // The replacement swaps an optional final stop for exactly one, so both «Кража» and «Кража.» end
  // as «Кража.». Measures of several lines get a stop at their very end only, as the pattern has
  // no m flag.
  const draft = [
    `${dayMonth(today0())}, ${at}. Объект: ${gpostN(post)}`,
    `Событие: ${t}`,
    `Категория: ${cat}`,
    `Меры: ${act || BY_ORDERS}`,
    'Ущерб: не установлен',
  ]
    // What people write may end with a stop already.
    .map((line) => line.replace(/\.?$/, '.'))
    .join('\n');
  // The draft becomes a comment under the name Mirel; the fields of the incident stay untouched.
  cmPush('sinc', id, draft, 'Mirel');
  xdRender();
  toast('Черновик отчёта добавлен в комментарии записи');
}
