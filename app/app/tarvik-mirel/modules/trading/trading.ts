/*
 * Registers trading with the shell: its head, its tabs and what happens once a tab is mounted. The
 * screens are named here but imported through `late`, so their code isn't part of this module's
 * own static imports. `ordCalc` and the stop button are imported directly.
 */
import { html, late, pageHead } from '#kit';
import { changeButton } from '#records';
import { mod } from '#shell';
import { stopButton } from './emergency-stop.ts';
import { ordCalc } from './terminal/order-form.ts';

const { accounts } = late(() => import('./accounts.ts'));
const { bots } = late(() => import('./bots/bots.ts'));
// Nothing is taken from this module; it is loaded for what it does on loading.
late(() => import('./bots/settings.ts'));
const { portfolio } = late(() => import('./portfolio.ts'));
const { risk } = late(() => import('./risk.ts'));
const { terminal } = late(() => import('./terminal/terminal.ts'));

mod({
  id: 'trading',
  name: 'Трейдинг',
  icon: 'candles',
  perm: 'Трейдинг',
  catalog: ['Деньги', 'Портфель, торговые боты и лимиты риска'],
  source: 'Трейдинг',
  kw: 'биржи акции крипта портфель боты ордера риски брокер',
  head: () =>
    pageHead(
      'Трейдинг',
      'Акции, крипто, металлы и валюта на 6 биржах и у брокеров. Риск-контролёр следит за лимитами и останавливает ботов при просадке',
      html`
        ${stopButton()}
        ${changeButton('trading', 'Новый бот', { icon: 'plus', cls: 'pri', a: 'newBot' })}`,
    ),
  tabs: [
    ['terminal', 'Терминал', terminal],
    ['portfolio', 'Портфель', portfolio],
    ['bots', 'Боты', bots],
    ['risk', 'Риски', risk],
    ['accounts', 'Счета', accounts],
  ],
  // `ordCalc` belongs to the order form, which of these tabs the terminal draws, so it runs on
  // that tab alone.
  mount: (_, tab) => tab === 'terminal' && ordCalc(),
});
