/*
 * Times one change of the search text: `ours` fills the field and fires `input`, `plain` filters
 * and redraws. Both advance the same counter.
 */
import { $ } from '#kit';
import { drawn, find, show } from './lists/lists.ts';

const TYPED = ['п', 'по', 'пос', 'пост', 'поста', 'постав', 'постав', 'поставк'];
const field = $<HTMLInputElement>('[data-in=xlQ]')!;
let letter = 0;

export async function ours() {
  field.value = TYPED[letter++ % TYPED.length];
  field.dispatchEvent(new Event('input', { bubbles: true }));
  await drawn();
}

export async function plain() {
  show(find(TYPED[letter++ % TYPED.length]));
  await drawn();
}
