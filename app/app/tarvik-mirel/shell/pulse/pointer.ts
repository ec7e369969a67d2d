import { MODS } from '../router/modules.ts';
import { flagAt } from './drawing.ts';

/** Makes the large pulse a link to the module under the pointer, or none: the page then opens it as any other. */
function aim({ target, offsetX, offsetY }: PointerEvent): void {
  if (!(target instanceof HTMLCanvasElement) || target.dataset.pulse !== 'main') return;
  const zoom = target.currentCSSZoom;
  const { route, tab = '' } = flagAt(offsetX / zoom, offsetY / zoom) ?? {};
  if (route && MODS[route]) Object.assign(target.dataset, { a: 'go', r: route, t: tab });
  else delete target.dataset.a;
}

// The labels glide on under a pointer that rests, so it counts where they are when the button goes down.
document.addEventListener('pointermove', aim);
document.addEventListener('pointerdown', aim);
