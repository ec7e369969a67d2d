/** The record that an element stands for or stands in. */
export function recordOf(el: Element): { type: string; id: string } {
  const { t, x, id } = el.closest<HTMLElement>('[data-id]')!.dataset;
  return { type: (t ?? x)!, id: id! };
}
