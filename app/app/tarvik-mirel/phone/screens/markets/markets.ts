import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.markets = {
  title: 'Рынки',
  tab: 'markets',
  desc: 'Портфель и котировки в реальном времени. Нажмите на инструмент, чтобы открыть график и выставить ордер.',
  hints: ['Живые цены', 'Переключатель периода', 'Боты и стоп-кран'],
  mod: 'trading',
  render: () => html`${mNav('Рынки')}`,
};
