/*
 * Checks the tools through which the model searches records, drafts new ones and opens screens.
 * What they find or have to say comes back as the return value, while a draft shows as a form in
 * MODALS that is saved when the user confirms it. The tests share the page, the deals, the rights
 * for CRM and the assumed role, so each begins on a freshly rendered deals screen and the lists
 * are restored afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { DEALS, LEAVE_REQ, ME, PERMS, person } from '#data';
import '#modules/index.ts';
import '#record-types/index.ts';
import { lmTools } from '#assistant/tools/tools.ts';
import { $, A, closeDrawer, closeModal, dateStr, element, html, MODALS, S } from '#kit';
import { formOf, XS, xForm, xRead, xShown } from '#records';
import { type Chat, renderApp } from '#shell';
import { lock } from '#shell/idle-lock/lock.ts';

const step = vi.fn();

/** Uses a tool as the model does: what comes from it is text or data, and what it throws is told. */
const use = async (name: string, input: object, chat: Chat = 'copchat'): Promise<unknown> => {
  const tool = lmTools(step, chat).find((one) => one.name === name)!;
  try {
    return await tool.execute(input as Record<string, unknown>);
  } catch (error) {
    // The leading mark tells a refusal from a result, so that one pattern can expect it.
    return `! ${(error as Error).message}`;
  }
};

const find = (type: string, more: object = {}) =>
  use('find_records', { type, ...more }) as Promise<{ total: number; items: { id: string }[] }>;
const draft = (type: string, values: object) => use('draft_record', { type, values });
const entered = () => xRead(formOf(MODALS[0])!);

/**
 * A shallow copy: it restores which deals there are and their order, and lets a test recognise a
 * new one by identity, but it doesn't undo changes within a deal.
 */
const deals = [...DEALS];
const levels = [...PERMS.CRM];

beforeEach(() => {
  document.body.innerHTML = '<div id="app"></div>';
  Object.assign(S, { route: 'crm', tab: 'deals', biz: 'all', logged: true });
  renderApp();
});
afterEach(() => {
  while (MODALS.length) closeModal(true);
  closeDrawer();
  XS.asRole = null;
  // Spliced in place, because the imported array is shared with the page; a new array would not
  // reach it.
  DEALS.splice(0, DEALS.length, ...deals);
  PERMS.CRM.splice(0, levels.length, ...levels);
  step.mockClear();
});

// A company's Latin name is found from an inflected Russian spelling too. A word that doesn't fit
// rules a deal out: «в магазинах» finds D-1042, «в аптеках» nothing. A status may be given as its
// key or as part of its label, «nego» or «перегов».
test.each([
  [{ query: 'velmora' }, 1, ['D-1042']],
  [{ query: 'в магазинах Велморы' }, 1, ['D-1042']],
  [{ query: 'в аптеках Велморы' }, 0, []],
  [{ query: 'сделка с Бельвикой' }, 1, ['D-1056']],
  [{ query: 'оснащения магазина я' }, 1, ['D-1042']],
  [{ query: 'сделка с Velmora' }, 1, ['D-1042']],
  [{ query: 'velmora', status: 'nego' }, 1, ['D-1042']],
  [{ query: 'velmora', status: 'перегов' }, 1, ['D-1042']],
  [{ query: 'velmora', status: 'won' }, 0, []],
])('deals are found by %o', async (input, total, ids) => {
  const found = await find('deal', input);
  expect(found.total).toBe(total);
  expect(found.items.map(({ id }) => id)).toEqual(ids);
  expect(step).toHaveBeenLastCalledWith('search', expect.stringMatching(total ? /— найдено 1$/ : /— ничего$/));
});

// The limit is held between 1 and 12, with 8 where the input gives no usable number: 50 becomes
// 12, -3 becomes 1, and both 0 and «много» fall back to 8. The total still counts all the deals,
// so the model can tell that it sees a part.
test.each([
  [0, 8],
  [-3, 1],
  [50, 12],
  ['много', 8],
])('of all records, a limit of %s brings %i', async (limit, number) => {
  const { total, items } = await find('deal', { limit });
  expect([total, items.length]).toEqual([DEALS.length, number]);
});

// An empty result would let the model report that nothing is overdue, so the error names the label
// that does exist.
test('a status that no record can have is not taken for one that none has', async () => {
  expect(await find('invoice', { status: 'просроченные' })).toMatch(/^! Нет такого статуса.*Просрочен/);
});

test('a sentence becomes a form that only has to be confirmed', async () => {
  const said = await draft('deal', { name: 'Поставка света', co: 'Velmora', amt: '2,4 млн ₽' });
  expect(said).toContain('открыт с полями: name, co, amt.');
  // The tool itself writes nothing; the record appears when the user presses Ctrl+Enter.
  expect(DEALS).toHaveLength(deals.length);
  await userEvent.keyboard('{Control>}{Enter}{/Control}');
  expect(MODALS).toHaveLength(0);
  const [deal] = DEALS.filter((one) => !deals.includes(one));
  expect(deal).toMatchObject({ name: 'Поставка света', co: 'Velmora Home', amt: 2_400_000, owner: ME.name });
});

// Loose text is brought to what each field holds. «завтра в 15:00» is split between date and time,
// but a time given on its own wins over the one within a date, so 10:00 stands and not 09:30. A
// label finds its key, and a deal's name gives its number. In invoice lines «5 уп.» is read as 5,
// while a price of «дорого» leaves that one cell undefined and the rest of the line stands.
test.each<[string, object, object]>([
  [
    'deal',
    { amt: 2400000.5, close: 'завтра', stage: 'переговоры' },
    { amt: 2_400_000.5, close: dateStr(1), stage: 'nego' },
  ],
  [
    'deal',
    { co: 'Новый клиент', owner: 'Марине Горлицкой', biz: 'Tarvik Tech' },
    { co: 'Новый клиент', owner: person('u2').name, biz: 'tech' },
  ],
  [
    'task',
    { t: 'Созвон', st: 'в работе', tags: ['api', 'web'], watch: ['Берестова', 'Тимур Ахмеров'] },
    { st: 'doing', tags: ['api', 'web'], watch: [person('u6').name, person('u3').name] },
  ],
  [
    'invoice',
    { cl: 'velmora home', lines: [{ n: 'Свет', q: '2', p: '1,2 млн' }] },
    { cl: 'Velmora Home', lines: [{ n: 'Свет', q: 2, p: 1_200_000 }] },
  ],
  ['activity', { when: 'завтра в 15:00', who: 'я' }, { when: dateStr(1), time: '15:00', who: ME.name }],
  ['user', { name: 'Иван Петров', email: 'petrov@tarvik.ru' }, { name: 'Иван Петров', email: 'petrov@tarvik.ru' }],
  ['activity', { when: '2027-03-05T09:30:00Z', time: '10:00' }, { time: '10:00' }],
  ['activity', { deal: 'Оснащение 12 магазинов', time: 'в 15:00' }, { deal: 'D-1042', time: '15:00' }],
  [
    'task',
    { cl: ['Собрать', 'Отправить'], due: 'через неделю' },
    {
      cl: [
        { t: 'Собрать', d: false },
        { t: 'Отправить', d: false },
      ],
      due: dateStr(7),
    },
  ],
  [
    'invoice',
    {
      lines: [
        { n: 'Кофе', q: 10, p: 500 },
        { n: 'Чай', q: '5 уп.', p: 'дорого' },
      ],
    },
    {
      lines: [
        { n: 'Кофе', q: 10, p: 500 },
        { n: 'Чай', q: 5, p: undefined },
      ],
    },
  ],
])('a new %s is filled in as people write: %o', async (type, values, expected) => {
  expect(await draft(type, values)).not.toContain('Не удалось');
  expect(entered()).toMatchObject(expected);
});

test('what can’t be read stays empty, and the model is told', async () => {
  // One readable value among six that aren't: text that is no amount, date, person or stage, an
  // object where a word belongs, and an id, which a draft may not set.
  const values = {
    name: 'Свет',
    amt: 'много',
    close: 'когда-нибудь',
    owner: 'Иван Грозный',
    src: { a: 1 },
    stage: 'ура',
    id: 'D-1',
  };
  const said = await draft('deal', values);
  expect(said).toContain('открыт с полями: name. Не удалось прочитать: amt, close, owner, src, stage, id.');
  expect(entered()).toMatchObject({ name: 'Свет', owner: '', stage: '', amt: undefined, close: '' });
  const remark = () => $('[data-wrap=close]')!.textContent;
  expect(remark()).toContain('Не удалось прочитать: когда-нибудь');

  await userEvent.keyboard('{Control>}{Enter}{/Control}');
  expect(MODALS, 'a stage and an owner are missing').toHaveLength(1);
  // The failed attempt to save must not wipe the remark; it goes once the field is filled in. The
  // form stays open after the second attempt too, since stage and owner are still empty, and so
  // the remark can be read again.
  expect(remark()).toContain('Не удалось прочитать: когда-нибудь');
  await userEvent.fill($('[data-wrap=close] input')!, 'завтра');
  await userEvent.keyboard('{Control>}{Enter}{/Control}');
  expect(remark()).not.toContain('Не удалось');
});

test('a time that the record has no place for is not dropped unseen', async () => {
  // A deal has a closing date but no hour, so the value is reported as unread instead of quietly
  // losing «15:00».
  expect(await draft('deal', { name: 'Свет', close: 'завтра, 15:00' })).toContain('Не удалось прочитать: close.');
});

test('what doesn’t fit a field stands there, with the message of that field', async () => {
  expect(await draft('sku', { n: 'Лампа', sku: 'лампа 5' })).toContain('sku — Формат: две буквы, дефис');
  expect($('[data-wrap=sku]')!.textContent).toContain('Формат: две буквы, дефис');
  // Unlike an unreadable value, one of the wrong format is kept in the field for the user to
  // correct.
  expect(entered()).toMatchObject({ sku: 'лампа 5' });
});

test('no form opens once the answer has been stopped', async () => {
  const stopping = new AbortController();
  const tool = lmTools(step, 'copchat', stopping.signal).find(({ name }) => name === 'draft_record')!;
  // Not awaited, so that abort() comes before the tool has finished. The rejection and the empty
  // MODALS together show that the signal is heeded before a form opens.
  const opening = tool.execute({ type: 'deal', values: { name: 'Свет', co: 'Velmora' } });
  stopping.abort();
  await expect(opening).rejects.toThrow();
  expect(MODALS).toHaveLength(0);
});

test('with a business chosen, the records are found that its screens show', async () => {
  S.biz = 'tech';
  const found = await find('deal');
  // The count is compared with xShown(), so that the model and the screen speak of the same deals;
  // «only» tells the model that the total covers one business.
  expect(found).toMatchObject({ total: xShown('deal').length, only: expect.stringContaining('Tarvik Tech') });
  expect(found.total).toBeLessThan(DEALS.length);
  S.biz = 'all';
  expect(await find('deal')).not.toHaveProperty('only');
});

test('a company that nobody knows is pointed out, with those that sound like it', async () => {
  const remark = 'Такого названия в справочнике ещё нет, похожие: Velmora Home';
  expect(await draft('deal', { name: 'Свет', co: 'Велмора Хоум' })).toContain(`co — ${remark}. `);
  expect($('[data-wrap=co]')!.textContent).toContain(remark);
});

test.each<[string, () => unknown]>([
  ['fills in another form', () => xForm('task')],
  [
    'writes a message',
    () => {
      const field = element<HTMLTextAreaElement>(html`<textarea></textarea>`);
      $('#view')!.append(field);
      field.value = 'И ещё';
      field.focus();
    },
  ],
])('nothing opens while the person %s', async (_, begin) => {
  begin();
  // MODALS is copied, since the same array compared with itself would show no change.
  const [modals, focus] = [[...MODALS], document.activeElement];
  for (const said of [
    await draft('deal', { name: 'Свет' }),
    await use('open_record', { type: 'deal', id: 'D-1042' }),
    await use('open_screen', { route: 'finance' }),
  ])
    expect(said).toMatch(/^! Ничего не открыто/);
  expect([[...MODALS], document.activeElement, S.route, $('.drawer')]).toEqual([modals, focus, 'crm', null]);
  expect(step).not.toHaveBeenCalled();
});

test.each<[string, () => void]>([
  [
    'has signed out',
    () => {
      S.logged = false;
    },
  ],
  ['has left the page locked', lock],
])('nothing is read or opened while the person %s', async (_, leave) => {
  leave();
  for (const [name, input] of [
    ['find_records', { type: 'deal' }],
    ['get_record', { type: 'deal', id: 'D-1042' }],
    ['open_screen', { route: 'finance' }],
  ] as const)
    expect(await use(name, input)).toMatch(/^! Пользователя нет на месте/);
  // Setting S.logged in beforeEach doesn't lift the lock, which would go on refusing tool calls in
  // the tests that follow.
  A.uxUnlockFace!(document.body);
});

test('beside the dock the screen changes; a conversation that fills the screen gets links', async () => {
  // For aimsgs the tools answer with links and move nothing, as the check of the route and the
  // drawer shows. The calls further down use the default copchat, and there the drawer and the
  // screen do open.
  expect(await use('open_record', { type: 'deal', id: 'D-1042' }, 'aimsgs')).toContain('[ID](rec:deal:D-1042)');
  expect(await use('open_screen', { route: 'finance', tab: 'banks' }, 'aimsgs')).toContain('(go:finance.banks)');
  expect(await use('open_screen', { route: 'finance', tab: 'calendar' }, 'aimsgs')).toContain('(go:finance)');
  expect([S.route, $('.drawer')]).toEqual(['crm', null]);

  await use('open_record', { type: 'deal', id: 'D-1042' });
  expect($('.drawer')!.textContent).toContain('Velmora Home');
  await use('open_screen', { route: 'finance', tab: 'banks' });
  expect([S.route, S.tab]).toEqual(['finance', 'banks']);
  await draft('deal', { name: 'Свет' });
  expect(MODALS).toHaveLength(1);
});

test('the model sees and does no more than the user may', async () => {
  const MANAGER = 3;
  PERMS.CRM[MANAGER] = 'own';
  XS.asRole = MANAGER;
  // The deal exists but isn't this user's own; the answer calls it not found and so doesn't give
  // its existence away.
  expect(await use('get_record', { type: 'deal', id: 'D-1042' })).toBe('! Запись D-1042 не найдена в Сделки');
  const own = DEALS.filter(({ owner }) => owner === ME.name).length;
  expect((await find('deal')).total).toBe(own);
  expect(await find('invoice')).toMatch(/^! Неизвестный тип или нет доступа у роли: invoice/);
  expect(await use('open_screen', { route: 'finance' })).toBe('! Раздел недоступен роли или не существует: finance');
  PERMS.CRM[MANAGER] = 'read';
  expect(await draft('deal', { name: 'Свет' })).toBe('! Роль не может создавать сделки');
  expect(MODALS).toHaveLength(0);
});

// The first two can be read from any plain object, so a bare lookup by key would find something
// that is no record type.
test.each(['constructor', '__proto__', '', 'nothing'])('there is no type "%s"', async (type) => {
  for (const name of ['find_records', 'describe_type', 'draft_record'])
    expect(await use(name, { type, values: {} })).toMatch(/^! Неизвестный тип/);
});

test('nobody outside hears who is ill', async () => {
  const ill = LEAVE_REQ.find(({ type }) => type === 'sick')!;
  expect(await use('get_record', { type: 'leave', id: ill.id })).toMatch(/^! Запись/);
  // A hit for this word would give the illness away just as opening the request would, so the
  // search has to find nothing either.
  expect((await find('leave', { query: 'больничный' })).total).toBe(0);
});
