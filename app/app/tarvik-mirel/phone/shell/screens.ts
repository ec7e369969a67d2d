import { type Data, type Markup, type Piece, S } from '#kit';
import { type Act, can, ENT, noAccess, noModule, PER, XS, xGet, xModDenied, xRows } from '#records';
import type { ModuleId } from '#shell';
import { type AppId, curApp } from './apps.ts';

/** What the panel beside the phone says of a screen, and what can be pressed there. */
interface About {
  desc: string;
  hints: readonly string[];
}

/** A screen of the phone. `p` is what it is about: a record's id, a type of records, or an empty text. */
export interface Screen extends About {
  title: string;
  /** Which of the bottom tabs it belongs to, in the apps that have that one. Without this it stands without tabs. */
  tab?: string;
  /** What is said instead to those who see less of it than the owner. */
  less?: Partial<About>;
  /** The section of the desktop whose data it shows. Who may not open that one doesn't see the screen. */
  mod?: ModuleId;
  /** The apps that have it, by their ids: "owner head". Without that, it is there for everybody whom it concerns. */
  app?: string;
  /** The type of records that it is about. Who may not see those, or do that with them, doesn't see the screen either. */
  type?: string;
  act?: Act;
  /** The type of records that open here, in place of their cards, for those who have the screen. */
  card?: string;
  render(p: string): Piece;
  /** Stands at the foot of the screen and doesn't scroll: where a message is written, or what is done next. */
  foot?(p: string): Piece;
  /** A round button above the end of the screen. */
  fab?(p: string): Piece;
  /** Runs after each drawing, for what draws itself. */
  mount?(body: HTMLElement, p: string): void;
  /** Draws into its small picture what otherwise `mount` does. */
  picture?(body: HTMLElement): void;
  /** Runs when somebody comes to the screen. */
  enter?(p: string): void;
  /** Shows it above the present screen instead, from which no way has to lead back. */
  open?(): void;
}

/** All screens by their ids. */
export const MS: Record<string, Screen | undefined> = {};

/** The screens as the list beside the phone has them. */
export const M_GROUPS: [title: string, ids: string][] = [
  ['Владелец: основные', 'home ai markets tasks more'],
  ['Руководитель', 'h_home h_dept'],
  ['Сотрудник офиса', 'e_today e_reqs e_new e_team e_book e_me'],
  ['Tarvik Курьер', 'c_route c_list c_dv c_cash c_chat c_me'],
  ['Tarvik Охрана', 'g_shift g_patrol g_guests g_log g_me'],
  ['Tarvik Склад для ТСД', 'w_tasks w_task w_scan w_find w_me'],
  ['Tarvik Staff', 's_shifts s_find s_money s_me'],
  ['Клиент B2B', 'k_home k_cat k_orders k_track k_inv k_more'],
  ['Поставщик', 'v_home v_rfq v_po v_more'],
  ['Решения и события', 'approvals notifs scan'],
  [
    'Модули',
    'holding bi crm finance erp hr marketing support projects apps servers cms integrations automation agents bots security settings',
  ],
  ['Карточки', 'asset deal task ticket server'],
  [
    'Записи: списки, карточки, формы',
    'xl_deal xl_contact xl_task xl_invoice xl_order xl_employee xl_incident xd xf xtrash',
  ],
  ['Модули и отрасли', 'm_cat xl_kshift xl_dish xl_visit xl_cobj'],
  ['Tarvik Connect', 'mc_list mc_chat mc_info'],
  ['Процессы, 1С и госсистемы', 'm_flows m_onec m_gov xl_sale xl_rcpt xl_edoc'],
  ['Россия', 'm_ru m_egais xl_rulegal xl_rupermit xl_ruemp xl_ruimp'],
  ['Налоги', 'm_tax'],
  ['Вход', 'login'],
];

/** What the user is told of a screen. */
export function aboutScreen(id: string): About {
  const { desc, hints, less } = MS[id]!;
  return { desc, hints, ...((PER() || XS.asRole !== null) && less) };
}

/** Whether the phone shows its entry screen, which nothing leads past. */
export const isLocked = (): boolean => S.m.screen === 'login';

/** What the user is told in place of a screen that is closed to them. */
export function refusal({ mod, type, act = 'view' }: Screen): Markup | undefined {
  if (mod && xModDenied(mod)) return noModule(mod);
  if (type && !can(type, act)) return noAccess(type, act);
}

/** The apps that have a screen; none of them where all do. */
export const appsOf = (id: string): AppId[] => (MS[id]?.app?.split(' ') ?? []) as AppId[];

/** Whether a screen is there in the app that is shown. */
export const isHere = (id: string): boolean => !!MS[id] && (!MS[id].app || appsOf(id).includes(curApp()));

/** Whether the user may see a screen. */
export const isOpen = (id: string): boolean => isHere(id) && !refusal(MS[id]!);

/** Whether the user may see a screen with what it is about there: the list of a type, a record's card, or something else. */
export function isThere(id: string, p = ''): boolean {
  if (!isOpen(id)) return false;
  if (id === 'xl') return can(p, 'view');
  const [, type = id, record = p] = /^(\w+)\|(.*)/s.exec(p) ?? [];
  const r = xGet(type, record);
  return !r || can(type, 'view', r);
}

/** What leads to a screen, for those who may see it: `mRow({ title: 'Боты', use: toScreen('bots') })`. */
export const toScreen = (id: string, p?: string): Data | undefined =>
  isThere(id, p) ? { a: 'mGo', v: id, p } : undefined;

/** Whether there is something to see on a screen without saying of what: the short card of a type shows its first record. */
const isShown = (id: string): boolean => isOpen(id) && (!ENT[id] || xRows(id).length > 0);

/** Whether a screen belongs to others, whose role the user then takes on. Who tries out rights stays with them. */
const isOthers = (id: string): boolean => !!MS[id] && !isHere(id) && XS.asRole === null;

/** The screens that are offered to the user, by their groups. */
export const groups = (): (readonly [title: string, ids: string[]])[] =>
  M_GROUPS.map(([title, ids]) => [title, ids.split(' ').filter((id) => isShown(id) || isOthers(id))] as const).filter(
    ([, ids]) => ids.length,
  );

export const screens = (): [id: string, title: string][] =>
  groups().flatMap(([, ids]) => ids.map((id): [string, string] => [id, MS[id]!.title]));
