/**
 * All modules by their ids, in the groups of the sidebar. A module that isn't registered is left out wherever this is read:
 * personas may have rights to it already.
 */
export const NAV = [
  ['Главное', ['dashboard', 'chat', 'portal', 'desk', 'ai', 'bi', 'flows']],
  ['Продажи и клиенты', ['trade', 'crm', 'marketing', 'support']],
  ['Склад и логистика', ['erp', 'whdocs', 'procurement', 'logistics', 'delivery', 'quality']],
  ['Деньги и учёт', ['finance', 'accounting', 'onec', 'gov', 'ru', 'trading']],
  ['Люди', ['hr', 'outstaff']],
  ['Охрана и офис', ['guard', 'facility', 'booking', 'legal']],
  ['IT и продукт', ['itdesk', 'projects', 'apps', 'infra', 'cms', 'integrations', 'automation']],
  ['Холдинг и система', ['holding', 'admin', 'catalog', 'security', 'settings', 'map']],
  ['Внешние кабинеты', ['client', 'vendor']],
  [
    'Отраслевые модули',
    ['pos', 'menu', 'clinic', 'school', 'fitness', 'build', 'hotel', 'auto', 'agro', 'salon', 'pharma'],
  ],
] as const;

export type ModuleId = (typeof NAV)[number][1][number];

/** All of them, in the order of the sidebar. */
export const MODULE_IDS: readonly ModuleId[] = NAV.flatMap(([, ids]) => ids);
