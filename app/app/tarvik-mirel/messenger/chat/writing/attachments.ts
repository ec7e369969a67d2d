/*
 * Offers what can be attached to a message: the menu opens at the button, and its entries lead to
 * actions that attach something at once or ask further.
 */
import { A, type MenuItem, menuHTML, openPop } from '#kit';
import { can } from '#records';
import type { Paper } from './papers.ts';
import { attach } from './push.ts';

const PAPERS: readonly [type: Paper, label: string, icon: string][] = [
  ['invoice', 'Счёт', 'receipt'],
  ['order', 'Заказ клиента', 'cart'],
  ['po', 'Заказ поставщику', 'truck'],
  ['contract', 'Договор', 'signature'],
];

A.cxAttach = (button) => {
  // Leaves out papers the user may not view. `t` tells `cxAttDoc` which type was chosen.
  const papers: MenuItem[] = PAPERS.filter(([type]) => can(type, 'view')).map(([t, label, icon]) => ({
    label,
    icon,
    a: 'cxAttDoc',
    data: { t },
  }));
  // Without any papers the second separator goes too, so two never meet.
  const items: MenuItem[] = [
    { label: 'Файл с компьютера', icon: 'file', a: 'cxAttFile' },
    { label: 'Фото', icon: 'image', a: 'cxAttImg' },
    'sep',
    ...papers,
    ...(papers.length ? (['sep'] as const) : []),
    { label: 'Опрос', icon: 'chart', a: 'cxPollNew' },
  ];
  openPop(button, menuHTML(items), { w: 230 });
};

A.cxAttFile = () => attach({ kind: 'file', n: 'Коммерческое предложение.pdf', size: '480 КБ' });

A.cxAttImg = () => attach({ kind: 'img', cap: 'Фото с телефона' });
