/*
 * Shows the connected trading accounts as cards with balance, kind of access and two buttons. The
 * top-up button moves no money: its data asks the copy action to put the account's payment details
 * on the clipboard and to say so.
 */
import { ruOrg, TRADE_ACCOUNTS, type TradeAccount } from '#data';
import { btn, type Data, html, initials, type Markup, monoTile, named, panel, pill, says, usd } from '#kit';
import { changeButton } from '#records';

/** Copies what one needs to send money there. */
const topUp = ({ n, no }: TradeAccount): Data => ({
  a: 'copy',
  copy: `${n}, счёт ${no}, владелец ${ruOrg().n}`,
  said: 'Реквизиты для пополнения скопированы',
});

/**
 * Topping up goes through changeButton and so depends on the right to change trading, while the
 * history button is a plain one that shows a message. Both pass the account's name as about, since
 * their labels repeat from card to card.
 */
const card = (account: TradeAccount): Markup => {
  const { n, kind, bal, access, color } = account;
  return panel(
    null,
    html`<div class="stack">
      ${named(monoTile(initials(n), color), n, kind)}
      <div class="stack" style="gap:4px"><p class="value">${usd(bal, 0)}</p><div class="row">${pill('Подключено', 'ok')}<span class="muted">${access}</span></div></div>
    </div>`,
    {
      foot: html`
        ${changeButton('trading', 'Пополнить', { cls: 'sm', icon: 'plus', data: topUp(account), about: n })}
        ${btn('История', { cls: 'sm', icon: 'history', data: says('История операций загружена', 'info'), about: n })}`,
    },
  );
};

export const accounts = (): Markup => html`<div class="cards" style="--min:260px">${TRADE_ACCOUNTS.map(card)}</div>`;
