import { SECRETS, type Secret } from '#data';
import { confirmBox, nowT, tile, toast } from '#kit';
import { ent, xUpdate } from '#records';
import { revealSecret } from './reveal-secret.ts';

/** The form of a new secret takes the value on to the vault; no record ever holds it. */
interface Entered extends Secret {
  val?: string;
}

ent<Entered>({
  type: 'secret',
  one: 'Секрет',
  many: 'Сейф секретов',
  forms: ['секрет', 'секрета', 'секретов'],
  g: 'm',
  icon: 'vault',
  route: 'security',
  tab: 'vault',
  perm: 'Безопасность',
  noDup: true,
  noImport: true,
  noExport: true,
  hardDelete: 'Сервисы, которые используют этот секрет, перестанут работать.',

  rows: () => SECRETS,
  newId: 'sec',
  tk: 'n',
  sub: (r) => `${r.scope} · сменён ${r.rot}`,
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
    { k: 'rot', l: 'Последняя смена', ro: true },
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

  cols: ['n', { k: 'scope', w: 240 }, 'rot', 'sev'],
  views: [{ id: 'old', l: 'Пора сменить', icon: 'alert', f: (r) => r.sev === 'warn' }],

  acts: [
    { l: 'Показать значение', icon: 'eye', primary: true, run: revealSecret },
    { l: 'Сменить сейчас', icon: 'refresh', primary: true, run: rotate },
  ],

  prep(r, mode) {
    delete r.val;
    if (mode === 'create') Object.assign(r, { rot: nowT(), sev: 'ok' });
  },
});

function rotate({ id, n }: Secret): void {
  confirmBox({
    title: 'Сменить секрет?',
    text: `«${n}» будет заменён новым значением. Сервисы получат его автоматически без перезапуска.`,
    ok: 'Сменить',
    onOk() {
      xUpdate('secret', id, { rot: nowT(), sev: 'ok' });
      toast('Секрет обновлён и разослан сервисам');
    },
  });
}
