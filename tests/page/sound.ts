import { $, $$, A, element, FN, MENUS, menuHTML } from '#kit';
import { ENT } from '#records';
import { LIVE, link, readHash } from '#shell';

/**
 * What has gone wrong since the last look. The page tells the console of its errors, so that the rest of it goes on;
 * those of elements that draw themselves reach the window.
 */
const told: Error[] = [];
for (const level of ['error', 'warn'] as const)
  console[level] = (...words: unknown[]) => {
    const remark = new Error(words.join(' '));
    // The stack then begins where the page has spoken.
    Error.captureStackTrace(remark, console[level]);
    told.push(words.find((word) => word instanceof Error) ?? remark);
  };
addEventListener('error', ({ error }) => {
  // Vitest has just told the console of it, but not where it happened.
  told.pop();
  if (error) told.push(error);
});

const REGISTRIES = { A, FN, LIVE, MENUS };

/** Which registry has to know the name that an element carries: `data-fn` names a callback in `FN`. */
const NAMED = { a: 'A', ch: 'A', in: 'A', save: 'A', fn: 'FN', live: 'LIVE', menu: 'MENUS' } as const;

/** Buttons without an action, and lines of menus, which get one that does nothing. Messages and pickers hear their own buttons. */
const IDLE = 'button:not([data-a], [data-a] *, .toast *, .picker *), [role=menuitem][data-a=noop]:enabled';

/** What is written where a value is missing. */
const NONSENSE = /undefined|NaN|Infinity|Invalid Date|\[object/;

/** The place on the page that an element leads to. */
function addressOf(el: HTMLElement): string | undefined {
  const { a, r, t } = el.dataset;
  const address = a === 'go' ? `#${r}${t ? `.${t}` : ''}` : el.getAttribute('href');
  return address?.startsWith('#') ? address : undefined;
}

function* faultsOf(el: HTMLElement): Generator<string> {
  const { a, t = '' } = el.dataset;
  for (const [key, registry] of Object.entries(NAMED)) {
    const name = el.dataset[key];
    if (name !== undefined && !REGISTRIES[registry][name]) yield `there is no ${registry}.${name}`;
  }
  if (el.matches(IDLE)) yield 'it has no action';
  if (a === 'xOpenRef' && !ENT[t]) yield `there is no ENT.${t}`;

  const address = addressOf(el);
  if (address) {
    const { route, tab } = readHash(address);
    if (!link(route, tab ?? undefined)) yield `there is no ${address}`;
  }

  for (const { name, value } of el.attributes) if (NONSENSE.test(value)) yield `${name}="${value}"`;
  for (const node of el.childNodes) if (node instanceof Text && NONSENSE.test(node.data)) yield node.data.trim();
}

/** The heading above an element, and what the element says. */
function placeOf(el: HTMLElement): string {
  const part = el.closest<HTMLElement>(':has(h1, h2, h3)');
  const [heading, label] = [part && $('h1, h2, h3', part), el].map((one) =>
    (one?.textContent.trim() || one?.ariaLabel || '').replace(/\s+/g, ' ').slice(0, 60),
  );
  return `${heading} > ${el.localName} «${label}»`;
}

/** All faults inside an element, and in the menus that open there. */
const faultsIn = (root: HTMLElement): string[] =>
  [root, ...$$('*', root)].flatMap((el) => {
    const faults = [...faultsOf(el)].map((fault) => `${placeOf(el)}: ${fault}`);
    const menu = MENUS[el.dataset.menu ?? '']?.(el);
    return menu ? [...faults, ...faultsIn(element(menuHTML(menu)))] : faults;
  });

/** All that is open above the page: dialogs, menus, messages. */
export const opened = (): HTMLElement[] => $$('body > :not(#app)');

/**
 * Fails when parts of the page show nonsense, have a button that does nothing or a link that leads nowhere,
 * or when there has been an error or an unknown icon since the last time.
 */
export function expectSound(...parts: HTMLElement[]): void {
  const errors = told.splice(0);
  const faults = new Set(parts.flatMap(faultsIn));
  // The list says where the faults are; a stack would lead to this file.
  if (faults.size) errors.push(Object.assign(new Error([...faults].join('\n')), { stack: '' }));
  if (errors.length) throw new AggregateError(errors);
}
