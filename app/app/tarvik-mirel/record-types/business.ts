/*
 * Defines the businesses of the holding and keeps BIZ_BY, the lookup by id, in step with the BIZ
 * table. A new business gets its id from newId and its starting figures from prep, then onCreate
 * adds it to the index. When the table is loaded, indexBusinesses rebuilds the whole index and
 * also corrects the selected business in S.biz.
 */
import { BIZ, BIZ_BY, type Biz, CITIES } from '#data';
import { A, bizTileOf, closeDrawer, S, toast } from '#kit';
import { ent, isIdFree, whenLoaded, xForm } from '#records';
import { setBiz, updSide } from '#shell';
import { health } from './business-health.ts';

ent<Biz>({
  type: 'biz',
  one: 'Бизнес',
  many: 'Бизнесы',
  forms: ['бизнес', 'бизнеса', 'бизнесов'],
  g: 'm',
  nw: 'Новый бизнес',
  createLbl: 'Запустить бизнес',
  icon: 'building',
  route: 'holding',
  tab: 'overview',
  noImport: true,
  noDup: true,
  noDelete: true,
  noDeleteMsg: 'Бизнес можно только архивировать через поддержку: в нём есть финансовые данные',

  rows: () => BIZ,
  append: true,
  // Builds a readable id from the Latin letters of the name, at most 10 of them. «Tarvik Fitness»
  // gives tarvikfitn, and if that is taken, tarvikfitn2, then tarvikfitn3. A name without Latin
  // letters starts from biz.
  newId({ name }) {
    const latin = name.toLowerCase().replace(/[^a-z]/g, '');
    const base = latin.slice(0, 10) || 'biz';
    let id = base;
    for (let n = 2; !isIdFree('biz', id); n++) id = base + n;
    return id;
  },
  tk: 'name',
  sub: (r) => `${r.type} · ${r.city}`,
  lead: bizTileOf,
  owner: (r) => r.lead,

  fields: [
    { k: 'name', l: 'Название', req: true, uniq: true, max: 40, ph: 'Например, Tarvik Fitness' },
    {
      k: 'short',
      l: 'Короткое обозначение',
      req: true,
      max: 2,
      check: (value) => (/^[A-ZА-Я]{2}$/.test(value) ? undefined : 'Две заглавные буквы, например FT'),
    },
    { k: 'type', l: 'Направление', req: true, max: 60, ph: 'Сеть фитнес-клубов' },
    { k: 'city', l: 'Город', t: 'select', opts: CITIES, def: 'Москва' },
    { k: 'lead', l: 'Руководитель', t: 'user', req: true },
    { k: 'color', l: 'Цвет', t: 'color' },
    { k: 'staff', l: 'Сотрудников', t: 'number', min: 0, def: 0 },
    { k: 'rev', l: 'Выручка в месяц', t: 'money', ro: true },
    { k: 'health', l: 'Здоровье', t: 'range', ro: true, form: false, fmt: (_, r) => health(r, 30, 3) },
  ],

  cols: ['name', 'type', 'city', 'lead', 'rev', 'staff'],

  acts: [
    {
      l: 'Переключиться на бизнес',
      icon: 'arrowr',
      primary: true,
      cls: 'pri',
      run(r) {
        closeDrawer();
        setBiz(r.id);
      },
    },
  ],

  prep(r, mode) {
    // The 80 is not shown at first: with rev at 0, hasResults is false and health gives a dash.
    if (mode === 'create') Object.assign(r, { rev: 0, margin: 0, growth: 0, health: 80, risk: null, short: r.short.toUpperCase() });
  },
  onCreate(r, { quiet }) {
    // The index has to know the new row before updSide and any lookup by id.
    BIZ_BY[r.id] = r;
    updSide();
    if (!quiet) toast(`Бизнес «${r.name}» добавлен в холдинг. Mirel подключит его к модулям за минуту`);
  },
});

A.addBiz = () => xForm('biz');

/** Businesses are also looked up by id, so the index follows the table when the table is read or reset. */
function indexBusinesses(): void {
  // Emptied in place, since other modules import this same object; ids that have left the table
  // must not linger.
  for (const id in BIZ_BY) delete BIZ_BY[id];
  for (const biz of BIZ) BIZ_BY[biz.id] = biz;
  // A selected business that is no longer in the table would leave lookups by S.biz without a
  // result.
  if (!BIZ_BY[S.biz]) S.biz = 'all';
}

whenLoaded(indexBusinesses);
