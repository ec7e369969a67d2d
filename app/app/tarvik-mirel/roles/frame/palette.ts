/*
 * Builds the palette's commands for an active persona: sections, then records it may create, then
 * actions, then existing records. Without a persona, both wraps leave the work to the inner
 * function.
 */
import { createCommands, ENT, PER, persisted, recentCommands, recordCommands, xCmdTop } from '#records';
import { actionCommand, cmdItems, frameCommands, sectionCommands } from '#shell';
import { pCreatable } from './create-menu.ts';

/** So many records of a type can be found, and so many recent ones stand at the top. */
const MOST = 60;
const RECENT = 8;

cmdItems.wrap((inner) => () => {
  const active = PER();
  if (!active) return inner();
  // `MOST` is passed for each persisted type separately, so three types can add up to 180 record
  // commands.
  return [
    ...sectionCommands(),
    ...createCommands(pCreatable(active).map((type) => ENT[type]!)),
    ...[
      actionCommand('personaPick', active.icon, 'Сменить роль', 'Роль', 'роль пользователь войти как'),
      actionCommand('helpOpen', 'help', 'Справка по разделу', 'F1', 'помощь'),
      actionCommand('tourStart', 'eye', 'Обзор интерфейса', 'Обучение', 'тур подсказки'),
      ...frameCommands(),
    ].filter((line) => !!line),
    ...persisted().flatMap((ent) => recordCommands(ent, MOST)),
  ];
});

xCmdTop.wrap((inner) => () => (PER() ? recentCommands(RECENT) : inner()));
