/*
 * Registers infrastructure incidents as a record type. `prep` stamps the beginning on creation and
 * fixes the duration at the moment an incident is solved; until then `duration` counts it afresh
 * from `when` at each display or export. A new incident also raises a notification, unless it was
 * imported. The postmortem action adds a drafted text to the record.
 */
import { INC_ST, INCIDENTS, type Incident, isOpenIncident, ME, PEOPLE } from '#data';
import { count, named, nowT, tile, toast } from '#kit';
import { ent, isChanged, momentOf, xEnter, xNotify, xSeqAll } from '#records';

const SEVERITIES = [
  ['err', 'Критично', 'err'],
  ['warn', 'Высокая', 'warn'],
  ['info', 'Низкая', 'info'],
] as const;

/**
 * Severities double as tile tones, except 'info', which is shown in 'acc'.
 */
const face = ({ sev }: Incident, size: number) => tile('alert', sev === 'info' ? 'acc' : sev, size);

/** How long an incident has gone on by now: "47 мин", "5 ч 20 мин", "3 дня". */
function upToNow({ when }: Incident): string {
  // Parts are rounded down: 320 minutes give "5 ч 20 мин", and 75 hours give "3 дня", with the
  // hours dropped from a full day on. `when` has to be a moment that `momentOf` can read, as the
  // `!` takes that for granted.
  const minutes = Math.floor((Date.now() - momentOf(when)!) / 60_000);
  const hours = Math.floor(minutes / 60);
  if (hours >= 24) return count(Math.floor(hours / 24), 'день', 'дня', 'дней');
  return `${hours ? `${hours} ч ` : ''}${minutes % 60} мин`;
}

/** How long it has gone on or, once it is solved, has taken. */
const duration = (r: Incident): string => (r.st === 'Решён' ? r.dur : upToNow(r));

ent<Incident>({
  type: 'incident',
  one: 'Инцидент',
  many: 'Инциденты',
  forms: ['инцидент', 'инцидента', 'инцидентов'],
  g: 'm',
  icon: 'alert',
  route: 'infra',
  tab: 'incidents',

  rows: () => INCIDENTS,
  newId: () => xSeqAll('INC-', INCIDENTS),
  tk: 't',
  sub: (r) => `${r.id} · ${r.when}`,
  lead: face,
  owner: (r) => r.who,

  fields: [
    {
      k: 't',
      l: 'Что случилось',
      req: true,
      max: 140,
      w: 2,
      // From a server's panel, it begins with the name of the server.
      check: (text) => (/^\S*:$/.test(text.trim()) ? 'Напишите, что случилось' : undefined),
    },
    { k: 'sev', l: 'Критичность', t: 'select', opts: SEVERITIES, seg: true, def: 'warn' },
    { k: 'st', l: 'Статус', t: 'select', opts: INC_ST, req: true, def: 'Открыт' },
    { k: 'srv', l: 'Сервер', t: 'ref', ref: 'server' },
    {
      k: 'who',
      l: 'Дежурный',
      t: 'user',
      // Where nobody holds that role, the current user is on duty.
      def: () => (PEOPLE.find(({ role }) => role === 'Руководитель DevOps') ?? ME).name,
    },
    { k: 'when', l: 'Начало', ro: true },
    { k: 'dur', l: 'Длительность', ro: true, fmt: (_, r) => duration(r), csv: (_, r) => duration(r) },
    { k: 'post', l: 'Постмортем', t: 'textarea', w: 2, rows: 5, adv: true },
  ],

  cols: [{ k: 't', w: 320, r: (r) => named(face(r, 28), r.t, `${r.id}, ${r.when}`) }, 'sev', 'st', 'who', 'dur'],
  views: [{ id: 'open', l: 'Открытые', f: isOpenIncident }],

  status: { k: 'st' },
  acts: [
    { l: 'Взять в работу', icon: 'play', primary: true, when: (r) => r.st === 'Открыт', to: 'Расследуем' },
    { l: 'Решён', icon: 'check2', cls: 'okfill', primary: true, to: 'Решён' },
    { l: 'Mirel: постмортем', icon: 'spark', primary: true, run: draftPostmortem },
  ],

  // Creation overwrites `when` and `dur`, so a duplicate starts its own clock. The duration is
  // fixed only in the save that changes the status to solved; later edits, such as a postmortem,
  // don't stretch it.
  prep(r, mode, changes) {
    if (mode === 'create') Object.assign(r, { when: nowT(), dur: '0 мин' });
    else if (r.st === 'Решён' && isChanged(changes, 'st')) r.dur = upToNow(r);
  },
  // Imported incidents raise neither the notification nor the toast. A quiet creation skips just
  // the toast. Severities other than 'err' are all notified as 'warn'.
  onCreate({ id, t, sev, who }, { src, quiet }) {
    if (src === 'import') return;
    xNotify({
      ic: 'alert',
      sev: sev === 'err' ? 'err' : 'warn',
      t: `Инцидент ${id}: ${t}`,
      d: `Дежурный: ${who}`,
      route: 'infra',
    });
    if (!quiet) toast(`Дежурный ${who} получил звонок и сообщение в Telegram`, 'info');
  },

  dupForm: true,
  began: 'when',
  ev: 'infra',
  file: 'инциденты',
});

/** The draft comes below what somebody has written. */
function draftPostmortem({ id, t, post = '' }: Incident): void {
  // The text depends on nothing but `t`, which lets the check below recognise a draft that was
  // added before.
  const draft = [
    `Что случилось: ${t}.`,
    'Влияние: часть запросов обрабатывалась с задержкой.',
    'Причина: исчерпание ресурсов узла.',
    'Что сделали: перезапустили сервис, увеличили лимиты.',
    'Что сделаем: алерт на 80% памяти, автоматическое масштабирование.',
  ].join('\n');
  const done = 'Mirel подготовил черновик постмортема';
  // An unchanged draft isn't added twice. Once somebody has edited it, or the title has changed,
  // it no longer matches and a new one is added below.
  const isThere = post.includes(draft);
  if (isThere) toast(done);
  else xEnter('incident', id, { post: [post, draft].filter(Boolean).join('\n\n') }, () => done);
}
