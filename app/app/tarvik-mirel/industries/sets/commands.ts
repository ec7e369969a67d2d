import { can, mayChange } from '#records';
import { actionCommand, cmdItems, command, go } from '#shell';

const HINT = 'Модули и отрасли';

cmdItems.wrap((inner) => () => [
  ...inner(),
  ...[
    can('biz', 'create') &&
      actionCommand(
        'bizWizard',
        'wand',
        'Новый бизнес по шаблону',
        HINT,
        'создать запустить компанию отрасль шаблон мастер',
      ),
    mayChange('catalog') &&
      command(
        'Действия',
        'puzzle',
        'Подключить модуль',
        HINT,
        () => go('catalog', 'modules'),
        'каталог отраслевой модуль касса клиника фитнес аптека',
      ),
  ].filter((line) => !!line),
]);
