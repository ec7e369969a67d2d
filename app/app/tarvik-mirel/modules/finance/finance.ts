/*
 * Registers the finance module: its header, its tabs and the two actions that begin an invoice or
 * a payment. Most tabs come from modules imported through late and are wrapped in forViewers with
 * the kind of record their content rests on; the documents tab is a plain record view defined
 * here.
 */
import { A, html, late, pageHead } from '#kit';
import { createButton, forViewers, xForm, xNew, xRows, xView } from '#records';
import { mod } from '#shell';

const { approvals } = late(() => import('./approvals.ts'));
const { banks } = late(() => import('./banks.ts'));
const { budgets } = late(() => import('./budgets.ts'));
const { entityChoice, invoices } = late(() => import('./invoices.ts'));
const { overview } = late(() => import('./overview.ts'));
const { taxes } = late(() => import('./taxes.ts'));

const documents = () =>
  xView('doc', {
    title: 'Электронный документооборот',
    sub: 'Договоры, акты, УПД и доверенности. Подпись УКЭП и МЧД, обмен через оператора ЭДО (Контур.Диадок)',
  });

mod({
  id: 'finance',
  name: 'Финансы',
  icon: 'wallet',
  perm: 'Финансы',
  catalog: ['Деньги', 'Согласования, счета, бюджеты, банки, КЭП и налоги'],
  source: 'Финансы и банки',
  kw: 'деньги платежи счета бюджеты банки налоги эцп документы',
  // The badge counts the same approval rows as the heading of the approvals tab.
  badge: () => xRows('approval').length,
  // The header depends on the open tab: the choice of a legal entity is drawn only over the
  // invoices, the list it narrows.
  head: (tab) =>
    pageHead(
      'Финансы',
      'Деньги, платежи и отчётность по всем компаниям. Финансовый аналитик сверяет выписки и готовит прогноз ДДС',
      html`
        ${tab === 'invoices' && entityChoice()}
        ${createButton('payment', 'Платёж', { icon: 'send', a: 'newPayment' })}
        ${createButton('invoice', 'Выставить счёт', { cls: 'pri', icon: 'receipt', a: 'newInvoice' })}`,
    ),
  tabs: [
    ['overview', 'Обзор', forViewers('invoice', overview)],
    ['payments', 'Согласования', forViewers('approval', approvals)],
    ['invoices', 'Счета', forViewers('invoice', invoices)],
    ['budgets', 'Бюджеты', forViewers('payment', budgets)],
    ['banks', 'Банки', forViewers('bank', banks)],
    ['docs', 'Документы и ЭЦП', documents],
    ['taxes', 'Налоги', forViewers('doc', taxes)],
  ],
});

A.newInvoice = () => xForm('invoice');
// A button may carry the id of an account in data-from, as the bank cards do, and the payment then
// begins with it. The header's button has none, so its form starts without an account.
A.newPayment = ({ dataset: { from } }) => xNew('payment', from ? { from } : {});
