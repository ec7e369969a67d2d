import {
  $,
  $$,
  btn,
  clamp,
  closePop,
  html,
  ic,
  type Markup,
  mobileOn,
  once,
  openPop,
  patch,
  placePop,
  soundsLike,
} from '#kit';
import { type PickItem, tagItem } from './items.ts';

export interface PickOptions {
  items: readonly PickItem[];
  /** The chosen values. */
  sel?: readonly string[];
  /** The placeholder of the search. */
  ph?: string;
  /** The width in pixels. */
  w?: number;
  align?: 'left' | 'right';
  /** Gets one value, at once. */
  onPick?(value: string, item: PickItem): void;
  /** Several may be chosen; this gets them all when the person is done. */
  onDone?(values: string[]): void;
  /** Offers to create what was typed and isn't there. */
  create?(text: string): void;
  createLbl?: string;
  /** Among several tags, what was typed and isn't there may be chosen as well. */
  free?: boolean;
  /** Completes what is typed in a field of the page, which keeps the focus. The list closes once there is no query. */
  field?: { el: HTMLElement; query(): string | undefined };
  /** No line is marked until the person moves into the list, so that Enter still means the field. */
  loose?: boolean;
  /** How many lines there are at most. */
  most?: number;
}

/** So many lines are seen at a glance. */
const FEW = 7;

/** Opens a list to choose from, with a search. Returns the popover. */
export function xPickOpen(anchor: HTMLElement, options: PickOptions): HTMLElement {
  const { ph = 'Поиск', onPick, onDone, create, createLbl = 'Создать', free, field, align, most = 60 } = options;
  // On the phone, what empties the field is a button within reach, and a few lines need no search with its keyboard.
  const isSheet = mobileOn() && !field;
  const none = isSheet ? options.items.find(({ v }) => !v) : undefined;
  let items = none ? options.items.filter((item) => item !== none) : options.items;
  const isShort = isSheet && items.length <= FEW && !create && !free;
  const chosen = new Set(options.sel);
  const textOf = once(({ l, sub }: PickItem) => `${l} ${sub ?? ''}`.toLowerCase());
  const start = options.loose ? -1 : 0;
  let query = field?.query() ?? '';
  let marked = Math.max(
    start,
    items.findIndex((item) => chosen.has(item.v)),
  );
  /** What each line of the list does. */
  let lines: (() => void)[] = [];

  const watch = new AbortController();
  const pop = openPop(
    anchor,
    html`<section class="picker">
      ${!field && !isShort && html`<input class="inp" role="combobox" aria-expanded="true" aria-controls="choices" placeholder="${ph}" autocomplete="off">`}
      <div class="choices" id="choices" role="listbox" aria-label="Варианты"${onDone && html` aria-multiselectable="true"`} tabindex="-1"></div>
      ${
        (onDone || none) &&
        html`<div class="done"><span class="muted grow" role="status"></span>${isSheet && btn('Очистить', { cls: 'clear' })}${onDone && btn('Готово', { cls: 'pri sm' })}</div>`
      }
    </section>`,
    { w: options.w ?? 300, align, beside: !!field, onClose: () => watch.abort() },
  );
  const list = $('.choices', pop)!;
  const search = field?.el ?? $('input', pop) ?? list;
  // The popover is called as what has opened it: a field, or a button.
  if (!field) search.ariaLabel = pop.ariaLabel;
  if (isShort) list.focus();

  const pick = (item: PickItem) => {
    if (onDone) {
      if (!chosen.delete(item.v)) chosen.add(item.v);
      draw();
    } else {
      closePop();
      onPick?.(item.v, item);
    }
  };
  const add = (text: string) => {
    items = [tagItem(text), ...items];
    chosen.add(text);
    query = '';
    (search as HTMLInputElement).value = '';
    draw();
  };
  const clear = () => {
    if (none) return pick(none);
    chosen.clear();
    draw();
  };
  const finish = () => {
    closePop();
    onDone?.([...chosen]);
  };

  function draw(): void {
    const typed = query.trim();
    const wanted = typed.toLowerCase();
    // Enter takes the first one: who is called so, not who works as that, and never the line that empties the field.
    const begins = soundsLike(` ${wanted}`);
    const isCalled = ({ l }: PickItem) => begins(` ${l.toLowerCase()}`);
    const isIn = soundsLike(wanted);
    const about = wanted ? items.filter((item) => item.v && isIn(textOf(item))) : [];
    const fitting = wanted ? [...about.filter(isCalled), ...about.filter((item) => !isCalled(item))] : items;
    const found = fitting.slice(0, most);
    lines = found.map((item) => () => pick(item));
    const isNew = (create || free) && typed && !items.some((item) => item.l.toLowerCase() === wanted);
    if (isNew)
      lines.push(() => {
        if (!create) return add(typed);
        closePop();
        create(typed);
      });
    marked = clamp(marked, start, lines.length - 1);
    const line = (i: number, content: Markup, on = false) =>
      html`<button type="button" role="option" tabindex="-1" class="${i === marked && 'on'}" aria-selected="${String(on)}">${content}</button>`;
    patch(
      list,
      html`${found.map((item, i) => {
        const on = chosen.has(item.v);
        return line(
          i,
          html`${item.lead}<span class="text">${item.l}${item.sub && html`<small>${item.sub}</small>`}</span>${on && ic('check')}`,
          on,
        );
      })}${isNew && line(found.length, html`${ic('plus')}<span class="text">${createLbl} «${typed}»</span>`)}${
        !lines.length && html`<p class="muted" role="option" aria-disabled="true">Ничего не найдено</p>`
      }`,
    );
    const current = $('.on', list);
    current?.scrollIntoView({ block: 'nearest' });
    // The focus stays in the search, so screen readers are told which line is meant.
    search.ariaActiveDescendantElement = current;
    const counter = $('.done > span', pop);
    if (counter && onDone) counter.textContent = chosen.size ? `Выбрано: ${chosen.size}` : '';
    placePop();
  }

  const on = <E extends Event>(el: HTMLElement, type: string, run: (event: E) => void) =>
    el.addEventListener(type, run as EventListener, { signal: watch.signal, capture: true });

  const follow = () => {
    const next = field ? field.query() : (search as HTMLInputElement).value;
    if (next === undefined) return closePop();
    if (next === query) return;
    query = next;
    marked = start;
    draw();
  };
  on(search, 'input', follow);
  // Elsewhere in the text, another word is meant, or none.
  if (field) on(search, 'selectionchange', follow);
  on<KeyboardEvent>(search, 'keydown', (event) => {
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    if (step) {
      marked = clamp(marked + step, 0, lines.length - 1);
      draw();
    } else if ((event.key === 'Enter' || (field && event.key === 'Tab')) && lines[marked]) lines[marked]();
    else if (event.key === 'Enter' && onDone) finish();
    else return;
    event.preventDefault();
    event.stopPropagation();
  });
  // The focus stays in the search.
  on(list, 'pointerdown', (event) => event.preventDefault());
  on(pop, 'click', ({ target }) => {
    const button = (target as Element).closest('button');
    const at = $$('button', list).indexOf(button!);
    if (at >= 0) lines[at]();
    else if (button?.matches('.clear')) clear();
    else if (button) finish();
  });
  draw();
  return pop;
}
