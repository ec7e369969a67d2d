/*
 * Registers the screen of the trading bots. Each bot has a card with its result, its drawdown and
 * a switch, and while `S.kill` is set a note above them leads to the same section on the desktop.
 */
import { BOTS, type TradeBot } from '#data';
import { btn, html, type Markup, measure, note, S, signed, usds } from '#kit';
import { stopButton } from '#modules/trading/emergency-stop.ts';
import { changeSwitch } from '#records';
import { mCard, mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

/**
 * The higher limit has to be tested first: a `dd` of 75 gives `err`, 40 gives `warn` and 39 gives
 * `ok`. Asking for 40 first would turn 75 into a mere warning.
 */
const card = ({ id, n, on, pnl, dd }: TradeBot): Markup =>
  mCard(
    n,
    html`<div class="stack">
      <b class="value">${signed(pnl, usds(pnl))}</b>
      ${measure('Просадка от дневного лимита', `${dd}%`, dd, dd >= 70 ? 'err' : dd >= 40 ? 'warn' : 'ok')}
    </div>`,
    changeSwitch('trading', on, ['Работает', 'Остановлен'], { fn: 'botToggle', id }, `Бот: ${n}`),
  );

MS.bots = {
  title: 'Боты',
  desc: 'Торговые боты с результатом, просадкой и стоп-краном.',
  hints: ['Вкл. и выкл. ботов', 'Стоп-кран'],
  mod: 'trading',
  render: () => html`
    ${mNav('Торговые боты')}
    ${
      S.kill &&
      note(
        'octagon',
        'Стоп-кран активирован: все боты остановлены. Снять его можно в версии для ПК',
        'err',
        btn('Открыть', { cls: 'sm', a: 'mDesktop', data: { r: 'trading', t: 'bots' } }),
      )
    }
    ${BOTS.map(card)}`,
  // It is in reach however far the list is scrolled.
  foot: () => stopButton({ cls: 'wide danger' }),
};
