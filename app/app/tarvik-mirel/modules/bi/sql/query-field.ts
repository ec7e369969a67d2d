import type { EditorState } from '@codemirror/state';
import { $, btn, html, type Markup, run, sel, type ToastKind, toast } from '#kit';
import { DB, demoValue, undoable } from '#records';
import type { Query } from './core.ts';
import { SQL_DEF } from './queries.ts';

/** The query as it was left, with its steps back. */
let left: EditorState | undefined;

/** The query is written down so long after the first change of it. */
const PAUSE = 1000;

/** The query as it was written down last. */
const written = demoValue('query', SQL_DEF);

let timer: ReturnType<typeof setTimeout> | undefined;

/** Writes down what has changed since the last time. */
function keep(): void {
  if (timer && left) written.set(left.doc.toString());
  clearTimeout(timer);
  timer = undefined;
}

addEventListener('pagehide', keep);

DB.reset.wrap((inner) => () => {
  // What is on the screen begins anew as well.
  $('query-field')?.remove();
  left = undefined;
  keep();
  inner();
});

const SOURCES = ['ClickHouse: аналитика', 'PostgreSQL: основная база', '1С: бухгалтерия (только чтение)'];

/** The query with its buttons. What is written there stays when the screen is drawn anew. */
export const queryField = (): Markup => html`<query-field data-own="query">
  <div class="row tools">
    ${sel('sqlSource', SOURCES, undefined, html`aria-label="Источник данных"`)}
    <span class="muted grow">Только чтение, лимит 100\u00a0000\u00a0строк</span>
    ${btn('Mirel: написать запрос', { icon: 'spark', a: 'sqlAi' })}
    ${btn('Выполнить', { icon: 'play', cls: 'pri', a: 'sqlRun' })}
  </div>
  <pre>${left?.doc.toString() ?? written.get()}</pre>
  <small id="sqlKeys"><kbd>Tab</kbd> сдвигает строки, <kbd>Ctrl</kbd> <kbd>Enter</kbd> выполняет запрос, <kbd>Esc</kbd> и затем <kbd>Tab</kbd> выводят из поля</small>
</query-field>`;

interface QueryField extends HTMLElement {
  /** What can be done with the query, as soon as one can write in it. */
  query: Promise<Query | undefined>;
}

customElements.define(
  'query-field',
  class extends HTMLElement implements QueryField {
    query = this.#open();

    async #open(): Promise<Query | undefined> {
      // One goes on writing after a click on a button.
      this.addEventListener('mousedown', (event) => {
        if ((event.target as Element).closest('.btn')) event.preventDefault();
      });
      const { openQuery } = await import('./core.ts');
      if (!this.isConnected) return;
      const surroundings = {
        attributes: { 'aria-label': 'SQL-запрос', 'aria-describedby': 'sqlKeys' },
        run: () => run('sqlRun'),
        changed: (state: EditorState, isText: boolean) => {
          left = state;
          if (isText) timer ??= setTimeout(keep, PAUSE);
        },
      };
      return openQuery($('pre', this)!, surroundings, left);
    }

    async disconnectedCallback(): Promise<void> {
      (await this.query)?.close();
    }
  },
);

const field = () => $<QueryField>('query-field');

/** Writes a query in place of the one in the field, from where Ctrl+Z brings it back, and says so. */
export async function putQuery(text: string, message: string, kind?: ToastKind): Promise<void> {
  const query = await field()?.query;
  if (!query) return;
  query.replace(text);
  // In the field itself, Ctrl+Z does so at any time. On another tab, this step waits until somebody comes back.
  const takeBack = () => {
    const place = field();
    if (place) void place.query.then((now) => now?.takeBack(text));
    else undoable(takeBack);
  };
  undoable(takeBack);
  toast(message, kind);
}
