/*
 * Runs the actions, forms, copies and undo of records on a small type made for it, `parcel`, whose
 * process leads from new to sent to back. Before each test the list is refilled with one new
 * parcel, and tests work on that live record as `PARCELS[0]`. The definition is registered once
 * for all tests, so whatever a test changes in it is put back before the test ends. A second type,
 * with a richer set of fields, serves the test of copying.
 */
import { beforeEach, expect, test } from 'vitest';
import { PERMS } from '#data';
import { $, closeModal, refill, topModal } from '#kit';
import {
  ENT,
  ent,
  type Form,
  ownActs,
  type Row,
  runAct,
  undo,
  XS,
  xActs,
  xDefaults,
  xDup,
  xForm,
  xNew,
  xSet,
  xSetField,
  xSetStatus,
  xUpdate,
} from '#records';
import { xImpSample } from '#records/exchange/import/columns.ts';

/**
 * `way` collects the statuses that `status.after` was called with. It isn't a field of the type,
 * and without it nothing is recorded.
 */
interface Parcel {
  code: string;
  name: string;
  st: 'new' | 'sent' | 'back';
  way?: string[];
}

/**
 * The array itself must stay the same, because `rows` hands it out; `refill` changes only what is
 * in it.
 */
const PARCELS: Parcel[] = [];

/**
 * The process has no step from back to new. The third action is offered there only because of its
 * own `when`; the first two depend on `next`.
 */
const parcel = ent<Parcel>({
  type: 'parcel',
  one: 'Посылка',
  many: 'Посылки',
  icon: 'package',
  rows: () => PARCELS,
  key: 'code',
  tk: 'name',
  fields: [
    { k: 'code', l: 'Код', req: true, uniq: true },
    { k: 'name', l: 'Название', def: (r) => `Посылка ${r.code}` },
    { k: 'st', l: 'Статус', t: 'select', opts: ['new', 'sent', 'back'] },
  ],
  cols: ['name'],
  status: { k: 'st', next: { new: ['sent'], sent: ['back'] }, after: (r, to) => r.way?.push(to) },
  acts: [
    { l: 'Отправить', icon: 'send', to: 'sent' },
    { l: 'Вернуть', icon: 'undo', to: 'back' },
    { l: 'Начать заново', icon: 'refresh', when: (r) => r.st === 'back', to: 'new' },
  ],
});

/**
 * The status is set in the form and saved with the form's main button, so the change takes the
 * same path as a person's.
 */
function submit(form: Form | undefined, st: string): void {
  xSet(form!, 'st', st);
  $('footer .pri', form!.root)!.click();
}

beforeEach(() => refill(PARCELS, [{ code: 'EL-099', name: 'Лампа', st: 'new' }]));

test('what moves a record on is offered where the process leads there, or where the type says so', () => {
  const [r] = PARCELS as unknown as Row[];
  const way: string[] = [];
  // Each round expects exactly one action and runs it: new, sent, back, new again. The fourth
  // round shows that the circle closes.
  for (let i = 0; i < 4; i++) {
    const [act, ...others] = ownActs('parcel', r);
    expect(others).toEqual([]);
    way.push(`${r.st}: ${act.l}`);
    runAct('parcel', r, act.k);
  }
  expect(way).toEqual(['new: Отправить', 'sent: Вернуть', 'back: Начать заново', 'new: Отправить']);
});

test('what creates another record is offered only to who may create that', () => {
  const labels = () => ownActs('parcel', PARCELS[0] as unknown as Row).map(({ l }) => l);
  parcel.acts!.push({ l: 'Выставить счёт', icon: 'receipt', makes: 'bill', run() {} });
  // The bill borrows everything from the parcel except its type and permission, which is enough
  // for the check of rights.
  ENT.bill = { ...parcel, type: 'bill', perm: 'Финансы' };
  const before = labels();
  // Picks a role that may only read in this section, so it can't create bills, while sending the
  // parcel stays possible.
  XS.asRole = PERMS.Финансы!.indexOf('read');
  expect([before, labels()]).toEqual([['Отправить', 'Выставить счёт'], ['Отправить']]);
  XS.asRole = null;
  parcel.acts!.pop();
  delete ENT.bill;
});

test('what people neither create nor enter is neither copied nor edited', () => {
  // The menu also holds entries that aren't objects with a label; those are passed over.
  const offered = () =>
    xActs('parcel', PARCELS[0] as unknown as Row).flatMap((item) =>
      typeof item === 'object' && 'label' in item ? [item.label] : [],
    );
  expect(offered()).toEqual(expect.arrayContaining(['Изменить', 'Дублировать']));
  parcel.noCreate = true;
  for (const f of parcel.fields) f.ro = true;
  // Results are collected first and compared only after the definition is restored, so a failed
  // comparison doesn't leave the type locked for later tests.
  const now = offered();
  const form = xForm('parcel', 'EL-099');
  parcel.noCreate = undefined;
  for (const f of parcel.fields) f.ro = undefined;
  expect(now).not.toContain('Изменить');
  expect(now).not.toContain('Дублировать');
  // With no field left to edit, no form opens at all.
  expect(form).toBeUndefined();
});

test('a status taken back leaves no trace of what the type did for it, but what is newer', () => {
  const [r] = PARCELS as unknown as Row[];
  r.way = ['made'];
  // 0 is the first action, which leads to sent; `after` then adds that status to `way`.
  runAct('parcel', r, 0);
  expect(r).toMatchObject({ st: 'sent', way: ['made', 'sent'] });
  undo();
  expect(r).toMatchObject({ st: 'new', way: ['made'] });

  runAct('parcel', r, 0);
  // The value is replaced after the action. Undo takes back the status but leaves `way`, since it
  // no longer holds what the action left there.
  r.way = ['newer'];
  undo();
  expect(r).toMatchObject({ st: 'new', way: ['newer'] });

  // The type may lead the record on at once.
  const { after } = parcel.status!;
  // The hook changes the same record again while the action is running, so the parcel goes from
  // new through sent to back. A single undo must cover both steps.
  parcel.status!.after = ({ code }) => xUpdate('parcel', code, { st: 'back' });
  runAct('parcel', r, 0);
  parcel.status!.after = after;
  expect(r.st).toBe('back');
  undo();
  expect(r.st).toBe('new');
});

test('a new record begins at the first status of its process, or a step further', () => {
  // Opens an empty form, reads the options of its status and closes it again; the blank option is
  // left out.
  const offered = () => {
    const all = [...$<HTMLSelectElement>('[data-fk=st] select', xForm('parcel')!.root)!.options].map(
      ({ value }) => value,
    );
    closeModal(true);
    return all.filter(Boolean);
  };
  // New is the first status and sent one step further; back would be two steps away. Once `next`
  // is gone, every status is free.
  expect(offered()).toEqual(['new', 'sent']);
  const { next } = parcel.status!;
  parcel.status!.next = undefined;
  const free = offered();
  parcel.status!.next = next;
  expect(free).toEqual(['new', 'sent', 'back']);
});

// In the last case a new record comes to the front of the list, so `PARCELS[0]` below is that
// record, with the empty `way` it was given.
test.each([
  ['the status menu', () => xSetStatus('parcel', 'EL-099', 'sent', { byHand: true })],
  ['a cell', () => xSetField('parcel', 'EL-099', 'st', 'sent')],
  ['its form', () => submit(xForm('parcel', 'EL-099'), 'sent')],
  ['the form of a new record', () => submit(xNew('parcel', { code: 'RU-1', way: [] }), 'sent')],
])('what follows from a status follows, too, when it is reached by %s', (_, reach) => {
  PARCELS[0].way = [];
  reach();
  // Exactly one entry is expected: the hook must run on every path, but not twice.
  expect(PARCELS[0]).toMatchObject({ st: 'sent', way: ['sent'] });
});

test('what a status has done to other records stays when it is taken back, unless the type says how that goes', () => {
  const [r] = PARCELS as unknown as Row[];
  const courier = { trips: 0, calls: 0 };
  const { after } = parcel.status!;
  parcel.status!.after = () => {
    courier.trips++;
    courier.calls++;
    // The returned function is what undo calls for the effect on others. `calls` has no such way
    // back.
    return () => courier.trips--;
  };
  for (let i = 0; i < 3; i++) {
    runAct('parcel', r, 0);
    if (i < 2) undo();
  }
  parcel.status!.after = after;
  // Three runs and two undos: 3 − 2 leaves one trip, while the calls stay at three.
  expect(courier).toEqual({ trips: 1, calls: 3 });
});

test('what a new record begins with may hang on what is known of it', () => {
  expect(xDefaults(parcel, { code: 'EL-5' })).toMatchObject({ name: 'Посылка EL-5' });
  // A name that is already given wins over the one made from the code.
  expect(xDefaults(parcel, { code: 'EL-5', name: 'Лампа' })).toMatchObject({ name: 'Лампа' });
});

test('a copy begins anew: it can be saved beside the first, and nothing has happened to it yet', () => {
  interface Contract {
    id: string;
    name: string;
    no?: string;
    st: string;
    paid?: number;
    why?: string;
    day?: string;
    items?: string[];
    driver?: string;
  }
  const CONTRACTS: Contract[] = [{ id: 'ДГ-0914', name: 'Поставка', st: 'lost', day: '1 мар', items: ['чай'] }];
  const [first] = CONTRACTS;
  // Fills in what a copy must not take over: a unique number, a read-only payment, the reason
  // asked for by the lost status, and a driver who isn't among the fields.
  Object.assign(first, { no: '7/26', paid: 500, why: 'дорого', driver: 'Олег' });
  ent<Contract>({
    type: 'contract',
    one: 'Договор',
    many: 'Договоры',
    icon: 'file',
    rows: () => CONTRACTS,
    newId: 'ДГ-0000',
    tk: 'name',
    fields: [
      { k: 'name', l: 'Название', max: 20 },
      { k: 'no', l: 'Номер', uniq: true },
      { k: 'st', l: 'Статус', t: 'select', opts: ['new', 'lost'], def: 'new' },
      { k: 'paid', l: 'Оплачено', t: 'money', ro: true },
      { k: 'day', l: 'Дата', def: '2 мар' },
      { k: 'items', l: 'Состав', t: 'tags' },
    ],
    cols: ['name'],
    status: { k: 'st', need: { lost: { title: 'Почему?', fields: [{ k: 'why', l: 'Причина' }] } } },
    anew: ['day'],
  });
  const copy = xDup('contract', first.id);
  // The status and the day listed in `anew` return to their defaults, and the unique number is
  // emptied. `toEqual` ignores keys that are undefined, so the payment, reason and driver may be
  // absent or undefined.
  expect(copy).toEqual({ id: 'ДГ-0915', name: 'Поставка (копия)', no: '', st: 'new', day: '2 мар', items: ['чай'] });
  // The list must be an array of its own, or a change in the copy would show in the first
  // contract.
  expect(copy!.items).not.toBe(first.items);
  xDup('contract', first.id);
  expect(CONTRACTS.map(({ name }) => name)).toEqual(['Поставка (копия 2)', 'Поставка (копия)', 'Поставка']);
  // The source is itself "копия 2". Its suffix is replaced by the next free number, not extended
  // by another one.
  expect(xDup('contract', 'ДГ-0916')!.name).toBe('Поставка (копия 3)');
});

test('an id that people enter is asked for by the import, and a copy gets the next one', () => {
  expect(xImpSample(parcel)).toContain('"Код";"Название"');
  // Counting on from EL-099 gives EL-100.
  expect(xDup('parcel', 'EL-099')).toMatchObject({ code: 'EL-100', name: 'Лампа (копия)' });

  refill(PARCELS, [{ code: 'EL-200', st: 'new' } as Parcel]);
  // There is no name to add a suffix to, so the default is worked out from the new code.
  expect(xDup('parcel', 'EL-200'), 'without a name').toMatchObject({ code: 'EL-201', name: 'Посылка EL-201' });
  parcel.later = { pickup: { ms: 1000, when: () => true, run() {} } };
  xDup('parcel', 'EL-200');
  parcel.later = undefined;
  // With `later` set, the copy opens in a form first. EL-201 is taken by the copy above, so the
  // form proposes EL-202.
  expect($<HTMLInputElement>('input', topModal())!.value, 'in its form').toBe('EL-202');
  closeModal(true);
});
