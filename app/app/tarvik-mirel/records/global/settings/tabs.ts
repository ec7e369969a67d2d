import { MODS } from '#shell';
import { trashed } from '../../engine/trash.ts';
import { xDataHTML } from './data.ts';
import { xTrashHTML } from './trash.ts';

MODS.settings?.tabs?.push(
  ['trash', 'Корзина', xTrashHTML, () => trashed().length],
  ['data', 'Данные прототипа', xDataHTML],
);
