import { element, html, run } from '#kit';

/** Does with a record what a button of its module does that carries its id. */
export const runFor =
  (action: string) =>
  ({ id }: { id: string }): unknown =>
    run(action, element(html`<i data-id="${id}"></i>`));
