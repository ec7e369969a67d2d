import { MODS } from '#shell';
import { xDataHTML } from './data.ts';
import { trashed, xTrashHTML } from './trash.ts';

MODS.settings?.tabs?.push(
  ['trash', 'Корзина', xTrashHTML, () => trashed().length],
  ['data', 'Данные прототипа', xDataHTML],
);
