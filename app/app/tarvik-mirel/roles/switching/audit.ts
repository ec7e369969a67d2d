import { ME, PEOPLE } from '#data';
import { actsAs, XS, xAudit, xNotify } from '#records';
import { PERSONA_HOOKS } from './apply.ts';

/** Who is at the screen. What the system does in others' names meanwhile isn't that one's deed. */
let user = ME.id;
PERSONA_HOOKS.push(() => {
  user = ME.id;
});

actsAs.wrap(() => () => {
  const { imp, deleg, look } = XS;
  if (ME.id !== user) return;
  if (imp) return `вход от имени, администратор ${imp.by}`;
  if (deleg) return `по поручению ${deleg.from}`;
  if (look && look.by !== ME.name) return `вход в роль, ${look.by}`;
});

/** Tells whoever has handed a persona over what the deputy does in it. */
function report(what: string, object: string): void {
  const head = PEOPLE.find(({ name }) => name === XS.deleg?.from);
  if (!head) return;
  const d = [what, object].filter(Boolean).join(': ');
  xNotify({ ic: 'users', t: `${ME.name} по вашему поручению`, d, route: 'portal', to: head.id });
}

xAudit.wrap((inner) => (what, object, severity) => {
  inner(what, [object, actsAs()].filter(Boolean).join(' · '), severity);
  if (ME.id === user) report(what, object);
});
