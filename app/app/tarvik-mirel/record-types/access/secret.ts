import { SECRETS, type Secret } from '#data';
import { addDays, confirmBox, count, dateStr, dDiff, dStore, nowT, parseRu, tile, toast } from '#kit';
import { DB, ent, type Later, whenLoaded, xNotify, xUpdate } from '#records';
import { revealSecret } from './reveal-secret.ts';

/** The form of a new secret takes the value on to the vault; no record ever holds it. */
interface Entered extends Secret {
  val?: string;
}

const age = ({ rot }: Secret): number => -dDiff(rot)!;

/** For how long a secret hasn't been changed: "182 дня". */
export const unchanged = (r: Secret): string => count(age(r), 'день', 'дня', 'дней');

const changedAt = (r: Secret): string => (age(r) > 1 ? `${unchanged(r)} назад` : r.rot);

/** After how many days a secret should be changed. */
export const term = ({ rotate = '' }: Secret): number => Number(/\d+/.exec(rotate)?.[0] ?? Infinity);

const stateOf = (r: Secret): Secret['sev'] => (age(r) < term(r) ? 'ok' : 'warn');

/** Says when a secret should be changed again that somebody has entered or changed: that one alone has a time. */
const remind: Later<Secret> = {
  on: (r) => dStore(addDays(parseRu(r.rot)!, term(r))),
  when: (r) => r.rot.includes(',') && term(r) < Infinity,
  run: ({ n, scope }) => xNotify({ ic: 'vault', sev: 'warn', t: `Пора сменить: ${n}`, d: scope, route: 'security', tab: 'vault' }),
};

ent<Entered>({
  type: 'secret',
  one: 'Секрет',
  many: 'Сейф секретов',
  forms: ['секрет', 'секрета', 'секретов'],
  g: 'm',
  icon: 'vault',
  route: 'security',
  tab: 'vault',
  noDup: true,
  noImport: true,
  noExport: true,
  hardDelete: 'Сервисы, которые используют этот секрет, перестанут работать.',

  rows: () => SECRETS,
  newId: 'sec',
  tk: 'n',
  sub: (r) => `${r.scope} · сменён ${changedAt(r)}`,
  lead: (r, size) => tile('vault', r.sev === 'warn' ? 'warn' : 'mute', size),

  fields: [
    { k: 'n', l: 'Название', req: true, max: 80, w: 2 },
    { k: 'scope', l: 'Где используется', req: true, ph: 'api-prod-01, финансы' },
    { k: 'val', l: 'Значение', t: 'secret', req: true, createOnly: true },
    {
      k: 'rotate',
      l: 'Напоминать о смене',
      t: 'select',
      opts: ['Каждые 30 дней', 'Каждые 90 дней', 'Каждые 180 дней', 'Не напоминать'],
      def: 'Каждые 90 дней',
    },
    { k: 'rot', l: 'Последняя смена', ro: true, moment: true, fmt: (_, r) => changedAt(r) },
    {
      k: 'sev',
      l: 'Статус',
      t: 'select',
      ro: true,
      opts: [
        ['ok', 'В порядке', 'ok'],
        ['warn', 'Пора сменить', 'warn'],
      ],
    },
  ],

  cols: ['n', { k: 'scope', w: 240 }, { k: 'rot', sv: age }, 'sev'],
  views: [{ id: 'old', l: 'Пора сменить', icon: 'alert', f: (r) => r.sev === 'warn' }],

  acts: [
    { l: 'Показать значение', icon: 'eye', primary: true, run: revealSecret },
    { l: 'Сменить сейчас', icon: 'refresh', primary: true, run: rotate },
  ],

  prep(r, mode) {
    delete r.val;
    if (mode === 'create') r.rot = nowT();
  },
  now: (r) => ({ sev: stateOf(r) }),
  later: { remind },
});

// An earlier version kept "182 дня назад" in place of the day.
whenLoaded(() => {
  for (const r of SECRETS) {
    const [, days] = /^(\d+) д.* назад$/.exec(r.rot) ?? [];
    if (!days) continue;
    r.rot = dateStr(-days);
    r.sev = stateOf(r);
    DB.save('secret', r.id);
  }
});

function rotate({ id, n }: Secret): void {
  confirmBox({
    title: 'Сменить секрет?',
    text: `«${n}» будет заменён новым значением. Сервисы получат его автоматически без перезапуска.`,
    ok: 'Сменить',
    onOk() {
      xUpdate('secret', id, { rot: nowT() });
      toast('Секрет обновлён и разослан сервисам');
    },
  });
}
