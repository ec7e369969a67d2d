import { type Attachment, type Chat, CL } from '#data';
import { $, A, closeModal, empty, findHTML, html, inFull, item, type Markup, openModal, patch } from '#kit';
import { ENT, guard, type Row, type Rows, xGet, xLead, xRows, xSearchText, xSeen, xTitle } from '#records';
import { cxCur } from '../mine.ts';
import { cxOrg } from '../people.ts';
import { attach } from './push.ts';

/** The company that a paper is about, by the type of the paper. */
const COMPANY: { [T in keyof Rows]?: (r: Rows[T]) => string } = {
  b2b: () => CL.co,
  contract: ({ cp }) => cp,
  invoice: ({ cl }) => cl,
  order: ({ cust }) => cust,
  po: ({ sup }) => sup,
  rcpt: ({ sup }) => sup,
};

export type Paper = 'contract' | 'invoice' | 'order' | 'po';

/** Whether a record may be shown in a chat: another company sees only its own papers. */
function isFor(chat: Chat, type: keyof Rows, r: object): boolean {
  if (chat.kind !== 'ext') return true;
  const org = cxOrg(chat);
  const company = (COMPANY[type] as ((r: object) => string) | undefined)?.(r);
  // With or without the legal form.
  return !!org && (company === org || !!company?.includes(`«${org}»`));
}

/** Whether an attachment may go to a chat. */
export function maySend(chat: Chat, att?: Attachment): boolean {
  if (att?.kind !== 'doc' || chat.kind !== 'ext') return true;
  const r = xGet(att.t, att.id);
  return !!r && isFor(chat, att.t, r);
}

/** How many are offered at once. The others are found by the search. */
const MOST = 8;

/** What the user may send to the open chat, as far as it is looked for. */
export function papers(type: Paper, query = ''): Row[] {
  const chat = cxCur()!;
  const wanted = query.trim().toLowerCase();
  const rows = xRows(type as string).filter((r) => isFor(chat, type, r));
  return wanted ? rows.filter((r) => xSearchText(type, r).includes(wanted)) : rows;
}

function line(type: Paper, r: Row): Markup {
  const amount = r[ENT[type]!.fields.find(({ t }) => t === 'money')!.k] as number;
  return item(
    html`${xLead(type, r, 28)}<div><b>${xTitle(type, r)}</b></div>${amount > 0 && html`<span class="num">${inFull(amount)}</span>`}`,
    { a: 'cxAttDocOk', t: type, id: String(r.id) },
  );
}

function lines(type: Paper, query: string): Markup {
  const rows = papers(type, query).slice(0, MOST);
  if (rows.length) return html`${rows.map((r) => line(type, r))}`;
  const org = cxOrg(cxCur()!);
  return query
    ? empty('search', 'Ничего не найдено', 'Попробуйте другой запрос')
    : empty(ENT[type]!.icon, 'Пока нечего отправить', org && `Сюда попадают только документы ${org}`);
}

/** Lets the user choose a paper to send to the open chat. A long list begins with what is looked for, if that is there. */
export function offerPapers(type: Paper, wanted = ''): void {
  const chat = cxCur();
  if (!chat || !guard(type, 'view')) return;
  const isLong = papers(type).length > MOST;
  const query = isLong && papers(type, wanted).length ? wanted : '';
  const search = findHTML(query, 'Номер, компания или товар', { in: 'cxAttFind', t: type }, 'Поиск документа');
  openModal({
    title: `Отправить: ${ENT[type]!.one.toLowerCase()}`,
    sub: chat.kind === 'ext' && `Участники из ${cxOrg(chat)} увидят карточку документа`,
    size: 'sm',
    body: html`<div class="stack">${isLong && search}<div id="cxPapers">${lines(type, query)}</div></div>`,
  });
}

A.cxAttFind = (field) => patch($('#cxPapers')!, lines(field.dataset.t as Paper, (field as HTMLInputElement).value));

A.cxAttDoc = ({ dataset }) => offerPapers(dataset.t as Paper);

A.cxAttDocOk = ({ dataset: { t, id = '' } }) => {
  const type = t as Paper;
  closeModal();
  const att: Attachment = { kind: 'doc', t: type, id };
  if (xSeen(type, id) && maySend(cxCur()!, att)) attach(att);
};
