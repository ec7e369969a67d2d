/*
 * Registers the apprInfo action, which opens a dialog with the details of one approval request.
 * The request is found by the id on the clicked element, and its figures and advice come from the
 * approval record type. The papers and the approval chain are demo content that is the same for
 * each request, apart from the file sizes. The decision buttons are those of the queue.
 */
import { type Approval, BIZ_BY } from '#data';
import { A, earlier, hashStr, html, ic, item, type Markup, note, openModal, says, tile } from '#kit';
import { apprAdvice, apprFigures } from '#record-types/approvals/approval.ts';
import { xSeen } from '#records';
import { apprButtons } from './buttons.ts';

const PAPERS = ['Счёт на оплату.pdf', 'Договор и спецификация.pdf', 'Расчёт экономики.xlsx'];

/** Who has to agree, in order, and what they have said. */
const chain = () =>
  [
    ['check', 'ok', 'Руководитель направления', `Согласовано ${earlier('18:20', '09:05', 1)}`],
    ['check', 'ok', 'Финансовый директор', `Согласовано ${earlier('09:05')}`],
    ['clock', 'warn', 'Вы', 'Ожидает решения'],
  ] as const;

/**
 * The size is derived from a hash of file name and request id, so a paper shows the same size each
 * time the dialog opens. A remainder of 45 gives 165 КБ.
 */
const paper = (r: Approval, name: string): Markup =>
  item(
    html`${ic('file')}<div><b>${name}</b></div><small>${120 + (hashStr(name + r.id) % 900)} КБ</small>`,
    says('Это демонстрационный файл: в прототипе его содержимого нет', 'info'),
  );

/** All that is known of a request, for a decision that takes a second look. */
A.apprInfo = ({ dataset }) => {
  const r = xSeen('approval', dataset.id);
  // An id that yields no request opens no dialog.
  if (!r) return;
  // The footer turns the buttons round, so that approving comes last; for those who may not decide
  // it stays empty. An unknown business leaves its name blank.
  openModal({
    title: r.t,
    sub: `${r.type}, ${BIZ_BY[r.biz]?.name ?? ''}`,
    data: r.id,
    body: html`<div class="stack">
      ${apprFigures(r, 'Срок')}
      ${note('mirel', html`<b>Mirel:</b> ${apprAdvice(r, 'платежи')}`, 'acc')}
      <section><h3>Обоснование</h3><p>${r.why}</p></section>
      <section>
        <h3>Документы</h3>
        ${PAPERS.map((name) => paper(r, name))}
      </section>
      <section>
        <h3>Цепочка согласования</h3>
        ${chain().map(([icon, tone, who, said]) => html`<div class="item">${tile(icon, tone)}<div><b>${who}</b><small>${said}</small></div></div>`)}
      </section>
    </div>`,
    foot: apprButtons(r).reverse(),
  });
};
