import { $, $$, data, EMPTY, html, type Markup, open, panel, patch, patchItems } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { idOf, xGet } from '../engine/lookup.ts';
import { can, noAccess } from '../engine/rights.ts';
import { xSeen } from '../engine/rows.ts';
import { XS } from '../engine/state.ts';
import { xvBoard } from './body/board.ts';
import type { Body } from './body/body.ts';
import { xvCards } from './body/cards.ts';
import { nothingHTML } from './body/nothing.ts';
import { pagerHTML } from './body/pager.ts';
import { drawRuns } from './body/runs.ts';
import { xvTable } from './body/table.ts';
import type { ListOptions } from './options.ts';
import { firstRows, forget, xlRows } from './pipeline/rows.ts';
import type { RecordList } from './refresh.ts';
import { xvBulk } from './selection/bulk-bar.ts';
import { xl } from './state.ts';
import { xvChips } from './toolbar/chips.ts';
import { modeNow } from './toolbar/modes.ts';
import { xvTools } from './toolbar/tools.ts';
import { xvViews } from './toolbar/views.ts';

const BODIES = { table: xvTable, cards: xvCards, board: xvBoard };

let asked = 0;

/**
 * The list of a record type as part of a screen: its views, search, filters, rows and all that can be done with them.
 * The screen holds only its place. The list draws itself there, and later changes only what differs.
 */
export const xView = open((type: string, options: ListOptions = {}): Markup => {
  const d = ENT[type];
  if (!d) return EMPTY;
  const state = xl(type);
  state.mode ||= options.mode ?? d.mode ?? 'table';
  state.options = options;
  forget(state);
  const list = html`<record-list role="group" aria-label="${d.many}"${data({ t: type, own: type, asked: ++asked })}></record-list>`;
  const { title, sub, cls = '' } = options;
  return panel(title, list, { id: `xv-${type}`, cls: `xv fill ${cls}`, data: { xv: type }, sub, flush: true });
});

customElements.define(
  'record-list',
  class extends HTMLElement implements RecordList {
    /** Another number says that the screen has been drawn anew, since records may have changed. */
    static observedAttributes = ['data-asked'];
    /** What the person looked for when the list was last drawn. */
    #question = '';
    /** Noted, since asking for it would make the browser lay out the page. */
    #isScrolled = false;

    connectedCallback(): void {
      this.addEventListener('scroll', this, { capture: true, passive: true });
      this.draw();
    }

    handleEvent({ target }: Event): void {
      const { scrollLeft, scrollTop } = target as Element;
      if ((target as Element).matches('.xv-body')) this.#isScrolled = scrollLeft + scrollTop > 0;
    }

    attributeChangedCallback(_name: string, before: string | null): void {
      if (before) this.draw();
    }

    drawFirst(): void {
      const type = this.dataset.t!;
      const state = xl(type);
      const { grp, page, ps } = state;
      const isPlain = modeNow(type) === 'table' && !grp && !page && !this.#isScrolled;
      const rows = isPlain ? firstRows(state, ps) : [];
      const drawn = Number($$('.run', this).at(-1)?.dataset.to);
      if (rows.length === ps && drawn === ps) {
        // A full page takes the place of another one, so nothing around it moves later.
        drawRuns(this, xvTable(type, rows));
      } else this.draw();
    }

    /** The records to show. The one that is being edited stays where it stood, wherever it belongs by now. */
    #rows(type: string): Row[] {
      const rows = xlRows(xl(type));
      const id = $('[data-busy]', this)?.closest<HTMLElement>('[data-x]')?.dataset.id;
      const r = id && xGet(type, id);
      if (!r) return rows;
      const at = XS.order[type].findIndex((one) => idOf(type, one) === id);
      return rows.filter((one) => one !== r).toSpliced(at, 0, r);
    }

    draw(): void {
      const type = this.dataset.t!;
      if (!can(type, 'view')) {
        patch(this, noAccess(type));
        return;
      }
      const state = xl(type);
      const rows = this.#rows(type);
      XS.order[type] = rows;
      for (const id of state.sel) if (!xSeen(type, id)) state.sel.delete(id);
      state.page = Math.max(0, Math.min(state.page, Math.ceil(rows.length / state.ps) - 1));

      const { q, fl, view, sort, page } = state;
      const question = JSON.stringify([q, fl, view, sort, page]);
      // Before anything changes, since the browser lays out the page for it.
      if (question !== this.#question && this.#isScrolled) $('.xv-body', this)?.scrollTo(0, 0);
      this.#question = question;

      const mode = modeNow(type);
      const body: Body | undefined = rows.length && !state.waiting ? (BODIES[mode](type, rows) as Body) : undefined;
      patchItems(this, [
        xvViews(type),
        xvTools(type),
        xvChips(type),
        xvBulk(type, rows.length),
        html`<div class="xv-body" data-mode="${mode}">${body?.frame ?? nothingHTML(type)}</div>`,
        html`<footer class="pager" tabindex="-1"${(!rows.length || mode !== 'table') && html` hidden`}>${pagerHTML(type, rows.length)}</footer>`,
      ]);
      if (body) drawRuns(this, body);
    }
  },
);
