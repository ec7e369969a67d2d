import { CL, clInvoices, isOverdue } from '#data';
import { btn, html, late, type Markup } from '#kit';
import { can, createButton, forViewers, xView } from '#records';
import { link, mod } from '#shell';

const { portalHead } = late(() => import('../portals/head.ts'));
const { catalog, drawGoods } = late(() => import('./catalog/catalog.ts'));
const { deliveries } = late(() => import('./deliveries/deliveries.ts'));
const { documents } = late(() => import('./documents/documents.ts'));
const { home } = late(() => import('./home.ts'));
const { invoices } = late(() => import('./invoices/invoices.ts'));
const { questions } = late(() => import('./talk/questions.ts'));

const head = (): Markup =>
  portalHead({
    title: 'Кабинет клиента',
    sub: 'B2B-кабинет для клиентов Tarvik Group: заказы, оплаты, доставки и документы',
    seen: html`Так клиент <b>${CL.co}</b> видит свой кабинет. Действия клиента сразу появляются у вас: заказы — в складе и CRM, оплаты — в финансах, подписи — в документах.`,
    enter: 'Войти как клиент',
    persona: 'client',
    co: CL.co,
    legal: CL.legal,
    about: `Кабинет клиента Tarvik Group · договор ${CL.contract} · ИНН ${CL.bin}`,
    acts: html`${btn('Каталог', { icon: 'grid', data: link('client', 'catalog') })}${createButton('b2b', 'Новый заказ', { cls: 'pri', a: 'clNew' })}`,
  });

mod({
  id: 'client',
  name: 'Кабинет клиента',
  icon: 'briefcase',
  perm: 'Кабинет клиента',
  catalog: ['Кабинеты партнёров', 'B2B-кабинет клиента: каталог, заказы, оплата, доставка, документы'],
  get kw() {
    return `b2b клиент кабинет заказы счета оплата доставка документы акт сверки ${CL.co.split(' ', 1)[0].toLowerCase()}`;
  },
  help: 'Кабинет B2B-клиента: каталог с персональными ценами, заказы, счета с оплатой по QR через СБП или банковским переводом, отслеживание доставки, документы по ЭДО с подписью УКЭП и чат с персональным менеджером.',
  badge: () => (can('invoice', 'view') ? clInvoices().filter(isOverdue).length : 0),
  badgeTone: 'err',
  head,
  tabs: [
    ['home', 'Главная', home],
    ['catalog', 'Каталог', catalog],
    ['orders', 'Заказы', () => xView('b2b')],
    ['invoices', 'Счета и оплата', forViewers('invoice', invoices)],
    ['track', 'Доставки', deliveries],
    ['docs', 'Документы', documents],
    ['help', 'Поддержка', questions],
  ],
  mount: (view, tab) => tab === 'catalog' && drawGoods(view),
});
