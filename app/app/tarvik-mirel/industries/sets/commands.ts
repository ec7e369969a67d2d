import { run } from '#kit';
import { can, mayChange } from '#records';
import { cmdItems, command, go } from '#shell';

const HINT = 'Модули и отрасли';

cmdItems.wrap((inner) => () => [
  ...inner(),
  ...(can('biz', 'create')
    ? [
        command(
          'Действия',
          'wand',
          'Новый бизнес по шаблону',
          HINT,
          () => run('bizWizard'),
          'создать запустить компанию отрасль шаблон мастер',
        ),
      ]
    : []),
  ...(mayChange('catalog')
    ? [
        command(
          'Действия',
          'puzzle',
          'Подключить модуль',
          HINT,
          () => go('catalog', 'modules'),
          'каталог отраслевой модуль касса клиника фитнес аптека',
        ),
      ]
    : []),
]);
