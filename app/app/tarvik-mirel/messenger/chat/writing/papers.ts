import { type Attachment, type Chat, CL } from '#data';
import { $, A, closeModal, empty, findHTML, html, item, type Markup, openModal, patch } from '#kit';
import { ENT, guard, type Row, type Rows, xGet, xLead, xRows, xSearchText, xSeen, xTitle } from '#records';
import { cxCur } from '../mine.ts';
import { cxOrg, cxPerson, membersOf } from '../people.ts';
import { cxAmount, cxTitle } from '../words.ts';
import { attach } from './push.ts';

/** Whose a paper is, by the type of the paper. */
const COMPANY: { [T in keyof Rows]?: (r: Rows[T]) => string } = {
  b2b: () => CL.co,
  contract: ({ cp }) => cp,
  invoice: ({ cl }) => cl,
  order: ({ cust }) => cust,
  po: ({ sup }) => sup,
  rcpt: ({ sup }) => sup,
};

const companyOf = (type: keyof Rows, r: object): string | undefined =>
  (COMPANY[type] as ((r: object) => string) | undefined)?.(r);

/** Papers that the holding's people still write or agree to are theirs alone. */
const isInternal = ({ st }: { st?: string }): boolean => ['draft', 'review', 'appr'].includes(st!);

export type Paper = 'contract' | 'invoice' | 'order' | 'po';

/** The other companies whose people read a chat. */
const partnersIn = (chat: Chat): string[] => membersOf(chat).flatMap((id) => cxPerson(id).org ?? []);

/** Whether a record may be shown to people of other companies: they see only the papers of their own. */
function isFor(partners: readonly string[], type: keyof Rows, r: object): boolean {
  const company = !isInternal(r) && companyOf(type, r);
  // It may stand there with its legal form.
  const names = company ? [company, /«(.+)»/.exec(company)?.[1]] : [];
  return partners.every((org) => names.includes(org));
}

/** Whether an attachment may go to a chat. */
export function maySend(chat: Chat, att?: Attachment): boolean {
  if (att?.kind !== 'doc') return true;
  const partners = partnersIn(chat);
  const r = xGet(att.t, att.id);
  return !partners.length || (!!r && isFor(partners, att.t, r));
}

/** How many are offered at once. The others are found by the search. */
const MOST = 8;

/** What the user may send to the open chat, as far as it is looked for. */
export function papers(type: Paper, query = ''): Row[] {
  const partners = partnersIn(cxCur()!);
  const wanted = query.trim().toLowerCase();
  const rows = xRows(type as string).filter((r) => isFor(partners, type, r));
  return wanted ? rows.filter((r) => xSearchText(type, r).includes(wanted)) : rows;
}

function line(type: Paper, r: Row): Markup {
  const [title, company, amount] = [xTitle(type, r), companyOf(type, r)!, cxAmount(type, r)];
  return item(
    html`${xLead(type, r, 28)}<div><b>${title}</b>${!title.includes(company) && html`<small>${company}</small>`}</div>${amount && html`<span class="num">${amount}</span>`}`,
    { a: 'cxAttDocOk', t: type, id: String(r.id) },
  );
}

function lines(type: Paper, query: string): Markup {
  const rows = papers(type, query).slice(0, MOST);
  if (rows.length) return html`${rows.map((r) => line(type, r))}`;
  const org = cxOrg(cxCur()!);
  return query
    ? empty('search', 'Ничего не найдено', 'Попробуйте другой запрос')
    : empty(ENT[type]!.icon, 'Пока нечего отправить', org && `Сюда попадают документы ${org}, кроме черновиков`);
}

/** Lets the user choose a paper to send to the open chat. A long list begins with what is looked for, if that is there. */
export function offerPapers(type: Paper, wanted = ''): void {
  const chat = cxCur();
  if (!chat || !guard(type, 'view')) return;
  const { length } = papers(type);
  const isLong = length > MOST;
  const query = isLong && papers(type, wanted).length ? wanted : '';
  const search = findHTML(query, 'Номер, компания или товар', { in: 'cxAttFind', t: type }, 'Поиск документа');
  openModal({
    title: `Отправить: ${ENT[type]!.one.toLowerCase()}`,
    sub: length > 0 && chat.kind === 'ext' && `Участники из ${cxTitle(chat)} увидят карточку документа`,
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
