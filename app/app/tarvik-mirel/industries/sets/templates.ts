/*
 * Holds the ready compositions from which businesses begin, as a list for showing them in order
 * and as an index by id. The table keeps each list as one string, and the `map` below it splits
 * them: modules at single spaces, roles, agents and services at a semicolon and a space.
 * `EVERYWHERE` is added to the modules of each row there, so the 11 ids of `edu` become 14.
 * `TPL_BY` is built once from the finished list, and from then on `addTemplate` has to keep the
 * two in step.
 */
import { table } from '#kit';

/** A ready composition for a kind of business. */
export interface Template {
  /**
   * The key in `TPL_BY`. `BEGUN` in `module-sets.ts` names eight of these ids and reads their
   * modules as soon as it loads, without a check, so renaming one of them here means changing it
   * there, too: otherwise loading fails.
   */
  id: string;
  /**
   * The name people see, used as the title of the dialog in `template-info.ts`.
   */
  n: string;
  /**
   * The name of an icon, such as `grad`, which the lessons module uses as well. It is a plain
   * string, so the compiler won't notice a misspelt one.
   */
  icon: string;
  /** The holding's own business of that kind. */
  ex?: string;
  /** The modules it needs, by their ids. Those that aren't there yet are passed over. */
  mods: string[];
  /**
   * Names for people to read, shown as tags. In the table they are separated by a semicolon and a
   * space, so a name may contain spaces or commas: "Управляющий; Тренер; Администратор" gives
   * three roles, and "Управляющий точкой" stays one.
   */
  roles: string[];
  /** AI agents. */
  agents: string[];
  /** Outside services, the bank among them. */
  integ: string[];
  /** Opens a new Russian legal entity of a business that exists. */
  ru?: true;
}

/** What every business works with: the exchange with the bookkeeping, the messenger and the processes. */
export const EVERYWHERE = ['onec', 'chat', 'flows'];

/** The templates from which new businesses are opened. Later sections add their own with `addTemplate`. */
export const TPL: Template[] = table<
  Record<'id' | 'n' | 'icon' | 'mods' | 'roles' | 'agents' | 'integ', string> & { ex?: string }
>()(
  ['id', 'n', 'icon', 'ex', 'mods', 'roles', 'agents', 'integ'],
  [
    [
      'retail',
      'Розница и e-commerce',
      'store',
      'Tarvik Retail',
      'crm marketing support client erp procurement delivery pos finance accounting hr desk portal bi ai trade whdocs gov',
      'Директор по продажам; Менеджер по продажам; Начальник склада; Кладовщик; Курьер; Кассир; Бухгалтер',
      'Агент продаж; Агент поддержки; Агент закупок',
      'Яндекс Маркет; Wildberries; Ozon; 1С:Бухгалтерия; СберБизнес',
    ],
    [
      'horeca',
      'Кофейни и рестораны',
      'coffee',
      'Tarvik Café',
      'pos menu quality procurement erp hr booking finance accounting desk portal bi ai whdocs gov',
      'Операционный директор; Управляющий точкой; Бариста; Кассир; Менеджер по качеству',
      'Агент закупок; Агент поддержки',
      'iiko или r_keeper; QR по СБП; Яндекс Еда и Купер; 1С:Бухгалтерия',
    ],
    [
      'logistics',
      'Логистика и склады',
      'truck',
      'Tarvik Logistics',
      'erp logistics delivery procurement quality guard client finance accounting hr desk portal bi ai whdocs gov',
      'Директор по логистике; Начальник склада; Кладовщик; Диспетчер; Курьер; Водитель',
      'Агент закупок; Диспетчер доставки',
      'ТСД Zebra; GPS-трекеры; ЭТрН (ГИС ЭПД); 1С:Бухгалтерия; СберБизнес',
    ],
    [
      'security',
      'Охрана и сервисные компании',
      'shield',
      'Tarvik Security',
      'guard crm client hr finance accounting desk portal bi ai',
      'Начальник охраны; Старший смены; Охранник',
      'Контроль постов',
      'СКУД; Видеонаблюдение; GPS мобильных групп',
    ],
    [
      'staffing',
      'Аутстаффинг и кадровые агентства',
      'idcard',
      'Tarvik Staff',
      'outstaff crm client hr finance accounting desk portal bi ai',
      'Директор; Менеджер подбора; Исполнитель',
      'HR-рекрутер',
      'Выплаты самозанятым («Мой налог»); HeadHunter; WhatsApp Business',
    ],
    [
      'it',
      'IT и SaaS',
      'cpu',
      'Tarvik Tech',
      'projects apps infra integrations automation crm support itdesk finance accounting hr desk portal bi ai',
      'Технический директор; Разработчик; Продакт-менеджер; DevOps-инженер',
      'DevOps-агент; Агент поддержки',
      'GitLab; Yandex Cloud; Sentry; ЮKassa',
    ],
    [
      'production',
      'Производство',
      'factory',
      undefined,
      'erp procurement quality logistics vendor finance accounting hr guard desk portal bi ai',
      'Директор производства; Мастер смены; Кладовщик; Контролёр ОТК',
      'Агент закупок; Планировщик производства',
      '1С:ERP; Весы и датчики; ТСД Zebra',
    ],
    [
      'clinic',
      'Клиники и медицина',
      'stethoscope',
      undefined,
      'clinic booking crm support procurement quality finance accounting hr desk portal bi ai',
      'Главный врач; Врач; Администратор; Кассир',
      'Агент записи',
      'ОМС и ФОМС; WhatsApp Business; QR по СБП',
    ],
    [
      'edu',
      'Образование',
      'grad',
      undefined,
      'school crm booking cms finance accounting hr desk portal bi ai',
      'Директор; Преподаватель; Администратор',
      'Агент набора',
      'Zoom; СберБизнес; WhatsApp Business',
    ],
    [
      'fitness',
      'Фитнес и спорт',
      'dumbbell',
      undefined,
      'fitness crm booking marketing finance accounting hr desk portal bi ai',
      'Управляющий; Тренер; Администратор',
      'Агент удержания',
      'СКУД по QR; СберБизнес; ВКонтакте',
    ],
    [
      'construction',
      'Строительство и девелопмент',
      'hardhat',
      undefined,
      'build procurement legal logistics guard finance accounting hr desk portal bi ai',
      'Руководитель проекта; Прораб; Снабженец; Сметчик',
      'Агент закупок; Контроль сметы',
      '1С:Бухгалтерия; Госзакупки (ЕИС); Камеры на объектах',
    ],
    [
      'hotel',
      'Гостиницы',
      'bed',
      undefined,
      'hotel booking crm support facility procurement finance accounting hr desk portal bi ai',
      'Управляющий; Администратор ресепшн; Горничная',
      'Агент бронирования',
      'Яндекс Путешествия; Островок; QR по СБП',
    ],
    [
      'auto',
      'Автосервис и дилеры',
      'car',
      undefined,
      'auto crm erp procurement booking finance accounting hr desk portal bi ai',
      'Директор СТО; Мастер-приёмщик; Механик',
      'Агент записи',
      'Каталоги запчастей; WhatsApp Business; QR по СБП',
    ],
    [
      'agro',
      'Агро',
      'tractor',
      undefined,
      'agro erp logistics procurement guard finance accounting hr desk portal bi ai',
      'Агроном; Механизатор; Кладовщик элеватора',
      'Агроном-аналитик',
      'GPS техники; Метеоданные; Элеватор; ФГИС «Зерно»',
    ],
    [
      'beauty',
      'Салоны красоты',
      'scissors',
      undefined,
      'salon crm booking marketing finance hr desk portal bi ai',
      'Управляющий; Мастер; Администратор',
      'Агент записи',
      'Яндекс Карты; WhatsApp Business; QR по СБП',
    ],
    [
      'pharma',
      'Аптеки',
      'pill',
      undefined,
      'pharma pos erp procurement quality finance accounting hr desk portal bi ai trade whdocs gov',
      'Заведующий аптекой; Фармацевт; Кассир',
      'Агент закупок',
      '«Честный знак» (МДЛП); Протек и Пульс; QR по СБП',
    ],
    [
      'invest',
      'Инвестиции и трейдинг',
      'candles',
      'Tarvik Ruzodaz',
      'trading finance accounting legal bi ai desk portal',
      'Риск-менеджер; Трейдер',
      'Риск-контролёр',
      'Московская биржа; Т-Инвестиции; Альфа-Инвестиции',
    ],
    [
      'media',
      'Маркетинг и медиа',
      'megaphone',
      'Tarvik Media',
      'marketing cms crm projects finance accounting hr desk portal bi ai',
      'Директор по маркетингу; Контент-менеджер; Дизайнер',
      'Контент-редактор',
      'Яндекс Директ; VK Реклама; Telegram Ads',
    ],
  ],
).map((template) => ({
  ...template,
  mods: [...template.mods.split(' '), ...EVERYWHERE],
  roles: template.roles.split('; '),
  agents: template.agents.split('; '),
  integ: template.integ.split('; '),
}));

/** Templates by id. */
export const TPL_BY: Record<string, Template | undefined> = Object.fromEntries(
  TPL.map((template) => [template.id, template]),
);

/**
 * Makes a template known to both the list and the index. It has to come with its lists already
 * split and its modules complete, as neither the splitting nor `EVERYWHERE` is applied here. Code
 * that has read the templates earlier, as `module-sets.ts` does while loading, doesn't learn of
 * it.
 */
export function addTemplate(template: Template): void {
  // Goes to the end, so the order of the list is that of the calls, after the built-in ones. An id
  // that is there already isn't replaced in the list: both templates stand in it.
  TPL.push(template);
  // In the index the later template takes the place of one with the same id. Both hold the same
  // object, not a copy, so a change to it shows in either.
  TPL_BY[template.id] = template;
}
