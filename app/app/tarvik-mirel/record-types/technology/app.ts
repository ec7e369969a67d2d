/*
 * Registers the company's apps as a record type, with their form, list and two actions. Saving
 * derives two values in `prep`: the status, when a rollout reaches all users, and the build
 * number, from the version. Releasing and sending a push are left to handlers in `A`, and their
 * buttons appear only where such a handler exists.
 */
import { APPS, type App } from '#data';
import { A, fnum, ic, type Markup, monoTile, named, runFor } from '#kit';
import { ent, isChanged } from '#records';

const APP_ST = [
  ['dev', 'В разработке', 'mute'],
  ['review', 'На ревью', 'info'],
  ['rollout', 'Поэтапный выпуск', 'warn'],
  ['live', 'Опубликовано', 'ok'],
] as const;

/**
 * The icon takes half the tile and the corner radius about a quarter: a size of 30 gives an icon
 * of 15 and a radius of 8. An app without an icon or colour still gets a tile.
 */
const face = ({ icon, color }: App, size: number): Markup =>
  monoTile(ic(icon || 'phone', Math.round(size / 2)), color || '#334155', size, Math.round(size * 0.26));

ent<App>({
  type: 'app',
  one: 'Приложение',
  many: 'Приложения',
  forms: ['приложение', 'приложения', 'приложений'],
  g: 'n',
  icon: 'phone',
  route: 'apps',
  tab: 'list',

  rows: () => APPS,
  // Each run of characters other than Latin letters and digits becomes one hyphen, so "My App 2"
  // gives "my-app-2-" and three characters taken from the clock. That ending tells apart apps of
  // the same name, and names with no Latin letters at all.
  newId: ({ n }) => `${n.toLowerCase().replace(/[^a-z\d]+/g, '-')}-${Date.now().toString(36).slice(-3)}`,
  tk: 'n',
  // Empty parts are dropped first, so no separator is left hanging when there is no description or
  // version.
  sub: (r) => [r.sub, r.ver].filter(Boolean).join(' · '),
  lead: face,
  bizK: 'biz',
  blank: { dau: 0, mau: 0, crash: null, rating: null },

  fields: [
    { k: 'n', l: 'Название', req: true, max: 60 },
    { k: 'sub', l: 'Описание', max: 80 },
    { k: 'plat', l: 'Платформы', t: 'tags', req: true, sugg: ['iOS', 'Android', 'Windows', 'macOS', 'Linux', 'Web'] },
    { k: 'biz', l: 'Бизнес', t: 'biz', noAll: true, def: 'tech' },
    { k: 'ver', l: 'Версия', def: '1.0.0', check: (v) => (/^\d+\.\d+\.\d+$/.test(v) ? '' : 'Версия в формате 1.0.0') },
    { k: 'st', l: 'Статус', t: 'select', opts: APP_ST, def: 'dev' },
    { k: 'rollout', l: 'Выпуск, % пользователей', t: 'range', def: 100 },
    { k: 'color', l: 'Цвет иконки', t: 'color' },
    {
      k: 'icon',
      l: 'Иконка',
      t: 'select',
      opts: [
        ['phone', 'Телефон'],
        ['cart', 'Корзина'],
        ['store', 'Магазин'],
        ['truck', 'Доставка'],
        ['receipt', 'Чек'],
        ['mirel', 'Mirel'],
        ['monitor', 'Монитор'],
      ],
      def: 'phone',
      adv: true,
    },
  ],

  cols: [
    { k: 'n', w: 264, r: (r) => named(face(r, 30), r.n, r.sub) },
    { k: 'plat', w: 216 },
    'ver',
    'st',
    { k: 'dau', l: 'DAU', num: true, r: (r) => fnum(r.dau) },
    { k: 'crash', l: 'Без падений', num: true, r: (r) => (r.crash === null ? '—' : `${fnum(r.crash, 2)}%`) },
  ],
  acts: [
    { l: 'Новый релиз', icon: 'rocket', cls: 'pri', primary: true, when: () => !!A.newRelease, run: runFor('newRelease') },
    { l: 'Отправить push', icon: 'bell', primary: true, when: () => !!A.sendPush, run: runFor('sendPush') },
  ],

  // The status follows the rollout only when this very save has raised it to 100. A status chosen
  // in the same save is respected, and an app under review stays there.
  prep(r, _mode, changes) {
    // A version that all users receive has been released.
    if (r.rollout === 100 && isChanged(changes, 'rollout') && !isChanged(changes, 'st') && r.st !== 'review' && r.st !== 'live') {
      // The change is noted before the status is overwritten, as `from` has to hold the former
      // one.
      changes.push({ k: 'st', from: r.st, to: 'live' });
      r.st = 'live';
    }
    // The build follows the version without its dots, with a zero added: "1.4.2" gives "1420".
    r.build = `${r.ver.replaceAll('.', '')}0`;
  },

  file: 'приложения',
});
