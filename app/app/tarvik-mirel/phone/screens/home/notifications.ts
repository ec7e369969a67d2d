import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.notifs = {
  title: 'Уведомления',
  desc: 'Все уведомления с переходом к источнику.',
  hints: ['Переход по нажатию', 'Прочитать все'],
  render: () => html`${mNav('Уведомления')}`,
};
