import { html } from '#kit';
import { mHead, mRow, mSec } from '../../shell/parts.ts';
import { MS, toScreen } from '../../shell/screens.ts';

MS.home = {
  title: 'Главная',
  tab: 'home',
  desc: 'Сводка холдинга на телефоне: выручка, решения, быстрые действия, живой пульс и лента событий.',
  hints: ['Карточка выручки открывает BI', 'Согласования в один тап', '8 быстрых действий', 'Бизнесы и лента событий'],
  render: () =>
    html`${mHead('Главная')}${mSec('Списки', [
      mRow({ icon: 'contact', title: 'Сделки', use: toScreen('xl', 'deal') }),
      mRow({ icon: 'cart', title: 'Заказы', use: toScreen('xl', 'order') }),
    ])}`,
};
