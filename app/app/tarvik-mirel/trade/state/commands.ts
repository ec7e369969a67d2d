/*
 * Adds commands to the shell's list that open the marking and e-document pages of the gov module.
 */
import { xModDenied } from '#records';
import { cmdItems, command, go } from '#shell';

const COMMANDS = [
  command(
    'Команды',
    'scan',
    'Проверить код маркировки',
    'Честный знак',
    () => go('gov', 'mark'),
    'маркировка datamatrix честный знак гис мт',
  ),
  command(
    'Команды',
    'signature',
    'Документы ЭДО на подпись',
    'ЭДО',
    () => go('gov', 'edo'),
    'эдо подписать упд счёт-фактура диадок сбис',
  ),
];

// Whether the module is denied is asked each time the list is built, so a change of rights counts
// at once. The commands from before stay in front.
cmdItems.wrap((inner) => () => [...inner(), ...(xModDenied('gov') ? [] : COMMANDS)]);
