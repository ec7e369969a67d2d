import { SITES, type Site } from '#data';
import { tile } from '#kit';
import { ent } from '#records';
import { connectDomain, domainCheck } from './connect-domain.ts';

const DOMAIN = /^([a-z\d-]+\.)+[a-z]{2,}$/i;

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
  newId: (r) => r.d,
  tk: 'n',
  sub: (r) => r.d,
  lead: (_, size) => tile('globe', 'acc', size),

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
    { k: 'ssl', l: 'HTTPS-сертификат', t: 'bool', on: 'Выпущен автоматически', off: 'Нет', def: true },
    { k: 'pages', l: 'Страниц', t: 'number', ro: true },
    { k: 'visits', l: 'Визитов в месяц', t: 'number', ro: true },
    { k: 'st', l: 'Подключение домена', calc: true, detail: false, col: false, csv: false, nolog: true },
  ],

  cols: ['n', 'd', 'pages', 'visits'],

  later: { domainCheck },

  prep(r, mode) {
    if (mode === 'create') Object.assign(r, { pages: 1, visits: 0, st: 'dns' });
  },
  onCreate: (r, { src }) => src !== 'import' && connectDomain(r),
});
