import { btn, count, empty, html, kpi, prog } from '#kit';
import type { Step } from '../wizard.ts';

/** Shows how the import goes, and then what it has done. */
export const doneStep: Step = ({ checked, progress, result }) => {
  const bad = checked.filter(({ wrong }) => wrong.length).length;
  if (!result)
    return {
      body: html`<p><i class="spin"></i> Импортирую ${count(checked.length - bad, 'строку', 'строки', 'строк')}…</p>${prog(progress)}`,
      foot: '',
    };
  const { made, updated, skipped, stored } = result;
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
      ${
        bad > 0 &&
        html`<p class="muted">${count(bad, 'строка с ошибками не импортирована', 'строки с ошибками не импортированы', 'строк с ошибками не импортированы')}</p>`
      }`,
    foot: html`${made.length > 0 && btn('Отменить импорт', { a: 'xImpUndo' })}${btn('Готово', { cls: 'pri', a: 'closeModal' })}`,
  };
};
