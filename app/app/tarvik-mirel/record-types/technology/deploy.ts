/*
 * Registers deploys as a log whose fields are all read-only. New entries come from the `deploy`
 * action, which replaces the usual form, or from a rollback. A rollback asks for confirmation and
 * then adds one more entry instead of altering the old one. `isNew` takes the first successful
 * match in `DEPLOYS` as the current version, so newer entries have to stand before older ones.
 */
import { DEPLOYS, type Deploy, ME } from '#data';
import { A, confirmBox, html, nowT, run, tile, toast } from '#kit';
import { ent, xCreate } from '#records';

const RESULTS = [
  ['ok', 'Успешно', 'ok'],
  ['fail', 'Откат', 'err'],
  ['run', 'Идёт', 'acc'],
] as const;

/**
 * Looked up by a deploy's status for its tile, so a status added to `RESULTS` needs a tone here as
 * well.
 */
const TONE = { ok: 'ok', fail: 'err', run: 'acc' } as const;

/**
 * `rollBack` writes this word as the strategy and `isNew` compares with it. If the two differed, a
 * rollback would itself be offered for rolling back.
 */
const ROLLBACK = 'Откат';

/** Whether customers use that version now, and not one that was brought back. */
const isNew = (r: Deploy): boolean =>
  r.env === 'prod' && r.str !== ROLLBACK && r === DEPLOYS.find(({ svc, env, st }) => svc === r.svc && env === r.env && st === 'ok');

ent<Deploy>({
  type: 'deploy',
  one: 'Деплой',
  many: 'Деплои',
  forms: ['деплой', 'деплоя', 'деплоев'],
  g: 'm',
  icon: 'rocket',
  route: 'infra',
  tab: 'deploys',
  noImport: true,
  noDup: true,
  // A getter, so `A.deploy` is looked up at each reading, and a handler registered after this code
  // has run still counts.
  get noCreate() {
    return !A.deploy;
  },
  form: { custom: () => run('deploy') },

  rows: () => DEPLOYS,
  newId: 'dp',
  title: (r) => `${r.svc} ${r.ver}`,
  sub: (r) => `${r.env} · ${r.t}`,
  lead: (r, size) => tile('rocket', TONE[r.st], size),
  owner: (r) => r.who,

  fields: [
    { k: 'svc', l: 'Сервис', ro: true },
    { k: 'ver', l: 'Версия', ro: true },
    { k: 'c', l: 'Коммит', ro: true },
    { k: 'env', l: 'Окружение', t: 'select', opts: ['prod', 'stage', 'dev'], ro: true },
    { k: 'str', l: 'Стратегия', ro: true },
    { k: 'who', l: 'Кто', t: 'user', ro: true },
    { k: 'st', l: 'Результат', t: 'select', opts: RESULTS, ro: true },
    { k: 'dur', l: 'Длительность', ro: true },
    { k: 't', l: 'Когда', ro: true },
  ],

  cols: [
    { k: 'svc', w: 160, r: (r) => html`<b><code>${r.svc}</code></b>` },
    'ver',
    { k: 'c', r: (r) => html`<code>${r.c}</code>` },
    'env',
    'who',
    'st',
    'dur',
    { k: 't', w: 150 },
  ],
  acts: [
    {
      l: 'Откатить',
      icon: 'undo',
      cls: 'danger',
      danger: true,
      primary: true,
      when: isNew,
      run: askRollback,
    },
  ],

  began: 't',
  file: 'деплои',
});

function askRollback(r: Deploy): void {
  confirmBox({
    title: `Откатить ${r.svc} ${r.ver}?`,
    text: 'Будет восстановлена предыдущая версия сервиса. Пользователи не заметят переключения.',
    ok: 'Откатить',
    danger: true,
    // Nothing is changed until the user confirms.
    onOk: () => rollBack(r),
  });
}

/** Brings back the version of a service that ran before; that is a deploy as well. */
function rollBack({ svc, ver, env }: Deploy): void {
  // `ver` names the version that is left, as in "откат с 2.4.1", and there is no commit to show.
  // With the status 'ok', the entry takes the place of the current deploy once it stands first for
  // its service and environment, and the older one loses its rollback button.
  const deploy: Omit<Deploy, 'id'> = {
    svc,
    env,
    ver: `откат с ${ver}`,
    c: '—',
    who: ME.name,
    st: 'ok',
    dur: '38 с',
    t: nowT(),
    str: ROLLBACK,
  };
  xCreate('deploy', deploy);
  toast(`${svc} откачен на предыдущую версию`);
}
