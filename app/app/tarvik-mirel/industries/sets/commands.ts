/*
 * Adds commands for new businesses and modules to the command list by wrapping `cmdItems`, after
 * whatever the inner function returns. Rights and connections are checked on each call, so a
 * module's own command goes once a business has taken it.
 */
import { runFor } from '#kit';
import { can, mayChange } from '#records';
import { actionCommand, cmdItems, command, go, MODS } from '#shell';
import { catalogEntries, wordsFor } from './catalog.ts';
import { catOn } from './module-sets.ts';

const HINT = 'Модули и отрасли';

/** One for each module that no business has yet, found by what people would call it: "гостиница". */
const connecting = () =>
  catalogEntries()
    .filter(({ id }) => !catOn(id))
    .map((entry) => {
      // The entry is sure to be in `MODS`: `catalogEntries` leaves out ids that aren't.
      const { icon, name } = MODS[entry.id]!;
      const choose = () => runFor('catOn')(entry);
      return command('Действия', icon, `Подключить «${name}»`, HINT, choose, () => wordsFor(entry));
    });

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
      command('Действия', 'puzzle', 'Подключить модуль', HINT, () => go('catalog', 'modules'), 'каталог отраслевой'),
  ].filter((line) => !!line),
  ...(mayChange('catalog') ? connecting() : []),
]);
