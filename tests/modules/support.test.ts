/*
 * Works through the support inbox as an agent would, mainly by keyboard, while `xUpdate` and
 * `xDelete` play the changes made by others. Each test starts from reset records with T-9921 open
 * in the folder of open tickets. After a change to a record, `drawn` is awaited before the page is
 * read. Role, window size and zoom are not part of that reset, so a test that changes them sets
 * them back itself.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { forCustomer, PERMS, TICKETS, type Ticket } from '#data';
import { $, $$ } from '#kit';
import '#kit/styles.css';
import '#modules/support/support.ts';
import '#record-types/supply/order.ts';
import { openInInbox } from '#record-types/support/talk.ts';
import { DB, XS, xDelete, xUpdate } from '#records';
import '#records/styles.css';
import { go, refresh } from '#shell';
import '#shell/styles.css';
import { drawn } from '../page/drawn.ts';
import { resize } from '../page/resize.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

beforeAll(() => DB.init());

beforeEach(() => {
  DB.reset();
  start('support', { tkt: 'T-9921', tktF: 'open' });
});

const box = () => $<HTMLTextAreaElement>('#tktText')!;
/**
 * The heading's small print begins with the ticket's id, up to the first comma.
 */
const opened = () => $('#tickets .pane:nth-child(2) .named small')!.textContent.split(',')[0];
/**
 * Lists the entries that are drawn, which in a very long folder are only some of the tickets.
 */
const listed = () => $$('#tickets .choice').map(({ dataset }) => dataset.id);
const said = () => $$('#tickets .bubble').map((el) => el.textContent.replace(/\s+/g, ' ').trim());
const ticket = (id: string): Ticket => TICKETS.find((r) => r.id === id)!;

test('a half-written answer stays with its ticket, whatever others do meanwhile', async () => {
  await userEvent.fill(box(), 'Данияр, ваш заказ');
  xUpdate('ticket', 'T-9921', { pri: 'low' });
  await drawn();
  // Another person's change redraws the ticket, yet the draft and the focus have to survive it.
  expect([box().value, document.activeElement]).toEqual(['Данияр, ваш заказ', box()]);
  xDelete('ticket', 'T-9921');
  await drawn();
  // Types on as if the ticket were still there. With the focus on the notice, `r`, `j` and `1`
  // must not act as shortcuts, nor may the text land in the answer to T-9920.
  await userEvent.keyboard('rj Привет? 1');
  expect([opened(), box().value]).toEqual(['T-9920', '']);
  expect(document.activeElement!.textContent).toContain('Обращения T-9921 больше нет');
  // The deleted one comes back as the first; whoever reads another one stays there.
  await page.getByRole('button', { name: 'Отменить' }).click();
  await drawn();
  expect([listed()[0], opened()]).toEqual(['T-9921', 'T-9920']);
  $('.choice')!.click();
  // The draft was kept with the deleted ticket's id and is back along with the ticket.
  expect(box().value).toBe('Данияр, ваш заказ');
  await userEvent.clear(box());
});

test('whoever writes at the end of the list is told once, however often they go on', async () => {
  box().focus();
  // T-9921 is the first in the folder, so each of the three presses runs into the end of the list.
  await userEvent.keyboard('{Alt>}kkk{/Alt}');
  const told = $$('.toast').filter((el) => el.textContent.includes('Выше в этой папке обращений нет'));
  // Checks two things at once: there is a single notice, and it holds the focus.
  expect(told).toEqual([document.activeElement]);
});

test('a day by keyboard: an answer, its status, the next ticket, a canned reply, another person, and back to the list', async () => {
  // The key only moves to the answer box; no `r` ends up in the message, as the next check shows.
  await userEvent.keyboard('r');
  await userEvent.keyboard('Проверяю{Control>}{Enter}{/Control}');
  await userEvent.keyboard('{Alt>}i{/Alt}Звонил в доставку{Control>}{Enter}{/Control}');
  expect(ticket('T-9921').msgs.slice(-2)).toEqual([
    ['me', 'Проверяю'],
    ['me', 'Звонил в доставку', 'note'],
  ]);
  // Alt+S goes to the status, End picks the last option, and Enter returns to the answer box.
  await userEvent.keyboard('{Alt>}s{/Alt}{End}{Enter}');
  expect([ticket('T-9921').st, document.activeElement]).toEqual(['closed', box()]);
  await drawn();
  // The closed ticket has left the folder but stays open beside it, so Alt+J leads to the first
  // one still listed.
  expect(listed()).toEqual(['T-9920', 'T-9915']);
  await userEvent.keyboard('{Alt>}j{/Alt}Секунду');
  expect([opened(), box().value]).toEqual(['T-9920', 'Секунду']);
  await userEvent.keyboard('{Alt>}3{/Alt}');
  expect(box().value).toMatch(/^Оформила возврат/);
  // The canned reply replaced the typed text, and a single undo brings that back.
  await userEvent.keyboard('{Control>}z{/Control}');
  expect(box().value).toBe('Секунду');
  await userEvent.keyboard('{Alt>}a{/Alt}{End}{Enter}');
  expect(ticket('T-9920').who).toBe('Диана Кравцевич');
  await drawn();
  expect($<HTMLSelectElement>('#tktWho')!.value).toBe('Диана Кравцевич');
  // Escape leads from the box to the list, where arrows and Enter choose a ticket.
  await userEvent.keyboard('{Escape}{ArrowDown}{Enter}');
  expect(opened()).toBe('T-9915');
  await userEvent.keyboard('k');
  expect([opened(), document.activeElement!.ariaCurrent]).toEqual(['T-9920', 'true']);
});

test('behind the last ticket of the folder, nobody gets the next answer', async () => {
  // The folder holds three tickets, so `jj` reaches the last and Alt+J has nowhere to go. It must
  // still take the focus out of the box, or the next words would be written to the wrong customer.
  await userEvent.keyboard('jjr{Alt>}jj{/Alt}');
  await userEvent.keyboard('Здравствуйте? kr2');
  expect([opened(), box().value]).toEqual(['T-9915', '']);
  // Escape makes the single-letter keys work again.
  await userEvent.keyboard('{Escape}k');
  expect(opened()).toBe('T-9920');
});

test('the keys act after the way here through the sidebar, and not while something else is written', async () => {
  // A field outside the inbox: while it has the focus, neither `j` nor Alt+J may change the
  // ticket.
  const other = document.body.appendChild(document.createElement('input'));
  other.focus();
  await userEvent.keyboard('j{Alt>}j{/Alt}');
  expect(opened()).toBe('T-9921');
  other.remove();
  $('#side [data-r=support]')!.focus();
  await userEvent.keyboard('j');
  expect(opened()).toBe('T-9920');
});

test('a note is marked as one for good, and the next message is an answer again; blanks are none', async () => {
  const send = () => page.getByRole('button', { name: 'Отправить' }).click();
  const before = said().length;
  await userEvent.fill(box(), '  ');
  await send();
  // Two blanks are refused with a notice and leave no bubble behind.
  expect($$('.toast').at(-1)!.textContent).toContain('Напишите ответ');
  await page.getByLabelText('Внутренняя заметка').click();
  await userEvent.fill(box(), 'Уже третья жалоба');
  await send();
  // The note has to keep its mark both after a redraw and after a restart, where it is read from
  // storage.
  for (const again of [drawn, restart]) {
    await again();
    refresh();
    expect(said().slice(before)).toEqual(['Уже третья жалоба Внутренняя заметка']);
    // The customer's view has not grown: it leaves the note out.
    expect(forCustomer(ticket('T-9921')).length).toBe(before);
  }
  // The box for notes is not unticked here; sending the note has done so.
  await userEvent.fill(box(), 'Привезём завтра');
  await send();
  expect(forCustomer(ticket('T-9921')).at(-1)).toEqual(['me', 'Привезём завтра']);
});

test('beside the conversation stand the orders of this customer alone', () => {
  const orders = () => $$('#tickets [data-t=order]').map(({ dataset }) => dataset.id);
  expect(orders()).toEqual(['ЗК-48201']);
  $$('.choice')[1].click();
  // The second ticket's customer has no orders, so nothing of the first may linger.
  expect(orders()).toEqual([]);
});

test('the sidebar, the folder and the statistics count the same tickets', async () => {
  // Makes a fourth open ticket out of one that was in another state.
  xUpdate('ticket', 'T-9918', { st: 'open' });
  await drawn();
  // Read before `go`, which replaces the list by the statistics.
  const counted = [$('#side [data-r=support] .cnt')!.textContent, String(listed().length)];
  go('support', 'stats');
  expect([...counted, $('.kpi:last-child .value')!.textContent]).toEqual(['4', '4', '4']);
});

// A first name with an initial is addressed by that name. Company names, with quotation marks or
// without, get no address.
test.each([
  ['Руслан Г.', 'Руслан, конечно!'],
  ['ООО «СтройВерста»', 'Конечно!'],
  ['Тёплый угол', 'Конечно!'],
])('the suggested reply to %s begins with "%s"', async (cust, beginning) => {
  xUpdate('ticket', 'T-9921', { cust });
  await drawn();
  await page.getByRole('button', { name: 'Ответ от Mirel' }).click();
  expect(box().value.startsWith(`${beginning} Перенесла`)).toBe(true);
});

test('on the smallest screen with large letters, a long answer leaves the question and the button in sight', async () => {
  // A window of 1024 by 640 at 125% leaves 819.2 by 512 CSS pixels.
  await resize(1024 / 1.25, 640 / 1.25);
  await userEvent.fill(box(), 'Строка\n'.repeat(8));
  await drawn();
  const edges = (selector: string) => $$(selector).at(-1)!.getBoundingClientRect();
  const [question, head, send] = ['.bubble', '.pane:nth-child(2) > header', '.composer .pri'].map((part) =>
    edges(`#tickets ${part}`),
  );
  // The last message starts below the ticket's header, and the send button ends above the lower
  // edge of the window.
  expect([question.top >= head.bottom, send.bottom < innerHeight]).toEqual([true, true]);
  await userEvent.clear(box());
  await resize(1440, 900);
});

test('without tickets the inbox is empty, and who may only look can neither answer nor change anything', async () => {
  XS.asRole = 4;
  refresh();
  // For this role the box is missing altogether, and both selects are there but disabled.
  expect([box(), ...$$<HTMLSelectElement>('#tickets select').map((el) => el.disabled)]).toEqual([null, true, true]);
  expect($<HTMLButtonElement>('.page-head .pri')!.disabled).toBe(true);
  XS.asRole = null;
  xDelete(
    'ticket',
    TICKETS.map(({ id }) => id),
  );
  await drawn();
  expect($('#tickets')!.textContent).toContain('В этой папке пусто');
  // With no ticket open, each of these shortcuts has to do nothing, and no box may appear.
  await userEvent.keyboard('jkrsa1');
  expect(box()).toBeNull();
});

test.each(['100%', '125%'])(
  'of thousands of tickets the one that is opened is in sight, with text of %s',
  async (zoom) => {
    document.documentElement.style.zoom = zoom;
    const [first] = TICKETS;
    // The copies get the ids T-20000 to T-24999. They go straight into the array, past the record
    // functions, so the page shows them only once it is drawn by the next navigation.
    TICKETS.push(...Array.from({ length: 5000 }, (_, i) => ({ ...structuredClone(first), id: `T-${20_000 + i}` })));
    go('dashboard');
    // This one is in the middle of the copies, far from what a list drawn from its start would
    // show.
    openInInbox(ticket('T-22500'));
    const isInSight = () => {
      const [line, list] = ['[aria-current]', '.body'].map((part) => $(`#tickets ${part}`)!.getBoundingClientRect());
      // Allows one pixel for rounding, which zoomed text makes likely.
      return line.top >= list.top - 1 && line.bottom <= list.bottom + 1;
    };
    await expect.poll(() => [opened(), isInSight()]).toEqual(['T-22500', true]);
    await userEvent.keyboard('j'.repeat(15));
    expect([opened(), isInSight()]).toEqual(['T-22515', true]);
    // Only a part of the 5000 entries may be in the DOM, or the list would become slow.
    expect(listed().length).toBeLessThan(200);
    TICKETS.splice(-5000);
    document.documentElement.style.zoom = '';
  },
);

test('who may only look at the section changes neither terms nor rules, not even on a screen that is still open', () => {
  go('support', 'sla');
  const rules = () =>
    $$('#pane .panel').map((el) =>
      $$('[role=switch], input', el).map((part) => part.ariaChecked ?? (part as HTMLInputElement).value),
    );
  const before = rules();
  XS.asRole = PERMS.CRM.indexOf('read');
  // The right is already gone but the screen has not been redrawn, so the action itself has to
  // refuse.
  $('#pane [role=switch]')!.click();
  expect($$('#pane :is([role=switch], input, button:enabled)')).toEqual([]);
  XS.asRole = null;
  refresh();
  expect(rules()).toEqual(before);
});
