/*
 * Puts the constructor tab together: a bar, the kinds of steps to add, the canvas and the settings
 * of the selected step. Handlers on `A` change the shared scheme or its record, and changes to
 * steps and lines go through `change`, which redraws and makes them undoable. The imports without
 * names are there for their side effects, such as the listeners for dragging and keys.
 */
import { PALETTE } from '#data';
import { A, btn, earlier, groupBy, html, inp, type Markup, nameHTML, panel, S, says, sw, toast } from '#kit';
import { freshId, xSetField } from '#records';
import { canvas, kindTile, showStep } from './canvas.ts';
import './drag.ts';
import { change, tell } from './history.ts';
import { wfInspector } from './inspector.ts';
import './keys.ts';
import { findPlace, wfLayout } from './places.ts';
import { automation, canDraw, keepScheme, stepOf, theScheme, wfSave } from './scheme.ts';
import './test-run.ts';

function bar(): Markup {
  const scheme = theScheme();
  // A scheme without a record supplies its own name and counts as switched off.
  const { n, on } = automation() ?? { ...scheme, on: false };
  const barred = !canDraw();
  return html`<div class="row">
    <div class="grow">${inp('wfName', '', n, 'text', html`aria-label="Название сценария" maxlength="100" data-ch="wfName"${barred && html` disabled`}`)}</div>
    <fieldset class="whole" role="none"${barred && html` disabled`}>
      ${sw(on, 'sw', { fn: 'wfToggle', id: scheme.id }, 'Включён')}<span aria-hidden="true">${on ? 'Включён' : 'Выключен'}</span>
    </fieldset>
    <div class="acts">
      ${btn('История версий', { cls: 'sm', icon: 'history', data: says(`Версия 14 от ${earlier('11:20')}`, 'info') })}
      ${btn('Тестовый запуск', { cls: 'sm', icon: 'play', a: 'wfRun', disabled: !scheme.nodes.length })}
      ${btn('Сохранить', { cls: 'sm pri', a: 'wfSave', disabled: barred })}
    </div>
  </div>`;
}

/** What can be added, by groups. */
function kinds(): Markup {
  const barred = !canDraw();
  // The button carries the kind's title, and `wfAdd` finds the kind by it, so titles in `PALETTE`
  // have to be unique.
  return html`<div class="panel kinds strip">${[...groupBy(PALETTE, ({ group }) => group)].map(
    ([group, items]) => html`<h3>${group}</h3>
      ${items.map((kind) => html`<button type="button" data-a="wfAdd" data-v="${kind.title}"${barred && html` disabled`}>${kindTile(kind, 26)}${nameHTML(kind.title, kind.sub)}</button>`)}`,
  )}</div>`;
}

export const builder = (): Markup => html`
  ${bar()}
  <div class="builder">${kinds()}${canvas()}${panel(null, wfInspector(), { cls: 'settings' })}</div>`;

A.wfName = (input: HTMLInputElement) => {
  const workflow = automation();
  if (workflow) {
    // `xSetField` gives a message when it refuses the name; the field then goes back to the name
    // in the record. An accepted name ends here.
    const wrong = xSetField('workflow', workflow.id, 'n', input.value.trim());
    if (!wrong) return;
    toast(wrong, 'warn');
    input.value = workflow.n;
  } else {
    // Without a record the name lives in the scheme alone and has to be kept along with it.
    theScheme().n = input.value;
    keepScheme();
  }
};

A.wfSave = () => {
  wfSave();
  toast('Сценарий сохранён, версия 15');
};

// Going through `change` lets Ctrl+Z bring back the positions from before the layout.
A.wfReset = () => change(wfLayout);

/** Hangs a new step below the selected one. */
A.wfAdd = ({ dataset }) => {
  const scheme = theScheme();
  const { nodes, edges } = scheme;
  // The group only sorts the palette, so it is taken out here and the rest of the kind becomes
  // part of the step.
  const { group: _, ...kind } = PALETTE.find(({ title }) => title === dataset.v)!;
  const id = freshId('n');
  // With nothing selected the last step is the one to continue from; on an empty canvas there is
  // none, and the new step gets no line.
  const before = stepOf(S.wfSel) ?? nodes.at(-1);
  change(() => {
    if (before) {
      // A condition leads on by its two answers.
      const given = edges.filter(([from]) => from === before.id).map(([, , answer]) => answer);
      // A condition that already has a line for «да» gets «нет» next. Once both are given, `find`
      // yields undefined and a further line carries no answer.
      const answer = before.icon === 'split' ? ['да', 'нет'].find((one) => !given.includes(one)) : undefined;
      scheme.edges = [...edges, [before.id, id, answer]];
    }
    scheme.nodes = [...nodes, { id, ...kind, ...findPlace(before, nodes), set: {} }];
    S.wfSel = id;
  });
  // Both calls follow `change`: it redraws the canvas, where the new card is looked up, and closes
  // the previous message, which would be this one if it were told earlier.
  showStep(id);
  tell(`Шаг «${kind.title}» добавлен`);
};
