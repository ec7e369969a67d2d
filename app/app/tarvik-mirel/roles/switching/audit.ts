import { ME, PEOPLE } from '#data';
import { XS, xAudit, xNotify } from '#records';
import { PERSONA_HOOKS } from './apply.ts';

/** Who is at the screen. What the system does in others' names meanwhile isn't that one's deed. */
let user = ME.id;
PERSONA_HOOKS.push(() => {
  user = ME.id;
});

/** What the log adds to the deeds of somebody who acts under another's name or on another's behalf. */
const mark = (): string | undefined =>
  XS.imp ? `вход от имени, администратор ${XS.imp.by}` : XS.deleg && `по поручению ${XS.deleg.from}`;

/** Tells whoever has handed a persona over what the deputy does in it. */
function report(what: string, object: string): void {
  const head = PEOPLE.find(({ name }) => name === XS.deleg?.from);
  if (!head) return;
  const d = [what, object].filter(Boolean).join(': ');
  xNotify({ ic: 'users', t: `${ME.name} по вашему поручению`, d, route: 'portal', to: head.id });
}

xAudit.wrap((inner) => (what, object, severity) => {
  if (ME.id !== user) return inner(what, object, severity);
  inner(what, [object, mark()].filter(Boolean).join(' · '), severity);
  report(what, object);
});
