import { BIZ, BIZ_BY } from '#data';
import { A, bizTileOf, type MenuItem, menuHTML, open, openPop, S, toast } from '#kit';
import { refresh } from '../router/view.ts';
import { bizCur, holdingTile, updSide } from './sidebar.ts';

/** The businesses to choose from, and the whole holding. */
export const bizItems = open((): MenuItem[] => [
  { head: 'Контекст данных' },
  {
    label: 'Холдинг Tarvik Group',
    sub: 'Все бизнесы',
    node: holdingTile(),
    a: 'setBiz',
    data: { v: 'all' },
    check: !bizCur(),
  },
  'sep',
  ...BIZ.map((biz) => ({
    label: biz.name,
    sub: biz.type,
    node: bizTileOf(biz),
    a: 'setBiz',
    data: { v: biz.id },
    check: biz === bizCur(),
  })),
  ...(A.addBiz ? ['sep' as const, { label: 'Добавить бизнес', icon: 'plus', a: 'addBiz' }] : []),
]);

A.bizMenu = (el) => openPop(el, menuHTML(bizItems()), { w: 300 });

/** Shows the data of one business, or with "all" those of the whole holding. */
export const setBiz = open((id: string): void => {
  S.biz = BIZ_BY[id] ? id : 'all';
  updSide();
  refresh();
  const biz = bizCur();
  toast(biz ? `Контекст: ${biz.name}` : 'Показаны данные всего холдинга', 'info');
});

A.setBiz = (el) => setBiz(el.dataset.v ?? 'all');
