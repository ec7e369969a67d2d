import { A, FN, refreshColors, store, toast } from '#kit';
import { refresh } from '../router/view.ts';

/** How the page suits this person. Kept in this browser. */
export const UX = {
  /** Percent. */
  zoom: 100,
  /** High contrast, reduced motion, underlined links. */
  hc: false,
  rm: false,
  ul: false,
  /** Minutes without activity after which the user is signed out. */
  idle: 25,
  ...store.get('ux', {}),
};

const lessMotion = matchMedia('(prefers-reduced-motion: reduce)');
lessMotion.addEventListener('change', uxApply);

/** Shows the page as the settings ask, and without motion also where the system does. */
export function uxApply(): void {
  document.documentElement.style.zoom = UX.zoom === 100 ? '' : String(UX.zoom / 100);
  document.body.classList.toggle('a11y-hc', UX.hc);
  document.body.classList.toggle('rm', UX.rm || lessMotion.matches);
  document.body.classList.toggle('ul', UX.ul);
}

function change(settings: Partial<typeof UX>): void {
  Object.assign(UX, settings);
  store.set('ux', UX);
  uxApply();
}

A.uxZoom = (el) => {
  change({ zoom: Number(el.dataset.v) || 100 });
  refresh();
  toast(`Размер текста: ${UX.zoom}%`);
};

A.uxIdle = (el) => {
  change({ idle: Number(el.dataset.v) || 25 });
  refresh();
  toast(`Выход при бездействии через ${UX.idle >= 60 ? '1 час' : `${UX.idle} мин`}`);
};

FN.uxHc = (hc: boolean) => {
  change({ hc });
  refreshColors();
};
FN.uxRm = (rm: boolean) => {
  change({ rm });
  refresh();
};
FN.uxUl = (ul: boolean) => change({ ul });
