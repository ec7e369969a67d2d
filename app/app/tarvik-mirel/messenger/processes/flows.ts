/*
 * Registers the section of the processes with its three tabs: all processes, the runs, and the
 * diagram of one. Screens are imported through `late`, apart from this module, while the titles of
 * the two lists are at hand here.
 */
import { late } from '#kit';
import { drawTables } from '#records';
import { mod } from '#shell';
import { heads } from '#trade/heads.ts';
import './shown.ts';

const { processes } = late(() => import('./screen/list.ts'));
const { runs } = late(() => import('./screen/runs.ts'));
const { map, mapHead } = late(() => import('./screen/map.ts'));

const listHeads = heads({
  list: [
    'Сквозные процессы',
    'Каждый процесс показывает, как работа переходит между подразделениями. Пройдите его по ролям: система переключит роль на каждом шаге и откроет нужный экран',
  ],
  runs: ['Запущенные процессы', 'Где сейчас каждый процесс, у кого мяч и сколько прошло времени'],
});

mod({
  id: 'flows',
  name: 'Сквозные процессы',
  icon: 'split',
  perm: null,
  catalog: ['AI и данные', 'Сквозные процессы между отделами: схема, экземпляры и проход по ролям'],
  kw: 'процессы бизнес-процессы сквозные заказ деньги закупка найм возврат закрытие месяца роли кто что делает',
  help: 'Как работа проходит через подразделения: кто что делает, в каком экране и с какими системами. Процесс можно пройти по шагам — система сама переключит роль и откроет нужный экран.',
  // `listHeads` knows only `list` and `runs`; the diagram makes its own heading.
  head: (tab) => (tab === 'map' ? mapHead() : listHeads(tab)),
  tabs: [
    ['list', 'Процессы', processes],
    ['runs', 'Запущенные', runs],
    ['map', 'Схема', map],
  ],
  mount: drawTables,
});

// Nothing is taken from these by name. The first two matter for what they register as they load:
// topics of the assistant, commands and `DO.walk`.
late(() => import('./answers.ts'));
late(() => import('./commands.ts'));
late(() => import('./tool.ts'));
late(() => import('./walk/walk.ts'));
