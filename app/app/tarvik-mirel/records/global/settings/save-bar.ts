import { $, A, btn, confirmBox, element, html, ic, run, toast } from '#kit';
import { go, renderView } from '#shell';

// Some pages hold a form that is saved as a whole, by a button. It names the action that does so in `data-save`;
// the action gets the form and calls `xSaveBar(false)` when all is saved.

const bar = (): HTMLElement | null => $('.save-bar');

/** Shows that the page holds unsaved changes, or that it no longer does. */
export function xSaveBar(show: boolean): void {
  if (!show) bar()?.remove();
  else if (!bar())
    $('#main')?.append(
      element(html`<section class="save-bar" aria-label="Несохранённые изменения">
        ${ic('edit')}<span class="grow">Есть несохранённые изменения</span>
        ${btn('Отменить', { a: 'xPageCancel' })}${btn('Сохранить', { cls: 'pri', a: 'xPageSave' })}
      </section>`),
    );
}

/** What is typed or chosen in such a form is a change, unless it has an action of its own. */
const changed = ({ target }: Event): void => {
  const el = target as Element;
  if (el.closest('[data-save]') && !el.closest('[data-ch], [data-in], .xv')) xSaveBar(true);
};
document.addEventListener('input', changed);
document.addEventListener('change', changed);

A.xPageSave = () => {
  const form = $('#view [data-save]');
  if (form) run(form.dataset.save!, form);
};

A.xPageCancel = () => {
  xSaveBar(false);
  renderView();
  toast('Изменения отменены', 'info');
};

go.wrap((inner) => (route, tab) => {
  const leave = () => {
    xSaveBar(false);
    inner(route, tab);
  };
  if (!bar()) return leave();
  confirmBox({
    title: 'Уйти без сохранения?',
    text: 'На странице есть несохранённые изменения. Если уйти, они пропадут.',
    ok: 'Уйти',
    danger: true,
    onOk: leave,
  });
});

addEventListener('beforeunload', (event) => {
  if (bar()) event.preventDefault();
});
