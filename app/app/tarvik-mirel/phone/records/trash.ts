import { html } from '#kit';
import { mNav } from '../shell/parts.ts';
import { MS } from '../shell/screens.ts';

MS.xtrash = {
  title: 'Корзина',
  desc: 'Удалённые записи хранятся 30 дней: их можно вернуть или удалить навсегда.',
  hints: ['Восстановить', 'Удалить навсегда'],
  render: () => html`${mNav('Корзина')}`,
};
