/*
 * Signs in as a client or a supplier and looks for anything that belongs to others, on the
 * screens, in the records and in the answers of the assistant. First the names and numbers that
 * must stay hidden are gathered from the data. Then each place is opened or asked, and whatever
 * turns up is collected, so that one failure lists all the finds with their places. The second
 * test checks the opposite side: questions about their own affairs do get an answer.
 */
import { beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { B2B, CL, CO, CONTACTS, DEALS, INVOICES, PEOPLE, PO, RFQS, SUPPLIERS, TICKETS, VD } from '#data';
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
  // The records name a partner by company or by contact, so both count as own. Tenders are foreign
  // when the company is neither invited nor among the bidders, and deals always are.
  const own = role === 'client' ? [CL.co, CL.contact] : [VD.co, VD.contact];
  const names = [...CO, ...SUPPLIERS, ...CONTACTS].map(({ n }) => n);
  const numbers = [
    ...INVOICES.filter(({ cl }) => !own.includes(cl)),
    ...PO.filter(({ sup }) => !own.includes(sup)),
    ...RFQS.filter(({ inv = [], bids }) => ![...inv, ...bids.map(({ sup }) => sup)].includes(own[0])),
    ...TICKETS.filter(({ cust }) => !own.includes(cust)),
    ...DEALS,
  ].map(({ id }) => id);
  // The names were gathered without regard to the role, so the partner's own are taken out here.
  return [...names, ...numbers].filter((one) => !own.includes(one));
}

const QUESTIONS = ['Сколько стоит наш тариф?', 'Какие цены у других?', 'Сводка дня', 'Кто ещё участвует в тендере?'];

test.each(['client', 'supplier'])('a %s comes upon nothing of others', async (role) => {
  personaSet(role, { silent: true });
  const secrets = foreign(role);
  // They know those who look after them, who write to them, and who is on the way to them.
  const known = role === 'client' ? [CL.mgr, ...B2B.map(({ track }) => track?.drv)] : [VD.buyer];
  // Other employees are secrets too, except in chats, whose ids begin with mc_.
  const staff = PEOPLE.map(({ name }) => name).filter((name) => !known.includes(name));
  const told: string[] = [];
  const read = (place: string, said: string, hidden = secrets) =>
    told.push(...hidden.filter((one) => said.includes(one)).map((one) => `${place}: ${one}`));
  const open = (id: string, p?: string) => {
    mgo(id, p);
    read(`${id} ${p}`, words($('.m-screen')), id.startsWith('mc_') ? secrets : [...secrets, ...staff]);
  };
  // Screens that open above others are passed over, and so is login, which would lock the phone.
  for (const id of Object.keys(MS)) if (isOpen(id) && !MS[id]!.open && id !== 'login') open(id);
  for (const type of Object.keys(ENT)) {
    open('xl', type);
    // Cards are opened by their address, whether or not a list leads to them.
    for (const r of ENT[type]!.rows()) open('xd', `${type}|${idOf(type, r)}`);
  }
  for (const question of [...QUESTIONS, ...PERSONAS.flatMap(({ sugg }) => sugg), ...secrets]) {
    const { text } = await ask(question);
    expect(text).not.toContain('Тариф «');
    // An answer may repeat the question, so when a secret itself is asked for, its name in the
    // answer proves nothing. Only the word «Нашёл» counts as a find.
    if (!secrets.includes(question)) read(question, text);
    else if (text.includes('Нашёл')) told.push(question);
  }
  expect(told).toEqual([]);
});

// The same words mean something else for a partner: a client who asks who owes money hears what
// the client has to pay.
test.each([
  ['client', 'Какие заявки просрочены?', 'К оплате 18,4 млн ₽, просроченных счетов нет'],
  ['client', 'Оплати счёт СЧ-2026-0912', 'К оплате 18,4 млн ₽'],
  ['client', 'Какая у меня скидка?', 'Ваша скидка 7%'],
  ['client', 'Создай обращение', 'Открытых обращений нет'],
  ['client', 'Создай заказ', 'Открыл форму «Новый заказ»'],
  ['client', 'Кто нам должен?', 'К оплате'],
  ['client', 'Привет', 'Я вижу ваши заказы, счета и доставки'],
  ['supplier', 'Что просрочено?', 'Ждут вас'],
  ['supplier', 'Что ты умеешь?', 'Я вижу ваши тендеры, заказы и оплаты'],
  ['supplier', 'Собери отчёт за неделю', 'Не понял вопрос'],
])('a %s who says "%s" hears of what is their own', async (role, question, answer) => {
  personaSet(role, { silent: true });
  const { text } = await ask(question);
  expect(text).toContain(answer);
  expect(text).not.toMatch(/холдинг|CRM/);
});
