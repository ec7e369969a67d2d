/*
 * Follows money through the whole page: a won deal becomes an invoice, a debt, a payment and a
 * document, and an approved payment lowers a bank balance. Steps are clicked or set in the
 * records, and the text of the screens is compared after reopening the page, which shows that the
 * result was stored. Timers are faked throughout, so delayed toasts and transfers need the clock
 * to be advanced. The data is not reset between the two tests.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { BANKS, CO, INVOICES, PAYMENTS } from '#data';
import { $, $$, DRAWER, dateStr, money } from '#kit';
import { xCreate, xOpen, xSetStatus, xUpdate } from '#records';
import { closeAll, go } from '#shell';
import '../page/whole.ts';
import { restart } from '../records/restart.ts';

/**
 * \s also matches no-break spaces, so sums on screen and those from amount() compare as equal.
 */
const words = (el: Element): string => el.textContent.replace(/\s+/g, ' ').trim();
const amount = (sum: number): string => money(sum).replace(/\s/g, ' ');

/** What a screen says. */
function screen(route: string, tab: string | null = null): string {
  closeAll();
  go(route, tab);
  return words($('#view')!);
}

/** What the record panel of a company says of its invoices. */
function companyPanel(name: string): string {
  xOpen('company', CO.find(({ n }) => n === name)!.id);
  $('.record-tabs [data-t=rel]', DRAWER!)!.click();
  return words(DRAWER!);
}

/**
 * The name must be the whole text of the button; if there is none, the click throws and the test
 * fails.
 */
const click = (part: string, name: string): void =>
  $$(`${part} button`)
    .find((el) => words(el) === name)!
    .click();

/** The window closes while somebody waits, and another one opens. */
const reopen = (): Promise<void> => restart(() => vi.clearAllTimers());

beforeAll(() => void vi.useFakeTimers());

test('a won deal is billed, paid and documented, and every screen says so', async () => {
  const client = 'Polisfera';
  const paid = INVOICES.filter(({ st }) => st === 'paid').length;
  xSetStatus('deal', 'D-1050', 'won');
  // The offer to bill the deal comes as a toast, which needs the clock to move on.
  vi.advanceTimersByTime(1000);
  click('.toast', 'Выставить');
  click('.modal', 'Создать');
  const { id, sum } = INVOICES[0];
  expect(INVOICES[0]).toMatchObject({ cl: client, deal: 'D-1050', st: 'draft', sum: 15_372_000 });

  // The overdue total is 51,900,000 without the new invoice and 67,272,000 with its 15,372,000.
  const debts = (extra: number, count: string) => `Просроченная дебиторка${amount(51_900_000 + extra)} −8,4%${count}`;
  xSetStatus('invoice', id, 'wait');
  expect(screen('dashboard')).toContain(debts(0, '2 счёта'));
  expect(screen('finance', 'overview')).toContain(client);
  expect(screen('finance', 'invoices')).toContain(`Ожидает оплаты 3Просрочен 2Оплачен ${paid}`);
  // Only the dates change here. The move from waiting (3 to 2) to overdue (2 to 3) has to come by
  // itself.
  xUpdate('invoice', id, { date: dateStr(-9), due: dateStr(-1) });
  await reopen();
  expect(screen('dashboard')).toContain(debts(sum, '3 счёта'));
  expect(screen('finance', 'invoices')).toContain(`Ожидает оплаты 2Просрочен 3Оплачен ${paid}`);
  expect(companyPanel(client)).toContain(`${id}, ${client}`);

  xSetStatus('invoice', id, 'paid');
  // Marking an invoice as paid opens a dialog first, and the toast offering the document follows
  // its saving.
  click('.modal', 'Сохранить');
  vi.advanceTimersByTime(1000);
  click('.toast', 'Выставить');
  await reopen();
  expect(screen('dashboard')).toContain(debts(0, '2 счёта'));
  expect(screen('finance', 'overview')).not.toContain(client);
  expect(screen('finance', 'invoices')).toContain(`Ожидает оплаты 2Просрочен 2Оплачен ${paid + 1}`);
  expect(screen('finance', 'docs')).toContain(`УПД (счёт-фактура) по ${id}`);
  expect(INVOICES.find((r) => r.id === id)!.esf).toMatch(/^УПД-88\d{3}$/);
});

test('an approved payment leaves the account once, although the window closes meanwhile', async () => {
  const cash = (sum: number) => {
    const said = `Деньги на счетах${amount(sum)}`;
    expect([screen('dashboard'), screen('finance', 'overview')]).toEqual([expect.stringContaining(said), expect.stringContaining(said)]);
  };
  const state = () => [PAYMENTS[0].st, BANKS[0].bal];
  const requisites = { to: 'ООО «Балтийский маяк»', bin: '7804125370', iban: '40702810855000012847', bik: '044030653' };
  xCreate('payment', { ...requisites, from: 'bk1', sum: 1_000_000_000, knp: '710', purp: 'Оплата по счёту № 7' });
  await reopen();
  // Creating the payment moves no money; it waits for approval.
  cash(6_110_000_000);
  expect(screen('finance', 'payments')).toContain(`Платёж ${PAYMENTS[0].id}: ${requisites.to}`);

  $('#view [data-a=apprOk]')!.click();
  vi.advanceTimersByTime(1000);
  // Sent is not yet done: the balance stays whole.
  expect(state()).toEqual(['sent', 2_840_000_000]);
  // Reopening clears the timers, so the first round shows that the transfer is still completed.
  // The second shows that it isn't booked again: the balance stays at 1,840,000,000 and doesn't
  // drop to 840,000,000.
  for (let i = 0; i < 2; i++) {
    await reopen();
    vi.advanceTimersByTime(10_000);
    expect(state()).toEqual(['done', 1_840_000_000]);
  }
  cash(5_110_000_000);
});
