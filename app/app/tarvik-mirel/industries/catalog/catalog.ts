import { btn, pageHead } from '#kit';
import { can } from '#records';
import { mod } from '#shell';
import '../sets/business-modules.ts';
import '../sets/commands.ts';
import '../sets/connect.ts';
import '../sets/template-info.ts';
import './answers.ts';
import { modules } from './modules.ts';
import { templates } from './templates.ts';
import { usage } from './usage.ts';

mod({
  id: 'catalog',
  name: 'Модули и отрасли',
  icon: 'puzzle',
  kw: 'каталог модулей отрасли шаблоны новый бизнес подключить модуль вертикали маркетплейс',
  help: 'Каталог модулей экосистемы и шаблоны отраслей. Подключайте модули к бизнесам и запускайте новый бизнес по шаблону за 5 шагов: модули, роли, AI-агенты и подключения настроятся сами.',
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
