import { $, $$, topModal } from '#kit';
import { formOf, ownActs, type Row, runAct, xSet } from '#records';

/** What a person can do with a record now. */
export const offered = (type: string, r: object): string[] => ownActs(type, r as Row).map(({ l }) => l);

/** Does one of these. */
export function act(type: string, r: object, label: string): void {
  const { k } = ownActs(type, r as Row).find(({ l }) => l === label)!;
  runAct(type, r as Row, k);
}

/** Fills in the dialog or the form that is open, and confirms it. */
export function answer(values: Row = {}): void {
  const dialog = topModal()!;
  for (const k in values) xSet(formOf(dialog)!, k, values[k]);
  $(':scope > footer .pri', dialog)!.click();
}

/** What the messages on the page say. */
export const said = (): string[] => $$('.toast p').map((el) => el.textContent.replace(/\s/g, ' '));
