/*
 * Registers API keys as a record type: their form, table and actions, and the rule that works out
 * when a key runs out. Expiry isn't stored. It is derived from the term and the date of issue or
 * reissue whenever a subtitle, icon or field is drawn. A new record gets its dates in `prep`, and
 * `issueKey` then leaves a masked key on it and shows the whole one. Reissuing writes a new mask
 * and a `renewed` date, so the term starts again.
 */
import { API_KEYS, type ApiKey } from '#data';
import { A, addDays, copyText, dateStr, fmtD, html, type Markup, named, parseRu, type Tone, tile, today0 } from '#kit';
import { ent, xForm } from '#records';
import { issueKey, keyMask, keyStart, reissueKey } from './issue-key.ts';

/** What a key may be allowed to do. */
const SCOPE_ALL = [
  'read:*',
  'read:orders',
  'write:orders',
  'read:crm',
  'write:crm',
  'read:catalog',
  'read:finance',
  'write:tasks',
  'write:approvals',
  'read:servers',
  'ai:ask',
  '*',
];

/** What stands in place of the last use of a new key. */
export const UNUSED = 'не использовался';

const TERMS: Record<string, number | undefined> = { '90 дней': 90, '1 год': 365 };

/** The last day of a key; there is none without a term. */
function lastDay({ exp, created, renewed = created }: ApiKey): Date | undefined {
  // Terms are looked up by their label, so renaming a label in TERMS would leave records that hold
  // the old one without an end. 'Без срока' has no entry on purpose.
  const term = TERMS[exp];
  // Counting starts at the reissue if there was one: a 90-day key reissued on day 60 ends on day
  // 150, not on day 90.
  return term ? addDays(parseRu(renewed)!, term) : undefined;
}

/**
 * Infinity stands in for a missing term and is never less than today. The comparison is strict, so
 * a key isn't over yet on its last day.
 */
const isOver = (r: ApiKey): boolean => (lastDay(r) ?? Infinity) < today0();

const over = (r: ApiKey): Markup | false => isOver(r) && html` · <span class="toned err">срок истёк</span>`;

const tone = (r: ApiKey): Tone => (isOver(r) ? 'err' : r.env === 'prod' ? 'acc' : 'mute');

ent<ApiKey>({
  type: 'apikey',
  one: 'API-ключ',
  many: 'API-ключи',
  acc: 'API-ключ',
  forms: ['ключ', 'ключа', 'ключей'],
  g: 'm',
  nw: 'Новый API-ключ',
  icon: 'key',
  route: 'integrations',
  tab: 'keys',
  noDup: true,
  noImport: true,
  hardDelete: 'Все приложения и партнёры с этим ключом сразу потеряют доступ к API.',

  rows: () => API_KEYS,
  newId: 'key',
  tk: 'n',
  // An issued key is stored masked already. Masking it again changes nothing, because the first 12
  // and the last 4 characters are still in place: tvk_live_1a2••••9f0c stays as it is.
  sub: (r) => html`<code>${keyMask(r.key)}</code> · ${r.env === 'prod' ? 'продакшен' : 'тест'}${over(r)}`,
  lead: (r, size) => tile('key', tone(r), size),

  fields: [
    { k: 'n', l: 'Название', req: true, max: 80, w: 2, ph: 'Например, интеграция со складом партнёра' },
    {
      k: 'env',
      l: 'Окружение',
      t: 'select',
      opts: [
        ['prod', 'Продакшен', 'acc'],
        ['test', 'Тест', 'mute'],
      ],
      def: 'prod',
      seg: true,
      fixed: true,
    },
    {
      k: 'exp',
      l: 'Срок действия',
      t: 'select',
      opts: [...Object.keys(TERMS), 'Без срока'],
      def: '1 год',
      // The filter drops the missing date of a key without a term, so its label stands alone with
      // no comma after it.
      fmt: (exp, r) => [exp, lastDay(r) && `до ${fmtD(lastDay(r))}`].filter(Boolean).join(', '),
    },
    {
      k: 'scopes',
      l: 'Права доступа',
      t: 'tags',
      req: true,
      w: 2,
      def: ['read:orders'],
      sugg: SCOPE_ALL,
      hint: 'Выдавайте минимум прав: например, read:orders вместо *',
    },
    { k: 'ips', l: 'Разрешённые IP', t: 'tags', adv: true, ph: '203.0.113.0/24' },
    { k: 'created', l: 'Создан', ro: true },
    { k: 'last', l: 'Последнее использование', ro: true },
    { k: 'key', l: 'Ключ', calc: true, detail: false, col: false, csv: false },
  ],

  searchPh: 'Название, права или начало ключа',
  cols: [
    { k: 'n', w: 280, r: (r) => named(tile('key', tone(r), 30), r.n, html`<code>${keyStart(r.key)}••••</code>${over(r)}`) },
    'env',
    { k: 'scopes', l: 'Права', w: 296 },
    'created',
    'last',
  ],

  acts: [
    { l: 'Перевыпустить ключ', icon: 'refresh', primary: true, run: reissueKey },
    { l: 'Скопировать начало ключа', icon: 'copy', perm: 'view', run: (r) => copyText(keyStart(r.key)) },
  ],

  // Both fields are read-only in the form, so they get their values here. `lastDay` can't do
  // without `created` until a key is reissued.
  prep(r, mode) {
    if (mode === 'create') Object.assign(r, { created: dateStr(0), last: UNUSED });
  },
  // Matches the scope '*' exactly: 'read:*' passes for production, and a test key may hold '*'.
  check: ({ env, scopes }) =>
    env === 'prod' && scopes.includes('*')
      ? { scopes: 'Полный доступ * запрещён для ключей продакшена политикой безопасности' }
      : undefined,
  onCreate: issueKey,
  began: 'created',
});

A.newKey = () => xForm('apikey');
