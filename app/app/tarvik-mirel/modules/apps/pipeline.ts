import { $, A, html, ic, type Markup, patch, toast } from '#kit';
import { guard, xGet } from '#records';
import { go } from '#shell';

/** The app that was built last, unless somebody has deleted it. */
export const builtApp = () => xGet('app', 'retail');

/** The stages of a build, with how long the last one took. */
const PIPE: [stage: string, took: string][] = [
  ['Сборка', '2 мин 14 с'],
  ['Тесты', '4 мин 02 с'],
  ['Подпись', '18 с'],
  ['Загрузка в стор', '1 мин 40 с'],
  ['Ревью стора', '6 ч 10 мин'],
  ['Выпуск', '—'],
];

/** The stages while one of them runs; all are done once none is left. */
const stages = (running: number): Markup[] =>
  PIPE.map(([stage, took], i) => {
    if (i < running) return html`<li class="done">${ic('okc', 20)}<b>${stage}</b><small>${took}</small></li>`;
    return i === running
      ? html`<li aria-current="step"><i class="spin"></i><b>${stage}</b><small>идёт…</small></li>`
      : html`<li>${ic('circle', 20)}<b>${stage}</b><small>ожидает</small></li>`;
  });

/** The latest build. A run that somebody watches goes on when the screen is drawn anew: hence `data-own`. */
export const pipeHTML = (): Markup =>
  html`<ol class="pipeline" data-own="pipeline" aria-label="Этапы сборки">${stages(4)}</ol>`;

let next: ReturnType<typeof setTimeout>;

/** Goes through the stages for as long as their place is on the page. The release itself takes no time. */
function build(place: HTMLElement, stage = 0): void {
  if (!place.isConnected) return;
  const isReady = stage === PIPE.length - 1;
  patch(place, html`${stages(isReady ? PIPE.length : stage)}`);
  if (isReady) toast('Сборка 51211 готова и отправлена на ревью');
  else next = setTimeout(build, 900, place, stage + 1);
}

A.runBuild = () => {
  if (!guard('app', 'create')) return;
  if (!$('.pipeline')) go('apps', 'releases');
  const place = $('.pipeline');
  if (!place) return;
  clearTimeout(next);
  build(place);
};
