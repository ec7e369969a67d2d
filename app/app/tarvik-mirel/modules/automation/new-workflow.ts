/*
 * Opens the dialog for a new automation and turns its answer into a scheme on the canvas. Both
 * ways on read the name, load a scheme with `wfLoad`, close the dialog and show the constructor.
 * `nwBlank` cuts the scheme down at once, while `nwAi` first shows progress for 1.2 seconds.
 */
import { $, A, btn, closeModal, count, field, html, inp, note, openModal, setModal, toast, topModal, txa } from '#kit';
import { guard, guardFields } from '#records';
import { showBuilder, wfLoad } from './scheme.ts';

const EXAMPLE =
  'Когда приходит заказ с Яндекс Маркета больше 500 000 ₽, создай сделку в CRM, зарезервируй товар и напиши в Telegram отдела продаж';

A.newWorkflow = () => {
  if (!guard('workflow', 'create')) return;
  guardFields(
    openModal({
      title: 'Новый сценарий',
      body: html`<div class="stack">
      ${field('Название', inp('wfNew', 'Например, Оплата счёта → УПД и письмо'))}
      ${field('Опишите словами, что должно происходить', txa('wfTask', 'Когда… тогда…', EXAMPLE))}
      ${note('spark', 'Mirel соберёт схему из описания. Её можно будет поправить в конструкторе.')}
    </div>`,
      foot: html`${btn('Отмена', { a: 'closeModal' })}${btn('Пустая схема', { a: 'nwBlank' })}${btn('Собрать с Mirel', { cls: 'pri', icon: 'spark', a: 'nwAi' })}`,
    }),
  );
};

/**
 * Works only while the field is on the page, so it has to be called before the dialog is closed or
 * its body replaced.
 */
const entered = (): string => $<HTMLInputElement>('#wfNew')!.value.trim();

/** A scheme that has only its trigger. */
A.nwBlank = () => {
  const scheme = wfLoad({ n: entered() || 'Новый сценарий' }, 'n1');
  scheme.nodes = scheme.nodes.slice(0, 1);
  // The lines would otherwise point to steps that were just cut away.
  scheme.edges = [];
  closeModal(true);
  showBuilder();
};

A.nwAi = () => {
  // Kept so that the timer closes this very dialog, even if another lies on top by then.
  const dialog = topModal()!;
  const n = entered() || 'Новый сценарий от Mirel';
  setModal({ body: html`<div class="row" role="status"><i class="spin"></i>Mirel собирает сценарий…</div>`, foot: '' });
  setTimeout(() => {
    // Whoever has closed it meanwhile doesn't want it.
    if (!dialog.isConnected) return;
    closeModal(true, dialog);
    const { nodes } = wfLoad({ n });
    showBuilder();
    toast(`Сценарий собран: ${count(nodes.length, 'шаг', 'шага', 'шагов')}. Проверьте и включите`);
  }, 1200);
};
