/*
 * Times sorting by name: `ours` clicks the list's sort control, `plain` sorts a copy and turns the
 * direction each time.
 */
import { $ } from '#kit';
import { drawn, SALES, show } from './lists/lists.ts';

const russian = new Intl.Collator('ru');
let sign = 1;

export async function ours() {
  $('[data-a=xlSort][data-k=name]')!.click();
  await drawn();
}

export async function plain() {
  sign = -sign;
  show([...SALES].sort((a, b) => sign * russian.compare(a.name, b.name)));
  await drawn();
}
