import { type CountedItem, SKUS, type StockCount } from '#data';
import { scansInto } from '#industries/engine/scanner.ts';
import { $, afterFrame, data, html, isTyping, type Markup, patchItems, toast, topModal } from '#kit';
import { type Body, can, DB, drawItem, drawRuns, guard, xGet, xRedraw } from '#records';
import { isCounted, uncounted } from './differences.ts';
import { codeIn, counted, quantity } from './entered.ts';
import { headOf, linesOf, shown } from './sheet-table.ts';

let asked = 0;

/**
 * The items of a count with what has been found of them. While it goes on, whoever may change it types that here: on each
 * key it is saved, and only its own line drawn anew. The record panel holds no more than the place of the sheet.
 */
export const countSheet = ({ id }: StockCount): Markup =>
  html`<count-sheet${data({ own: id, asked: ++asked })}></count-sheet>`;

scansInto('count-sheet [type=search]');

/** Brings a field back to what is saved. */
function reset(field: HTMLInputElement): void {
  field.value = field.defaultValue;
  field.ariaInvalid = null;
}

customElements.define(
  'count-sheet',
  class extends HTMLElement {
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
  },
);
