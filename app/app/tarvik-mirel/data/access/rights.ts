/** What a role may do in a section: see and change all, see all, see and change what is its own, or nothing. */
export type Level = 'full' | 'read' | 'own' | 'none';

export const LEVEL_NAMES: Record<Level, string> = {
  full: 'Полный доступ',
  read: 'Только просмотр',
  own:  'Только свои записи',
  none: 'Нет доступа',
};

export const ROLES = ['Владелец', 'Администратор', 'Руководитель', 'Менеджер', 'Аналитик', 'Оператор'];

const TABLE = {
  'Командный центр': ['full', 'full', 'full', 'full', 'read', 'none'],
  'Финансы':         ['full', 'full', 'full', 'none', 'read', 'none'],
  'CRM':             ['full', 'full', 'full', 'full', 'read', 'read'],
  'ERP':             ['full', 'full', 'full', 'full', 'read', 'read'],
  'HR':              ['full', 'full', 'full', 'none', 'none', 'none'],
  'Трейдинг':        ['full', 'read', 'full', 'none', 'read', 'none'],
  'Серверы':         ['full', 'full', 'read', 'read', 'read', 'none'],
  'AI-агенты':       ['full', 'full', 'full', 'read', 'read', 'none'],
  'Интеграции':      ['full', 'full', 'full', 'read', 'read', 'none'],
  'Безопасность':    ['full', 'full', 'read', 'none', 'none', 'none'],

  // Departments
  'Заявки':               ['full', 'full', 'full', 'full', 'full', 'full'],
  'Охрана':               ['full', 'full', 'full', 'none', 'read', 'read'],
  'Аутстаффинг':          ['full', 'full', 'full', 'read', 'read', 'none'],
  'Бухгалтерия':          ['full', 'full', 'full', 'none', 'read', 'none'],
  'Закупки':              ['full', 'full', 'full', 'full', 'read', 'none'],
  'Логистика и доставка': ['full', 'full', 'full', 'full', 'read', 'read'],
  'IT-служба':            ['full', 'full', 'full', 'read', 'read', 'none'],
  'Юристы':               ['full', 'full', 'full', 'none', 'none', 'none'],
  'АХО и качество':       ['full', 'full', 'full', 'full', 'read', 'read'],

  // What the client orders, pays and signs there, only the owner may try out.
  'Кабинет клиента': ['full', 'read', 'read', 'read', 'read', 'none'],
} satisfies Record<string, Level[]>;

/** A section of the rights table. */
export type Section = keyof typeof TABLE;

/** The rights table: a level for each role, in the order of `ROLES`. The owner's stay as they are. */
export const PERMS: Record<string, Level[]> = TABLE;

/** The sections in the order of the table's rows. */
export const PERM_MODS = Object.keys(PERMS);
