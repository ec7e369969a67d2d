/*
 * Tests the dashboard: its figures by period, business and role, the widgets, the feed of events,
 * and the animated pulse. Most tests change shared state (the chosen business, the role, the
 * records or the registered modules), call refresh and read the page. Live ticks and live events
 * must show without a refresh. Modules matter because links and parts for some roles depend on
 * which ones are registered, so tests add what they need and delete it again. No records are reset
 * between tests, hence the clearing up by hand.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { BIZ, BIZ_BY, BOTS, INTEG, INVOICES, ROLES } from '#data';
import { $, $$, EMPTY, html, monthName, S, store } from '#kit';
import '#kit/styles.css';
import { DASH_BANDS } from '#modules/dashboard/dashboard.ts';
import { setService } from '#modules/integrations/service.ts';
import '#modules/styles.css';
import '#record-types/finance/bank.ts';
import '#record-types/finance/invoice.ts';
import { XS } from '#records';
import '#records/styles.css';
import { chatSend, go, liveTick, MODS, mod, PULSE, pushEvent, refresh } from '#shell';
import '#shell/styles.css';
import { figures, text } from '../page/read.ts';
import { start } from '../page/start.ts';

beforeEach(() => start('dashboard', { cop: false, dashPeriod: 'month' }));

const titles = (): string[] => $$('.widgets h3').map((el) => el.textContent.trim());
const click = (name: string) => page.getByRole('button', { name, exact: true }).click();

test.each([
  ['Сегодня', 'Выручка сегодня', '172 млн ₽', '24,1 млн ₽'],
  ['Неделя', 'Выручка за неделю', '1,16 млрд ₽', '163,3 млн ₽'],
  ['Месяц', `Выручка за ${monthName()}`, '2,73 млрд ₽', '383,4 млн ₽'],
  ['Квартал', 'Выручка за квартал', '11,94 млрд ₽', '1,68 млрд ₽'],
])('the period "%s" covers revenue and profit, but no balances', async (period, label, revenue, profit) => {
  await page.getByRole('radio', { name: period, exact: true }).click();
  expect(text('.kpi .label')).toBe(label);
  // The first two figures follow the period. Money on accounts and overdue debts are states of the
  // moment, so they stay the same in the four cases.
  expect(figures().slice(0, 4)).toEqual([revenue, profit, '6,11 млрд ₽', '51,9 млн ₽']);
});

test('one business shows its share of the money, its own debtors, and the holding’s other figures', () => {
  const holding = figures();
  S.biz = 'tech';
  refresh();
  // The money is shared out by revenue: 334,8 million of 2,73 billion is about 12,3 %, and that
  // part of 6,11 billion gives some 749 million. Debts are the business's own, here none. From the
  // fifth figure on, those of the holding remain.
  expect(figures()).toEqual(['334,8 млн ₽', '47 млн ₽', '748,7 млн ₽', '0 ₽', ...holding.slice(4)]);
  expect(text('.kpi:nth-child(3)')).toContain('доля в деньгах холдинга');
  expect(text('.page-head p')).toContain('Показан Tarvik Tech. Mirel собрал');
  S.biz = 'logistics';
  refresh();
  expect(text('.kpi:nth-child(4)')).toContain('51,9 млн ₽ −8,4%2 счёта');
  S.biz = 'capital';
  refresh();
  expect(text('.widgets')).toContain('У этого бизнеса нет активных проектов');
});

/** For one test, two modules that are closed to some roles. */
function withModules(): void {
  mod({ id: 'finance', name: 'Финансы', icon: 'wallet', perm: 'Финансы' });
  mod({ id: 'trading', name: 'Трейдинг', icon: 'candles', perm: 'Трейдинг' });
  // Registered as a hook and not written at the end of a test, so that the modules go even if an
  // expectation fails.
  onTestFinished(() => {
    delete MODS.finance;
    delete MODS.trading;
  });
}

test('a role hears only of what it may see and decide', () => {
  withModules();
  // Cuts the part about waiting decisions out of the head, in singular or plural; it is undefined
  // if the head has no such part.
  const head = () => text('.page-head p')?.match(/\d+ жд[уё]т.*/)?.[0];
  expect([head(), text('.brief')]).toEqual(['5 ждут вашего решения.', expect.stringContaining('Сетка BTC')]);
  XS.asRole = ROLES.indexOf('Менеджер');
  refresh();
  expect([head(), text('.brief')]).toEqual([undefined, expect.not.stringContaining('BTC')]);
  XS.asRole = null;
});

test('a business without revenue has no trend and no margin', () => {
  const biz = { ...BIZ[0], id: 'fit', rev: 0, margin: 0, growth: 0 };
  BIZ.push(biz);
  // A business is looked up both in the list and by its id, so it has to be entered in both, and
  // removed from both.
  BIZ_BY.fit = biz;
  S.biz = 'fit';
  refresh();
  const said = $$('.kpi')
    .slice(0, 4)
    .map((el) => el.textContent.replace(/\s+/g, ' ').trim());
  // Without revenue there is nothing to divide by, so dashes stand in place of numbers and trends.
  // Debts are a plain sum, and there zero is a real answer.
  expect(said).toEqual([
    `Выручка за ${monthName()}—`,
    'Чистая прибыль—',
    'Деньги на счетах—',
    'Просроченная дебиторка0 ₽ 0 счетов',
  ]);
  BIZ.pop();
  delete BIZ_BY.fit;
});

test('the figures follow the records', () => {
  const late = INVOICES.filter(({ st }) => st === 'overdue');
  late[0].st = 'paid';
  refresh();
  // Of two overdue invoices worth 51,9 million together, the one of 7,9 million is left, and the
  // word for invoice takes its singular form.
  expect(text('.kpi:nth-child(4)')).toContain('7,9 млн ₽ −8,4%1 счёт');

  expect(text('.widgets')).toContain('3 с ошибками');
  for (const { id } of INTEG) setService(id, { st: 'ok' });
  refresh();
  expect(text('.widgets')).toContain('Ошибок нет');
  late[0].st = 'overdue';
});

test('only what is there can be opened', () => {
  // A button without a tab gives null, so that a link to a module as a whole can be told from one
  // to a tab.
  const links = () => $$('#view button[data-a=go]').map(({ dataset: { r = '', t } }) => [r, t ?? null]);
  expect(links()).toEqual([]);
  mod({ id: 'bi', name: 'BI', icon: 'chart', perm: 'Командный центр', render: () => EMPTY });
  mod({
    id: 'finance',
    name: 'Финансы',
    icon: 'wallet',
    perm: 'Финансы',
    tabs: [['payments', 'Платежи']],
    render: () => EMPTY,
  });
  refresh();
  expect(links()).toContainEqual(['bi', null]);
  // Of the three tabs that the screen would lead to, this one alone exists.
  expect(links().filter(([route, tab]) => route === 'finance' && tab)).toEqual([['finance', 'payments']]);
  delete MODS.bi;
  delete MODS.finance;
});

test('who has no access to finances and trading reads no requests, figures and events of them', () => {
  withModules();
  const event = { id: '', ic: 'box', sev: 'ok', d: '', at: Date.now() } as const;
  // Sends the same event to a section that the role may not see and to one that it may, so that a
  // missing event proves the filter and not an empty feed.
  const happen = (t: string, live = false) => {
    for (const route of ['trading', 'crm']) pushEvent({ ...event, ch: 'ops', route, t: `${t} ${route}` }, live);
  };
  happen('Раньше');
  expect($('.appr')).not.toBeNull();
  expect(figures()).toHaveLength(8);
  XS.asRole = 3;
  refresh();
  happen('Сейчас', true);
  // The page isn't drawn again after this, so what is read below is still what the role saw.
  XS.asRole = null;
  // The newest comes first. One event came before the role changed and one after, so both the
  // drawing of the feed and the live addition have to filter.
  expect($$('[data-feed] b').map((el) => el.textContent)).toEqual(['Сейчас crm', 'Раньше crm']);
  expect([$('.appr'), $('[data-live=portfolio]')]).toEqual([null, null]);
  expect(text('.kpis')).not.toMatch(/прибыль|на счетах|дебиторка|Портфель/);
  expect(figures()).toHaveLength(4);
});

test('widgets can be hidden for good, and all brought back', async () => {
  const all = titles();
  expect(all).toHaveLength(10);
  await click('Настроить');
  await page.getByLabelText('Бизнесы').click();
  await click('Сохранить');
  expect(titles()).toEqual(all.filter((title) => title !== 'Бизнесы'));
  // The ids of the hidden widgets are stored, not those of the shown ones; showing all leaves an
  // empty list.
  expect(store.get('dashHide', null)).toEqual(['biz']);
  await click('Настроить');
  await click('Показать все');
  expect(titles()).toEqual(all);
  expect(store.get('dashHide', null)).toEqual([]);
});

test.each([['"kpi"'], ['{"kpi":true}'], ['null'], ['7'], ['{'], ['["gone"]']])(
  'the stored setting %s hides nothing',
  async (stored) => {
    // Wrong types, broken JSON and an id that no widget has: none of them may hide a widget or
    // keep the page from being drawn.
    localStorage.setItem('kolmo.dashHide', stored);
    // A module is evaluated once for each address, so the stored text in the query makes the
    // browser run it anew with this setting in place.
    await import(/* @vite-ignore */ `/app/app/tarvik-mirel/modules/dashboard/widgets.ts?${stored}`);
    refresh();
    expect(titles()).toHaveLength(10);
    expect($('.kpis')).not.toBeNull();
  },
);

test('a live tick changes the live figures and nothing else', () => {
  // The callback does nothing, as the records are fetched by takeRecords. That works because
  // nothing is awaited before it: otherwise they would go to the callback and be lost here.
  const changes = new MutationObserver(() => {});
  changes.observe($('#view')!, { subtree: true, childList: true, characterData: true, attributes: true });
  const before = text('[data-live=portfolio]');
  for (let i = 0; i < 10; i++) liveTick();
  expect(text('[data-live=portfolio]')).not.toBe(before);
  const touched = changes
    .takeRecords()
    .map(({ target }) => (target instanceof Text ? target.parentElement! : target) as Element);
  expect(touched.filter((el) => !el.closest('[data-live], [data-chg], .chart, .feed'))).toEqual([]);
});

test('new events go to the top of the feed, which keeps seven, and nothing moves around them', () => {
  const push = (t: string, live: boolean) =>
    pushEvent({ id: t, ic: 'box', sev: 'ok', ch: 'ops', t, d: t, at: Date.now(), route: 'erp' }, live);
  for (let i = 1; i <= 7; i++) push(`Событие ${i}`, false);
  refresh();
  // The places as text, so that two moments can be compared as a whole.
  const places = () => $$('.widgets > *').map((el) => JSON.stringify(el.getBoundingClientRect()));
  const before = places();
  const long = 'Взаиморасчёты с контрагентами Северо-Западного федерального округа завершены '.repeat(3);
  // The second title is far too long for a line. It must neither make the feed grow nor push the
  // widgets about, and the first one moves to second place.
  for (const t of ['Первое', long]) push(t, true);
  expect($$('.feed .item b').map((b) => b.textContent)).toHaveLength(7);
  expect(text('.feed .item:nth-child(2) b')).toBe('Первое');
  expect(places()).toEqual(before);
});

test('what other sections say stands between the head and the widgets', () => {
  DASH_BANDS.push(() => html`<p id="band">Новое</p>`);
  refresh();
  expect($('#band')!.previousElementSibling!.className).toBe('page-head');
  expect($('#band')!.nextElementSibling!.className).toBe('grid widgets');
  DASH_BANDS.pop();
});

test('the pulse has three speeds', async () => {
  const button = $('[data-a=pulseSpeed]')!;
  // Three presses go round once and end at the normal speed, where the pulse began. The text is
  // read from the same button, so it has to change in place.
  const speeds = Array.from({ length: 3 }, () => {
    button.click();
    return button.textContent;
  });
  expect(speeds).toEqual(['Скорость ×2', 'Скорость ×0,5', 'Скорость ×1']);
});

test('the channels of the pulse lead to their modules, as far as there are any', () => {
  mod({ id: 'crm', name: 'CRM', icon: 'box', perm: 'CRM', render: () => EMPTY });
  refresh();
  // Can be deleted at once, since the channels have been drawn with it already.
  delete MODS.crm;
  const channels = $$('.pulse [data-live] > *').map((el) => [$('b', el)!.textContent, el.dataset.r]);
  expect(channels.slice(0, 2)).toEqual([
    ['Продажи', 'crm'],
    ['Финансы', undefined],
  ]);
});

test('Mirel is asked for the reasons in its dock', async () => {
  const ask = vi.fn();
  // The sending is replaced, so the question is recorded and no answer is started.
  chatSend.now = ask;
  await click('Разобрать причины');
  expect($('#shell.cop')).not.toBeNull();
  expect(ask).toHaveBeenCalledWith('copchat', 'Почему упала маржа Tarvik Logistics?');
});

test('the emergency stop asks first, then stops every bot', async () => {
  // The states are copied out, so that after cancelling they can be compared bot by bot.
  const on = BOTS.map((bot) => bot.on);
  await click('Стоп-кран');
  await click('Отмена');
  expect(BOTS.map((bot) => bot.on)).toEqual(on);
  await click('Стоп-кран');
  await click('Остановить ботов');
  expect(S.kill).toBe(true);
  await expect.poll(() => text('.widgets')).toContain('Ботов в работе: 0 из 5');
});

test('a meeting needs a topic', async () => {
  await click('Назначить встречу');
  // Pressed with the topic empty: the dialog stays open with the message at the field, and can be
  // completed.
  await click('Назначить');
  expect(text('.modal .field.err .fh')).toBe('Введите тему встречи');
  await page.getByLabelText('Тема').fill('Бюджет');
  await click('Назначить');
  expect($('.modal')).toBeNull();
  expect(text('.toast:last-child p')).toBe('Встреча назначена, приглашения отправлены');
});

test('the pulse goes on when one comes back, and fits the place that it has then', async () => {
  // Looked up anew at each use, as going to another screen and back may put a different canvas in
  // its place.
  const traces = () => $<HTMLCanvasElement>('.pulse canvas')!;
  // The canvas fits if its pixels match the shown size times the density, which counts the zoom
  // and ends at 2. It also has to hold something: one byte that isn't zero is enough.
  const isDrawn = () => {
    const { width, height, clientWidth, clientHeight } = traces();
    const density = Math.min(devicePixelRatio * traces().currentCSSZoom, 2);
    const picture = traces()
      .getContext('2d')!
      .getImageData(0, 0, width || 1, height || 1).data;
    return (
      width === Math.round(clientWidth * density) &&
      height === Math.round(clientHeight * density) &&
      picture.some(Boolean)
    );
  };
  mod({ id: 'crm', name: 'CRM', icon: 'box', perm: 'CRM', render: () => EMPTY });
  await expect.poll(isDrawn).toBe(true);
  for (const zoom of ['1', '1.25', '1']) {
    go('crm');
    // Time enough for some frames to pass while the pulse is out of the page, so that coming back
    // has to set it going again.
    await new Promise((done) => setTimeout(done, 60));
    // The zoom changes while the dashboard is away, so the canvas has to be measured anew on
    // return. The last round goes back to the first size.
    $('#view')!.style.zoom = zoom;
    go('dashboard');
    // Opening the screen that is already open draws it once more; the pulse must carry on with the
    // canvas that is there after that.
    go('dashboard');
    await expect.poll(isDrawn).toBe(true);
    // It moves: only a pulse in sight is drawn anew.
    const clear = vi.spyOn(CanvasRenderingContext2D.prototype, 'clearRect');
    const { count } = PULSE;
    // A canvas gives the same context object each time, so the spy can tell whether the present
    // canvas was cleared for a new picture. The count alone could rise with nothing drawn on it.
    await expect
      .poll(() => PULSE.count > count + 2 && clear.mock.contexts.includes(traces().getContext('2d')!))
      .toBe(true);
    clear.mockRestore();
  }
  delete MODS.crm;
});
