import { A, closePop, html, toast } from '#kit';
import { curMod } from './modules.ts';
import { refresh, showPage } from './view.ts';

/** For trying out how the system feels on a slow connection: screens come late, after a skeleton. */
export const SLOW = { on: false };

A.uxSlow = () => {
  closePop();
  SLOW.on = !SLOW.on;
  toast(
    SLOW.on
      ? 'Медленная сеть: экраны загружаются со скелетонами, как при слабом интернете'
      : 'Медленная сеть выключена',
    'info',
  );
};

const bar = (width: string, height = 12) => html`<i style="width:${width};height:${height}px"></i>`;

const SKELETON = html`<div class="skeleton" aria-busy="true" aria-label="Загрузка">
  ${bar('240px', 24)}${bar('360px')}
  <div class="tiles">${Array.from({ length: 4 }, () => bar('100%', 88))}</div>
  <div class="panel">${Array.from({ length: 7 }, (_, row) => html`<p>${bar('32px', 32)}${bar(`${60 + ((row * 17) % 35)}%`)}${bar('64px')}</p>`)}</div>
</div>`;

let coming: ReturnType<typeof setTimeout> | undefined;

/** Draws the current screen as a slow connection would. Only the screen asked for last comes. */
export function renderSlowly(): void {
  const module = curMod();
  if (!module) return;
  showPage(module, SKELETON);
  clearTimeout(coming);
  coming = setTimeout(refresh, 700);
}
