import type { App } from '#data';
import { A, html, type Markup } from '#kit';
import { can, guard, xEnter, xGet } from '#records';

/** A slider for the share of users who get a version, and that share. It stays as it is moved until `share` is another. */
export const shareSlider = (id: string, share: number, more?: Markup): Markup =>
  html`<div class="ctl" data-ft="range">
    <input type="range" id="${id}" min="1" max="100" value="${share}" data-in="rollout" ${more}>
    <output for="${id}" data-own="${share}">${share}%</output>
  </div>`;

A.rollout = (slider: HTMLInputElement) => {
  slider.nextElementSibling!.textContent = `${slider.value}%`;
};

/** The slider that sets how many users get the app's latest version. */
export function rollout(app: App): Markup {
  const barred = app.st === 'review' || !can('app', 'edit', app);
  const use = html`data-ch="rolloutSet" data-id="${app.id}" aria-label="Доля пользователей: ${app.n}"${barred && html` disabled`}`;
  return shareSlider(`share-${app.id}`, app.rollout, use);
}

/** While an arrow key is held, the slider passes many shares, and only the last one is meant. */
let isHeld = false;

A.rolloutSet = ({ dataset: { id }, value }: HTMLInputElement) => {
  const app = xGet('app', id);
  if (isHeld || !app || !guard('app', 'edit', app)) return;
  const share = Number(value);
  xEnter('app', id, { rollout: share }, () => `${app.n} ${app.ver}: выпуск для ${share}% пользователей`);
};

document.addEventListener('keydown', ({ repeat, target }) => {
  isHeld = repeat && (target as Element).matches('[data-ch=rolloutSet]');
});

for (const end of ['keyup', 'focusout'])
  document.addEventListener(end, ({ target }) => {
    if (!isHeld) return;
    isHeld = false;
    A.rolloutSet!(target as HTMLElement);
  });
