import { pageHead } from '#kit';
import { MODS, mod } from '#shell';
import { xDataHTML } from './data.ts';
import { trashed, xTrashHTML } from './trash.ts';

// A page for these tabs, as long as no module brings the settings.
if (!MODS.settings)
  mod({
    id: 'settings',
    name: 'Настройки',
    icon: 'settings',
    kw: 'корзина данные вид доступность',
    head: () => pageHead('Настройки'),
    tabs: [['look', 'Внешний вид']],
  });

MODS.settings!.tabs!.push(
  ['trash', 'Корзина', xTrashHTML, () => trashed().length],
  ['data', 'Данные прототипа', xDataHTML],
);
