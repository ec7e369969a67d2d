import { html } from '#kit';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

MS.cms = {
  title: 'Сайты',
  desc: 'Публикации на сайтах с публикацией в один тап.',
  hints: ['Статусы', 'Публикация'],
  mod: 'cms',
  render: () => html`${mNav('Сайты')}`,
};
