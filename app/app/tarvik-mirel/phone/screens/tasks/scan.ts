import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.scan = {
  title: 'Скан чека',
  desc: 'Сфотографируйте чек или счёт — Mirel распознает поля и создаст расход. В прототипе показан пример чека.',
  hints: ['Видоискатель', 'Распознавание Mirel', 'Создание расхода'],
  render: () => html`${mNav('Скан чека')}`,
};
