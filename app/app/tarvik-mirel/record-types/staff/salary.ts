import { A, btn, element, html, type Markup } from '#kit';
import { xAudit } from '#records';

/**
 * The place of somebody's salary, which shows it, as `write` has it, only to those who ask. In a list, the button is no stop of
 * its own for Tab.
 */
export const hiddenSalary = (name: string, salary: number, write: (sum: number) => string, inList = false): Markup =>
  btn('Показать', {
    icon: 'eye',
    is: 14,
    cls: 'xs',
    a: 'xSens',
    data: { v: salary ? write(salary) : 'не указан' },
    about: name,
    attrs: inList ? html`tabindex="-1"` : undefined,
  });

/** Shows the amount until the screen is drawn anew, and writes down that somebody has seen it. */
A.xSens = (button) => {
  const shown = element(html`<span class="num" tabindex="-1">${button.dataset.v}</span>`);
  button.replaceWith(shown);
  shown.focus();
  xAudit('Просмотрел оклад', 'Карточка сотрудника', 'warn');
};
