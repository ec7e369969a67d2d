/*
 * Follows acts of completed building work from being formed to being signed or returned, and
 * checks that money, payments and screens agree. Signing is the centre of it: it raises what the
 * object has spent, adds a payment to approve and closes the act, or else changes none of these.
 * The rest covers rights, the change of periods with the day, the stage chart and the summary
 * figures. The tests share the database, the toasts and the clock, so these are put in order
 * before and after each one.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../page/whole.ts';
import { APPROVALS, COBJS, KS2 } from '#data';
import { $, $$, topModal } from '#kit';
import { DB, ENT, formOf, xCreate, xDelete, xGet, xSet, xUpdate } from '#records';
import { POV } from '#roles/rights/levels.ts';
import { personaApply } from '#roles/switching/apply.ts';
import { go } from '#shell';
import { drawn } from '../page/drawn.ts';
import { figures, words } from '../page/read.ts';
import { saved } from '../page/saved.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

const said = () => words($$('.toast').at(-1));
const act = (id: string) => KS2.find((one) => one.id === id)!;
const spent = (id: string) => xGet('cobj', id)!.spent;
const payments = () => APPROVALS.filter(({ t }) => t.startsWith('Оплата КС2'));

/** The row of a table that begins with a name, by its cells. */
const row = (name: string) =>
  $$<HTMLTableRowElement>('#view .tbl tr')
    .map(({ cells }) => [...cells].map(words))
    .find(([first]) => first === name);

/** What the act's dialog says of each kind of work: planned, accepted before, in the act, left. */
const volumes = () =>
  $$<HTMLTableRowElement>('tbody tr', topModal()).map(({ cells }) => [...cells].slice(1, 5).map(words).join(' | '));

async function press(action: string, id?: string): Promise<void> {
  // An open dialog takes precedence, and a button on the page behind it is then not found. Close
  // the dialog before pressing anything on the page.
  $(`[data-a=${action}]${id ? `[data-id="${id}"]` : ''}`, topModal() ?? document)!.click();
  await drawn();
}

async function sign(id: string): Promise<void> {
  // This doesn't check that the signature went through. The tests of refusal use it as well and
  // look at the result themselves.
  await press('ks2Open', id);
  await press('ks2Sign');
}

/** Forms an act of own forces for an object. */
async function formOwn(obj: string, pct?: number): Promise<void> {
  await press('ks2New');
  const form = formOf(topModal()!)!;
  xSet(form, 'obj', obj);
  if (pct) xSet(form, 'pct', pct);
  await press('xAskOk');
}

beforeEach(() => {
  DB.reset();
  for (const el of $$('.toast')) el.remove();
  start('build', { tab: 'ks2' });
});

afterEach(() => {
  vi.restoreAllMocks();
  // Faking the intervals alone gives Date back to the real clock, while intervals still don't fire
  // by themselves. The order matters, because newDay takes the day from that clock.
  vi.useFakeTimers({ toFake: ['setInterval'] });
  DB.newDay();
});

test('a signed act adds its money once, on all screens and after a restart, until the demo data come back', async () => {
  const before = spent('ОБ-51');
  await press('ks2Open', 'КС2-015');
  // What is left is the plan less both accepted amounts: 4 200 - 252 - 210 = 3 738.
  expect(volumes()).toEqual([
    '4 200 | 252 | 210 | 3 738',
    '520 | 31 | 26 | 463',
    '1 800 | 108 | 90 | 1 602',
    '9 600 | 576 | 480 | 8 544',
  ]);
  const button = $('[data-a=ks2Sign]', topModal())!;
  button.click();
  // The second half of a double click, or another window that still shows the dialog.
  document.body.append(button);
  button.click();
  button.remove();
  expect(said()).toBe('Этот акт уже не на проверке');

  // This runs before and after the restart with the same expectations. It compares with the sum
  // from before signing, so money added twice would fail. It ends on the list of acts, where the
  // next step looks for its button.
  const check = () => {
    expect(spent('ОБ-51')).toBe(before + 32_216_000);
    expect(payments().map(({ t, sum }) => [t, sum])).toEqual([['Оплата КС2-015, ООО «Бетолад»', 32_216_000]]);
    go('build', 'stages');
    expect(row('ЖК «Северный парк», блок 2')!.at(-1)).toBe('—');
    go('build', 'ks2');
    expect(row('КС2-015')).toContain('Подписан');
  };
  check();
  await restart();
  check();

  await press('ks2Open', 'КС2-014');
  // The older act shows zero accepted before it, although the later one is signed by now. Its own
  // 252 is what the later act counted as accepted earlier.
  expect(volumes()[0], 'what came later was not accepted before').toBe('4 200 | 0 | 252 | 3 948');
  DB.reset();
  expect([act('КС2-015').st, spent('ОБ-51')]).toEqual(['check', before]);
});

test('an act of own forces names them in the list, in print and in the payment', async () => {
  await formOwn('ОБ-53');
  expect(act('КС2-018').lines.map(({ q }) => q)).toEqual([21, 8, 1]);
  expect(row('КС2-018')).toContain('Собственные силы');
  const paper = await saved(() => press('ks2Print', 'КС2-018'));
  // The company itself takes the place of a contractor on paper, and no contractor's name may slip
  // in.
  expect(paper).toContain('<dd>ООО «Тарвик Кофе Москва», ИНН 7710482136, КПП 771001001</dd>');
  expect(paper).toContain('<dd>Собственные силы</dd>');
  expect(paper).not.toContain('Щеголихин');
  await sign('КС2-018');
  expect(payments()[0].t).toBe('Оплата КС2-018, Собственные силы');
});

describe('nothing is signed', () => {
  test.each<[string, RegExp, () => void]>([
    [
      'that would spend a fifth more than the estimate',
      /оформите допсоглашение/,
      () => xUpdate('cobj', 'ОБ-51', { spent: 5_030_000_000 }),
    ],
    [
      'that nobody could be asked to pay',
      /не подписан/,
      () => {
        // The payment fails while it is being created. Neither the status of the act nor the spent
        // sum may keep a half-finished change.
        vi.spyOn(ENT.approval as unknown as { newId(): string }, 'newId').mockImplementation(() => {
          throw new Error('no id');
        });
        vi.spyOn(console, 'error').mockReturnValue();
      },
    ],
  ])('%s', async (_, message, prepare) => {
    prepare();
    // The sum is read after the preparation, since one of the cases changes it.
    const before = spent('ОБ-51');
    await sign('КС2-015');
    expect(said()).toMatch(message);
    expect([act('КС2-015').st, spent('ОБ-51'), payments()]).toEqual(['check', before, []]);
  });

  test('of an object that is gone or has no estimate', async () => {
    // A budget of zero leaves nothing to take a percentage of, so the list shows a dash and the
    // act can't be signed.
    const { id } = xCreate('cobj', { n: 'Новый', budget: 0, spent: 0 });
    await drawn();
    await formOwn(id);
    await press('ks2Open', 'КС2-018');
    expect($<HTMLButtonElement>('[data-a=ks2Sign]', topModal())!.disabled).toBe(true);
    start('build', { tab: 'stages' });
    expect(row('Новый')![3]).toBe('0 ₽ —');
    xDelete('cobj', 'ОБ-51');
    go('build', 'ks2');
    // The act outlives its object and shows the object's number instead. Here the button for
    // signing is missing altogether, while without an estimate it is there but disabled.
    expect(row('КС2-015')![1]).toMatch(/^ОБ-51/);
    await press('ks2Open', 'КС2-015');
    expect($('[data-a=ks2Sign]', topModal())).toBeNull();
  });
});

test('who may only look at the objects decides nothing', async () => {
  POV.cfo = { build: 'read' };
  personaApply('cfo');
  start('build', { tab: 'ks2' });
  expect($('[data-a=ks2New]')).toBeNull();
  await press('ks2Open', 'КС2-015');
  expect(words($('footer', topModal()))).toBe('Закрыть');
  personaApply('owner');
});

test.each([
  ['КС2-016', 'подрядчику'],
  ['КС2-018', 'на доработку'],
])('a returned act (%s) says what to mend, and is final', async (id, whereTo) => {
  // The second case needs this act, as КС2-018 comes into being just here. The first case uses a
  // demo act and merely has one more in the list.
  await formOwn('ОБ-52');
  await press('ks2Open', id);
  await press('ks2Rej');
  await press('xAskOk');
  expect(said()).toBe(`Акт возвращён ${whereTo} с замечаниями`);
  await press('ks2Open', id);
  // Nothing was typed in the dialog, so the remark is the one it proposes.
  expect(words($('.note.err', topModal()))).toMatch(/^Объём бетонирования/);
  expect($$('[data-a=ks2Sign], [data-a=ks2Rej]', topModal())).toEqual([]);
});

test('an act follows the day until somebody decides on it', async () => {
  const goTo = (day: string) => {
    vi.useFakeTimers({ toFake: ['Date', 'setInterval'], now: new Date(`${day}T12:00`) });
    DB.newDay();
  };
  goTo('2030-01-15');
  await sign('КС2-015');
  goTo('2030-03-15');
  // On 15 January the act covers December, the month before. Once signed it keeps that period,
  // while the undecided one has moved on to February by 15 March.
  expect(['КС2-015', 'КС2-016'].map((id) => act(id).per)).toEqual(['Декабрь 2029', 'Февраль 2030']);
});

// These are the edges of a calendar: the first and last day of a year, and a leap day.
test.each(['2027-01-01', '2026-12-31', '2028-02-29'])(
  'on %s, the line of today crosses its month and every current stage',
  (today) => {
    vi.useFakeTimers({ toFake: ['Date', 'setInterval'], now: new Date(`${today}T12:00`) });
    go('build', 'stages');
    const place = (el: HTMLElement) => ['--from', '--to'].map((k) => Number.parseFloat(el.style.getPropertyValue(k)));
    const now = Number.parseFloat($('.gantt .today')!.style.left);
    // Both ends count, so a line right on the border of two months may cross both. That is why the
    // month is looked for among the results and not compared with a single one.
    const crossed = (el: HTMLElement) => place(el)[0] <= now && now <= place(el)[1];
    const month = new Intl.DateTimeFormat('ru', { month: 'short' }).format(new Date()).slice(0, 3);
    expect(
      $$('.days > span')
        .filter(crossed)
        .map((el) => words(el).toLowerCase().slice(-3)),
    ).toContain(month);
    expect($$('.stage.now').map(crossed)).toEqual([true, true, true]);
  },
);

test('the arrows lead from stage to stage and from object to object', async () => {
  go('build', 'stages');
  $('.stage')!.focus();
  await userEvent.keyboard('{ArrowRight}{ArrowRight}{ArrowDown}');
  expect(document.activeElement!.ariaLabel).toBe('Каркас: 4 мес.');
  // One stage at a time can be reached with Tab, and it has to be the one the arrows have led to.
  expect($$('.gantt [tabindex="0"]')).toEqual([document.activeElement]);
});

test('the figures count what is spent ahead of the work, and a full bar is a whole estimate', () => {
  go('build', 'list');
  expect(figures()).toEqual(['3', '5,39 млрд ₽', '53%', '2']);
  go('build', 'stats');
  // The widths are shares of each object's own estimate. If they were scaled to the largest, one
  // of them would be 100%.
  expect($$('.hbars i').map((el) => el.style.width)).toEqual(['62%', '19%', '83%']);
  // A copy is walked through, because the deletions may shorten the list itself. With no objects
  // left, the page must show its empty state instead of bars.
  for (const { id } of [...COBJS]) xDelete('cobj', id);
  go('build', 'stats');
  expect(words($('#view .empty'))).toBe('Данных пока нет');
});
