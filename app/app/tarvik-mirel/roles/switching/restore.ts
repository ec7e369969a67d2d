import { S, store } from '#kit';
import { PER } from '#records';
import { personaApply } from './apply.ts';
import { homeOf } from './home.ts';

// The page comes back in the persona in which it was left, at the persona's home unless the address says more. When the user
// acted for somebody else, the address is still the other's.
if (store.get('personaWho', null)) location.hash = '';
personaApply(store.get('persona', null));
[S.route, S.tab = null] = homeOf(PER());
