/*
 * Drives the dispensing counter of a pharmacy on the whole page: scanning, selling, prescriptions,
 * expiry, writing off and read-only access. Before each test the records are reset and the counter
 * is opened without a chosen batch; the helpers then fill its fields, press buttons by their
 * action and read the latest toast. The results are checked both on the screen and in the shared
 * data, namely the stock of a batch, the journal DISP and the state S.ph.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../page/whole.ts';
import { AUDIT, BATCHES, DISP } from '#data';
import { $, $$, addDays, closeDrawer, DRAWER, dateStr, S, topModal } from '#kit';
import { DB, xCreate, xGet, xOpen, xUpdate } from '#records';
import { POV } from '#roles/rights/levels.ts';
import { personaApply } from '#roles/switching/apply.ts';
import { drawn } from '../page/drawn.ts';
import { figures, text, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

const batch = (id: string) => xGet('batch', id)!;
const counter = (id = '') => start('pharma', { tab: 'disp', ph: { b: id, err: '', code: '' } });
const field = (id: string) => $<HTMLInputElement>(`#${id}`)!;
const press = (action: string) => $<HTMLButtonElement>(`[data-a=${action}]`)!.click();
const said = () => words($$('.toast').at(-1));

/**
 * Sets the given fields directly, sells and returns the answer of the page. Fields that aren't
 * named keep what the page has put in them, so a call without phQty sells one pack.
 */
function sell(values: { phQty?: string; phRx?: string }): string {
  for (const [id, value] of Object.entries(values)) field(id).value = value;
  press('phSell');
  return said();
}

beforeAll(() => DB.init());

beforeEach(() => {
  DB.newDay();
  DB.reset();
  // said() reads the last toast on the page, so one left by an earlier test could pass for an
  // answer.
  for (const el of $$('.toast')) el.remove();
  counter();
});

afterEach(() => {
  vi.useRealTimers();
  // POV is shared by reference, so its keys are deleted one by one, and before personaApply()
  // runs, so that no right set by a test is still there.
  for (const id in POV) delete POV[id];
  personaApply();
});

test('a pack is scanned wherever the focus is and sold by keys alone, and the sale is kept', async () => {
  // With everything else at zero, ПТ-603 is the one batch left in stock that the scan can lead to.
  for (const { id } of BATCHES) if (id !== 'ПТ-603') xUpdate('batch', id, { q: 0 });
  $('#view [role=tab]')!.focus();
  await userEvent.keyboard('0104607123456789215AAAAAAA93dGVz{Enter}');
  expect(text('.panel form + .named b')).toBe('Лоратадин 10 мг №10');
  expect(document.activeElement).toBe(field('phQty'));
  await userEvent.keyboard('2{Enter}');
  expect(said()).toBe('Отпущено: Лоратадин 10 мг №10 × 2. Код выведен из оборота в «Честном знаке»');
  expect(batch('ПТ-603').q).toBe(178);
  expect(AUDIT[0]).toMatchObject({ what: 'Отпуск лекарства', obj: 'Лоратадин 10 мг №10 × 2' });
  expect(words($('.tbl tbody tr'))).toMatch(/Л-551022без рецепта2 580 ₽235 ₽/);
  expect([document.activeElement, field('phCode').value]).toEqual([field('phCode'), '']);
  // Dropping what is in memory and reading again shows that the 178 packs come from storage.
  await DB.flush();
  DB.forget();
  await DB.read();
  expect(batch('ПТ-603').q).toBe(178);
});

test('the journal keeps what was sold, with its day, and a prescription is good for one sale', async () => {
  counter('ПТ-602');
  sell({ phRx: 'ЭР-2027-1001' });
  const first = () => $$('td', $('.tbl tbody tr')!).map(words);
  // The first cell is left out because the time is written differently once the sale is of
  // yesterday; the other cells must stay the same.
  const [, ...sale] = first();
  vi.useFakeTimers({ toFake: ['Date'], now: addDays(new Date(), 1).setHours(10, 0) });
  DB.newDay();
  await restart();
  counter('ПТ-602');
  const last = $$('td', $$('.tbl tbody tr').at(-1)).map(words);
  expect([$$('.tbl tbody tr').length, last]).toEqual([4, [expect.stringMatching(/^вчера, \d\d:\d\d$/), ...sale]]);
  // The number was sold in capitals and is typed in small letters here: the comparison ignores
  // case, while the message repeats what was typed.
  expect(sell({ phRx: 'эр-2027-1001' })).toBe('Рецепт эр-2027-1001 уже погашен');
  // Nobody hands out the same one every day.
  expect(DISP.map(({ rx }) => rx)).toEqual([undefined, 'ЭР-2026-882204', undefined, 'ЭР-2027-1001']);
});

test('a code has to be whole, and some batch has to be in stock', () => {
  const scan = (code: string) => {
    field('phCode').value = code;
    press('phScan');
    return S.ph.err;
  };
  // This code has 19 characters and is refused; the next has 20 and is accepted.
  expect(scan('0104607123456789215')).toBe('Код слишком короткий: отсканируйте DataMatrix целиком');
  expect([scan('01046071234567892150'), !!S.ph.b]).toEqual(['', true]);
  for (const { id } of BATCHES) xUpdate('batch', id, { q: 0 });
  expect(scan('')).toBe('Партия не найдена');
  expect(text('.c4 .note.err')).toBe('Партия не найдена');
  // Though the field was empty, the state holds a full code of 32 characters after the scan.
  expect(S.ph.code).toMatch(/^0104607123456789215[\dA-Z]{7}93.{4}$/);
});

test('the batch that expires first goes first, unless it has expired', () => {
  counter('ПТ-601');
  expect(text('.note.warn')).toContain('FEFO: сначала отпустите серию П-22987');
  press('phFefo');
  expect(S.ph.b).toBe('ПТ-606');
  expect(text('.note.warn')).toBeUndefined();
  // ПТ-606 expired yesterday now, so it may no longer be recommended ahead of ПТ-601.
  xUpdate('batch', 'ПТ-606', { exp: dateStr(-1) });
  counter('ПТ-601');
  expect(text('.note.warn')).toBeUndefined();
});

// A string has to be the whole answer, a pattern just has to match. The cases cover more than is
// in stock (41 of 40), quantities that aren't positive whole numbers, prescription numbers that
// are missing, malformed or used up, and one that is good.
test.each([
  ['ПТ-606', { phQty: '41' }, 'В наличии только 40 уп.'],
  ['ПТ-606', { phQty: '1,5' }, 'Введите целое число упаковок'],
  ['ПТ-606', { phQty: '-2' }, 'Введите целое число упаковок'],
  ['ПТ-602', { phRx: '' }, /^Укажите номер/],
  ['ПТ-602', { phRx: 'ЭР-26-881204' }, /^Укажите номер/],
  ['ПТ-602', { phRx: 'ЭР-2026-881' }, /^Укажите номер/],
  ['ПТ-602', { phRx: 'эр-2026-881204' }, 'Рецепт эр-2026-881204 уже погашен'],
  ['ПТ-602', { phRx: 'эр-2026-881205' }, /, рецепт эр-2026-881205 погашен$/],
])('%s with %o: %s', (id, values, message) => {
  counter(id);
  const { q } = batch(id);
  const sales = DISP.length;
  const answer = sell(values);
  if (typeof message === 'string') expect(answer).toBe(message);
  else expect(answer).toMatch(message);
  const isSold = answer.startsWith('Отпущено');
  // A sale takes one pack and adds one line to the journal; a refusal must leave both as they
  // were.
  expect([batch(id).q, DISP.length]).toEqual(isSold ? [q - 1, sales + 1] : [q, sales]);
});

test('a batch that expires while the page is open is red and stays on the shelf the next day', async () => {
  // The last day still counts: a batch that expires today can be sold until the date changes.
  xUpdate('batch', 'ПТ-601', { exp: dateStr(0) });
  counter('ПТ-601');
  expect($('[data-a=phSell]')!.matches(':enabled')).toBe(true);
  // Just the clock moves here, so the button is still enabled and the sale itself has to compare
  // the date.
  vi.useFakeTimers({ toFake: ['Date'], now: addDays(new Date(), 1) });
  // The page hasn't heard of the new day yet.
  expect(sell({})).toBe('Срок годности истёк: продажа запрещена');
  DB.newDay();
  await drawn();
  expect($('[data-a=phSell]')!.matches(':disabled')).toBe(true);
  expect(batch('ПТ-601')).toMatchObject({ st: 'expired', q: 420 });
  start('pharma');
  expect(figures()[2]).toBe('2');
});

test('what has expired is written off at once, and the note goes', async () => {
  const late = xCreate('batch', { n: 'Цетрин', ser: 'Ц-1', exp: dateStr(-30), q: 3 });
  expect(late.st).toBe('expired');
  counter();
  expect(text('.c8 .note.err')).toMatch(/^Просрочено 2 партии: Цетрин, серия Ц-1; Ибупрофен/);
  press('phWoff');
  expect(words($('.body', topModal()!))).toContain('Ибупрофен 400 мг №30, серия И-77421: 12 уп.');
  press('confirmOk');
  await drawn();
  // The row that xCreate returned is the live one, so it shows the write-off without being fetched
  // again.
  expect([late.q, batch('ПТ-604').q]).toEqual([0, 0]);
  expect(text('.c8 .note.err')).toBeUndefined();
});

test('a single batch is written off from its record, which tells of it', async () => {
  xOpen('batch', 'ПТ-604');
  // Looks the buttons up at each call, because the record offers none once the batch is at zero.
  const offered = () => $$('footer [data-a=xActRun]', DRAWER!).map(words);
  expect(offered()).toEqual(['Списать просроченное']);
  $('footer [data-a=xActRun]', DRAWER!)!.click();
  press('confirmOk');
  await drawn();
  expect([batch('ПТ-604').q, said(), offered()]).toEqual([
    0,
    expect.stringContaining('Партия списана, акт отправлен в бухгалтерию'),
    [],
  ]);
  closeDrawer();
});

test('of very many batches, a few are named and compared', () => {
  for (let q = 1; q <= 30; q++) xCreate('batch', { n: 'Цетрин', ser: `Ц-${q}`, exp: dateStr(-30), q });
  counter();
  // Thirty new batches and ПТ-604 make 31; three are named, which leaves 28.
  expect(text('.c8 .note.err')).toMatch(/^Просрочено 31 партия: [^;]+; [^;]+; [^;]+ и ещё 28\./);
  start('pharma', { tab: 'stats' });
  const values = $$('.hbars b').map((value) => Number(words(value)));
  // The bars stop at twenty, largest first. The new batches give fifteen of them, 30 down to 16,
  // and the other five come from batches that were there before.
  expect([values.length, ...values.slice(0, 2), values.at(-1)]).toEqual([20, 420, 180, 16]);
});

test('a work screen that fails leaves the others standing', () => {
  const silent = vi.spyOn(console, 'error').mockImplementation(() => {});
  // Without its ph state the counter can't be drawn. The error is expected and must be logged
  // once, hence the silenced console.
  start('pharma', { tab: 'disp', ph: undefined });
  expect([text('#view .empty b'), silent.mock.calls.length]).toEqual(['Экран не загрузился', 1]);
  silent.mockRestore();
  $('#view [role=tab]')!.click();
  expect(figures()[0]).toBe('6');
});

test('who may only look sells nothing', () => {
  POV.cfo = { pharma: 'read' };
  personaApply('cfo');
  counter('ПТ-606');
  const button = $<HTMLButtonElement>('[data-a=phSell]')!;
  expect(button.disabled).toBe(true);
  // Enabling the button by hand lets the click through to the sale, which has to refuse by itself
  // and not rely on the disabled button.
  button.disabled = false;
  button.click();
  expect([batch('ПТ-606').q, said()]).toEqual([40, expect.stringContaining('может только просматривать')]);
});
