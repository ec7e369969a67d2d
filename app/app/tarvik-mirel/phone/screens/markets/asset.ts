import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.asset = {
  title: 'Инструмент',
  desc: 'Карточка инструмента: живая цена, график, статистика и покупка в два тапа через шторку ордера.',
  hints: ['Живая цена', 'Таймфреймы', 'Шторка ордера с подтверждением'],
  mod: 'trading',
  render: () => html`${mNav('Инструмент')}`,
};
