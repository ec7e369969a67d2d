import { beforeEach, expect, test } from 'vitest';
import { refill } from '#kit';
import { ent, ownActs, type Row, runAct, undo, xDefaults, xDup } from '#records';
import { xImpSample } from '#records/exchange/import/columns.ts';

interface Parcel {
  code: string;
  name: string;
  st: 'new' | 'sent' | 'back';
  way?: string[];
}

const PARCELS: Parcel[] = [];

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

beforeEach(() => refill(PARCELS, [{ code: 'EL-099', name: 'Лампа', st: 'new' }]));

test('what moves a record on is offered where the process leads there, or where the type says so', () => {
  const [r] = PARCELS as unknown as Row[];
  const way: string[] = [];
  for (let i = 0; i < 4; i++) {
    const [act, ...others] = ownActs('parcel', r);
    expect(others).toEqual([]);
    way.push(`${r.st}: ${act.l}`);
    runAct('parcel', r, act.k);
  }
  expect(way).toEqual(['new: Отправить', 'sent: Вернуть', 'back: Начать заново', 'new: Отправить']);
});

test('a status taken back leaves no trace of what the type did for it', () => {
  const [r] = PARCELS as unknown as Row[];
  r.way = ['made'];
  runAct('parcel', r, 0);
  expect(r).toMatchObject({ st: 'sent', way: ['made', 'sent'] });
  undo();
  expect(r).toMatchObject({ st: 'new', way: ['made'] });
});

test('what a new record begins with may hang on what is known of it', () => {
  expect(xDefaults(parcel, { code: 'EL-5' })).toMatchObject({ name: 'Посылка EL-5' });
  expect(xDefaults(parcel, { code: 'EL-5', name: 'Лампа' })).toMatchObject({ name: 'Лампа' });
});

test('an id that people enter is asked for by the import, and a copy gets the next one', () => {
  expect(xImpSample(parcel)).toContain('"Код";"Название"');
  expect(xDup('parcel', 'EL-099')).toMatchObject({ code: 'EL-100', name: 'Лампа (копия)' });
});
