import { late } from '#kit';
import { mod } from '#shell';

const { processes } = late(() => import('./screen/list.ts'));
const { runs } = late(() => import('./screen/runs.ts'));
const { map } = late(() => import('./screen/map.ts'));

mod({
  id: 'flows',
  name: 'Сквозные процессы',
  icon: 'split',
  perm: null,
  catalog: ['AI и данные', 'Сквозные процессы между отделами: схема, экземпляры и проход по ролям'],
  kw: 'процессы бизнес-процессы сквозные заказ деньги закупка найм возврат закрытие месяца роли кто что делает',
  help: 'Как работа проходит через подразделения: кто что делает, в каком экране и с какими системами. Процесс можно пройти по шагам — система сама переключит роль и откроет нужный экран.',
  tabs: [
    ['list', 'Процессы', processes],
    ['runs', 'Запущенные', runs],
    ['map', 'Схема', map],
  ],
});

late(() => import('./walk/walk.ts'));
