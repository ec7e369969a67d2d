import { beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { CL, CO, CONTACTS, DEALS, INVOICES, PO, RFQS, SUPPLIERS, TICKETS, VD } from '#data';
import { $ } from '#kit';
import { mgo } from '#phone/shell/navigation.ts';
import { isOpen, MS } from '#phone/shell/screens.ts';
import { ENT, idOf } from '#records';
import { PERSONAS } from '#roles/personas/personas.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { ask } from '../page/ask.ts';
import { words } from '../page/read.ts';
import { start } from '../page/start.ts';

beforeEach(() => start('dashboard', { device: 'mobile' }));

/** What the holding's other partners are called, and the numbers of what it has to do with them. */
function foreign(role: string): string[] {
  const own = role === 'client' ? [CL.co, CL.contact] : [VD.co, VD.contact];
  const names = [...CO, ...SUPPLIERS, ...CONTACTS].map(({ n }) => n);
  const numbers = [
    ...INVOICES.filter(({ cl }) => !own.includes(cl)),
    ...PO.filter(({ sup }) => !own.includes(sup)),
    ...RFQS.filter(({ inv = [], bids }) => ![...inv, ...bids.map(({ sup }) => sup)].includes(own[0])),
    ...TICKETS.filter(({ cust }) => !own.includes(cust)),
    ...DEALS,
  ].map(({ id }) => id);
  return [...names, ...numbers].filter((one) => !own.includes(one));
}

const QUESTIONS = ['Сколько стоит наш тариф?', 'Какие цены у других?', 'Сводка дня', 'Кто ещё участвует в тендере?'];

test.each(['client', 'supplier'])('a %s comes upon nothing of others', async (role) => {
  personaSet(role, { silent: true });
  const secrets = foreign(role);
  const told: string[] = [];
  const read = (place: string, said: string) =>
    told.push(...secrets.filter((one) => said.includes(one)).map((one) => `${place}: ${one}`));
  const open = (id: string, p?: string) => {
    mgo(id, p);
    read(`${id} ${p}`, words($('.m-screen')));
  };
  for (const id of Object.keys(MS)) if (isOpen(id) && !MS[id]!.open && id !== 'login') open(id);
  for (const type of Object.keys(ENT)) {
    open('xl', type);
    for (const r of ENT[type]!.rows()) open('xd', `${type}|${idOf(type, r)}`);
  }
  for (const question of [...QUESTIONS, ...PERSONAS.flatMap(({ sugg }) => sugg), ...secrets]) {
    const { text } = await ask(question);
    expect(text).not.toContain('Тариф «');
    if (!secrets.includes(question)) read(question, text);
    else if (text.includes('Нашёл')) told.push(question);
  }
  expect(told).toEqual([]);
});
