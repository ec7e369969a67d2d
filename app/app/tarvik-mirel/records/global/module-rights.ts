import { type Level, ROLES } from '#data';
import { type ButtonOptions, btn, type Data, empty, type Markup, open, pill, sw } from '#kit';
import { link, type Module } from '#shell';
import { allow, denial, sectionLevel } from '../engine/rights.ts';
import { XS } from '../engine/state.ts';

/**
 * The section of the rights table that decides about a module; modules that aren't here are open to all. The first
 * module of a section is the one that it is named after.
 */
export const MOD_PERM: Record<string, string | undefined> = {
  crm: 'CRM',
  marketing: 'CRM',
  support: 'CRM',
  erp: 'ERP',
  finance: 'Финансы',
  hr: 'HR',
  trading: 'Трейдинг',
  infra: 'Серверы',
  apps: 'Серверы',
  ai: 'AI-агенты',
  integrations: 'Интеграции',
  automation: 'Интеграции',
  security: 'Безопасность',
  dashboard: 'Командный центр',
  holding: 'Командный центр',
  bi: 'Командный центр',
  desk: 'Заявки',
  procurement: 'Закупки',
  vendor: 'Закупки',
  logistics: 'Логистика и доставка',
  delivery: 'Логистика и доставка',
  guard: 'Охрана',
  outstaff: 'Аутстаффинг',
  accounting: 'Бухгалтерия',
  itdesk: 'IT-служба',
  legal: 'Юристы',
  facility: 'АХО и качество',
  quality: 'АХО и качество',
  admin: 'Безопасность',
  client: 'Кабинет клиента',
};

/** What the user may do in a module. */
export const xModPerm = open((id: string): Level => sectionLevel(MOD_PERM[id]));

export const xModDenied = (id: string): boolean => xModPerm(id) === 'none';

/** Whether the user may change what a module shows beside records: trading orders, say, or the rights table. */
export const mayChange = (id: string): boolean => xModPerm(id) === 'full';

/** Why the user may not do more in a module. */
export const modDenial = open((id: string): string => denial(MOD_PERM[id], xModPerm(id)));

/** What stands in place of figures of a module that the user may not see. */
export const noModule = (id: string): Markup => empty('lock', 'Нет доступа', modDenial(id));

/** What stands in place of a section that the user may not open. */
export const lockHTML = open(({ id }: Module): Markup => {
  const text = `Роль «${ROLES[XS.asRole ?? 0]}» не имеет доступа к разделу «${MOD_PERM[id]}». Попросите администратора выдать права`;
  return empty('lock', 'Раздел недоступен', text, btn('Выйти из режима просмотра', { a: 'xRoleOff' }));
});

/** `link`, for those who may go there. */
export const openLink = (route: string, tab?: string): Data | undefined =>
  xModDenied(route) ? undefined : link(route, tab);

/** `mayChange`, which also tells the user when the answer is no. */
export const guardChange = (id: string): boolean =>
  allow(
    () => mayChange(id),
    () => modDenial(id),
  );

/** A button that changes something there, for those who may. */
export function changeButton(id: string, label: string, options: ButtonOptions = {}): Markup {
  const barred = mayChange(id) ? undefined : modDenial(id);
  return btn(label, { ...options, disabled: !!barred || options.disabled, title: barred ?? options.title });
}

/** A switch there, for those who may; all others read its state, in the words for on and off. */
export const changeSwitch = (
  id: string,
  on: boolean,
  words: readonly [on: string, off: string],
  use: Data,
  label: string,
): Markup => (mayChange(id) ? sw(on, 'sw', use, label) : on ? pill(words[0], 'ok') : pill(words[1]));
