import { html } from '../markup/html.ts';
import { element } from '../markup/place.ts';
import { run } from './registry.ts';

/** Does with something what the button does that carries its id. */
export const runFor =
  (action: string) =>
  ({ id }: { id: string }): unknown =>
    run(action, element(html`<i data-id="${id}"></i>`));
