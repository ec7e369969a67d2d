import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.integrations = {
  title: 'Интеграции',
  desc: 'Состояние подключённых сервисов и быстрый перезапуск синхронизации.',
  hints: ['Статус', 'Синхронизация'],
  mod: 'integrations',
  render: () => html`${mNav('Интеграции')}`,
};
