/*
 * Shows the trading bots as cards and switches them on and off. A card's switch calls
 * FN.botToggle, which hands over to switchBot() and then refreshes, so the cards are drawn from
 * the stored state. The emergency stop in S.kill is shared with the desk: while it is set, a
 * banner appears above the cards and no bot can be started from here.
 */
import { BOTS, MKT, type TradeBot } from '#data';
import {
  chart,
  FN,
  fmx,
  hashStr,
  html,
  ic,
  leadTo,
  type Markup,
  measure,
  panel,
  pct,
  S,
  stats,
  tag,
  toast,
  usdc,
  usds,
  walk,
} from '#kit';
import { changeButton, changeSwitch, guardChange, xAudit } from '#records';
import { refresh } from '#shell';
import { setBot } from '../desk.ts';
import { releaseButton } from '../emergency-stop.ts';

/** How a bot's capital has moved, in percent, up to what it has earned until now. */
const run = ({ id, pnlp, trades }: TradeBot): number[] =>
  leadTo(walk(30, 100, trades && 0.03, 0, hashStr(id)), 100 + pnlp);

/**
 * A result of exactly zero counts as good and gets the rising colour. The drawdown is graded from
 * the top down: 70 and more is an error, 40 to just under 70 a warning, less is fine.
 */
function card(bot: TradeBot): Markup {
  const { id, n, k, strat, on, pnl, pnlp, dd, trades, alloc } = bot;
  const good = pnl >= 0;
  return panel(
    n,
    html`<div class="stack">
      ${stats([
        ['P&L', usds(pnl), good ? 'ok' : 'err'],
        ['Доходность', pct(pnlp)],
        ['Сделок', fmx(trades)],
      ])}
      ${chart('spark', run(bot), { h: 44, color: good ? 'var(--up)' : 'var(--down)', label: '' })}
      ${measure('Просадка от дневного лимита', `${dd}%`, dd, dd >= 70 ? 'err' : dd >= 40 ? 'warn' : 'ok')}
    </div>`,
    {
      cls: on ? 'bot' : 'bot off',
      sub: strat,
      acts: changeSwitch('trading', on, ['Работает', 'Остановлен'], { fn: 'botToggle', id }, n),
      foot: html`${tag(MKT[k].sym)}<span class="grow">Капитал ${usdc(alloc)}</span>
        ${changeButton('trading', 'Настроить', { cls: 'sm', a: 'newBot', data: { id }, about: n })}`,
    },
  );
}

export const bots = (): Markup => html`<div class="stack">
  ${S.kill && html`<div class="band err" role="status">${ic('octagon')}<span>Стоп-кран активирован: все боты остановлены.</span>${releaseButton('sm')}</div>`}
  <div class="cards" style="--min:320px">${BOTS.map(card)}</div>
</div>`;

/** Switches a bot on or off, if that may be now. */
export function switchBot(id: string | undefined, on: boolean): boolean {
  // An unknown or absent id ends here with false, before rights are checked or anything is
  // written.
  const bot = BOTS.find((one) => one.id === id);
  if (!bot || !guardChange('trading')) return false;
  // The emergency stop blocks starting alone; a bot may still be switched off while it is active.
  if (on && S.kill) {
    toast('Сначала снимите стоп-кран', 'warn');
    return false;
  }
  // The state is written first, then the audit entry and the message, so neither reports a switch
  // that was refused above.
  setBot(bot.id, { on, at: Date.now() });
  xAudit(on ? 'Запустил торгового бота' : 'Остановил торгового бота', bot.n, on ? 'info' : 'warn');
  toast(`${bot.n} ${on ? 'запущен' : 'остановлен'}`, on ? 'ok' : 'info');
  return true;
}

FN.botToggle = (on: boolean, { dataset: { id } }) => {
  switchBot(id, on);
  // Also runs when switchBot() refused, which puts the switch back to the bot's real state.
  refresh();
};
