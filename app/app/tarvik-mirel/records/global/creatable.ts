/** What can be created from anywhere, by groups: record type, icon, and what is created. Sections add their own. */
export const XCREATE: [group: string, entries: [type: string, icon: string, label: string][]][] = [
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
