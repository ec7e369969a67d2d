/*
 * Times one move of a step in a scheme filled up to at least 100 steps. `ours` calls what
 * `takeStep` returned, while `plain` shifts a card in a clone of the plane and draws every line
 * again. Both flip the shared `x` between 0 and 30, so each call really moves something.
 */
import { $, $$, A, element, html, place, S } from '#kit';
import { takeStep } from '#modules/automation/canvas.ts';
import { go } from '#shell';
import { drawn } from './command-center/page.ts';

// A step follows the pointer. The plain way draws the lines of the whole scheme anew, from where all steps are found to be.

go('automation', 'builder');
while ($$('.step').length < 100) A.wfAdd!(element(html`<i data-v="Письмо"></i>`));

const { nodes, edges } = S.wf!;
const step = nodes[50];
const move = takeStep(step);
let x = 0;

export async function ours() {
  x = 30 - x;
  move(x, step.y);
  await drawn();
}

const plane = $('.plane')!.cloneNode(true) as HTMLElement;
for (const edge of $$('.edge', plane)) edge.remove();
const lines = plane.appendChild(element(html`<svg class="edge"></svg>`));
const cards = new Map($$('.step', plane).map((card) => [card.dataset.id, card]));
$('.area')!.append(plane);

export async function plain() {
  x = 30 - x;
  cards.get(step.id)!.style.translate = `${x}px ${step.y}px`;
  // Client rectangles count from the viewport, so the plane's corner is subtracted to get
  // coordinates inside it.
  const { left, top } = plane.getBoundingClientRect();
  const line = ([from, to]: (typeof edges)[number]) => {
    const [a, b] = [from, to].map((id) => cards.get(id)!.getBoundingClientRect());
    return html`<path d="M${a.x + 106 - left} ${a.bottom - top}L${b.x + 106 - left} ${b.y - top}"/>`;
  };
  place(lines, html`${edges.map(line)}`);
  await drawn();
}
