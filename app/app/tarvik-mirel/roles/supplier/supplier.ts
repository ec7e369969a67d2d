/*
 * Registers the supplier's section with its header, search words, badge and tabs. Most screens
 * come through dynamic imports, but tenders.ts is imported outright. Its wrappers around the
 * shared tender functions are therefore in place once this module has loaded, even if the tenders
 * tab is never opened.
 */
import { VD } from '#data';
import { fnum, html, late, type Markup } from '#kit';
import { mod } from '#shell';
import { vdOrders, vdTenders, wantsBid, wantsConfirming } from './dealings.ts';
import { tenders } from './tenders.ts';

const { portalHead } = late(() => import('../portals/head.ts'));
const { claims } = late(() => import('./claims.ts'));
const { company } = late(() => import('./company.ts'));
const { home } = late(() => import('./home.ts'));
/**
 * Importing orders.ts also brings in papers.ts and ship-order.ts, whose actions register
 * themselves as they load.
 */
const { orders } = late(() => import('./orders.ts'));
const { payments } = late(() => import('./payments.ts'));

const head = (): Markup =>
  portalHead({
    title: 'Кабинет поставщика',
    sub: 'Тендеры, заказы, оплаты и претензии для поставщиков Tarvik Group',
    seen: html`Так поставщик <b>${VD.co}</b> видит свой кабинет. Его предложения сразу попадают в тендеры, а отгрузки — в задания склада на приёмку.`,
    enter: 'Войти как поставщик',
    persona: 'supplier',
    co: VD.co,
    legal: VD.legal,
    about: `Кабинет поставщика Tarvik Group · закупщик ${VD.buyer} · рейтинг ${fnum(VD.r, 1)}`,
  });

mod({
  id: 'vendor',
  name: 'Кабинет поставщика',
  icon: 'factory',
  perm: 'Закупки',
  catalog: ['Кабинеты партнёров', 'Кабинет поставщика: тендеры, заказы, отгрузки, оплаты'],
  // A getter, so that the company's name is read whenever the search words are, not fixed at
  // registration.
  get kw() {
    return `поставщик кабинет тендеры заказы оплаты претензии ${VD.co.toLowerCase()}`;
  },
  help: 'Кабинет поставщика: приглашения в тендеры с подачей предложений, заказы с подтверждением и отгрузкой, график оплат, претензии и документы компании.',
  // Counts what waits for the supplier: two tenders that want a bid and three orders to confirm
  // give 5.
  badge: () => vdTenders().filter(wantsBid).length + vdOrders().filter(wantsConfirming).length,
  head,
  tabs: [
    ['home', 'Главная', home],
    ['rfq', 'Тендеры', tenders],
    ['po', 'Заказы', orders],
    ['pay', 'Оплаты', payments],
    ['claims', 'Претензии', claims],
    ['profile', 'Компания', company],
  ],
});
