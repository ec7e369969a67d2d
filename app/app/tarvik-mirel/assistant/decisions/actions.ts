/*
 * Handles the buttons of the assistant's proposals: why, approve, reject and undo. Each handler
 * finds its proposal by the id on the button; those that change something go through undecided(),
 * which checks its state and the user's right. Approving carries the work out first and then
 * closes the proposal with what came of it. A proposal that is a request as well goes through
 * apprDone, and the listener on ON_DECISION closes it. Importing departments.ts adds further
 * effects to the tables that carryOut and the undo read.
 */
import { AI_LVL, type Proposal } from '#data';
import { A, btn, confirmBox, html, ic, note, openModal, pill, stats, toast } from '#kit';
import { apprDone, ON_DECISION } from '#record-types/approvals/decide.ts';
import { xAsk } from '#records';
import { agN } from '../agents/table.ts';
import { departmentOf } from '../autonomy/table.ts';
import { toRecord } from '../deeds/deed.ts';
import { carryOut, ON_UNDO } from './approve.ts';
import './departments.ts';
import { closeProposal, proposals, proposedAs, undecided } from './queue.ts';

/** How far the assistant may go in a department, in words. */
const levelOf = (department: string): string => AI_LVL[departmentOf(department)?.lvl ?? 1][0].toLowerCase();

const sources = ({ src = [] }: Proposal) =>
  src.length > 0 &&
  html`<section class="stack"><h3>На чём основано</h3><div class="row">${src.map((name) => pill(html`${ic('db', 12)}${name}`, 'mute', 'nd'))}</div></section>`;

// Looks the proposal up without undecided(), since reading the reasons needs neither the right to
// decide nor a certain state.
A.aidWhy = ({ dataset: { id } }) => {
  const row = proposals().find((one) => one.id === id);
  if (!row) return;
  const { t, why, conf, ag, d } = row;
  openModal({
    title: 'Почему Mirel это предлагает',
    sub: t,
    body: html`<div class="stack">
      <p>${why}</p>
      ${sources(row)}
      ${stats([
        ['Уверенность', `${conf}%`],
        ['Агент', agN(ag)],
        ['Подразделение', d],
      ])}
      ${note('shield', html`Уровень автономии для подразделения «${d}»: <b>${levelOf(d)}</b>. Изменить можно во вкладке «По подразделениям».`)}
    </div>`,
    foot: btn('Закрыть', { cls: 'pri', a: 'closeModal' }),
  });
};

/**
 * carryOut has to come first, as its result and the record it made are stored with the decision.
 * An effect that found nothing left to do closes the proposal as approved, too, with the reason as
 * its result.
 */
function approve(row: Proposal): void {
  const { res, said, kind, made } = carryOut(row);
  closeProposal(row, { st: 'ok', res, made }, 'Одобрил предложение Mirel');
  toast(said, kind, made && toRecord(...made));
}

/**
 * The list of decisions shows res, while the audit log gets why. Where only res is given, it
 * serves for both.
 */
const reject = (row: Proposal, res: string, why = res): void =>
  closeProposal(row, { st: 'rej', res }, 'Отклонил предложение Mirel', why);

// What people have asked for as well is decided with their request, wherever somebody does that.
ON_DECISION.push(({ id }, approved, reason) => {
  // Many requests have no proposal that waits with them, and then there is nothing to do here.
  const row = proposedAs(id);
  if (row) approved ? approve(row) : reject(row, reason);
});

A.aidOk = ({ dataset: { id } }) => {
  const row = undecided(id, 'wait');
  if (!row) return;
  // The request's decision comes back through the listener above, which approves the proposal.
  // Approving it here as well would carry it out twice.
  if (row.request) apprDone(row.request, true);
  else approve(row);
};

A.aidNo = ({ dataset: { id } }) => {
  const asked = undecided(id, 'wait');
  if (!asked) return;
  xAsk({
    title: 'Отклонить предложение?',
    sub: asked.t,
    fields: [
      {
        k: 'why',
        l: 'Причина',
        t: 'select',
        req: true,
        w: 2,
        def: 'Не согласен с расчётом',
        opts: ['Не согласен с расчётом', 'Нет бюджета', 'Решу сам позже', 'Другое'],
      },
      {
        k: 'note',
        l: 'Комментарий для Mirel',
        t: 'textarea',
        w: 2,
        rows: 2,
        ph: 'Mirel учтёт это в следующих предложениях',
      },
    ],
    ok: 'Отклонить',
    danger: true,
    onOk({ why, note }) {
      // Looked up anew, because the proposal may have been decided while the dialog was open.
      const row = undecided(id, 'wait');
      if (!row) return;
      // The reason "Другое" with the comment "дорого" gives "Другое: дорого"; without a comment
      // the reason stands alone.
      const res = note ? `${why}: ${note}` : why;
      if (row.request) apprDone(row.request, false, res);
      else reject(row, res, why);
      toast('Отклонено. Mirel учтёт причину в следующих предложениях', 'info');
    },
  });
};

A.aidUndo = ({ dataset: { id } }) => {
  const done = undecided(id, 'auto');
  // The text in undo is both the sign that a deed can be taken back and the label of the button
  // that confirms it.
  if (!done?.undo) return;
  confirmBox({
    title: `${done.undo}?`,
    text: `Mirel отменит действие «${done.t}» и запишет это в журнал.`,
    ok: done.undo,
    onOk() {
      const row = undecided(id, 'auto');
      if (!row) return;
      const takeBack = ON_UNDO[row.id];
      // A refund is nothing that the program has.
      const said = takeBack ? takeBack(row) : 'Действие отменено';
      // Nothing to say means that it was too late. The proposal then stays as it was, and the
      // function from ON_UNDO has already told the user why.
      if (!said) return;
      closeProposal(row, { st: 'undone' }, 'Отменил действие Mirel');
      toast(said);
    },
  });
};
