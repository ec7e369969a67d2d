/*
 * Checks the page of AI agents in a browser: the stop of all, rights, the wizard and the drawer.
 * Each test starts from reset data on a newly drawn page, acts by clicks or by running an action
 * by its name, and then looks at the page, at the live `AGENTS` array, or at both.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '#assistant/page/ai.ts';
import '#assistant/styles.css';
import { AGENTS, AUDIT, PERMS } from '#data';
import { $, $$, closeDrawer, closeModal, element, FN, html, refill, run, S } from '#kit';
import '#kit/styles.css';
import '#modules/styles.css';
import { DB, XS } from '#records';
import '#records/styles.css';
import { renderApp } from '#shell';
import '#shell/styles.css';
import { restart } from '../records/restart.ts';

/**
 * Copied before any test runs, because the tests change `AGENTS` in place. Refilling from it
 * during `restart` wipes the changes in memory, so whatever is found afterwards must have been
 * stored.
 */
const demo = structuredClone(AGENTS);

beforeAll(() => DB.init());

beforeEach(() => {
  DB.reset();
  // The container has to exist, and the route and tab have to be set, before `renderApp` draws
  // into it.
  document.body.innerHTML = '<div id="app"></div>';
  Object.assign(S, { route: 'ai', tab: 'agents', biz: 'all', logged: true });
  renderApp();
});
afterEach(() => {
  // The real clock returns before `newDay`, so that a test which moved the date doesn't leave its
  // day to the next one.
  vi.useRealTimers();
  DB.newDay();
  XS.asRole = null;
  closeDrawer();
  // Repeats because one window can lie over another, as when the wizard asks whether to go on
  // editing.
  while ($('.modal')) closeModal(true);
});

const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
const field = (name: string) => page.getByLabelText(name, { exact: true });
const working = () => AGENTS.flatMap(({ id, on }) => (on ? id : []));
/**
 * Runs the action with a throwaway element that carries only the id, so no card has to be found
 * and clicked.
 */
const open = (id: string) => run('openAgent', element(html`<i data-id="${id}"></i>`));
const shown = () => $('.kpi .value')!.textContent;
const settled = () => new Promise((done) => setTimeout(done));

async function stopAll(): Promise<void> {
  await press('Аварийная остановка агентов');
  await press('Остановить всех');
}

test('a stop of all agents holds over a restart and the turn of the day, until one is switched on', async () => {
  expect(shown()).toBe('8 из 9');
  await stopAll();
  await expect.poll(() => [shown(), $$('.agent:not(.off)')]).toEqual(['0 из 9', []]);
  await restart(() => refill(AGENTS, structuredClone(demo)));
  expect(working()).toEqual([]);
  const tomorrow = new Date();
  tomorrow.setDate(tomorrow.getDate() + 1);
  // Without fake timers this changes only the date: `settled` and the polling go on in real time.
  vi.setSystemTime(tomorrow);
  DB.newDay();
  await settled();
  // The changed `last` proves that the new day did reach the agents, so their staying off isn't
  // just a turn that never happened.
  expect([working(), AGENTS[2].last === demo[2].last]).toEqual([[], false]);
  $('.agent[data-id=ag-hr] [role=switch]')!.click();
  await expect.poll(shown).toBe('1 из 9');
  expect($('.agent[data-id=ag-hr] .note')!.textContent.trim()).toBe('Запущен только что');
  // The latest entry comes first. The stop counts 8 agents, not 9, because one was off already.
  expect(AUDIT.filter(({ what }) => what.includes('AI-агент')).map(({ what, obj }) => [what, obj])).toEqual([
    ['Запустил AI-агента', AGENTS.find(({ id }) => id === 'ag-hr')!.n],
    ['Остановил всех AI-агентов', '8 агентов'],
  ]);
  DB.reset();
  expect(working()).toHaveLength(8);
});

test.each(['read', 'none'] as const)('with the right "%s" people stop agents at most', async (level) => {
  // The drawer and the wizard are opened while everything is still allowed. Their controls
  // therefore exist when the right is taken away, and the actions themselves have to refuse.
  open('ag-sales');
  $('.drawer [data-a=ltab][data-v="1"]')!.click();
  run('newAgent');
  // The role is an index into this row of rights. The check below rules out -1, for a level that
  // isn't in the row, and the first role.
  XS.asRole = PERMS['AI-агенты'].indexOf(level);
  expect(XS.asRole).toBeGreaterThan(0);
  run('agCreate');
  closeModal(true);
  $('.drawer [data-fn=agentMay]')!.click();
  run('agSave');
  FN.agentToggle!(false, element(html`<i data-id="ag-sales"></i>`));
  run('newAgent');
  // Nothing tried above may have left a trace, and the second `newAgent` may not have opened the
  // wizard.
  expect([AGENTS, $('.modal')]).toEqual([demo, null]);
  run('agentsKill');
  expect(!!$('.modal')).toBe(level === 'read');
  if (level === 'none') return;
  await press('Остановить всех');
  expect(working()).toEqual([]);
});

test('the wizard makes the agent that was described, whichever way one goes through it', async () => {
  run('newAgent');
  await press('Далее');
  expect(field('Имя агента').element()).toHaveProperty('value', 'Агент продаж B2B');
  await field('Имя агента').fill('Сверщик');
  // Going back to choose another role must keep the typed name, while the instruction and the
  // tools come from the new role.
  await press('Назад');
  await page.getByRole('radio', { name: /^Финансы/ }).click();
  // A slip loses nothing.
  await userEvent.keyboard('{Escape}');
  await press('Продолжить редактирование');
  await press('Далее');
  await field('Модель').selectOptions('Claude Haiku');
  await page.getByRole('checkbox', { name: 'Календарь' }).click();
  await press('Далее');
  await page.getByRole('switch', { name: 'Создавать счета' }).click();
  await press('Создать и запустить');
  await restart(() => refill(AGENTS, structuredClone(demo)));
  // Nine agents of the demo data and the new one. Its calendar was ticked by hand, after the tools
  // that came with the role.
  expect([AGENTS.length, AGENTS.at(-1)]).toMatchObject([
    10,
    {
      n: 'Сверщик',
      role: expect.stringMatching(/^Сверяет оплаты/),
      model: 'Claude Haiku',
      on: true,
      icon: 'wallet',
      tools: ['ERP', 'Финансы', 'Почта', 'Календарь'],
      appr: 'Любой платёж',
      may: { 'Создавать счета': true },
      limit: 150,
    },
  ]);
});

test('agents that are made in the same moment are two, and one without a name gets one', () => {
  // Stops the date at one moment, so ids made from the time alone would be equal.
  vi.setSystemTime(Date.now());
  for (let i = 0; i < 2; i++) {
    run('newAgent');
    // A name of spaces counts as none.
    $<HTMLInputElement>('#agName')!.value = ' ';
    run('agCreate');
  }
  expect(AGENTS.slice(9).map(({ n }) => n)).toEqual(['Новый агент', 'Новый агент']);
  expect(AGENTS[9].id).not.toBe(AGENTS[10].id);
});

test('an agent has an instruction, a person behind its payments, and no test run while it is stopped', async () => {
  open('ag-fin');
  await field('Инструкция').fill(' ');
  await press('Сохранить');
  // The field must still be there after an attempt to save a blank instruction.
  await field('Инструкция').fill('Готовь платежи');
  $('.drawer [data-a=ltab][data-v="1"]')!.click();
  await field('Требует подтверждения').fill('');
  const canRun = () => !page.getByRole('button', { name: 'Тестовый запуск' }).element().matches(':disabled');
  expect(canRun()).toBe(true);
  $('.drawer [data-fn=agentToggle]')!.click();
  // Polled, since the button may be redrawn only after the click has returned.
  await expect.poll(canRun).toBe(false);
  await press('Сохранить');
  // Approval was emptied above, yet the saved card must name one: payments never go without a
  // person.
  await expect
    .poll(() => $('.agent[data-id=ag-fin] .panel-foot')!.textContent)
    .toContain('Подтверждение: Любой платёж');
});

test('what has been set of an agent and not saved can be taken back', async () => {
  open('ag-buy');
  const footer = () => $('.drawer > footer')!.textContent;
  // Takes both `value` and `checked`, so that one comparison covers texts, lists and tick boxes.
  const values = () => $$<HTMLInputElement>('.drawer :is(input, select, textarea)').map((el) => [el.value, el.checked]);
  const before = values();
  expect(footer()).not.toContain('Не сохранено');
  await field('Инструкция').fill('Заказывай больше');
  await field('Модель').selectOptions('GPT');
  await field('Креативность').fill('7');
  $('.drawer [name=Инструменты]')!.click();
  await press('Отменить');
  expect(values()).toEqual(before);
  // The output beside the slider is no field, so `values` misses it. It shows tenths: 3 reads as
  // 0,3.
  expect([footer(), $('#agHeat + output')!.textContent]).toEqual([expect.not.stringContaining('Не сохранено'), '0,3']);
});

test('what is set of an agent is there when it is opened again, saved or not', async () => {
  const buy = () => AGENTS.find(({ id }) => id === 'ag-buy')!;
  open('ag-buy');
  expect(field('Модель').element()).toHaveProperty('value', 'Llama 70B');
  await field('Инструкция').fill('Заказывай только по будням');
  await field('Креативность').fill('7');
  closeDrawer();
  // Closed without saving and opened again: the draft has to survive that.
  open('ag-buy');
  expect([$<HTMLTextAreaElement>('#agText')!.value, $('#agHeat + output')!.textContent]).toEqual([
    'Заказывай только по будням',
    '0,7',
  ]);
  // What is switched at once leaves alone what is being typed.
  $('.drawer [role=switch]')!.click();
  // The switch takes effect at once, but the draft must stay unsaved beside it, neither lost nor
  // stored along with it.
  expect($('.drawer > footer')!.textContent).toContain('Не сохранено');
  await press('Сохранить');
  await restart(() => refill(AGENTS, structuredClone(demo)));
  // The list shows the model as `Llama 70B`, but saving must keep the full name that the agent
  // had.
  expect(buy()).toMatchObject({
    on: false,
    text: 'Заказывай только по будням',
    heat: 7,
    model: 'Локальная Llama 70B',
    tools: ['ERP', 'Поставщики', '1С'],
  });
  // This agent hasn't been touched, so its rights and instruction are those it has from the start.
  open('ag-sales');
  const rights = $$('.drawer [data-fn=agentMay]').map((el) => el.ariaChecked === 'true');
  expect(rights).toEqual([true, true, true, false, false]);
  expect($<HTMLTextAreaElement>('#agText')!.value).toMatch(/^Ты — агент продаж холдинга/);
});
