/*
 * Describes internet adverts as the record type 'ruad' and hands its fields, columns, statuses and
 * actions to ent when the module loads. An advert gets a token, is published and then has its
 * report sent; each of these actions is offered by the current erid, st and act, and changes them
 * through xEnter. lacksErid is the test that other modules share for adverts that may not be
 * shown.
 */
import { type Advert, RU_ORD, RUAD, RUAD_ACT, RUAD_ST } from '#data';
import { dDiff, fmtSpan, hashStr, html, named } from '#kit';
import { termErr } from '#record-types/term.ts';
import { ent, isChanged, lic, xEnter } from '#records';

/**
 * Adds the type to Rows, so that calls such as xRows('ruad') are typed as adverts.
 */
declare module '#records/descriptor/field.ts' {
  interface Rows {
    ruad: Advert;
  }
}

/** Whether it may not be shown as it is: only a draft needs no token yet. */
export const lacksErid = ({ erid, st }: Advert): boolean => !erid && st !== 'draft';

/**
 * The order of the tests matters: a blocked advert or a missing token shows as an error even when
 * a report is due as well.
 */
const lead = lic<Advert>((r) => {
  if (r.st === 'blocked' || lacksErid(r)) return 'err';
  return r.act === 'due' ? 'warn' : 'acc';
}, 'megaphone');

ent<Advert>({
  type: 'ruad',
  one: 'Рекламный креатив',
  acc: 'креатив',
  many: 'Реклама в интернете',
  forms: ['креатив', 'креатива', 'креативов'],
  g: 'm',
  nw: 'Новый креатив',
  icon: 'megaphone',
  route: 'ru',
  tab: 'ads',

  rows: () => RUAD,
  newId: 'КР-',
  tk: 'n',
  sub: ({ pl, erid }) => [pl, erid ? `ERID ${erid}` : 'без ERID'].filter(Boolean).join(' · '),
  lead,

  fields: [
    { k: 'n', l: 'Креатив', req: true, max: 90 },
    { k: 'pl', l: 'Площадка', max: 80 },
    { k: 'ord', l: 'Оператор рекламных данных', t: 'select', opts: RU_ORD },
    { k: 'erid', l: 'Токен ERID', max: 20, ro: true, form: false },
    { k: 'ctr', l: 'Договор', max: 60 },
    { k: 'from', l: 'Показ с', t: 'date' },
    { k: 'to', l: 'По', t: 'date' },
    { k: 'st', l: 'Статус', t: 'select', opts: RUAD_ST, def: 'draft' },
    { k: 'act', l: 'Отчёт в ОРД', t: 'select', opts: RUAD_ACT, ph: '—' },
  ],

  searchPh: 'Креатив, площадка или ERID',
  cols: [
    { k: 'n', w: 240, r: (r) => named(lead(r, 28), r.n, r.pl) },
    {
      k: 'erid',
      l: 'ERID',
      w: 108,
      r: ({ erid }) => (erid ? html`<span class="num">${erid}</span>` : html`<span class="toned err">нет</span>`),
    },
    { k: 'ord', l: 'Оператор' },
    {
      k: 'period',
      l: 'Период',
      w: 176,
      r: ({ from, to }) => fmtSpan(from, to),
      // An advert without a usable start date counts as Infinity, so it compares as later than
      // every dated one.
      sv: ({ from }) => dDiff(from) ?? Infinity,
    },
    { k: 'st', w: 184 },
    { k: 'act', w: 140 },
  ],

  status: {
    k: 'st',
    // The token decides which statuses come up: 'ready' needs one, while 'blocked' is there only
    // without one.
    next: ({ erid }) => (erid ? ['draft', 'ready', 'live', 'done'] : ['draft', 'live', 'blocked', 'done']),
  },
  acts: [
    { l: 'Получить ERID', icon: 'tag', cls: 'pri', primary: true, when: ({ erid }) => !erid, run: label },
    { l: 'Опубликовать', icon: 'send', when: ({ erid, st }) => !!erid && st === 'ready', run: publish },
    { l: 'Передать отчёт в ОРД', icon: 'file', when: ({ act }) => act === 'due', run: report },
  ],

  check: termErr,
  // Acts only when this very change makes the advert live. A change of st alone, like the one
  // publish makes, sets act to 'due', which turns the icon to a warning and brings up the report
  // action. If act is changed along with it, the entered value stays.
  prep(r, _, changes) {
    // Whatever is shown has to be reported.
    if (r.st === 'live' && isChanged(changes, 'st') && !isChanged(changes, 'act')) r.act = 'due';
  },

  anew: ['from', 'to', 'act'],
  file: 'реклама',
});

/** What a token consists of: no letters or digits that people take for each other. */
const SIGNS = 'ABCDEFGHJKLMNPQRSTUVWXYZabcdefghijkmnopqrstuvwxyz23456789';

/**
 * Hashes the id, the position and the current time for each of 11 signs and takes the remainder as
 * an index into SIGNS. With its 57 signs, a hash of 120 gives 120 % 57 = 6, the letter G. The hash
 * must be a whole number and not negative, or the index finds no sign.
 */
const newErid = (id: string): string =>
  Array.from({ length: 11 }, (_, i) => SIGNS[hashStr(`${id}#${i * 31}${Date.now()}`) % SIGNS.length]).join('');

/**
 * A function declaration, like publish and report, because the ent call above already refers to it
 * while the module loads.
 */
function label({ id, ord }: Advert): void {
  // Made once and kept, since a second call would give another token than the one in the message.
  const erid = newErid(id);
  // Keeps an operator already chosen and otherwise takes the first of RU_ORD. Whatever the status
  // was, it becomes 'ready', so the advert must be published from there.
  xEnter(
    'ruad',
    id,
    { erid, ord: ord || RU_ORD[0], st: 'ready' },
    () => `Креатив зарегистрирован в ОРД, ERID ${erid}. Добавьте пометку «Реклама», рекламодателя и токен`,
  );
}

function publish({ id }: Advert): void {
  xEnter('ruad', id, { st: 'live' }, () => 'Креатив опубликован с пометкой «Реклама» и ERID');
}

function report({ id }: Advert): void {
  xEnter('ruad', id, { act: 'sent' }, () => 'Акт и статистика показов переданы в ОРД');
}
