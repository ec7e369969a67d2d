/*
 * Registers the CRM section with its head, tabs and menu badge, and sets the handlers that open
 * deals. The board and the analytics come through late with dynamic imports, while the other tabs
 * are general record views made by xView.
 */
import { isOpenDeal } from '#data';
import { A, btn, html, late, pageHead, sel, toast } from '#kit';
import { can, createButton, xForm, xOpen, xRows, xView } from '#records';
import { mod } from '#shell';

/**
 * The next line takes no names, since import-data.ts exports none and only sets its handlers on A
 * when it loads.
 */
const { analytics } = late(() => import('./analytics.ts'));
late(() => import('./import-data.ts'));
const { drawCards, pipeline } = late(() => import('./pipeline.ts'));

const FUNNELS = ['Продажи B2B', 'Розничный опт', 'Франшиза Tarvik Café'];

mod({
  id: 'crm',
  name: 'CRM и продажи',
  icon: 'contact',
  perm: 'CRM',
  catalog: ['Продажи и клиенты', 'Воронки, сделки, контакты, КП и счета. Агент продаж квалифицирует лиды'],
  source: 'CRM и продажи',
  kw: 'сделки клиенты воронка продажи',
  // Counts the open deals among all rows, whatever the search or the owner chosen on the board.
  badge: () => xRows('deal').filter(isOpenDeal).length,
  head: () =>
    pageHead(
      'CRM и продажи',
      'Сделки, клиенты и коммуникации во всех бизнесах. Агент продаж квалифицирует лиды и готовит КП',
      html`
        ${sel('funnel', FUNNELS, null, html`aria-label="Воронка" data-ch="toastSel"`)}
        ${can('deal', 'create') && btn('Импорт', { icon: 'upload', a: 'xImport', data: { t: 'deal' } })}
        ${createButton('deal', 'Новая сделка', { cls: 'pri', title: 'Новая сделка (N)' })}`,
    ),
  tabs: [
    ['pipeline', 'Воронка', pipeline],
    ['deals', 'Сделки', () => xView('deal')],
    ['contacts', 'Контакты', () => xView('contact')],
    ['companies', 'Компании', () => xView('company', { mode: 'cards' })],
    ['activity', 'Активности', () => xView('activity')],
    ['analytics', 'Аналитика', analytics],
  ],
  // Only the board needs a second step: its tab returns a frame, and the cards are drawn once that
  // is on the page.
  mount: (view, tab) => tab === 'pipeline' && drawCards(view),
});

A.newDeal = () => xForm('deal');
// The cards in pipeline.ts call this by the name "openDeal", so the two must stay the same.
A.openDeal = ({ dataset: { id } }) => xOpen('deal', id);
A.toastSel = ({ value }: HTMLSelectElement) => toast(`Открыта воронка «${value}»`, 'info');
