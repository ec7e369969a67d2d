/*
 * Lets the user choose the widgets of the command center in a dialog. A tick means shown, but what
 * is stored is the list of hidden ones, so saving collects the boxes without a tick.
 */
import { $$, A, btn, closeModal, html, openModal, S, toast, topModal } from '#kit';
import { refresh } from '#shell';
import { DASH_W, hideWidgets } from './widgets.ts';

A.dashCfg = () =>
  openModal({
    title: 'Виджеты командного центра',
    sub: 'Выберите, что показывать на главном экране',
    size: 'sm',
    body: html`<div class="ticks">${DASH_W.map(
      ([id, label]) =>
        html`<label><input type="checkbox" value="${id}"${!S.dashHide.has(id) && html` checked`}>${label}</label>`,
    )}</div>`,
    foot: html`
      ${btn('Показать все', { cls: 'ghost', a: 'dashCfgReset' })}<span class="grow"></span>
      ${btn('Отмена', { a: 'closeModal' })}${btn('Сохранить', { cls: 'pri', a: 'dashCfgOk' })}`,
  });

function keep(hidden: string[]): void {
  hideWidgets(hidden);
  closeModal();
  refresh();
}

A.dashCfgOk = () => {
  // The boxes are read before keep closes the dialog, and only inside it, so others on the page do
  // not count.
  keep($$<HTMLInputElement>('input:not(:checked)', topModal()).map(({ value }) => value));
  toast('Командный центр настроен');
};

// An empty list hides nothing, so every widget shows again.
A.dashCfgReset = () => keep([]);
