import { html, inSentence } from '#kit';
import { type Command, command } from '#shell';
import type { Ent } from '../descriptor/descriptor.ts';
import { idOf, xTitle } from '../engine/lookup.ts';
import { xOpen } from '../engine/open-record.ts';
import { xRows } from '../engine/rows.ts';
import { xForm } from '../form/form.ts';
import { creatable } from './creatable.ts';

/** The lines of the palette that create records, under the names that the menu has for them. */
export function createCommands(types: readonly Ent[]): Command[] {
  const named = new Map(
    creatable().flatMap(([, entries]) => entries.map(([type, , label]) => [type, inSentence(label)])),
  );
  return types
    .filter(({ noCreate }) => !noCreate)
    .map(({ type, icon, one, many, acc }) => {
      const words = `${one} новый новая новое добавить`;
      return command('Создать', icon, `Создать: ${named.get(type) ?? acc}`, many, () => xForm(type), words);
    });
}

/** The lines that open the first records of a type. */
export const recordCommands = ({ type, many, one, icon, sub }: Ent, most: number): Command[] =>
  xRows(type)
    .slice(0, most)
    .map((r) => {
      const id = idOf(type, r);
      const words = () => `${id} ${String(html`${sub?.(r)}`).replace(/<[^>]*>/g, ' ')}`;
      return command(`Записи: ${inSentence(many)}`, icon, xTitle(type, r), one, () => xOpen(type, id), words);
    });
