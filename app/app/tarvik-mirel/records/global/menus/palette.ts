import { html, roleLc, run } from '#kit';
import { type Command, cmdItems, command, go } from '#shell';
import type { Ent } from '../../descriptor/descriptor.ts';
import { persisted } from '../../descriptor/registry.ts';
import { idOf, xTitle } from '../../engine/lookup.ts';
import { xOpen } from '../../engine/open-record.ts';
import { xRows } from '../../engine/rows.ts';
import { XS } from '../../engine/state.ts';
import { xForm } from '../../form/form.ts';
import { XCREATE } from '../creatable.ts';

const actions = (): Command[] => {
  const act = (icon: string, label: string, hint: string, choose: () => unknown, words: string) =>
    command('Действия', icon, label, hint, choose, words);
  return [
    act('trash', 'Корзина', 'Настройки', () => go('settings', 'trash'), 'удалённые восстановить'),
    act('eye', 'Посмотреть систему от лица роли', 'Проверка', () => go('settings', 'data'), 'роль права доступ'),
    XS.offline
      ? act('wifi', 'Вернуться в онлайн', 'Проверка', () => run('xOnline'), 'сеть интернет')
      : act('wifi', 'Режим офлайн', 'Проверка', () => run('xOffline'), 'сеть интернет'),
    act('grid', 'Горячие клавиши', 'Справка', () => run('shortcuts'), 'клавиши'),
  ];
};

/** All that people can create by hand, under the names that the menu has for it. */
function creations(): Command[] {
  const named = new Map(XCREATE.flatMap(([, entries]) => entries.map(([type, , label]) => [type, roleLc(label)])));
  return persisted()
    .filter(({ noCreate }) => !noCreate)
    .map(({ type, icon, one, many, acc }) => {
      const words = `${one} новый новая новое добавить`;
      return command('Создать', icon, `Создать: ${named.get(type) ?? acc}`, many, () => xForm(type), words);
    });
}

const MOST = 80;

const records = ({ type, many, one, icon, sub }: Ent): Command[] =>
  xRows(type)
    .slice(0, MOST)
    .map((r) => {
      const id = idOf(type, r);
      const words = () => `${id} ${String(html`${sub?.(r)}`).replace(/<[^>]*>/g, ' ')}`;
      return command(`Записи: ${many.toLowerCase()}`, icon, xTitle(type, r), one, () => xOpen(type, id), words);
    });

cmdItems.wrap((inner) => () => [...inner(), ...actions(), ...creations(), ...persisted().flatMap(records)]);
