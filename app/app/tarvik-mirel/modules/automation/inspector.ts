/*
 * Draws the settings of the selected step and applies what is entered in them. `S.wfSel` says
 * which step that is, and the step's type picks its fields from `SETTINGS`. A field's id doubles
 * as its key in the step's `set`: `wfSet` writes under it and the markup reads it back. Edits go
 * through `change` with a `part`, so typing is undone by field and doesn't redraw the screen,
 * while picking and deleting do redraw it.
 */
import { person, SITE, type StepKind, type WorkflowStep } from '#data';
import { $$, A, btn, empty, field, html, inp, type Markup, nameHTML, S, says, sel, tag, txa } from '#kit';
import { refresh } from '#shell';
import { cardOf, kindTile, titleOf } from './canvas.ts';
import { change, tell } from './history.ts';
import { canDraw, stepOf, theScheme } from './scheme.ts';

/**
 * The names asked for here are the ones shown as tags under the result, so the two lists have to
 * change together.
 */
const TASK = 'Определи категорию заказа и риск мошенничества от 0 до 100. Верни поля category, risk и short_reason.';
/**
 * The double braces are plain text that stays in the field; only the person's name is filled in,
 * once, when the module loads.
 */
const PARAMETERS = `название = «Заказ {{order.id}}»
сумма = {{order.total}}
ответственный = ${person('u4').name}`;

/** What can be set for a step of each type. */
const SETTINGS: Record<StepKind['type'], { name: string; fields(set: WorkflowStep['set']): Markup }> = {
  trigger: {
    name: 'Триггер',
    fields: (set) => html`
      ${field('Источник', sel('stepSource', ['Яндекс Маркет', 'Ozon', 'Wildberries', `Сайт ${SITE.shop}`, 'Все каналы'], set.stepSource))}
      ${field('Событие', sel('stepEvent', ['Новый заказ', 'Заказ оплачен', 'Заказ отменён', 'Возврат'], set.stepEvent))}
      ${field('Фильтр', inp('stepFilter', 'Например, город = Москва', set.stepFilter))}`,
  },
  ai: {
    name: 'AI-шаг',
    // The default applies only while nothing was entered. An emptied instruction is stored as '',
    // which `??` lets through, so the field stays empty instead of filling up again.
    fields: (set) => html`
      ${field('Модель', sel('stepModel', ['Claude Sonnet', 'Claude Haiku', 'Claude Opus', 'Локальная Llama 70B'], set.stepModel))}
      ${field('Инструкция', txa('stepTask', '', set.stepTask ?? TASK, 4))}
      <div class="field"><span class="fl">Результат</span><div class="row code">${['category', 'risk', 'short_reason'].map(tag)}</div></div>`,
  },
  if: {
    name: 'Логика',
    fields: (set) => html`
      ${field('Поле', sel('stepField', ['Заказ: сумма', 'AI: risk', 'Клиент: город', 'Заказ: канал'], set.stepField))}
      <div class="cards" style="--min:88px">
        ${field('Условие', sel('stepHow', ['больше', 'меньше', 'равно'], set.stepHow))}
        ${field('Значение', inp('stepValue', '', set.stepValue ?? '500000'))}
      </div>`,
  },
  action: {
    name: 'Действие',
    fields: (set) => html`
      ${field('Система', sel('stepSystem', ['CRM', 'Telegram', 'WhatsApp', 'ERP', 'Финансы', 'Проекты', 'HTTP'], set.stepSystem))}
      ${field('Параметры', txa('stepWith', '', set.stepWith ?? PARAMETERS, 4))}
      <label class="row"><input type="checkbox" id="stepRetry"${(set.stepRetry ?? true) && html` checked`}><span class="grow">Повторить 3 раза при ошибке</span></label>`,
  },
};

/** The settings of the selected step. Each step has fields of its own, so that nothing typed passes to another. */
export function wfInspector(): Markup {
  const step = stepOf(S.wfSel);
  // Covers both no selection and a selected id that is no longer among the steps.
  if (!step) return empty('flow', 'Выберите шаг', 'Нажмите на карточку на схеме, чтобы настроить её');
  const { name, fields } = SETTINGS[step.type];
  // A disabled fieldset disables the controls inside it, so the fields and buttons need no check
  // of their own.
  return html`<fieldset class="whole" role="none"${!canDraw() && html` disabled`}><div class="stack" data-in="wfSet" data-id="${step.id}">
    <div class="named">${kindTile(step, 32)}${nameHTML(titleOf(step), name)}</div>
    ${field('Название шага', inp('stepTitle', '', step.title, 'text', html`data-in="wfRename"`))}
    ${fields(step.set)}
    <div class="row">
      ${btn('Удалить шаг', { cls: 'sm danger', icon: 'trash', a: 'wfDel', data: { id: step.id } })}
      ${btn('Применить', { cls: 'sm pri', data: says('Настройки шага сохранены') })}
    </div>
  </div></fieldset>`;
}

// Selecting isn't a change of the scheme and gets no undo step of its own, but the moments kept
// for undo remember the selection.
A.wfPick = ({ dataset: { id = '' } }) => {
  S.wfSel = id;
  refresh();
};

A.wfSet = ({ dataset }, event) => {
  const { id, type, checked, value } = event!.target as HTMLInputElement;
  const { set } = stepOf(dataset.id)!;
  change(() => {
    // A box without a value of its own reports "on" whether checked or not, so unchecking is
    // stored as ''. For `stepRetry`, undefined then means checked by default, "on" checked, and ''
    // unchecked.
    set[id] = type === 'checkbox' && !checked ? '' : value;
  }, `${dataset.id} ${id}`);
};

A.wfRename = ({ value }: HTMLInputElement) => {
  const step = stepOf(S.wfSel);
  if (!step) return;
  change(() => Object.assign(step, { title: value }), `${step.id} title`);
  // With a `part`, `change` doesn't redraw, so the card and the heading get the title here, or the
  // fallback from `titleOf` if it is blank.
  for (const shown of $$(`.step[data-id="${step.id}"] b, .settings .named b`)) shown.textContent = titleOf(step);
};

/** Takes a step off the canvas, with its lines. */
A.wfDel = ({ dataset: { id = '' } }) => {
  const scheme = theScheme();
  // Its neighbour then takes the focus over.
  cardOf(id)?.focus({ preventScroll: true });
  change(() => {
    scheme.nodes = scheme.nodes.filter((step) => step.id !== id);
    // The canvas looks up both ends of a line and relies on finding them. Deleting n2 from n1 → n2
    // → n3 removes both lines and leaves n1 and n3 unconnected.
    scheme.edges = scheme.edges.filter(([from, to]) => from !== id && to !== id);
    S.wfSel = null;
  });
  tell('Шаг удалён', 'info');
};
