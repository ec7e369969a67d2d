/*
 * Offers the records of one type that may go to the open chat, and attaches the one that is
 * chosen. The dialog, its search and the choice are separate actions, so the type travels in the
 * data of the elements, and the chat is looked up anew each time.
 */
import type { Attachment, Chat } from '#data';
import { $, A, closeModal, empty, findHTML, html, inSentence, item, type Markup, openModal, patch } from '#kit';
import { ENT, findEntries, guard, type Row, searchEntries, xLead, xSeen, xTitle } from '#records';
import { cxCur } from '../mine.ts';
import { cxOrg } from '../people.ts';
import { cxTitle } from '../words.ts';
import { attach } from '../writing/push.ts';
import { amountOf, companyOf, maySend, type Paper, papersFor } from './papers.ts';

/** How many are offered at once. The others are found by the search. */
const MOST = 8;

const found = (chat: Chat, type: Paper, query: string): Row[] =>
  findEntries(searchEntries(type, papersFor(chat, type)), query.trim().toLowerCase()).map(({ r }) => r);

function line(type: Paper, r: Row): Markup {
  // Each type of Paper has its entry among the companies in papers.ts, so companyOf finds a
  // function for it.
  const [title, company, amount] = [xTitle(type, r), companyOf(type, r)!, amountOf(type, r)];
  return item(
    html`${xLead(type, r, 28)}<div><b>${title}</b>${!title.includes(company) && html`<small>${company}</small>`}</div>${amount && html`<span class="num">${amount}</span>`}`,
    { a: 'cxAttDocOk', t: type, id: String(r.id) },
  );
}

function lines(chat: Chat, type: Paper, query: string): Markup {
  // The limit is applied after the search, so a query also reaches papers beyond the first eight.
  const rows = found(chat, type, query).slice(0, MOST);
  if (rows.length) return html`${rows.map((r) => line(type, r))}`;
  const org = cxOrg(chat);
  return query
    ? empty('search', 'Ничего не найдено', 'Попробуйте другой запрос')
    : empty(ENT[type]!.icon, 'Пока нечего отправить', org && `Сюда попадают документы ${org}, кроме черновиков`);
}

/** Lets the user choose a paper to send to the open chat. A long list begins with what is looked for, if that is there. */
export function offerPapers(type: Paper, wanted = ''): void {
  const chat = cxCur();
  if (!chat || !guard(type, 'view')) return;
  const { length } = papersFor(chat, type);
  const isLong = length > MOST;
  // A wanted text that finds nothing is dropped, so the dialog starts with the first papers and
  // not with an empty result. A list of eight or fewer ignores it too, as there is no search field
  // in which the user could clear it.
  const query = isLong && found(chat, type, wanted).length ? wanted : '';
  const search = findHTML(query, 'Номер, компания или товар', { in: 'cxAttFind', t: type }, 'Поиск документа');
  openModal({
    title: `Отправить: ${inSentence(ENT[type]!.one)}`,
    sub: length > 0 && chat.kind === 'ext' && `Участники из ${cxTitle(chat)} увидят карточку документа`,
    size: 'sm',
    body: html`<div class="stack">${isLong && search}<div id="cxPapers">${lines(chat, type, query)}</div></div>`,
  });
}

A.cxAttFind = (field) => {
  const { value, dataset } = field as HTMLInputElement;
  // Only the list is patched. The field stands outside it and isn't drawn again while the user
  // types.
  patch($('#cxPapers')!, lines(cxCur()!, dataset.t as Paper, value));
};

A.cxAttDoc = ({ dataset }) => offerPapers(dataset.t as Paper);

A.cxAttDocOk = ({ dataset: { t, id = '' } }) => {
  const type = t as Paper;
  closeModal();
  const att: Attachment = { kind: 'doc', t: type, id };
  // Checked again at the moment of sending: the record may have changed since the list was drawn,
  // for instance gone back to a draft.
  if (xSeen(type, id) && maySend(cxCur()!, att)) attach(att);
};
