/*
 * Lists the documents and contracts that wait for the user beside those already dealt with, and
 * records reading or signing. A click goes through A.ptlDoc to settle(), which stores a date under
 * a key of person and document. From then on waitsFor() gives false for that pair, and this moves
 * the document from one list to the other on the next drawing.
 */
import { type Doc, HR_DOCS, ME, type Person, type StaffDoc } from '#data';
import {
  A,
  btn,
  dateStr,
  empty,
  fmtD,
  html,
  ibtn,
  item,
  type Markup,
  money,
  type Piece,
  panel,
  tile,
  toast,
  untilNextUser,
} from '#kit';
import { xDocHTML } from '#record-types/printing/paper.ts';
import { can, createButton, demoValue, PER, saveFile, xAudit, xRows } from '#records';
import { link, refresh, updSide } from '#shell';

/** The dates of the documents that people have read or signed, by the ids of both. */
const settled = demoValue<Record<string, string | undefined>>('staffDocs', {}, []);
/**
 * Joins both ids, so that one record can hold the documents of several people without mixing them
 * up.
 */
const keyOf = ({ id }: StaffDoc, who = ME): string => `${who.id} ${id}`;

/** Tells the documents that wait for somebody. */
export const waitsFor =
  (who: Person) =>
  (doc: StaffDoc): boolean =>
    doc.st === 'new' && !settled.get()[keyOf(doc, who)];

export const isNew = (doc: StaffDoc): boolean => waitsFor(ME)(doc);

/** Whether it takes a signature; others are only to be read. */
export const isSigned = ({ kind }: StaffDoc): boolean => kind === 'Подписать ЭЦП';

/** What a document waits for. */
export const settleButton = (doc: StaffDoc): Markup =>
  btn(isSigned(doc) ? 'Подписать' : 'Ознакомлен', { cls: 'pri sm', a: 'ptlDoc', data: { id: doc.id }, about: doc.t });

const waiting = (doc: StaffDoc): Markup =>
  item(html`${tile(isSigned(doc) ? 'signature' : 'file', 'warn')}
    <div><b>${doc.t}</b><small>${doc.kind} · от ${doc.d}</small></div>
    ${settleButton(doc)}`);

const contract = ({ n, cp, sum }: Doc): Markup =>
  item(
    html`${tile('signature')}<div><b>${n}</b><small>${cp}</small></div>${sum > 0 && html`<b class="num">${money(sum)}</b>`}`,
    link('finance', 'docs'),
  );

/** The contracts that wait for the user, if they sign any. */
export function toSign(): Doc[] {
  const persona = PER();
  // The right to edit isn't enough: a persona must also cover everything or be the `cfo`. Without
  // a persona the right alone decides.
  const signs = can('doc', 'edit') && (!persona || persona.all || persona.id === 'cfo');
  return signs ? xRows('doc').filter(({ st }) => st === 'sign') : [];
}

/**
 * Gives false when there is nothing to sign, which leaves the whole panel out.
 */
function contracts(): Piece {
  const open = toSign();
  return open.length > 0 && panel('Договоры на подписи у вас', open.map(contract), { flush: true });
}

function own(doc: StaffDoc): Markup {
  const { t, d } = doc;
  // Prefers the stored date and falls back to the document's own, for those that were never
  // waiting.
  return item(html`${tile('file', 'ok')}<div><b>${t}</b><small>${settled.get()[keyOf(doc)] ?? d}</small></div>
    ${ibtn('download', 'ptlDl', 'Скачать', { data: { t, once: 1 }, about: t })}`);
}

export function documents(): Markup {
  const open = HR_DOCS.filter(isNew);
  return html`<div class="grid">
    <div class="c7 stack">
      ${panel('Нужно ваше действие', open.length ? open.map(waiting) : empty('check2', 'Всё подписано', 'Новые документы придут сюда и в push'), { flush: true })}
      ${contracts()}
    </div>
    ${panel('Мои документы', HR_DOCS.filter((doc) => !isNew(doc)).map(own), {
      cls: 'c5 short',
      flush: true,
      foot: html`<div class="row fill grow">${createButton('req', 'Заказать справку', { a: 'deskNew', data: { d: 'HR', c: 'Справка с места работы' } })}</div>`,
    })}
  </div>`;
}

A.ptlDoc = ({ dataset: { id } }) => {
  const doc = HR_DOCS.find((doc) => doc.id === id);
  if (!doc) return;
  // Reading is recorded at once, while a signature comes 700 ms later, after the message about
  // signing.
  if (!isSigned(doc)) return settle(doc.id);
  toast('Подписание через Госключ…', 'info');
  setTimeout(untilNextUser(settle), 700, doc.id);
};

/** The user has read or signed a document. A second click on its button comes too late. */
function settle(id: string): void {
  // Looks the document up again and demands that it is still new. Two clicks within the delay
  // start two timers, but the second finds nothing and leaves no second audit entry.
  const doc = HR_DOCS.find((doc) => doc.id === id && isNew(doc));
  if (!doc) return;
  // Has to come before the redrawing below, since the lists are sorted out by what is stored here.
  // Spreading the old record keeps the other entries.
  settled.set({ ...settled.get(), [keyOf(doc)]: doc.d });
  xAudit(isSigned(doc) ? 'Подписал документ' : 'Ознакомился с документом', doc.t, 'ok');
  refresh();
  updSide();
  toast(
    isSigned(doc) ? 'Документ подписан электронной подписью и отправлен в HR' : 'Отметка об ознакомлении сохранена',
  );
}

A.ptlDl = ({ dataset: { t = '' } }) =>
  saveFile(
    `${t}.html`,
    xDocHTML(t, [
      ['Сотрудник', ME.name],
      ['Должность', ME.role],
      ['Дата', fmtD(dateStr(0))],
    ]),
  );
