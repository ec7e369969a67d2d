import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.servers = {
  title: 'Серверы',
  desc: 'Состояние серверов с живой загрузкой. Нажмите на сервер, чтобы открыть метрики и действия.',
  hints: ['Живая загрузка CPU', 'Карточка сервера'],
  mod: 'infra',
  render: () => html`${mNav('Серверы')}`,
};
