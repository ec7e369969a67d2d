/*
 * Gathers what the client needs beside orders and payments: profile, documents, contacts, own
 * questions to the support and settings. Each part is a section of rows, and a row carries the
 * action or screen that it leads to. Rows that depend on a right or on existing data become false
 * or undefined when that is missing.
 */
import { CL, DOCS, type Doc, type Ticket, TKT_ST } from '#data';
import { av, html, labelOf, type Markup } from '#kit';
import { can, changeButton, mayChange } from '#records';
import { ownQuestions } from '#roles/client/talk/questions.ts';
import { chatLink } from '#shell';
import { aMe } from '../../shell/apps.ts';
import { mHead, mRow, mSec } from '../../shell/parts.ts';
import { mProfile } from '../../shell/profile.ts';
import { mRoleRows } from '../../shell/role.ts';
import { MS, toScreen } from '../../shell/screens.ts';

/**
 * The button to sign is there only while the contract isn't signed; afterwards the row just states
 * that it is.
 */
function contract({ id, n, st }: Doc): Markup {
  const isSigned = st === 'signed';
  return mRow({
    icon: 'signature',
    tone: isSigned ? 'ok' : 'warn',
    title: n,
    sub: isSigned ? 'Подписан обеими сторонами' : 'Ждёт вашей подписи (УКЭП) через ЭДО',
    right: !isSigned && changeButton('client', 'Подписать', { cls: 'pri', a: 'clSign', data: { id }, about: n }),
  });
}

/**
 * `signed` is the document whose id `CL.contract` names, and may in fact still await its
 * signature; `contract` tells which. If no document has that id, there is no such row. The act and
 * the invoices both need the right to view invoices, while the price list needs none.
 */
function documents(): Markup {
  const signed = DOCS.find(({ id }) => id === CL.contract);
  return mSec('Документы', [
    signed && contract(signed),
    can('invoice', 'view') &&
      mRow({ icon: 'scale', title: 'Акт сверки', sub: 'За любой период', use: { a: 'clRecon' } }),
    mRow({ icon: 'tag', title: 'Прайс-лист', sub: 'С вашей скидкой', use: { a: 'clPrice', once: 1 } }),
    can('invoice', 'view') && mRow({ icon: 'wallet', title: 'Счета и оплата', use: toScreen('k_inv') }),
  ]);
}

/**
 * Writing to the manager is offered to whoever sees the screen; reporting a problem needs the
 * right to change things as a client.
 */
const contacts = (): Markup =>
  mSec('Связь', [
    mRow({ lead: av(CL.mgr, 36), title: CL.mgr, sub: 'Ваш менеджер, в сети', use: chatLink(CL.chat) }),
    mayChange('client') &&
      mRow({
        icon: 'lifebuoy',
        title: 'Сообщить о проблеме',
        sub: 'Брак, доставка, документы',
        use: { a: 'clTicket' },
      }),
  ]);

/** So many conversations with the support are of interest. */
const MOST = 4;

const question = ({ id, subj, st }: Ticket): Markup =>
  mRow({
    icon: 'lifebuoy',
    tone: st === 'closed' ? 'ok' : 'acc',
    title: subj,
    sub: `${id} · ${labelOf(TKT_ST, st)}`,
    use: { a: 'clTkOpen', id },
  });

/**
 * Takes the first `MOST` in the order that `ownQuestions` gives: of six questions, the last two
 * aren't shown.
 */
const questions = (): Markup => mSec('Ваши обращения', ownQuestions().slice(0, MOST).map(question));

MS.k_more = {
  title: 'Ещё',
  app: 'client',
  tab: 'k_more',
  desc: 'Документы, подписание договора, менеджер, обращения и настройки клиента.',
  hints: ['Подпись УКЭП', 'Чат с менеджером', 'Обращение'],
  mod: 'client',
  render: () => html`${mHead('Ещё')}
    ${mProfile(aMe('client'), `${aMe('client').role}, ${CL.co}`)}${documents()}${contacts()}${questions()}
    ${mSec(null, [mRow({ icon: 'settings', title: 'Настройки', use: toScreen('settings') }), mRoleRows()])}`,
};
