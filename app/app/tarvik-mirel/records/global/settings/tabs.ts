import { addTab } from '#shell';
import { trashed } from '../../engine/trash.ts';
import { xDataHTML } from './data.ts';
import { xTrashHTML } from './trash.ts';

addTab('settings', ['trash', 'Корзина', xTrashHTML, () => trashed().length]);
addTab('settings', ['data', 'Данные прототипа', xDataHTML]);
