/*
 * Registers the catalog section with its header and three tabs. The tabs and the code around them
 * are dynamic imports wrapped in late. Nothing is taken from the first five, which are there for
 * what they set up when they load, while the last three supply the content of the tabs.
 */
import { btn, late, pageHead } from '#kit';
import { can } from '#records';
import { mod } from '#shell';

late(() => import('../sets/business-modules.ts'));
late(() => import('../sets/commands.ts'));
late(() => import('../sets/connect.ts'));
late(() => import('../sets/template-info.ts'));
late(() => import('./answers.ts'));
const { modules } = late(() => import('./modules.ts'));
const { templates } = late(() => import('./templates.ts'));
const { usage } = late(() => import('./usage.ts'));

mod({
  id: 'catalog',
  name: 'Модули и отрасли',
  icon: 'puzzle',
  perm: null,
  kw: 'каталог модулей отрасли шаблоны новый бизнес подключить модуль вертикали маркетплейс',
  help: 'Каталог модулей экосистемы и шаблоны отраслей. Подключайте модули к бизнесам и запускайте новый бизнес по шаблону за 5 шагов: модули, роли, AI-агенты и подключения настроятся сами.',
  // Being a function, the head checks the right to create a business whenever it is drawn. Without
  // that right pageHead gets false instead of the button.
  head: () =>
    pageHead(
      'Модули и отрасли',
      'Любая вертикаль собирается из модулей: подключите нужные бизнесу или запустите новый бизнес по шаблону отрасли',
      can('biz', 'create') && btn('Новый бизнес', { icon: 'wand', cls: 'pri', a: 'bizWizard' }),
    ),
  tabs: [
    ['modules', 'Каталог модулей', modules],
    ['templates', 'Шаблоны отраслей', templates],
    ['usage', 'Модули по бизнесам', usage],
  ],
});
