import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.crm = {
  title: 'CRM',
  desc: 'Сделки по этапам, сумма воронки и прогноз. Нажмите на сделку, чтобы открыть карточку.',
  hints: ['Фильтр по этапу', 'Карточка сделки'],
  mod: 'crm',
  render: () => html`${mNav('CRM')}`,
};
