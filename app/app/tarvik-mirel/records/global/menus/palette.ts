/*
 * Adds to the command palette: after the items it already has come general actions, then commands
 * that create records, then the records themselves. All are built anew at each call, so the
 * offline entry fits the current state.
 */
import { run } from '#kit';
import { type Command, cmdItems, command, go } from '#shell';
import { persisted } from '../../descriptor/registry.ts';
import { XS } from '../../engine/state.ts';
import { createCommands, recordCommands } from '../record-commands.ts';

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

/**
 * Counts for each type separately: three types with 100 records each add 240 lines, not 80.
 */
const MOST = 80;

cmdItems.wrap((inner) => () => {
  const types = persisted();
  return [...inner(), ...actions(), ...createCommands(types), ...types.flatMap((ent) => recordCommands(ent, MOST))];
});
