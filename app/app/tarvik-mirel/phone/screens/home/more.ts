import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.more = {
  title: 'Ещё',
  tab: 'more',
  desc: 'Все модули экосистемы, настройки и выход. Отсюда же можно открыть версию для ПК.',
  hints: ['Все 18 модулей', 'Профиль и настройки', 'Версия для ПК'],
  render: () => html`${mNav('Ещё')}`,
};
