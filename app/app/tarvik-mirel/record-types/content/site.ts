/*
 * Registers the holding's sites and follows the connection of their domains. A new site starts as
 * `dns`; the dialog of `connectDomain` sets `check` when submitted, and `domainCheck` turns that
 * into `ok` after 1600 ms.
 */
import { SITES, type Site } from '#data';
import { type Status, tile } from '#kit';
import { ent } from '#records';
import { connectDomain, domainCheck } from './connect-domain.ts';

/**
 * Needs at least one dot and a last part of two or more letters: blog.example.com passes, while
 * localhost and example.c1 don't.
 */
const DOMAIN = /^([a-z\d-]+\.)+[a-z]{2,}$/i;

/** Whether the site can be reached by its domain. */
export const DOMAIN_ST: Status<Site['st']>[] = [
  ['dns', 'Не подключён', 'warn'],
  ['check', 'Проверяем DNS', 'info'],
  ['ok', 'Подключён', 'ok'],
];

const isWaiting = ({ st }: Site): boolean => st === 'dns' || st === 'check';

ent<Site>({
  type: 'site',
  one: 'Сайт',
  many: 'Сайты',
  forms: ['сайт', 'сайта', 'сайтов'],
  g: 'm',
  icon: 'globe',
  route: 'cms',
  tab: 'sites',
  noDup: true,

  rows: () => SITES,
  // The domain serves as the id, so the field has to be unique and is set on creation only.
  newId: (r) => r.d,
  tk: 'n',
  sub: (r) => r.d,
  lead: (r, size) => tile('globe', isWaiting(r) ? 'warn' : 'acc', size),

  fields: [
    {
      k: 'd',
      l: 'Домен',
      req: true,
      uniq: true,
      createOnly: true,
      ph: 'blog.example.com',
      check: (value) => (DOMAIN.test(value) ? undefined : 'Домен в формате blog.example.com'),
    },
    { k: 'n', l: 'Название', req: true, max: 60 },
    { k: 'st', l: 'Подключение домена', t: 'select', opts: DOMAIN_ST, ro: true },
    // There is none before the domain is connected.
    {
      k: 'ssl',
      l: 'HTTPS-сертификат',
      t: 'bool',
      on: 'Выпущен автоматически',
      off: 'Нет',
      def: true,
      when: (r) => !isWaiting(r),
    },
    { k: 'pages', l: 'Страниц', t: 'number', ro: true },
    { k: 'visits', l: 'Визитов в месяц', t: 'number', ro: true },
  ],

  cols: ['n', 'd', 'pages', 'visits'],

  acts: [{ l: 'Подключить домен', icon: 'globe', cls: 'pri', primary: true, when: (r) => r.st === 'dns', run: connectDomain }],

  later: { domainCheck },

  prep(r, mode) {
    if (mode === 'create') Object.assign(r, { pages: 1, visits: 0, st: 'dns' });
  },
  // An import can bring many sites at once, so it opens no dialog.
  onCreate: (r, { src }) => src !== 'import' && connectDomain(r),
});
