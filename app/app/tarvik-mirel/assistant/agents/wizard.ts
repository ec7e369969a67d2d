/*
 * Leads through the creation of an agent in three steps inside one modal. All steps belong to a
 * single form, and agStep only changes which one is visible, so agCreate can read every field at
 * the end. Choosing a role calls agRole, which changes the defaults of later fields. Nothing is
 * stored before agCreate, which builds the complete record and hands it to setAgent.
 */
import {
  $,
  $$,
  A,
  btn,
  closeModal,
  field,
  formVals,
  html,
  inp,
  type Markup,
  openModal,
  optsHTML,
  patch,
  type Status,
  sel,
  setModal,
  setting,
  stepsHTML,
  toast,
  topModal,
  txa,
} from '#kit';
import { freshId, guardChange, guardFields } from '#records';
import { go } from '#shell';
import { chosenTools, limitField, modelField, toolBoxes, toolsField } from './fields.ts';
import { setAgent } from './table.ts';
import { TEMPLATES, WHEN_TO_ASK } from './templates.ts';

const STEPS: Status[] = [
  ['1', 'Роль'],
  ['2', 'Инструкции'],
  ['3', 'Права и бюджет'],
];

/**
 * The rights offered here and whether each is ticked at first. The result goes into the agent's
 * "may", which rightsOf uses in place of its starting list.
 */
const RIGHTS = { 'Отправлять письма клиентам': true, 'Менять этапы сделок': true, 'Создавать счета': false };

const role = (): Markup => {
  const options = TEMPLATES.map(({ l, about, icon }) => [l, l, about, icon] as const);
  return html`<div data-ch="agRole">${optsHTML('agRole', options)}</div>`;
};

/**
 * The fields start with the values of the first template, so TEMPLATES must not be empty.
 */
const orders = (): Markup => {
  const [{ n, role, tools }] = TEMPLATES;
  return html`
    ${field('Имя агента', inp('agName', 'Новый агент', n, 'text', html`maxlength="60"`))}
    ${field('Что он делает', txa('agDoes', '', role, 4, html`maxlength="300"`))}
    ${modelField('Claude Sonnet')}
    ${toolsField(tools)}`;
};

const rights = (): Markup => html`
  <div>${Object.entries(RIGHTS).map(([right, on]) =>
    setting(
      right,
      '',
      html`<input type="checkbox" role="switch" class="sw" name="agMay" value="${right}" aria-label="${right}"${on && html` checked`}>`,
    ),
  )}</div>
  ${field('Подтверждение человеком', sel('agAppr', WHEN_TO_ASK))}
  ${limitField()}`;

const way = (step: string): Markup => stepsHTML('Новый агент', STEPS, step, { a: 'agStep' });

/**
 * Step 1 has a cancel button and the later ones go back. On step 2 the buttons carry 1 and 3; on
 * step 3 the forward button becomes the one that creates. The footer is handed over apart from the
 * body, so form="agForm" ties the button to the form.
 */
function foot(step: number): Markup {
  const onward = { cls: 'pri', submit: true, attrs: html`form="agForm"` };
  return html`
    ${step === 1 ? btn('Отмена', { a: 'closeModal' }) : btn('Назад', { a: 'agStep', data: { v: step - 1 } })}
    <span class="grow"></span>
    ${
      step < STEPS.length
        ? btn('Далее', { ...onward, a: 'agStep', data: { v: step + 1 } })
        : btn('Создать и запустить', { ...onward, icon: 'play', a: 'agCreate' })
    }`;
}

/** All steps are there from the start and one is shown, so nothing is lost on the way. */
A.newAgent = () => {
  // Checked before the modal opens, so that nobody fills in a form they can't submit.
  if (!guardChange('ai')) return;
  guardFields(
    openModal({
      title: 'Новый AI-агент',
      size: 'lg',
      noFocus: true,
      body: html`<form id="agForm" class="stack">
        <div id="agWay">${way('1')}</div>
        ${[role, orders, rights].map((step, i) => html`<div class="stack" data-step="${i + 1}"${i > 0 && html` hidden`}>${step()}</div>`)}
      </form>`,
      foot: foot(1),
    }),
  );
};

// The step arrives as text from the dataset and is compared as text with data-step; only the
// footer needs it as a number.
A.agStep = ({ dataset: { v = '1' } }) => {
  const dialog = topModal()!;
  patch($('#agWay', dialog)!, way(v));
  for (const step of $$('[data-step]', dialog)) step.hidden = step.dataset.step !== v;
  setModal({ foot: foot(Number(v)) });
};

/**
 * Counts on a role being checked and on its value matching a template's label.
 */
const chosen = () => TEMPLATES.find(({ l }) => l === $<HTMLInputElement>('[name=agRole]:checked')!.value)!;

/** Proposes what suits the role. The browser leaves alone what somebody has already typed or chosen. */
A.agRole = () => {
  const { n, role, tools, appr } = chosen();
  $<HTMLInputElement>('#agName')!.defaultValue = n;
  $<HTMLTextAreaElement>('#agDoes')!.defaultValue = role;
  for (const box of toolBoxes(topModal()!)) box.defaultChecked = tools.includes(box.value);
  // Each option is set, not just the matching one, so the proposal of the role chosen before is
  // withdrawn.
  for (const option of $<HTMLSelectElement>('#agAppr')!.options) option.defaultSelected = option.value === appr;
};

A.agCreate = () => {
  const dialog = topModal()!;
  if (!guardChange('ai')) return;
  const { agName, agDoes, agModel, agAppr, agLimit } = formVals(dialog);
  const { icon, color } = chosen();
  const id = freshId('ag');
  // Unticked boxes are read too, so a refused right is stored as an explicit false.
  const may = $$<HTMLInputElement>('[name=agMay]', dialog).map(({ value, checked }) => [value, checked] as const);
  // Since "at" is set, lastDeed reports the start, and with zero tasks the metrics show their
  // empty state. One full stop at the end of the role is cut off because the default instruction
  // adds its own.
  setAgent(id, {
    id,
    n: agName || 'Новый агент',
    role: agDoes.replace(/\.$/, ''),
    model: agModel,
    on: true,
    at: Date.now(),
    tasks: 0,
    ok: 0,
    cost: 0,
    icon,
    color,
    last: 'Запущен',
    tools: chosenTools(dialog),
    appr: agAppr,
    may: { 'Читать данные клиентов': true, ...Object.fromEntries(may) },
    limit: Number(agLimit),
  });
  closeModal(true);
  go('ai', 'agents');
  // The card exists only once the page of agents is drawn, so the scrolling follows go(). If no
  // card is found, nothing happens.
  $(`.agent[data-id="${id}"]`)?.scrollIntoView({ block: 'center' });
  toast('Агент создан и запущен');
};
