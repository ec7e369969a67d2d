import axe from 'axe-core';
import { $$, groupBy } from '#kit';

/** Colours and spacing follow the theme, and a part of the page has neither all landmarks nor all headings. */
const NOT_HERE = ['color-contrast', 'avoid-inline-spacing', 'region', 'heading-order', 'page-has-heading-one'];
const rules = Object.fromEntries(NOT_HERE.map((id) => [id, { enabled: false }]));

/** Buttons that bear the same name but do different things: by ear nobody can tell them apart. */
function twins(part: HTMLElement): string[] {
  const buttons = $$<HTMLButtonElement>('button:enabled:not([tabindex="-1"])', part).filter((el) =>
    el.checkVisibility(),
  );
  // Whoever comes to a list of records hears its name first.
  const list = (el: HTMLElement) => el.closest('record-list')?.ariaLabel ?? '';
  const byName = groupBy(buttons, (el) => `${list(el)} ${el.ariaLabel ?? el.textContent.trim()}`.trim());
  const uses = (all: HTMLElement[]) => new Set(all.map(({ dataset }) => JSON.stringify(dataset))).size;
  return [...byName].filter(([, all]) => uses(all) > 1).map(([name]) => `Several buttons are called "${name}"`);
}

/** The shapes of what has been found usable. Screens often show the same again, and a look takes long. */
const usable = new Set<string>();

/** What decides whether a part can be used: its elements, with other words and figures or without. */
const shapeOf = (part: HTMLElement) => part.outerHTML.replace(/\d+/g, '0').replace(/>\s*[^<\s][^<]*/g, '>.');

/** Fails when a part of the page can't be used by ear or by keyboard: what has no name, or says that it is what it isn't. */
export async function expectUsable(...parts: HTMLElement[]): Promise<void> {
  const faults = parts.flatMap(twins);
  const shape = parts.map(shapeOf).join('');
  if (shape && !usable.has(shape)) {
    // Only sound and films would have to be loaded first, and there are none.
    const { violations } = await axe.run({ include: parts }, { resultTypes: ['violations'], rules, preload: false });
    faults.push(...violations.flatMap(({ help, nodes }) => nodes.map(({ html }) => `${help}: ${html.slice(0, 200)}`)));
  }
  if (faults.length) throw Object.assign(new Error(faults.join('\n')), { stack: '' });
  usable.add(shape);
}
