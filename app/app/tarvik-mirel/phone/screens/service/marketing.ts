import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.marketing = {
  title: 'Маркетинг',
  desc: 'Кампании с окупаемостью и включением одним переключателем.',
  hints: ['Вкл. и выкл. кампаний', 'ROAS'],
  mod: 'marketing',
  render: () => html`${mNav('Маркетинг')}`,
};
