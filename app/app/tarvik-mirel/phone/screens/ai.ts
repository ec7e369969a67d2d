import { html } from '#kit';
import { mNav } from '../shell/parts.ts';
import { MS } from '../shell/screens.ts';

MS.ai = {
  title: 'Mirel',
  tab: 'ai',
  desc: 'Чат с Mirel: голосом или текстом. Отвечает по данным всех систем и выполняет действия по кнопкам.',
  hints: ['Подсказки-запросы', 'Голосовой ввод', 'Кнопки действий в ответах'],
  render: () => html`${mNav('Mirel')}`,
};
