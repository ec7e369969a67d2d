import { PASSAGES, type Passage } from '#data';
import { $, A, btn, empty, field, html, inp, item, type Markup, nameHTML, pill } from '#kit';
import { refresh } from '#shell';
import { findRecords, recordsAnswer } from '../answers/search.ts';

/** What the documents read so far are about. */
const ABOUT = /возвр|верн|обмен/i;

/** Documents and articles are knowledge; other records aren't. */
const isKnowledge = (type: string): boolean => type === 'doc' || type === 'post';

/** What is being looked for or has been found. */
let shown: Markup | undefined;

const found = ({ n, src, text, score }: Passage): Markup =>
  item(html`<div>${nameHTML(n, src)}<p>«${text}»</p></div>${pill(`${Math.round(score * 100)}%`, 'ok', 'nd')}`);

/** The passages, or else the documents and articles, that answer a query. */
async function find(query: string): Promise<Markup> {
  if (ABOUT.test(query)) return html`${PASSAGES.map(found)}`;
  const records = recordsAnswer(await findRecords(query, isKnowledge));
  return records
    ? html`<div class="answer">${records.html}</div>`
    : empty('search', 'Ничего не найдено', 'Попробуйте другой запрос');
}

export function forgetFound(): void {
  shown = undefined;
}

export const knowledgeSearch = (): Markup => html`<form class="stack">
  ${field(
    'Запрос',
    html`<div class="row">
      ${inp('kbQuery', '', 'условия возврата для B2B-клиентов', 'search', html`style="flex:1"`)}
      ${btn('Найти', { cls: 'pri', a: 'kbSearch', submit: true })}
    </div>`,
  )}
  <div role="status">${shown}</div>
</form>`;

A.kbSearch = async () => {
  const query = $<HTMLInputElement>('#kbQuery')!.value.trim();
  if (!query) return;
  const searching = html`<p class="row muted"><i class="spin"></i>Ищу по 290 тысячам документов…</p>`;
  shown = searching;
  refresh();
  const moment = new Promise((done) => setTimeout(done, 900));
  const [result] = await Promise.all([find(query), moment]);
  // Another search may have begun since.
  if (shown !== searching) return;
  shown = result;
  if ($('#kbQuery')) refresh();
};
