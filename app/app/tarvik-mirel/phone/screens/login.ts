import { html } from '#kit';
import { mNav } from '../shell/parts.ts';
import { MS } from '../shell/screens.ts';

MS.login = {
  title: 'Вход',
  desc: 'Вход по PIN-коду или Face ID. Введите любые 4 цифры.',
  hints: ['Цифровая клавиатура', 'Face ID', 'Восстановление доступа'],
  render: () => html`${mNav('Вход')}`,
};
