/*
 * Keeps a bar on the page for as long as the user looks through another role. A hook in
 * PERSONA_HOOKS receives the current look and decides: no look removes the bar, a walk shows its
 * step with a button to do it, and any other look just names the role. The main button has the
 * class pri in both forms, and the walk finds it by that class to focus it.
 */
import { ME } from '#data';
import { $, btn, element, html, ic, type Markup, patch } from '#kit';
import { curPersona } from '#roles/personas/person.ts';
import { type Look, PERSONA_HOOKS } from '#roles/switching/apply.ts';
import { flowPN } from '../process.ts';
import { FLOW_BY } from '../processes.ts';

/** The bar at the foot of the window. */
export const BAR = 'body > .walk';

/** The step at which a walk is, and the way on. */
function walking({ flow, i, still }: Look): Markup {
  const { n, lanes, steps } = FLOW_BY[flow]!;
  const step = steps[i];
  const who = step.auto ? 'автоматически' : `вы — ${flowPN(step)}, ${ME.name}`;
  // i counts from 0: in a process of nine steps, i = 8 is the last one and offers to finish.
  const next = i + 1 < steps.length ? 'Выполнить и дальше' : 'Выполнить и завершить';
  return html`<p class="number"><b class="value">${i + 1}</b> <small>из ${steps.length}</small></p>
    <div class="grow">
      <small>${n} · ${lanes[step.lane]} · ${who}${still && ' · только просмотр'}</small>
      <b>${step.t}</b>
      <p>${step.d}</p>
    </div>
    ${btn('Выйти', { a: 'flowWalkStop' })}${btn(next, { cls: 'pri', after: 'arrowr', a: 'flowWalkNext', attrs: html` aria-description="${step.t}"` })}`;
}

const looking = ({ still }: Look): Markup =>
  html`${ic('eye')}<div class="grow">Вы видите экран глазами роли «${curPersona().n}»${still && html`<small>Только просмотр</small>`}</div>
    ${btn('Вернуться', { cls: 'pri', a: 'flowWalkStop' })}`;

PERSONA_HOOKS.push((_, { look }) => {
  if (!look) return $(BAR)?.remove();
  // A bar that is already there is reused and patched, so going from step to step doesn't add a
  // second one.
  const bar =
    $(BAR) ?? document.body.appendChild(element(html`<section class="walk" aria-label="Проход процесса"></section>`));
  bar.classList.toggle('still', look.still);
  patch(bar, look.walks ? walking(look) : looking(look));
});
