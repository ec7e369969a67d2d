/*
 * Builds the banks tab from account cards, the latest operations and the payment orders. Accounts
 * and payments come from the record store, operations from the OPERATIONS data. A card can open
 * its account or start a payment, passing the account's id on to the newPayment action.
 */
import { type BankAccount, OPERATIONS } from '#data';
import {
  APP,
  btn,
  data,
  empty,
  html,
  initials,
  type Markup,
  money,
  moneyIn,
  monoTile,
  named,
  panel,
  pill,
  says,
  signed,
  tableHTML,
  tag,
} from '#kit';
import { CONNECTING } from '#record-types/finance/bank.ts';
import { can, createButton, opens, xRows, xView } from '#records';

/**
 * Turns one account into a card. The payment button appears only if the account is in the app's
 * own currency and the user may create payments; the statement button does not depend on either.
 */
function account({ id, n, acc, bal, cur, sync, color }: BankAccount): Markup {
  const name = html`<button type="button" class="link"${data(opens('bank', id))}>${n}</button>`;
  // The sync field does double duty: it holds either the CONNECTING marker or the text that
  // follows "Обновлено", so it has to be compared with the marker before it is printed as a time.
  const state =
    sync === CONNECTING
      ? pill(sync, 'info', 'live')
      : html`${pill('Синхронизировано', 'ok')}<span class="muted">Обновлено ${sync}</span>`;
  return panel(
    null,
    html`<div class="stack">
      ${named(monoTile(initials(n), color), name, acc)}
      <div class="stack" style="gap:4px"><p class="value">${moneyIn(bal, cur, { full: true })}</p><div class="row">${state}</div></div>
    </div>`,
    {
      data: { x: 'bank', id },
      foot: html`
        ${cur === APP.cur && createButton('payment', 'Платёж', { cls: 'sm', icon: 'send', a: 'newPayment', data: { from: id }, about: n })}
        ${btn('Выписка', { cls: 'sm', icon: 'download', data: says('Выписка за месяц загружена', 'info'), about: n })}`,
    },
  );
}

/** The place of the next account. */
const connect = (): Markup | false =>
  can('bank', 'create') &&
  html`<button type="button" class="panel connect" data-a="xlNew" data-t="bank">
    ${empty('plus', 'Подключить банк', 'Сбербанк, Т-Банк, Альфа-Банк, ВТБ и ещё 12 банков')}
  </button>`;

/**
 * Only sums above zero get a plus sign and a tone through signed; payments and zero are printed as
 * plain money.
 */
const operations = (): Markup =>
  panel(
    'Последние операции',
    tableHTML(
      [
        { l: 'Дата', k: 'date' },
        { l: 'Контрагент', r: ({ cp }) => html`<b>${cp}</b>` },
        { l: 'Назначение', k: 'purp' },
        { l: 'Счёт', k: 'bank' },
        { l: 'Сумма', r: ({ sum }) => (sum > 0 ? signed(sum, money(sum, { sign: true })) : money(sum)), num: true },
        { l: 'Статья', r: ({ item }) => tag(item) },
      ],
      OPERATIONS,
    ),
    { flush: true, acts: pill('Mirel разнёс по статьям 98% операций', 'acc') },
  );

/**
 * The tile for the next account comes last in the same grid, and connect yields false instead of
 * it if the user may not create banks.
 */
export const banks = (): Markup => html`<div class="stack">
  <div class="cards" style="--min:300px">${xRows('bank').map(account)}${connect()}</div>
  ${operations()}
  ${xView('payment', { title: 'Платёжные поручения' })}
</div>`;
