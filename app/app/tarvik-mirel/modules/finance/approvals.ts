/*
 * Builds the approvals tab: the waiting requests beside the approval rules, and the history of
 * decisions below them. The requests themselves are drawn by apprList from the shared queue, and
 * this code adds the counter and the button for a new one.
 */
import { counter, html, ibtn, item, type Markup, note, panel, says } from '#kit';
import { can, createButton, xRows, xView } from '#records';
import { apprList } from '../approvals/queue.ts';

/**
 * Pairs of amount and approver for display: the panel prints them as text, and nothing here
 * computes with the limits.
 */
const RULES = [
  ['До 1 млн ₽', 'Руководитель направления'],
  ['От 1 до 20 млн ₽', 'Финансовый директор'],
  ['Больше 20 млн ₽', 'Финансовый директор и CEO'],
  ['Любая сумма вне бюджета', 'CEO'],
];

const queue = (): Markup =>
  panel(html`Ждут вашего решения ${counter(xRows('approval').length)}`, apprList(), {
    cls: 'c8',
    sub: 'Mirel проверил бюджет и документы по каждому запросу',
    acts: createButton('approval', 'Новый запрос', { cls: 'sm' }),
    flush: true,
  });

/**
 * The edit button needs the right to edit approvals; others see the same rules without it.
 */
const rules = (): Markup =>
  panel(
    'Правила согласования',
    RULES.map(([sum, who]) =>
      item(html`<div><b>${sum}</b><small>${who}</small></div>
        ${can('approval', 'edit') && ibtn('edit', says('Правило открыто для редактирования', 'info'), 'Изменить', { about: sum })}`),
    ),
    {
      cls: 'c4 short',
      flush: true,
      foot: note('shield', 'Платежи AI-агентов всегда требуют подтверждения человека.'),
    },
  );

export const approvals = (): Markup => html`<div class="stack">
  <div class="grid widgets">${queue()}${rules()}</div>
  ${xView('apprlog', { title: 'История решений', sub: 'Кто, когда и почему согласовал или отклонил запросы' })}
</div>`;
