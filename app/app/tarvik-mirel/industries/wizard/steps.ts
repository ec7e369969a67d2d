import {
  $,
  btn,
  dropSecondPress,
  html,
  type Markup,
  type Modal,
  mobileOn,
  openModal,
  type Piece,
  patch,
  setModal,
  stepsHTML,
} from '#kit';
import { keepEntered, WZ } from './state.ts';

/** A page of the wizard. */
export interface Step {
  name: string;
  body(): Piece;
  /** Whether the person may go on. It says what is missing. */
  isComplete?(): boolean;
}

/** The pages of the wizard in their order. */
export const STEPS: Step[] = [];

/** What Enter in a field sends on. */
export const stepForm = (inside: Piece): Markup => html`<form id="wzForm" class="stack">${inside}</form>`;

let dialog: Modal | undefined;

/** The wizard, while it asks. */
export const wizard = (): Modal | undefined => (dialog?.isConnected && !WZ.done ? dialog : undefined);

const way = (): Markup =>
  stepsHTML(
    'Новый бизнес',
    STEPS.map(({ name }, i) => [String(i), i < WZ.i ? name : `${i + 1}. ${name}`]),
    String(WZ.i),
    { a: 'wzStep' },
    true,
  );

function foot(): Markup {
  const onward = { cls: 'pri', submit: true, attrs: html`form="wzForm"` };
  return html`
    ${WZ.i ? btn('Назад', { a: 'wzPrev' }) : btn('Отмена', { a: 'closeModal' })}
    <span class="muted num grow">${WZ.i + 1} из ${STEPS.length}</span>
    ${
      WZ.i < STEPS.length - 1
        ? btn('Далее', { ...onward, a: 'wzNext' })
        : btn('Запустить бизнес', { ...onward, icon: 'rocket', a: 'wzDone' })
    }`;
}

const page = (): Markup =>
  html`<div class="stack">${way()}<div class="stack" id="wzStep${WZ.i}">${STEPS[WZ.i].body()}</div></div>`;

const about = (): string => `Шаг ${WZ.i + 1} из ${STEPS.length} · ${STEPS[WZ.i].name}`;

/** Brings the step on show up to date with what is known of the business. */
export function drawStep(): void {
  const modal = wizard();
  if (!modal) return;
  patch($('.body', modal)!, page());
  patch($(':scope > footer', modal)!, foot());
  keepEntered();
}

/** Leads to a step. Who types there can begin at once. */
export function showStep(i: number): void {
  WZ.i = i;
  drawStep();
  const modal = wizard()!;
  setModal({ sub: about() });
  $('.body', modal)!.scrollTop = 0;
  // The keyboard of a phone would hide what stands above the field.
  const field = !mobileOn() && $(`#wzStep${i} input:not([type=checkbox], [type=radio])`, modal);
  (field || $(':scope > footer .pri', modal))?.focus();
  dropSecondPress();
}

/** Opens the wizard at its first step. */
export function openWizard(): Modal {
  const title = 'Новый бизнес';
  dialog = openModal({ title, sub: about(), size: 'lg', body: page(), foot: foot(), noFocus: true });
  dialog.classList.add('wizard');
  showStep(0);
  return dialog;
}
