import type { Person } from '#data';
import { POP, putText } from '#kit';
import { type PickItem, personItem } from './items.ts';
import { xPickOpen } from './picker.ts';

/** Something that is completed while it is being typed into a `composer`. */
export interface Completion {
  /** What is asked. */
  label: string;
  /** Finds what has been typed of it in the text up to the caret. */
  begun: RegExp;
  items(): PickItem[];
  pick(value: string, field: HTMLTextAreaElement, typed: string): void;
}

/** Offers what fits as long as something does. The list stands above or below the composer, and hides nothing of it. */
export function complete(field: HTMLTextAreaElement, { label, begun, items: all, pick }: Completion): void {
  const typed = () => begun.exec(field.value.slice(0, field.selectionStart))?.[1];
  const composer = field.closest<HTMLElement>('.composer')!;
  if (typed() === undefined || POP?.anchor === composer) return;
  const items = all();
  const query = () => {
    const wanted = typed()?.toLowerCase();
    const fits = ({ l, sub }: PickItem) => `${l} ${sub ?? ''}`.toLowerCase().includes(wanted!);
    return wanted !== undefined && items.some(fits) ? wanted : undefined;
  };
  if (query() === undefined) return;
  const pop = xPickOpen(composer, {
    items,
    most: 6,
    field: { el: field, query },
    onPick: (value) => pick(value, field, typed() ?? ''),
  });
  pop.ariaLabel = label;
}

/** Completes the name of one of these people behind an "@". */
export const mentioning = (people: () => readonly Pick<Person, 'name' | 'role'>[]): Completion => ({
  label: 'Кого упомянуть',
  begun: /@(\p{L}*)$/u,
  items: () => people().map(personItem),
  pick(name, field, typed) {
    const end = field.selectionStart;
    putText(field, `@${name} `, end - typed.length - 1, end);
  },
});
