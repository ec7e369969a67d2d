/*
 * Stacks the vacancies above the candidates; the hint about dragging cards is only for those who
 * may edit candidates.
 */
import { html, type Markup } from '#kit';
import { can, xView } from '#records';

export const recruiting = (): Markup => html`<div class="stack">
  ${xView('vacancy', { title: 'Вакансии' })}
  ${xView('candidate', { title: 'Кандидаты', sub: can('candidate', 'edit') && 'Перетаскивайте карточки между этапами' })}
</div>`;
