/*
 * Opens, saves, renames, copies and deletes the views that a person keeps for a list. What a view
 * holds is taken from the list's state by `content` and later assigned back to that state, while
 * `list.view` names the open one. Changes to the stored views go through `xUViewsSet`, and one
 * form serves both for naming a new view and for renaming.
 */
import { $, A, btn, closePop, field, html, inp, menuHTML, openPop, toast, validate } from '#kit';
import { freshId } from '../../engine/ids.ts';
import { undoToast } from '../../engine/undo.ts';
import { listAction, xvRefresh } from '../refresh.ts';
import { xl } from '../state.ts';
import { content, type SavedView, xUViews, xUViewsSet } from './saved-views.ts';

listAction('xlView', (list, { dataset: { t = '', v = 'all' } }) => {
  const saved = xUViews(t).find(({ id }) => id === v);
  // A view that isn't a saved one clears search and filters but leaves the sorting as it is.
  Object.assign(list, saved ? content(saved) : { q: '', fl: {} }, { view: v, page: 0, sel: new Set() });
});

/** Asks for the name of a new view, or with `view` for another name. */
function askName(anchor: HTMLElement, type: string, view?: SavedView): void {
  const control = inp(
    'viewname',
    'Например, Крупные в Москва',
    view?.name,
    'text',
    html`maxlength="40" autocomplete="off"`,
  );
  openPop(
    anchor,
    html`<form class="ask" novalidate>
      ${!view && html`<h4>Сохранить текущий вид</h4>`}
      ${field('Название', control, !view && 'Поиск, фильтры, сортировка и группировка сохранятся как отдельная вкладка')}
      <div class="row">
        ${!view && btn('Отмена', { a: 'noop' })}
        <button class="btn pri" data-a="xlViewName" data-keep="1" data-t="${type}" data-v="${view?.id}">Сохранить</button>
      </div>
    </form>`,
    { w: 300 },
  );
}

/** Shows a view that has just been saved. The button that did it goes away, so the view's tab has the focus. */
function showSaved(type: string): void {
  xvRefresh(type);
  $(`.xv[data-xv="${type}"] .views .on`)?.focus();
}

A.xlViewName = (button) => {
  const { t = '', v } = button.dataset;
  const form = button.closest('form')!;
  if (!validate(form, [['viewname', 'Введите название']])) return;
  const name = $<HTMLInputElement>('input', form)!.value.trim();
  const views = xUViews(t);
  // The form for a new view carries no saved view's id, so nothing is found, and that tells saving
  // from renaming.
  const known = views.find((view) => view.id === v);
  if (known) known.name = name;
  else {
    const id = freshId('u');
    views.push({ id, name, ...content(xl(t)) });
    // The new view becomes the open one, so that its tab is marked by the time `showSaved` looks
    // for it.
    xl(t).view = id;
    toast(`Вид «${name}» сохранён`);
  }
  xUViewsSet(t, views);
  closePop();
  if (known) xvRefresh(t);
  else showSaved(t);
};

/** Keeps the list as it stands: in the open saved view, or in a new one. */
A.xlViewSave = (button) => {
  const type = button.dataset.t!;
  const views = xUViews(type);
  const open = views.find(({ id }) => id === xl(type).view);
  // `list.view` may also be 'all' or a view of the type itself; these aren't overwritten, so a
  // name is asked for.
  if (!open) return askName(button, type);
  Object.assign(open, content(xl(type)));
  xUViewsSet(type, views);
  showSaved(type);
  toast(`Вид «${open.name}» обновлён`);
};

A.xlViewMenu = (button) => {
  const { t, v } = button.dataset;
  const item = (label: string, icon: string, a: string) => ({ label, icon, a, data: { t, v } });
  const menu = menuHTML([
    item('Переименовать', 'edit', 'xlViewRen'),
    item('Дублировать', 'copy', 'xlViewDup'),
    'sep',
    { ...item('Удалить вид', 'trash', 'xlViewDel'), danger: true },
  ]);
  openPop(button, menu, { w: 220 });
};

A.xlViewRen = ({ dataset: { t = '', v } }) => {
  // The view's menu button has the same `data-v`, but the tab stands before it and is found first.
  const tab = $(`.xv[data-xv="${t}"] .views [data-v="${v}"]`);
  const view = xUViews(t).find(({ id }) => id === v);
  if (tab && view) askName(tab, t, view);
};

listAction('xlViewDup', (_, { dataset: { t = '', v } }) => {
  const views = xUViews(t);
  const view = views.find(({ id }) => id === v);
  if (view) xUViewsSet(t, [...views, { ...view, id: freshId('u'), name: `${view.name} (копия)` }]);
});

listAction('xlViewDel', (list, { dataset: { t = '', v } }) => {
  const views = xUViews(t);
  const view = views.find(({ id }) => id === v);
  if (!view) return;
  xUViewsSet(
    t,
    views.filter((other) => other !== view),
  );
  if (list.view === v) Object.assign(list, { view: 'all', q: '', fl: {}, page: 0 });
  undoToast(`Вид «${view.name}» удалён`, () => {
    // Read again, since views may have been saved in the meantime. The view returns at the end and
    // isn't reopened: of A, B, C, undoing the loss of B gives A, C, B.
    xUViewsSet(t, [...xUViews(t), view]);
    xvRefresh(t);
  });
});
