import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.server = {
  title: 'Сервер',
  desc: 'Метрики сервера в реальном времени и действия с подтверждением.',
  hints: ['Живой график', 'Перезагрузка', 'Масштабирование'],
  mod: 'infra',
  render: () => html`${mNav('Сервер')}`,
};
