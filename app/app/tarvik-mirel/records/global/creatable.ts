import type { Rows } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';

/** A record type, its icon, and what is created. */
type Entry<T extends string = string> = readonly [type: T, icon: string, label: string];

/** What stands first in the menu "Создать", by groups. */
const XCREATE: [group: string, entries: Entry<keyof Rows>[]][] = [
  [
    'Продажи',
    [
      ['deal', 'contact', 'Сделку'],
      ['contact', 'user', 'Контакт'],
      ['company', 'building', 'Компанию'],
      ['activity', 'cal', 'Звонок или встречу'],
      ['campaign', 'megaphone', 'Кампанию'],
      ['ticket', 'lifebuoy', 'Обращение'],
    ],
  ],
  [
    'Операции и деньги',
    [
      ['order', 'cart', 'Заказ'],
      ['po', 'truck', 'Заказ поставщику'],
      ['sku', 'box', 'Товар'],
      ['invoice', 'receipt', 'Счёт'],
      ['payment', 'send', 'Платёж'],
      ['approval', 'wallet', 'Запрос на согласование'],
    ],
  ],
  [
    'Команда и проекты',
    [
      ['task', 'listtodo', 'Задачу'],
      ['project', 'kanban', 'Проект'],
      ['employee', 'userplus', 'Сотрудника'],
      ['vacancy', 'briefcase', 'Вакансию'],
      ['leave', 'cal', 'Отсутствие'],
      ['post', 'news', 'Публикацию'],
    ],
  ],
  [
    'IT и автоматизация',
    [
      ['server', 'server', 'Сервер'],
      ['incident', 'alert', 'Инцидент'],
      ['workflow', 'flow', 'Сценарий'],
      ['apikey', 'key', 'API-ключ'],
      ['webhook', 'webhook', 'Вебхук'],
      ['flag', 'flag', 'Флаг функции'],
    ],
  ],
];

/** All that can be created from anywhere, by groups: types that name their place in the menu follow those that it lists. */
export function creatable(): [group: string, entries: Entry[]][] {
  const groups = new Map<string, Entry[]>(XCREATE);
  for (const d of Object.values(ENT)) {
    if (!d?.create) continue;
    const { group, label, icon = d.icon } = d.create;
    groups.set(group, [...(groups.get(group) ?? []), [d.type, icon, label]]);
  }
  return [...groups];
}
