/*
 * Times going to the dashboard with `go` against putting back its markup, copied once at load.
 */
import { $, place, raw } from '#kit';
import { go } from '#shell';
import { drawn } from './command-center/page.ts';

const view = $('#view')!;
const finished = raw(view.innerHTML);

export async function ours() {
  go('dashboard');
  await drawn();
}

export async function plain() {
  place(view, finished);
  await drawn();
}
