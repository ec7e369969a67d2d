import { type ButtonOptions, btn, type Data, empty, type Markup, open, pill, sw } from '#kit';
import { link, type Module, type ModuleId } from '#shell';
import { allow } from '../engine/allow.ts';
import { modDenial, xModDenied, xModPerm } from '../engine/rights.ts';

/** Whether the user may change what a module shows beside records: trading orders, say, or the rights table. */
export const mayChange = (id: ModuleId): boolean => xModPerm(id) === 'full';

/** What stands in place of figures of a module that the user may not see. */
export const noModule = (id: string): Markup => empty('lock', 'Нет доступа', modDenial(id));

/** What stands in place of a section that the user may not open. */
export const lockHTML = open(
  ({ id }: Module): Markup =>
    empty(
      'lock',
      'Раздел недоступен',
      `${modDenial(id)}. Попросите администратора выдать права`,
      btn('Выйти из режима просмотра', { a: 'xRoleOff' }),
    ),
);

/** `link`, for those who may go there. */
export const openLink = (route: string, tab?: string): Data | undefined =>
  xModDenied(route) ? undefined : link(route, tab);

/** `mayChange`, which also tells the user when the answer is no. */
export const guardChange = (id: ModuleId): boolean =>
  allow(
    () => mayChange(id),
    () => modDenial(id),
  );

/** A button that changes something there, for those who may. */
export function changeButton(id: ModuleId, label: string, options: ButtonOptions = {}): Markup {
  const barred = mayChange(id) ? undefined : modDenial(id);
  return btn(label, { ...options, disabled: !!barred || options.disabled, title: barred ?? options.title });
}

/** A switch there, for those who may; all others read its state, in the words for on and off. */
export const changeSwitch = (
  id: ModuleId,
  on: boolean,
  words: readonly [on: string, off: string],
  use: Data,
  label: string,
): Markup => (mayChange(id) ? sw(on, 'sw', use, label) : on ? pill(words[0], 'ok') : pill(words[1]));
