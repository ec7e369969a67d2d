/*
 * Registers the trade module with the shell: its description, its search words, and a heading and
 * a view for each tab. Most views come from modules behind dynamic imports, while the agreements
 * tab shows a record list directly. Headings and tabs are matched by key, so both tables have to
 * change together.
 */
import { late } from '#kit';
import { changeButton, createButton, drawTables, xView } from '#records';
import { mod } from '#shell';
import { heads } from './heads.ts';

/**
 * The import stands inside a function, so evaluating this module doesn't by itself request the
 * view's code; late decides when to call it. The name taken out must be one that the module
 * exports. The same goes for the six views below.
 */
const { needs } = late(() => import('./needs/needs.ts'));
const { prices } = late(() => import('./prices/prices.ts'));
const { promotions } = late(() => import('./promotions/promotions.ts'));
const { reports } = late(() => import('./reports/reports.ts'));
const { returns } = late(() => import('./returns/returns.ts'));
const { sales } = late(() => import('./sales/sales.ts'));
const { settlements } = late(() => import('./settlements/settlements.ts'));

// Nothing is taken from the result here or on the next line: these two modules matter for what
// they do when they run, so dropping the calls would cause no type error.
late(() => import('./answers.ts'));
late(() => import('./needs/command.ts'));

/**
 * Returns a function, not a button: create runs while the headings are being built, but
 * createButton waits until that function is called. The headings for needs and settle write their
 * own functions because their buttons run a named action, and reports has no button.
 */
const create = (type: string, label: string) => () => createButton(type, label, { cls: 'pri' });

// The keys under head are the same eight as the ids under tabs, from sales to reports. A new tab
// needs an entry in both, under one key. Views are passed as functions without being called, and
// xView is wrapped in one for the same reason, so no list is drawn at registration. drawTables is
// likewise handed over for mount, not run here.
mod({
  id: 'trade',
  name: 'Торговля',
  icon: 'store',
  perm: 'CRM',
  catalog: [
    'Продажи и клиенты',
    'Реализации, возвраты, соглашения, виды цен, акции, обеспечение и взаиморасчёты: всё из 1С:УТ',
  ],
  source: 'CRM и продажи',
  kw: 'торговля реализации отгрузки возвраты соглашения цены прайс-лист скидки акции обеспечение потребностей взаиморасчёты валовая прибыль abc xyz упд укд счёт-фактура 1с ут',
  help: 'Всё, что в 1С:УТ разнесено по десяткам форм: отгрузки с УПД через ЭДО и контролем кредита, возвраты, соглашения с ценами и отсрочками, виды цен и переоценка, акции, обеспечение потребностей, взаиморасчёты и отчёты.',
  head: heads({
    sales: [
      'Торговля',
      'Отгрузки клиентам с УПД через ЭДО и транспортной накладной. Кредитный лимит и просрочка проверяются при проведении',
      create('sale', 'Новая реализация'),
    ],
    returns: [
      'Возвраты от клиентов',
      'Брак, пересорт, повреждения. Проверка качества, приёмка на склад, возврат денег и УКД через ЭДО',
      create('retc', 'Новый возврат'),
    ],
    agree: [
      'Соглашения',
      'Индивидуальные условия клиентов и поставщиков: вид цены, скидка, порядок оплаты, кредитный лимит и склад',
      create('agree', 'Новое соглашение'),
    ],
    prices: [
      'Цены',
      'Виды цен считаются по правилам от закупочной или розничной с округлением. Переоценка утверждается и применяется во всех каналах',
      create('pset', 'Новая установка цен'),
    ],
    promo: [
      'Скидки и акции',
      'Условия по сумме, товару, сегменту и каналу. Акции применяются автоматически на кассах, сайте, в маркетплейсах и B2B-кабинете',
      create('promo', 'Новая акция'),
    ],
    needs: [
      'Обеспечение потребностей',
      'Mirel считает скорость продаж, товар в пути и срок поставки и предлагает, что и сколько заказать',
      () => createButton('po', 'Создать заказы поставщикам', { icon: 'cart', cls: 'pri', a: 'needOrder' }),
    ],
    settle: [
      'Взаиморасчёты',
      'Долги клиентов по срокам просрочки, кредитные лимиты и акты сверки',
      () => changeButton('trade', 'Акты сверки всем', { icon: 'send', a: 'trReconAll' }),
    ],
    reports: [
      'Отчёты по торговле',
      'Валовая прибыль, ABC/XYZ-анализ, остатки и обороты, продажи по каналам. Любой отчёт выгружается в CSV',
    ],
  }),
  tabs: [
    ['sales', 'Реализации', sales],
    ['returns', 'Возвраты', returns],
    ['agree', 'Соглашения', () => xView('agree')],
    ['prices', 'Цены', prices],
    ['promo', 'Скидки и акции', promotions],
    ['needs', 'Обеспечение', needs],
    ['settle', 'Взаиморасчёты', settlements],
    ['reports', 'Отчёты', reports],
  ],
  mount: drawTables,
});
