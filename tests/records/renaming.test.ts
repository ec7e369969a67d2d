/*
 * Checks how far a rename goes. The same visit is put into the table, the trash and a draft, and a
 * filter naming its client and doctor into the list's state and a saved view; all() gathers the
 * five for comparison. Renames go through xUpdate for a client and xRenamePerson for a person.
 * Fields marked as past must keep the old name.
 */
import { beforeEach, expect, test } from 'vitest';
import { refill, store } from '#kit';
import { ent, META, TRASH, XDRAFT, xDelete, xl, xMeta, xRefGet, xUpdate, xUViews, xUViewsSet } from '#records';
import { xRenamePerson } from '#records/global/rename-person.ts';

interface Client {
  id: string;
  name: string;
}
interface Visit {
  id: string;
  /**
   * Holds the client's name, as the field's vkey says, while code holds the id: one follows a new
   * name, the other a new id.
   */
  client: string;
  code: string;
  before: string;
  who: string;
  signed: string;
  team: string[];
}

const CLIENTS: Client[] = [];
const VISITS: Visit[] = [];
const words = { one: 'Запись', many: 'Записи', icon: 'box' };

ent<Client>({
  ...words,
  type: 'guest',
  rows: () => CLIENTS,
  tk: 'name',
  fields: [
    { k: 'id', l: 'Код' },
    { k: 'name', l: 'Имя' },
  ],
  cols: ['name'],
});
ent<Visit>({
  ...words,
  type: 'visit',
  rows: () => VISITS,
  fields: [
    { k: 'client', l: 'Клиент', t: 'ref', ref: 'guest', vkey: 'name' },
    { k: 'code', l: 'Код клиента', t: 'ref', ref: 'guest' },
    { k: 'before', l: 'Кто был', t: 'ref', ref: 'guest', vkey: 'name', past: true },
    { k: 'who', l: 'Врач', t: 'user' },
    { k: 'signed', l: 'Кто подписал', t: 'ref', ref: 'employee', vkey: 'name', past: true },
    { k: 'team', l: 'Команда', t: 'users' },
  ],
  cols: ['client'],
});

const visit = (id: string): Visit => ({
  id,
  client: 'Маяк',
  code: 'К-1',
  before: 'Маяк',
  who: 'Анна Лебедь',
  signed: 'Анна Лебедь',
  team: ['Пётр Мороз', 'Анна Лебедь'],
});
/**
 * A function, so that the list and the saved view each get filters of their own. The second client
 * isn't in the table and must stay in them as it is.
 */
const filters = () => ({ client: { in: ['Маяк', 'Порт'] }, who: { in: ['Анна Лебедь'] } });
const view = { id: 'u1', name: 'Мои', q: '', sort: null, grp: '' };

beforeEach(() => {
  refill(CLIENTS, [{ id: 'К-1', name: 'Маяк' }]);
  refill(VISITS, [visit('1'), visit('2')]);
  refill(TRASH, []);
  META.clear();
  // Deleting the second visit is what puts it into the trash, where all() reads it at index 0.
  xDelete('visit', '2', { quiet: true });
  XDRAFT.visit = { v: { ...visit('') }, at: 1 };
  store.set('drafts', XDRAFT);
  xl('visit').fl = filters();
  xUViewsSet('visit', [{ ...view, fl: filters() }]);
});

/** Everything that names the client or the doctor. */
const all = () => {
  const rows = [VISITS[0], TRASH[0].r as unknown as Visit, XDRAFT.visit!.v as unknown as Visit];
  return { rows, filters: [xl('visit').fl, xUViews('visit')[0].fl] };
};

test('a new name reaches records, trash, drafts, filters and saved views, but not what tells of the past', () => {
  // The count is 1, although the trash, the draft and the filters change as well.
  expect(xUpdate('guest', 'К-1', { name: 'Заря' })![0].places).toBe(1);
  const { rows, filters } = all();
  for (const r of rows) expect(r).toMatchObject({ client: 'Заря', code: 'К-1', before: 'Маяк' });
  for (const fl of filters) expect(fl).toEqual({ client: { in: ['Заря', 'Порт'] }, who: { in: ['Анна Лебедь'] } });
});

test('references follow a new id, too', () => {
  xUpdate('guest', 'К-1', { id: 'К-7' });
  for (const { code } of all().rows) expect(code).toBe('К-7');
  expect(xRefGet({ k: 'code', l: '', t: 'ref', ref: 'guest' }, VISITS[0].code)).toBe(CLIENTS[0]);
});

test('a person keeps under a new name what they have written, and is still mentioned', () => {
  const comment = { id: 'c1', at: 1, re: {} };
  xMeta('visit', '1').c.push({ ...comment, who: 'Анна Лебедь', text: 'Готово' });
  // The second mention begins with the same letters but is of somebody else, so replacing plain
  // text would spoil it.
  xMeta('guest', 'К-1').c.push({ ...comment, who: 'Пётр Мороз', text: 'Спросите, @Анна Лебедь, и @Анна Лебедьева' });
  expect(xRenamePerson('Анна Лебедь', 'Анна Ткач')).toBe(2);
  const { rows, filters } = all();
  for (const r of rows)
    expect(r).toMatchObject({ who: 'Анна Ткач', signed: 'Анна Лебедь', team: ['Пётр Мороз', 'Анна Ткач'] });
  for (const fl of filters) expect(fl.who).toEqual({ in: ['Анна Ткач'] });
  expect(xMeta('visit', '1').c[0].who).toBe('Анна Ткач');
  expect(xMeta('guest', 'К-1').c[0]).toMatchObject({
    who: 'Пётр Мороз',
    text: 'Спросите, @Анна Ткач, и @Анна Лебедьева',
  });
});
