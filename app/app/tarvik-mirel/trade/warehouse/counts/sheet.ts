import { type CountedItem, SKUS, type StockCount } from '#data';
import { scansInto } from '#industries/engine/scanner.ts';
import {
  $,
  afterFrame,
  data,
  fmx,
  html,
  isTyping,
  type Markup,
  nameHTML,
  parseNum,
  patchItems,
  signed,
  toast,
  topModal,
} from '#kit';
import { corrections } from '#record-types/stock/corrections.ts';
import { isWhole } from '#record-types/stock/movements.ts';
import { type Body, can, DB, drawItem, drawRuns, guard, xGet, xRedraw } from '#records';
import { runs } from '#records/list/body/runs.ts';
import { difference, differing, isCounted, uncounted } from './differences.ts';

/** No warehouse has so much of an item: it is a barcode. */
const BARCODE = /^\d{8}/;

let asked = 0;

/**
 * The items of a count with what has been found of them. While it goes on, whoever may change it types that here: on each
 * key it is saved, and only its own line drawn anew. The record panel holds no more than the place of the sheet.
 */
export const countSheet = ({ id }: StockCount): Markup =>
  html`<count-sheet${data({ own: id, asked: ++asked })}></count-sheet>`;

/** How much there is by the books: now or, once the item is counted, at that moment. */
const booked = ({ sku, exp }: CountedItem): number => exp ?? xGet('sku', sku)?.qty ?? 0;

const shown = ({ fact }: CountedItem): string => (fact === undefined ? '' : fmx(fact, 2));

function differenceHTML(item: CountedItem): Markup {
  const more = difference(item);
  return more ? signed(more, `${more > 0 ? '+' : '−'}${fmx(Math.abs(more), 2)}`) : html`—`;
}

function linesOf({ items, st }: StockCount, isOpen: boolean): Body<CountedItem> {
  const isSame = (item: CountedItem) => Number(!difference(item));
  return {
    // Once the counting is over, what differs comes first.
    items: st === 'count' ? items : items.toSorted((a, b) => isSame(a) - isSame(b)),
    frame: html`<table class="tbl">
      <thead><tr><th>Товар</th><th class="num">Учёт</th><th class="num">Факт</th><th class="num">Разница</th></tr></thead>
      ${runs(0, items.length, 25, 'tbody')}
    </table>`,
    item(item) {
      const name = xGet('sku', item.sku)?.n ?? item.sku;
      const field = html`<input class="inp num" value="${shown(item)}" aria-label="Факт: ${name}" inputmode="decimal" autocomplete="off">`;
      return html`<tr data-id="${item.sku}">
        <td>${nameHTML(name, item.sku)}</td>
        <td class="num">${fmx(booked(item), 2)}</td>
        <td class="num">${isOpen ? field : shown(item) || '—'}</td>
        <td class="num">${differenceHTML(item)}</td>
      </tr>`;
    },
  };
}

function headOf(r: StockCount, isOpen: boolean): Markup {
  const all = r.items.length;
  return html`<header class="row">
    ${isOpen && html`<input class="inp" type="search" aria-label="Найти товар" placeholder="Штрихкод, артикул или название" autocomplete="off">`}
    <span class="muted">Посчитано ${fmx(all - uncounted(r))} из ${fmx(all)}, расхождений ${fmx(differing(r).length)}</span>
  </header>`;
}

/** What is typed as the quantity of an item: none for an empty text, NaN when it can't be one. */
function quantity(text: string, { sku }: CountedItem): number | undefined {
  if (!text.trim()) return;
  const typed = parseNum(text);
  const item = xGet('sku', sku);
  const isPossible = typed >= 0 && !BARCODE.test(text.trim()) && (!item || !isWhole(item) || Number.isInteger(typed));
  return isPossible ? typed : Number.NaN;
}

/** An item with what was found of it. What was sold or put right until now is no shortage. */
const counted = ({ sku }: CountedItem, fact?: number): CountedItem =>
  fact === undefined ? { sku } : { sku, fact, exp: xGet('sku', sku)?.qty, known: corrections().get(sku) };

/** The barcode or article of an item with which a text ends. */
const codeIn = (text: string, { sku }: CountedItem): string =>
  [xGet('sku', sku)?.bar, sku].find((code) => code && text.toLowerCase().endsWith(code.toLowerCase())) ?? '';

scansInto('count-sheet [type=search]');

/** Brings a field back to what is saved. */
function reset(field: HTMLInputElement): void {
  field.value = field.defaultValue;
  field.ariaInvalid = null;
}

export class CountSheet extends HTMLElement {
  /** Another number says that the panel has been drawn anew, since something may have changed. */
  static observedAttributes = ['data-asked'];
  #lines?: Body<CountedItem>;
  /** The item whose quantity has the focus, as it was before. */
  #before?: CountedItem;
  #pause?: ReturnType<typeof setTimeout>;
  #isOpen = false;

  connectedCallback(): void {
    for (const type of ['focusin', 'focusout', 'input', 'keydown']) this.addEventListener(type, this);
    this.draw();
  }

  attributeChangedCallback(_name: string, before: string | null): void {
    if (before) this.draw();
  }

  get #count(): StockCount {
    return xGet('invent', this.dataset.own)!;
  }

  draw(): void {
    const r = this.#count;
    const isOpen = r.st === 'count' && can('invent', 'edit', r);
    this.#lines = linesOf(r, isOpen);
    patchItems(this, [headOf(r, isOpen), this.#lines.frame]);
    drawRuns(this, this.#lines);
    // Whoever comes to count goes on where the last one has stopped.
    if (isOpen && !this.#isOpen && uncounted(r)) afterFrame(() => this.#goOn());
    // What differs stands first now.
    if (this.#isOpen && !isOpen) this.scrollIntoView();
    this.#isOpen = isOpen;
  }

  #goOn(): void {
    if (this.isConnected && !topModal() && !isTyping()) this.goTo(this.#find('')!);
  }

  handleEvent(event: Event): void {
    const field = event.target as HTMLInputElement;
    const sku = field.closest('tr')?.dataset.id;
    const item = this.#count.items.find((one) => one.sku === sku);
    if (event instanceof KeyboardEvent) this.#press(event, field, item);
    else if (!item) return;
    else if (event.type === 'focusin') this.#before = { ...item };
    else if (event.type === 'input') this.#type(field, item);
    else this.#leave(field);
  }

  /** Saves a quantity as far as it is typed. With a text that can't be one, the item is as it was before. */
  #type(field: HTMLInputElement, item: CountedItem): void {
    if (!guard('invent', 'edit', this.#count)) return;
    const fact = quantity(field.value, item);
    const isWrong = Number.isNaN(fact);
    const now = isWrong ? this.#before! : counted(item, fact);
    // So drawing it leaves the text as it is typed.
    field.defaultValue = shown(now);
    this.#save(item, now);
    field.ariaInvalid = isWrong ? 'true' : null;
  }

  #save(item: CountedItem, { fact, exp, known }: CountedItem): void {
    Object.assign(item, { fact, exp, known });
    const { id } = this.#count;
    DB.save('invent', id);
    this.draw();
    // All else that shows the differences follows as soon as nobody types.
    clearTimeout(this.#pause);
    this.#pause = setTimeout(() => xRedraw('invent', id), 400);
  }

  /** What can't be a quantity doesn't stay. */
  #leave(field: HTMLInputElement): void {
    if (!field.ariaInvalid) return;
    toast(`«${field.value}» — не количество: осталось прежнее`, 'warn');
    reset(field);
  }

  #press(event: KeyboardEvent, field: HTMLInputElement, item?: CountedItem): void {
    const by = { Enter: 1, ArrowDown: 1, ArrowUp: -1 }[event.key];
    if (!by || event.ctrlKey || event.altKey || event.metaKey) return;
    event.preventDefault();
    if (item && !field.ariaInvalid) this.#step(item, by);
    else this.#search(field, item);
  }

  /** Leads to the next line or, after the last quantity of all, to the button that ends the counting. */
  #step(item: CountedItem, by: number): void {
    const { items } = this.#count;
    if (by > 0 && !isCounted(this.#before!) && !uncounted(this.#count)) $('.drawer > footer .pri')?.focus();
    else this.goTo(items.at((items.indexOf(item) + by) % items.length)!);
  }

  /** Leads to the item that was searched for or scanned, from its field or from that of a quantity. */
  #search(field: HTMLInputElement, item?: CountedItem): void {
    const text = field.value.trim();
    const next = this.#find(text) ?? this.#join(text);
    if (!next) {
      field.select();
      toast(`«${field.value}» — ${item ? 'не количество и ' : ''}не товар этого пересчёта`, 'warn');
      return;
    }
    reset(field);
    // A scanner types its code behind a quantity that nobody has confirmed.
    const typed = item && quantity(text.slice(0, text.length - codeIn(text, next).length), item);
    if (item && typed !== undefined && typed >= 0) this.#save(item, counted(item, typed));
    this.goTo(next);
  }

  /** The item of that barcode or article, or the first that is called so; without a text, the first that nobody has counted. */
  #find(text: string): CountedItem | undefined {
    const { items } = this.#count;
    if (!text) return items.find((item) => !isCounted(item)) ?? items[0];
    const [scanned] = items
      .filter((item) => codeIn(text, item))
      .sort((a, b) => codeIn(text, b).length - codeIn(text, a).length);
    const nameOf = ({ sku }: CountedItem) => `${sku} ${xGet('sku', sku)?.n}`.toLowerCase();
    return scanned ?? items.find((item) => nameOf(item).includes(text.toLowerCase()));
  }

  /** Goods of the same warehouse that lie where nobody has expected them belong to the count once they are scanned. */
  #join(text: string): CountedItem | undefined {
    const { id, items, wh } = this.#count;
    const found = SKUS.find((one) => one.wh === wh && codeIn(text, one));
    if (!found) return;
    items.push({ sku: found.sku });
    DB.save('invent', id);
    this.draw();
    return items.at(-1);
  }

  /** Brings the user to the quantity of an item, where the next figure takes the place of what stands there. */
  goTo(item: CountedItem): void {
    drawItem(this, this.#lines!, item);
    const field = $<HTMLInputElement>(`tr[data-id="${CSS.escape(item.sku)}"] input`, this);
    field?.focus();
    field?.select();
  }
}
customElements.define('count-sheet', CountSheet);
