/*
 * Draws the employee's profile as a column of panels: pay, leave, documents, courses, links and
 * role rows. Each part asks eMe() for the person anew, so all follow whoever the current app
 * stands for. The tab names on the panels are the anchors that toPart looks for when another
 * screen leads to a part of this one, so renaming one here breaks those links.
 */
import { type Course, HR_DOCS, PAYSLIP, type StaffDoc } from '#data';
import { count, fmtD, html, type Markup, money, nameHTML, type Piece, panel, pill } from '#kit';
import { isSigned, settleButton, waitsFor } from '#modules/portal/documents.ts';
import { myCourses, progressOf } from '#modules/portal/learning.ts';
import { vacationRing } from '#modules/portal/pay.ts';
import { ptlPaySlip, slipLine } from '#modules/portal/pay-slip.ts';
import { can } from '#records';
import { mBtn, mHead, mRow, mSec, mxLinks } from '../../shell/parts.ts';
import { mProfile } from '../../shell/profile.ts';
import { mRoleRows } from '../../shell/role.ts';
import { MS } from '../../shell/screens.ts';
import { eMe, toPart } from './own.ts';

const full = (amount: number): string => money(amount, { full: true });

/**
 * The amount called pay hides this function's own name inside the body. Only the tax carries a
 * minus sign, because the employer's contributions are not taken out of the sum paid.
 */
function pay(): Markup {
  const { month, inc, ndfl, pay, ins } = ptlPaySlip(eMe());
  return panel(
    'Зарплата',
    html`<p class="muted">${month}, к выплате</p><p class="value">${full(pay)}</p>
      <dl class="slip">
        ${slipLine('Начислено с премией', full(inc))}
        ${slipLine('НДФЛ', `−${full(ndfl)}`)}
        ${slipLine('Взносы работодателя', full(ins))}
      </dl>
      <div>
        <p>Аванс и зарплата — ${PAYSLIP.paid}</p>
        <p>Взносы работодатель платит сверх зарплаты, из вашей суммы они не удерживаются.</p>
      </div>`,
    { foot: mBtn('Скачать листок', { a: 'ptlSlip', once: 1 }, '', 'download') },
  );
}

/**
 * A person without a vac value is shown with 0 days. The button appears only for those who may
 * create leave records, but the balance is shown to everybody.
 */
const leave = (): Markup =>
  panel(
    'Отпуск',
    html`<div class="named">
      ${vacationRing(eMe())}
      ${nameHTML(`${count(eMe().vac ?? 0, 'день', 'дня', 'дней')} доступно`, 'Оформление занимает минуту')}
    </div>`,
    { data: { tab: 'leave' }, foot: can('leave', 'create') && mBtn('Оформить', { a: 'ptlLeave' }, '') },
  );

/** A document, with what it waits for below it. */
function paper(doc: StaffDoc): Markup {
  // waitsFor first takes the person and returns a test for documents. Its answer decides both the
  // warning tone and whether the button to settle the document follows the row.
  const waits = waitsFor(eMe())(doc);
  return html`${mRow({
    icon: isSigned(doc) ? 'signature' : 'file',
    tone: waits ? 'warn' : 'ok',
    title: doc.t,
    sub: `${doc.kind} · ${doc.d}`,
  })}${waits && html`<div class="m-act">${settleButton(doc)}</div>`}`;
}

/**
 * Progress is found by the position in the list from myCourses, so sorting or filtering that list
 * before the map would show the progress of another course. At 99 the row says 99% and can be
 * pressed; at 100 it shows the certificate pill and leads nowhere.
 */
function course({ n, dur, due }: Course, i: number): Markup {
  const done = progressOf(i);
  return mRow({
    icon: 'award',
    tone: done === 100 ? 'ok' : 'acc',
    title: n,
    sub: `${dur} мин · пройти до ${fmtD(due)}`,
    right: done === 100 ? pill('Сертификат', 'ok') : `${done}%`,
    use: done < 100 ? { a: 'ptlCourse', n } : undefined,
  });
}

/**
 * With no courses there is no panel and so no "learn" anchor; toPart then finds nothing and leaves
 * the screen where it is.
 */
function learning(): Piece {
  const courses = myCourses();
  return courses.length > 0 && panel('Обучение', courses.map(course), { flush: true, data: { tab: 'learn' } });
}

MS.e_me = {
  title: 'Профиль сотрудника',
  app: 'employee head',
  tab: 'e_me',
  desc: 'Профиль сотрудника: расчётный листок, отпуск, документы на подпись, обучение и настройки.',
  hints: ['Расчётный листок', 'Подпись документов', 'Отпуск'],
  render: () => html`
    ${mHead('Профиль')}${mProfile(eMe(), `${eMe().role} · ${eMe().dept}`)}${pay()}${leave()}
    ${panel('Документы', HR_DOCS.map(paper), { flush: true, data: { tab: 'docs' } })}
    ${learning()}
    ${mxLinks(['leave', 'visitor', 'booking'], 'Мои записи')}
    ${mSec(null, mRoleRows())}`,
  enter: toPart,
};
