/*
 * Builds the last step from what importRows returned and from whether the browser has kept it. It
 * can be drawn only once run has set the result; until then the progress is shown.
 */
import { btn, count, empty, groupBy, html, kpi } from '#kit';
import { cnt } from '../../../descriptor/registry.ts';
import type { Step } from '../wizard.ts';

/** Shows what the import has done. */
export const doneStep: Step = ({ checked, result, stored }) => {
  // Includes rows that failed during the writing, as importRows adds its message to these same
  // rows.
  const bad = checked.filter(({ wrong }) => wrong.length).length;
  const { made, along, updated, skipped } = result!;
  // Pairs of type and id become one count for each type, such as two records of one and one of
  // another.
  const others = [...groupBy(along, ([t]) => t)].map(([t, found]) => cnt(t, found.length));
  return {
    body: html`${
      stored
        ? empty('okc', 'Импорт завершён')
        : empty(
            'alert',
            'Импорт не сохранён',
            'В браузере нет места, поэтому после перезагрузки этих изменений не будет',
          )
    }
      <div class="kpis">
        ${kpi({ label: 'Создано', value: made.length })}${kpi({ label: 'Обновлено', value: updated })}${kpi({ label: 'Пропущено', value: skipped })}
      </div>
      ${others.length > 0 && html`<p class="muted">Вместе с ними добавлено: ${others.join(' и ')}</p>`}
      ${
        bad > 0 &&
        html`<p class="muted">${count(bad, 'строка с ошибками не импортирована', 'строки с ошибками не импортированы', 'строк с ошибками не импортированы')}</p>`
      }`,
    foot: html`${made.length > 0 && btn('Отменить импорт', { a: 'xImpUndo' })}${btn('Готово', { cls: 'pri', a: 'closeModal' })}`,
  };
};
