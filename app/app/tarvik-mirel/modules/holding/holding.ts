/*
 * Registers the holding section with three tabs, each wrapped in `forViewers` for the `biz` record
 * type. The plain import of `card.ts` is needed for its side effect: it registers `openBiz` and
 * `setBizGo`, which buttons and rows in the tabs name.
 */
import { bizN, HREV, HSTAFF } from '#data';
import { btn, count, html, late, money, pageHead, says } from '#kit';
import { can, createButton, forViewers } from '#records';
import { mod } from '#shell';
import './card.ts';

const { compare } = late(() => import('./compare.ts'));
const { overview } = late(() => import('./overview.ts'));
const { structure } = late(() => import('./structure.ts'));

/** What the whole holding comes to. */
const total = (): string =>
  `${bizN()}, ${count(HSTAFF(), 'сотрудник', 'сотрудника', 'сотрудников')}, выручка ${money(HREV())} в месяц`;

mod({
  id: 'holding',
  name: 'Холдинг',
  icon: 'building',
  perm: 'Командный центр',
  source: 'BI и хранилище',
  kw: 'бизнесы компании портфель',
  // Without the right to view businesses the subtitle is `false`, and the totals are not even
  // computed.
  head: () =>
    pageHead(
      'Холдинг Tarvik Group',
      can('biz', 'view') && total(),
      html`
        ${btn('Отчёт совету', { icon: 'file', data: says('Отчёт формируется, Mirel пришлёт уведомление', 'info') })}
        ${createButton('biz', 'Добавить бизнес', { cls: 'pri', a: 'addBiz' })}`,
    ),
  tabs: [
    ['overview', 'Бизнесы', forViewers('biz', overview)],
    ['compare', 'Сравнение', forViewers('biz', compare)],
    ['structure', 'Структура', forViewers('biz', structure)],
  ],
});
