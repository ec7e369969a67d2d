import { afterEach, expect, test } from 'vitest';
import { ROLES } from '#data';
import { $, $$, element, html, S } from '#kit';
import { XS, xUpdate } from '#records';
import { go, readHash } from '#shell';
import '../page/whole.ts';

// The assistant comes after the page that it belongs to.
const { aiAnswer } = await import('#assistant/answers/answer.ts');
const { DO } = await import('#assistant/deeds/deeds.ts');

S.logged = true;
afterEach(() => {
  S.biz = 'all';
  XS.asRole = null;
});

const plain = (el: HTMLElement) => el.textContent.replace(/\s+/g, ' ').trim();

async function ask(question: string) {
  const { html: answer, acts = [] } = await aiAnswer(question);
  const said = element(html`<div>${answer}</div>`);
  return { said, text: plain(said), leads: acts.flatMap(([, does]) => /^go:(.*)/.exec(does)?.[1] ?? []) };
}

test.each([
  ['Сколько денег на счетах?', 'finance.overview'],
  ['Кто нам должен?', 'finance.invoices'],
  ['Какие платежи ждут согласования?', 'finance.payments'],
  ['Какие сделки в работе?', 'crm.pipeline'],
  ['Выручка по бизнесам', 'bi.dash', 'holding.compare'],
  ['Выручка по городам', 'bi.dash'],
  ['Прогноз прибыли', 'finance.overview'],
  ['Где сократить расходы?', 'finance.overview'],
  ['Сравни маржу бизнесов', 'holding.compare'],
])('the figures of "%s" are those of the screens', async (question, ...screens) => {
  for (const biz of ['all', 'logistics']) {
    S.biz = biz;
    const { said } = await ask(question);
    const figures = $$('li b, dd b, td.num', said).map(plain);
    expect(figures.join()).toMatch(/\d/);
    const shown = screens.map((screen) => {
      const { route, tab } = readHash(screen);
      go(route, tab);
      return plain($('#view')!);
    });
    expect(figures.filter((figure) => !shown.join().includes(figure))).toEqual([]);
  }
});

test.each([
  ['Сколько нам должны клиенты?', 'finance.invoices'],
  ['Какие счета не оплачены?', 'finance.invoices'],
  ['Сколько оплатили за неделю?', 'finance'],
  ['Остаток на счетах', 'finance'],
  ['Почему упала маржа Tarvik Logistics?', 'bi.dash'],
  ['Почему упала маржа Tarvik Café?', 'holding.compare'],
  ['сравни маржу бизнесов', 'holding.compare'],
  ['Прогноз выручки', 'finance'],
  ['Прогноз по сделкам', 'crm.pipeline'],
  ['Какой риск по ботам?', 'trading'],
  ['Что важного на складе?', 'erp.inventory'],
  ['Какая платформа у приложения?', 'apps'],
  ['Какая зарплата у бухгалтера?', 'hr.recruit'],
  ['Что я должен сделать сегодня?', 'finance.payments'],
])('"%s" leads to %s', async (question, screen) => {
  expect((await ask(question)).leads[0]).toBe(screen);
});

test('a lost deal is neither open nor waiting for anybody', async () => {
  const before = await ask('Какие сделки в работе?');
  expect(before.text).toMatch(/13 сделок.*VoltBazar/);
  xUpdate('deal', 'D-1049', { stage: 'lost' });
  const { text } = await ask('Какие сделки в работе?');
  expect(text).toContain('12 сделок');
  expect(text).not.toContain('VoltBazar');
});

test('what has been done is not offered again', async () => {
  expect((await ask('Что важного сегодня?')).text).toContain('предлагаю вторую реплику');
  expect((await ask('подготовь КП')).text).toContain('нужно ваше подтверждение');
  DO.scaleGpu!();
  DO.sendKp!();
  expect((await ask('Что важного сегодня?')).text).not.toContain('реплику');
  expect((await ask('подготовь КП')).text).toContain('уже отправлено');
});

test('nobody hears of modules that are closed to them', async () => {
  XS.asRole = ROLES.indexOf('Оператор');
  const [day, risks, debts] = [
    await ask('Что важного сегодня?'),
    await ask('Какие риски на этой неделе?'),
    await ask('Кто нам должен?'),
  ];
  expect(day.text).toContain('Lenorra');
  expect(day.text).not.toMatch(/Выручка|согласовании|память/);
  expect(risks.text).toContain('Café');
  expect(risks.text).not.toMatch(/просроч|просадки|не отвечает/);
  expect(debts.text).toContain('не имеет доступа');
  expect([...day.leads, ...risks.leads, ...debts.leads].filter((screen) => screen.startsWith('finance'))).toEqual([]);
});
