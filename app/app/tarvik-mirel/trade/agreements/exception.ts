/*
 * Carries a request to ship beyond a client's credit from the asking to the decision. `A.trExc`
 * files the request and notifies finance; the handler pushed onto `ON_DECISION` later marks the
 * sales concerned and tells whoever asked. The two halves are joined by `about`, which holds a
 * sale's id, a client's id or, failing both, the client's name.
 */
import { BEYOND_LIMIT, CO, INVOICES, isException, isOverdue, ME, PEOPLE, SALES } from '#data';
import { A, closeModal, dDiff, plural, toast, topModal } from '#kit';
import { askFor, waitingFor } from '#record-types/approvals/ask.ts';
import { ON_DECISION } from '#record-types/approvals/decide.ts';
import { guard, xGet, xLog, xNotify, xUpdate } from '#records';
import { trCredit } from './credit.ts';

/** How the client has paid so far. What is overdue now counts as well. */
function habit(cp: string): string {
  // Unpaid invoices that are not overdue are left out, as they say nothing yet about how the
  // client pays.
  const due = INVOICES.filter((r) => r.cl === cp && (r.st === 'paid' || isOverdue(r)));
  if (!due.length) return 'сроки первых счетов клиента ещё не наступили';
  // Overdue invoices count in `due` but never here. With 8 of 10 in time the share is 0.8, which
  // is not below the bound, so the risk is not high; with 7 of 10 it is.
  const inTime = due.filter((r) => r.st === 'paid' && dDiff(r.paid)! <= dDiff(r.due)!).length;
  const risk = inTime / due.length < 0.8 ? 'высокий' : 'невысокий';
  return `клиент платил вовремя ${inTime} из ${due.length} ${plural(due.length, 'раза', 'раз', 'раз')}, риск ${risk}`;
}

/** Asks to let goods go although the client's credit is blocked: those of the sale `id`, or of all drafts. */
A.trExc = ({ dataset: { cp = '', id } }) => {
  if (!guard('sale', 'edit', xGet('sale', id))) return;
  // Runs until `topModal` finds nothing, so dialogs stacked on each other all go, also when no
  // request follows.
  while (topModal()) closeModal(true);
  const { debt, block, why } = trCredit(cp);
  if (!block) return void toast(`Отгрузки ${cp} не заблокированы`, 'info');
  // A client's record keeps its id when the client is renamed before the decision.
  const about = id ?? CO.find(({ n }) => n === cp)?.id ?? cp;
  // One request at a time for the same `about`; a second click only says that the first still
  // waits.
  if (waitingFor(about)) return void toast('Запрос уже ждёт решения финансового директора', 'info');
  askFor(about, {
    t: BEYOND_LIMIT + cp,
    type: 'Платёж',
    sum: debt,
    biz: 'retail',
    due: 'сегодня',
    who: ME.name,
    why: `Клиент просит отгрузку, ${why}. Mirel: ${habit(cp)}.`,
  });
  // Has to follow `askFor`: the link takes the id of the request that waits under `about`, which
  // did not exist before.
  xNotify({
    ic: 'wallet',
    sev: 'warn',
    kind: 'imp',
    t: `Исключение из лимита: ${cp}`,
    d: 'Ждёт решения финансового директора',
    route: 'finance',
    tab: 'payments',
    rec: ['approval', waitingFor(about)!.id],
  });
  toast('Запрос на исключение отправлен финансовому директору');
};

// Returning false leaves a request of another kind alone; true says that this handler has dealt
// with it.
ON_DECISION.push((request, approved, reason) => {
  if (!isException(request)) return false;
  const { about, who } = request;
  const client = xGet('company', about)?.n ?? about;
  // The sales are looked up when the decision falls, so drafts made since the request are
  // included. A sale asked for by its id is taken in any status, a client's other sales only as
  // drafts.
  const sales = SALES.filter(({ id, cp, st }) => id === about || (cp === client && st === 'draft'));
  const said = approved ? 'Отгрузка сверх лимита согласована' : 'Отгрузка сверх лимита не согласована';
  // A refusal is written to the log of each sale too, but only an approval sets `exc`.
  for (const { id } of sales) {
    if (approved) xUpdate('sale', id, { exc: true });
    xLog('sale', id, reason ? `${said}: ${reason}` : said);
  }
  // The client's name comes from the first sale found, since `client` is a bare id when the
  // request was about one sale.
  xNotify({
    ic: 'wallet',
    sev: approved ? 'ok' : 'warn',
    kind: 'imp',
    t: said,
    d: [sales[0]?.cp ?? client, reason].filter(Boolean).join('. '),
    route: 'trade',
    to: PEOPLE.find(({ name }) => name === who)?.id,
  });
  return true;
});
