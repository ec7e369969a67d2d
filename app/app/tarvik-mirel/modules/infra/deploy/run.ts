/*
 * Plays a deploy out in the open dialog, a step at every tick, and enters it into the list at the
 * end. `A.deployGo` reads the form before the progress takes its place, then a timer moves `done`
 * on and patches the body through `progress`. A dialog that leaves the page ends the timer without
 * an entry.
 */
import type { Deploy } from '#data';
import {
  $,
  A,
  btn,
  dropSecondClick,
  formVals,
  html,
  ic,
  keepFocus,
  type Markup,
  note,
  patch,
  setModal,
  toast,
  topModal,
} from '#kit';
import { guard } from '#records';
import { deployed } from './deployed.ts';

const STEPS = ['Тесты', 'Сборка образа', 'Канареечный выпуск 10%', 'Проверка метрик', 'Выпуск 100%'];

/** The steps, above the result, which has its place from the start. */
function progress(done: number, result: Markup): Markup {
  // Steps before `done` are ticked, the one at `done` spins and later ones are muted. At 2, two
  // are ticked and the third spins; at 5, all are ticked and the result shows.
  const steps = STEPS.map((step, i) => {
    const mark = i < done ? ic('okc', 14, 'toned ok') : i === done ? html`<i class="spin"></i>` : ic('circle', 14);
    return html`<li class="row ${i > done && 'muted'}"${i === done && html` aria-current="step"`}>${mark}${step}</li>`;
  });
  const isDone = done === STEPS.length;
  return html`<div class="stack">
    <ol class="stack">${steps}</ol>
    <div${!isDone && html` style="visibility:hidden"`}>${result}</div>
  </div>`;
}

/** Rolls a service out before the person's eyes. Whoever closes the dialog before the end has called it off. */
A.deployGo = () => {
  const dialog = topModal();
  if (!dialog || !guard('deploy', 'create')) return;
  const { dpS: svc, dpE } = formVals(dialog);
  const env = dpE as Deploy['env'];
  const where = env === 'prod' ? 'продакшен' : 'тест';
  const result = note('okc', html`<b>${svc}</b> выкачен в ${where} без ошибок.`, 'ok');
  let done = 0;
  setModal({ title: `Деплой ${svc}`, body: progress(done, result), foot: btn('Свернуть', { a: 'closeModal' }) });
  // "Свернуть" has come beneath the pointer.
  dropSecondClick();

  const timer = setInterval(() => {
    // Closing is noticed at the next tick, so the message can come up to 800 ms later.
    if (!dialog.isConnected) {
      clearInterval(timer);
      toast(`Деплой ${svc} отменён, работает прежняя версия`, 'info');
      return;
    }
    done++;
    patch($('.body', dialog)!, progress(done, result));
    // The fifth tick, after about four seconds, is the first to get past this line.
    if (done < STEPS.length) return;
    // Stopped before the deploy is entered, so that it is entered once.
    clearInterval(timer);
    deployed(svc, env, '3 мин 20 с');
    patch($('footer', dialog)!, btn('Готово', { cls: 'pri', a: 'closeModal' }));
    keepFocus(dialog);
    toast(`${svc} выкачен`);
  }, 800);
};
