import { CL, ME, type Person, VD } from '#data';
import { PER } from '#records';
import { personPerson } from '#roles/personas/person.ts';
import type { Persona } from '#roles/personas/persona.ts';
import { PER_BY } from '#roles/personas/personas.ts';

// Each kind of user has an app of their own on the phone, all made of the same screens and parts.

export type Tab = readonly [id: string, label: string, icon?: string];

const MIREL: Tab = ['ai', 'Mirel'];

/** Which screen shows the department of whoever leads it, by the section in which that persona begins. */
const HEAD_DEPT: Record<string, readonly [label: string, icon: string, screen: string] | undefined> = {
  crm: ['Продажи', 'contact', 'crm'],
  finance: ['Финансы', 'wallet', 'finance'],
  hr: ['Персонал', 'users', 'hr'],
  erp: ['Склад', 'package', 'erp'],
  infra: ['Серверы', 'server', 'servers'],
  trading: ['Рынки', 'candles', 'markets'],
  ai: ['Агенты', 'bot', 'agents'],
  admin: ['Доступ', 'sliders', 'xl user'],
  logistics: ['Рейсы', 'truck', 'xl ship'],
  delivery: ['Доставка', 'mappin', 'xl delivery'],
  procurement: ['Закупки', 'cart', 'xl prq'],
  guard: ['Охрана', 'shield', 'xl gshift'],
  outstaff: ['Заявки', 'idcard', 'xl osorder'],
  quality: ['Проверки', 'sqcheck', 'xl audit'],
  accounting: ['Проводки', 'receipt', 'xl jentry'],
  legal: ['Договоры', 'scale', 'xl contract'],
  facility: ['Заявки', 'building', 'xl req'],
  support: ['Обращения', 'lifebuoy', 'support'],
  marketing: ['Кампании', 'megaphone', 'marketing'],
};

/** The department of a head: what its tab is called, and the screen behind it, with what that is about. */
export const headDept = (head: Persona | null) =>
  HEAD_DEPT[head?.home[0] ?? 'erp'] ?? (['Раздел', 'grid', 'xl req'] as const);

interface RoleApp {
  /** Its name, and whose it is. */
  n: string;
  sub: string;
  /** The tabs at the bottom; it opens at the first one. Mirel has the logo in place of an icon. */
  tabs: readonly Tab[];
  /** The persona whose work it is for. */
  persona: string;
}

/** The apps by their ids. */
export const MAPPS = {
  owner: {
    n: 'Tarvik Mirel',
    sub: 'Приложение владельца',
    tabs: [
      ['home', 'Главная', 'home'],
      ['tasks', 'Задачи', 'listtodo'],
      MIREL,
      ['markets', 'Рынки', 'candles'],
      ['more', 'Ещё', 'grid'],
    ],
    persona: 'owner',
  },
  head: {
    n: 'Tarvik Mirel',
    sub: 'Приложение руководителя',
    get tabs(): Tab[] {
      const [label, icon] = headDept(PER());
      return [
        ['h_home', 'Главная', 'home'],
        ['tasks', 'Задачи', 'listtodo'],
        MIREL,
        ['h_dept', label, icon],
        ['more', 'Ещё', 'grid'],
      ];
    },
    persona: 'wh',
  },
  employee: {
    n: 'Tarvik Mirel',
    sub: 'Приложение сотрудника',
    tabs: [
      ['e_today', 'Сегодня', 'home'],
      ['e_reqs', 'Заявки', 'inbox'],
      MIREL,
      ['e_team', 'Коллеги', 'users'],
      ['e_me', 'Профиль', 'user'],
    ],
    persona: 'employee',
  },
  courier: {
    n: 'Tarvik Курьер',
    sub: 'Приложение курьера',
    tabs: [
      ['c_route', 'Маршрут', 'nav'],
      ['c_list', 'Доставки', 'box'],
      MIREL,
      ['c_cash', 'Касса', 'coins'],
      ['c_me', 'Профиль', 'user'],
    ],
    persona: 'courier',
  },
  guard: {
    n: 'Tarvik Охрана',
    sub: 'Приложение охранника',
    tabs: [
      ['g_shift', 'Смена', 'shield'],
      ['g_patrol', 'Обход', 'mappin'],
      MIREL,
      ['g_guests', 'Гости', 'idcard'],
      ['g_me', 'Профиль', 'user'],
    ],
    persona: 'guard',
  },
  wms: {
    n: 'Tarvik Склад',
    sub: 'Терминал сбора данных',
    tabs: [
      ['w_tasks', 'Задания', 'box'],
      ['w_scan', 'Сканер', 'scan'],
      MIREL,
      ['w_find', 'Товары', 'search'],
      ['w_me', 'Профиль', 'user'],
    ],
    persona: 'picker',
  },
  staff: {
    n: 'Tarvik Staff',
    sub: 'Приложение исполнителя',
    tabs: [
      ['s_shifts', 'Смены', 'cal'],
      ['s_find', 'Найти', 'search'],
      MIREL,
      ['s_money', 'Деньги', 'coins'],
      ['s_me', 'Профиль', 'user'],
    ],
    persona: 'worker',
  },
  client: {
    n: 'Tarvik Mirel для клиентов',
    get sub(): string {
      return `Кабинет ${CL.co}`;
    },
    tabs: [
      ['k_home', 'Главная', 'home'],
      ['k_cat', 'Каталог', 'grid'],
      MIREL,
      ['k_orders', 'Заказы', 'cart'],
      ['k_more', 'Ещё', 'more'],
    ],
    persona: 'client',
  },
  vendor: {
    n: 'Tarvik Mirel для поставщиков',
    get sub(): string {
      return `Кабинет ${VD.co}`;
    },
    tabs: [
      ['v_home', 'Главная', 'home'],
      ['v_rfq', 'Тендеры', 'scale'],
      MIREL,
      ['v_po', 'Заказы', 'truck'],
      ['v_more', 'Ещё', 'more'],
    ],
    persona: 'supplier',
  },
} as const satisfies Record<string, RoleApp>;

export type AppId = keyof typeof MAPPS;

/** The app in which a persona works; the owner's without one. */
export function appFor(persona: Persona | null): AppId {
  if (!persona || persona.all) return 'owner';
  if (persona.app) return persona.app as AppId;
  if (persona.ext) return persona.id === 'supplier' ? 'vendor' : 'client';
  return 'head';
}

/** The app whose screen is being drawn, where that is another than the user's. */
let drawn: AppId | undefined;

/** The app that is shown. */
export const curApp = (): AppId => drawn ?? appFor(PER());

/** Draws something as it looks in that app. */
export function drawIn<T>(app: AppId, draw: () => T): T {
  drawn = app;
  try {
    return draw();
  } finally {
    drawn = undefined;
  }
}

/** Where an app opens. */
export const homeScreen = (): string => MAPPS[curApp()].tabs[0][0];

/** Whose day the screens of an app show: the user's own, or in a picture of another's app that of its persona. */
export const aMe = (app: AppId): Person => (appFor(PER()) === app ? ME : personPerson(PER_BY()[MAPPS[app].persona]!));
