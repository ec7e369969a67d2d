/*
 * Registers the outstaffing section with its badge, header and tabs. Three tabs show the plain
 * view of a record type, and the other three draw their own pages behind forViewers.
 */
import { html, late, pageHead } from '#kit';
import { createButton, forViewers, xRows, xView } from '#records';
import { mod } from '#shell';
import { isSearching, overview } from './overview.ts';

/**
 * Loaded by dynamic import, so the handlers that billing.ts puts on `A` exist only once that
 * module has run. The overview is imported statically, since the badge needs isSearching at once.
 */
const { billing } = late(() => import('./billing.ts'));
const { timesheet } = late(() => import('./timesheet.ts'));

mod({
  id: 'outstaff',
  name: 'Аутстаффинг',
  icon: 'idcard',
  perm: 'Аутстаффинг',
  catalog: ['Люди', 'Заявки клиентов на персонал, смены, табель и выплаты исполнителям'],
  kw: 'аутстаффинг персонал исполнители смены табель клиенты ставки выплаты tarvik staff',
  help: 'Tarvik Staff предоставляет персонал клиентам: заявки клиентов, подбор исполнителей, смены с отметкой прихода по геолокации, табель с подтверждением клиентом, счета клиентам и выплаты исполнителям.',
  // Counts orders, not people: one order for five workers adds 1.
  badge: () => xRows('osorder').filter(isSearching).length,
  head: () =>
    pageHead(
      'Аутстаффинг',
      'Tarvik Staff: персонал для клиентов и бизнесов холдинга. Заявки, смены, табель, счета и выплаты',
      html`
        ${createButton('osworker', 'Новый исполнитель', { icon: 'userplus' })}
        ${createButton('osorder', 'Заявка клиента', { cls: 'pri' })}`,
    ),
  tabs: [
    ['overview', 'Обзор', forViewers('osorder', overview)],
    ['orders', 'Заявки клиентов', () => xView('osorder')],
    ['workers', 'Исполнители', () => xView('osworker')],
    ['shifts', 'Выходы', () => xView('osshift')],
    ['timesheet', 'Табель', forViewers('osshift', timesheet)],
    ['billing', 'Расчёты', forViewers('osshift', billing)],
  ],
});
