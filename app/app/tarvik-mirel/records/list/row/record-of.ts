import { A } from '#kit';

/** The record that an element stands for or stands in: the nearest one that is named by its type and its id. */
export function recordOf(el: Element): { type: string; id: string } {
  const { t, x, id } = el.closest<HTMLElement>('[data-id]:is([data-t], [data-x])')!.dataset;
  return { type: (t ?? x)!, id: id! };
}

/** Registers an action on the record that the element stands for or stands in. */
export const onRecord = (name: string, run: (type: string, id: string, el: HTMLElement) => unknown): void => {
  A[name] = (el) => {
    const { type, id } = recordOf(el);
    return run(type, id, el);
  };
};
