import type { Person } from '#data';
import { A, btn, element, html, type Markup, money } from '#kit';
import { xAudit } from '#records';

/** The place of a salary, which shows it only to those who ask. In a list, the button is no stop of its own for Tab. */
export const hiddenSalary = ({ name, salary }: Person, inList = false): Markup =>
  btn('Показать', {
    icon: 'eye',
    is: 14,
    cls: 'xs',
    a: 'xSens',
    data: { v: salary },
    about: name,
    attrs: inList ? html`tabindex="-1"` : undefined,
  });

/** Shows the amount until the screen is drawn anew, and writes down that somebody has seen it. */
A.xSens = (button) => {
  const salary = Number(button.dataset.v);
  const shown = element(html`<span class="num" tabindex="-1">${salary ? money(salary, { full: true }) : 'не указан'}</span>`);
  button.replaceWith(shown);
  shown.focus();
  xAudit('Просмотрел оклад', 'Карточка сотрудника', 'warn');
};
