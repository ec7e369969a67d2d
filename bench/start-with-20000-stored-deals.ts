// A start of the built page with 20 000 stored deals, against one with none.
import { DB_VER } from '#records/storage/kept.ts';
import { load, PAGE } from './start/page.ts';
import { storeDeals } from './start/stored.ts';

await storeDeals(20_000);
const EMPTY = PAGE.replaceAll(`kolmo.db.${DB_VER}`, 'kolmo.empty').replaceAll('`kolmo.db.', '`kolmo.empty.');

export const ours = () => load(PAGE);
export const plain = () => load(EMPTY);
