/*
 * Adds the `rates` tab to `accounting`, with its view imported through `late`.
 */
import { late } from '#kit';
import { addTab } from '#shell';

const { rates } = late(() => import('./rates.ts'));

addTab('accounting', ['rates', 'Налоги и ставки', rates]);
