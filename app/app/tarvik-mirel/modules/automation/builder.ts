import { PALETTE } from '#data';
import { A, btn, groupBy, html, inp, type Markup, nameHTML, panel, S, says, sw, toast } from '#kit';
import { freshId } from '#records';
import { refresh } from '#shell';
import { canvas, kindTile, showStep } from './canvas.ts';
import './drag.ts';
import { wfInspector } from './inspector.ts';
import './keys.ts';
import { ROW, theScheme } from './scheme.ts';
import './test-run.ts';

function bar(): Markup {
  const { n, on, nodes } = theScheme();
  return html`<div class="row">
    <div class="grow">${inp('wfName', '', n, 'text', html`aria-label="Название сценария" data-in="wfName"`)}</div>
    ${sw(on, 'sw', { t1: 'Сценарий включён', t0: 'Сценарий выключен' }, 'Включён')}<span aria-hidden="true">Включён</span>
    <div class="acts">
      ${btn('История версий', { cls: 'sm', icon: 'history', data: says('Версия 14 от сегодня, 11:20', 'info') })}
      ${btn('Тестовый запуск', { cls: 'sm', icon: 'play', a: 'wfRun', disabled: !nodes.length })}
      ${btn('Сохранить', { cls: 'sm pri', data: says('Сценарий сохранён, версия 15') })}
    </div>
  </div>`;
}

/** What can be added, by groups. */
const kinds = (): Markup =>
  html`<div class="panel kinds strip">${[...groupBy(PALETTE, ({ group }) => group)].map(
    ([group, items]) => html`<h3>${group}</h3>
      ${items.map((kind) => html`<button type="button" data-a="wfAdd" data-v="${kind.title}">${kindTile(kind, 26)}${nameHTML(kind.title, kind.sub)}</button>`)}`,
  )}</div>`;

export const builder = (): Markup => html`
  ${bar()}
  <div class="builder">${kinds()}${canvas()}${panel(null, wfInspector(), { cls: 'settings' })}</div>`;

A.wfName = ({ value }: HTMLInputElement) => {
  theScheme().n = value;
};

/** Hangs a new step below all others, behind the selected one. */
A.wfAdd = ({ dataset }) => {
  const scheme = theScheme();
  const { nodes, edges } = scheme;
  const { group: _, ...kind } = PALETTE.find(({ title }) => title === dataset.v)!;
  const id = freshId('n');
  const before = nodes.find((step) => step.id === S.wfSel) ?? nodes.at(-1);
  if (before) edges.push([before.id, id]);
  // The first one finds its place as a whole scheme does.
  else scheme.placed = false;
  const y = Math.max(0, ...nodes.map((step) => step.y + ROW));
  nodes.push({ id, ...kind, x: before?.x ?? 0, y, set: {} });
  S.wfSel = id;
  refresh();
  showStep(id);
  toast(`Шаг «${kind.title}» добавлен`);
};
