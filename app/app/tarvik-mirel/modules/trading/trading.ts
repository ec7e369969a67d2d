import { html, pageHead } from '#kit';
import { changeButton } from '#records';
import { mod } from '#shell';
import { accounts } from './accounts.ts';
import { bots } from './bots/bots.ts';
import './bots/settings.ts';
import { stopButton } from './emergency-stop.ts';
import { portfolio } from './portfolio.ts';
import { risk } from './risk.ts';
import { ordCalc } from './terminal/order-form.ts';
import { terminal } from './terminal/terminal.ts';

mod({
  id: 'trading',
  name: 'Трейдинг',
  icon: 'candles',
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
  mount: (_, tab) => tab === 'terminal' && ordCalc(),
});
