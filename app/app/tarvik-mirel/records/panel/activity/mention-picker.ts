import { ME } from '#data';
import { av, POP, putText } from '#kit';
import { xColleagues } from '../../engine/rows.ts';
import { xPickOpen } from '../../pickers/picker.ts';

/** Offers the colleagues to mention while a name is being typed behind an "@". */
export function offerColleagues(field: HTMLTextAreaElement): void {
  // The letters so far; nothing where no name is being typed.
  const query = () => /@(\p{L}*)$/u.exec(field.value.slice(0, field.selectionStart))?.[1];
  if (query() === undefined || POP?.anchor === field) return;
  const others = xColleagues().filter((p) => p !== ME);
  const items = others.map(({ name, role }) => ({
    v: name,
    l: name,
    sub: role,
    lead: av(name, 24),
  }));
  xPickOpen(field, {
    items,
    w: 280,
    field: { el: field, query },
    onPick(name) {
      const end = field.selectionStart;
      putText(field, `@${name} `, end - (query()?.length ?? 0) - 1, end);
    },
  });
}
