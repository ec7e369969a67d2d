import { html } from '#kit';
import { mNav } from '../shell/parts.ts';
import { MS } from '../shell/screens.ts';

MS.settings = {
  title: 'Настройки',
  desc: 'Тема, акцентный цвет, валюта и уведомления — работают и на ПК.',
  hints: ['Тема', 'Акцент', 'Валюта', 'Уведомления'],
  render: () => html`${mNav('Настройки')}`,
};
