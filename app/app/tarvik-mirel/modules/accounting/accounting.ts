/*
 * Registers the accounting section with its tabs, header buttons and menu badge. Most tab screens
 * come from modules imported through late, while the statement module is imported directly, since
 * the badge needs its count as well as the bank tab its screen. Tabs draw either a custom screen,
 * wrapped in forViewers with the record type it depends on, or the standard view of a record type.
 */
import { html, late, note, pageHead } from '#kit';
import { can, changeButton, createButton, forViewers, xView } from '#records';
import { mod } from '#shell';
import { statement, toMatch } from './statement.ts';

const { assets } = late(() => import('./assets.ts'));
const { cash } = late(() => import('./cash.ts'));
const { turnovers } = late(() => import('./chart-of-accounts.ts'));
// Nothing is taken from this module, so it is loaded only for what it does on import.
late(() => import('./load-statement.ts'));
const { monthClose } = late(() => import('./month-close.ts'));
const { overview } = late(() => import('./overview.ts'));

/**
 * The deadline of the 28th also stands in the help text below, so a change to it has to be made in
 * both.
 */
const REPORTING =
  'Отчётность подписывается УКЭП и уходит в ФНС через оператора ЭДО (СБИС или Контур.Экстерн). Квитанция о приёме и статус «Принята» приходят автоматически. Налоги платятся единым налоговым платежом (ЕНП) до 28-го числа.';

const taxes = () => html`<div class="stack">${note('shield', REPORTING)}${xView('taxrep')}</div>`;

// Other code opens tabs by these ids: the order process goes to "accounting", "journal" for its
// posting step, so a renamed id has to be changed there too.
mod({
  id: 'accounting',
  name: 'Бухгалтерия',
  icon: 'receipt',
  perm: 'Бухгалтерия',
  catalog: ['Деньги', 'Проводки, банк, касса, авансовые отчёты, ОС и закрытие месяца'],
  source: 'Финансы и банки',
  kw: 'бухгалтерия проводки план счетов банк выписка сверка касса авансовые отчёты основные средства налоги закрытие месяца',
  // Users who may not view postings get 0, and the count isn't made for them.
  badge: () => (can('jentry', 'view') ? toMatch() : 0),
  help: 'Бухгалтерия по РСБУ и НК РФ: журнал проводок, загрузка банковских выписок с автоматическим сопоставлением, касса, авансовые отчёты, основные средства, налоговый календарь (декларации по НДС, налогу на прибыль и УСН, 6-НДФЛ и РСВ, уведомления до 25-го и ЕНП до 28-го) и закрытие месяца.',
  head: () =>
    pageHead(
      'Бухгалтерия',
      'Учёт по РСБУ и Налоговому кодексу РФ. Mirel сопоставляет выписки, готовит проводки и проверяет отчётность',
      html`
        ${changeButton('accounting', 'Загрузить выписку', { icon: 'upload', a: 'accImport' })}
        ${createButton('jentry', 'Проводка', { cls: 'pri' })}`,
    ),
  tabs: [
    ['overview', 'Обзор', forViewers('jentry', overview)],
    ['journal', 'Журнал проводок', () => xView('jentry')],
    ['bank', 'Банк и сверка', forViewers('jentry', statement)],
    ['cash', 'Касса', forViewers('cashop', cash)],
    ['advance', 'Авансовые отчёты', () => xView('advrep')],
    ['assets', 'Основные средства', forViewers('fasset', assets)],
    ['taxes', 'Налоги', taxes],
    ['close', 'Закрытие месяца', forViewers('jentry', monthClose)],
    ['coa', 'План счетов', forViewers('jentry', turnovers)],
  ],
});
