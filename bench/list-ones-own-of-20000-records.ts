import { ME, PERMS } from '#data';
import { ENT, XS } from '#records';
import { refresh } from '#shell';
import { drawn, SALES } from './lists/lists.ts';

// The same list for whoever sees only their own records of it, and for whoever sees them all.

for (let i = 0; i < SALES.length; i += 2) SALES[i].owner = ME.name;

ENT.sold!.perm = 'CRM';
PERMS.CRM = ['full', 'own'];

async function list(own: boolean) {
  XS.asRole = Number(own);
  refresh();
  await drawn();
}

export const ours = () => list(true);
export const plain = () => list(false);
