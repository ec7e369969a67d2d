/*
 * Adds the trash and the prototype's data to the settings as tabs, both under the same condition.
 */
import { addTab } from '#shell';
import { PER } from '../../engine/state.ts';
import { trashed } from '../../engine/trash.ts';
import { xDataHTML } from './data.ts';
import { xTrashHTML } from './trash.ts';

/** The holding's data concern no partner. */
const when = () => !PER()?.ext;

addTab('settings', ['trash', 'Корзина', xTrashHTML, () => trashed().length], { when });
addTab('settings', ['data', 'Данные прототипа', xDataHTML], { when });
