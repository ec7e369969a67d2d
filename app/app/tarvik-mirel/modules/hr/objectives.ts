/*
 * Shows each objective as a card with its key results as measures, and opens a dialog for
 * reporting progress. The card's button passes its first key result in `data.v`, and `okrCheck`
 * preselects it in the dialog.
 */
import { type Objective, OKRS } from '#data';
import {
  A,
  btn,
  closeModal,
  field,
  html,
  type Markup,
  measure,
  openModal,
  panel,
  ring,
  sel,
  type Tone,
  toast,
  txa,
} from '#kit';
import { changeButton, guardChange, xGet } from '#records';

/**
 * The bounds are inclusive: 70 is `ok`, 69 and 50 are `acc`, 49 is `warn`.
 */
const toneOf = (reached: number): Tone => (reached >= 70 ? 'ok' : reached >= 50 ? 'acc' : 'warn');

const results = ({ krs }: Objective): Markup[] =>
  krs.map(([result, reached]) => measure(result, `${reached}%`, reached, toneOf(reached)));

/**
 * An objective needs at least one key result, since the button reads `krs[0][0]`. If the owner is
 * not found, the subtitle is left out.
 */
function card(objective: Objective): Markup {
  const { o, w, p } = objective;
  const owner = xGet('employee', w)?.name;
  return panel(o, html`<div class="stack">${results(objective)}</div>`, {
    sub: owner && `Ответственный: ${owner}`,
    acts: html`${ring(p, 40, 4, 'var(--accent)')}${changeButton('hr', 'Отметить прогресс', { cls: 'sm', a: 'okrCheck', data: { v: objective.krs[0][0] }, about: o })}`,
  });
}

export const objectives = (): Markup => html`<div class="stack">${OKRS.map(card)}</div>`;

// The dialog opens only if `guardChange` allows it. The choice spans the key results of all
// objectives, not just those of the clicked card.
A.okrCheck = ({ dataset }) =>
  guardChange('hr') &&
  openModal({
    title: 'Прогресс по цели',
    size: 'sm',
    body: html`<div class="stack">
      ${field(
        'Ключевой результат',
        sel(
          'okrResult',
          OKRS.flatMap(({ krs }) => krs.map(([result]) => result)),
          dataset.v,
        ),
      )}
      ${field('Новое значение, %', html`<div class="row"><input class="grow" id="okrValue" type="range" value="64" data-in="okRange"><b class="num">64%</b></div>`)}
      ${field('Комментарий', txa('okrNote', 'Что изменилось за неделю'))}
    </div>`,
    foot: html`${btn('Отмена', { a: 'closeModal' })}${btn('Сохранить', { cls: 'pri', a: 'okrOk' })}`,
  });

// The number must stay the element right after the slider, because it is found by position.
A.okRange = ({ value, nextElementSibling }: HTMLInputElement) => {
  nextElementSibling!.textContent = `${value}%`;
};

A.okrOk = () => {
  closeModal();
  toast('Прогресс обновлён, команда получила сводку');
};
