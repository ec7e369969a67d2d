import { store } from '#kit';
import { DB } from '#records';
import { curPersona } from './personas/person.ts';
import { PER_BY } from './personas/personas.ts';
import { personaSet } from './switching/switch.ts';

// What administrators have decided, the client's cart and the first steps that are done are settings, no records. They are
// part of the demo data all the same, so a reset forgets them. Whoever acts in a persona that has gone becomes the owner.
DB.reset.wrap((inner) => () => {
  inner();
  store.forget('customRoles', 'pov', 'policy', 'cart', 'steps');
  if (!PER_BY()[curPersona().id]) personaSet(null, { silent: true });
});
