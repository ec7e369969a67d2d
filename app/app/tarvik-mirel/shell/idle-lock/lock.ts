import { ME } from '#data';
import { $, $$, A, av, btn, digits, element, firstName, focusBack, html, toast, wayBack } from '#kit';
import { UX } from '../access/settings.ts';
import { engine } from '../engine.ts';

let cover: HTMLElement | undefined;

/** Who had the focus before the lock. */
let way: HTMLElement[] = [];

export const locked = (): boolean => !!cover;

const pin = () => $<HTMLInputElement>('#lockpin', cover)!;

/** Everything under the cover rests: it takes no focus, no click and no key. */
function rest(on: boolean): void {
  for (const el of document.body.children) if (el !== cover && !el.matches('.toasts')) (el as HTMLElement).inert = on;
}

/** Covers the page until the user comes back. What was open stays open underneath. */
export function lock(): void {
  if (cover) return;
  way = wayBack();
  engine.now?.audit('Автоматический выход', `Бездействие ${UX.idle} мин`, 'warn');
  cover = element(html`<div id="lock" role="dialog" aria-modal="true" aria-label="Вход в систему">
    <form novalidate>
      ${av(ME.name, 72)}
      <h1>${ME.name}</h1>
      <p>Сеанс завершён из-за бездействия. Черновики сохранены.</p>
      <div class="dots" aria-hidden="true"><i></i><i></i><i></i><i></i></div>
      <input class="inp" id="lockpin" type="password" inputmode="numeric" maxlength="4" autocomplete="off" data-in="uxPin"
        placeholder="PIN-код из 4 цифр" aria-label="PIN-код из 4 цифр">
      <button class="btn pri" data-a="uxUnlock">Войти</button>
      ${btn('Face ID', { a: 'uxUnlockFace', icon: 'scan' })}
      <small>Демо: подойдёт любой PIN из 4 цифр</small>
    </form>
  </div>`);
  // What a message offered, like taking a deletion back, is no longer for whoever sits here now.
  $('.toasts')?.replaceChildren();
  document.body.append(cover);
  rest(true);
  pin().focus();
}

let soon: ReturnType<typeof setTimeout> | undefined;

function unlock(message: string): void {
  if (!cover) return;
  clearTimeout(soon);
  rest(false);
  cover.remove();
  cover = undefined;
  focusBack(way);
  toast(message);
}

A.uxPin = () => {
  pin().value = digits(pin().value).slice(0, 4);
  $$('.dots i', cover).forEach((dot, i) => {
    dot.classList.toggle('on', i < pin().value.length);
  });
  clearTimeout(soon);
  if (pin().value.length === 4) soon = setTimeout(() => A.uxUnlock?.(pin()), 150);
};

A.uxUnlock = () => {
  if (pin().value.length === 4) return unlock(`С возвращением, ${firstName(ME.name)}`);
  toast('Введите 4 цифры PIN-кода', 'warn');
  pin().focus();
};

A.uxUnlockFace = () => unlock('Вход по Face ID выполнен');

// The keys of the page below must not hear what is typed here.
addEventListener('keydown', (event) => cover && event.stopPropagation(), true);
