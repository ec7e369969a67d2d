import { type Market, MKT } from '#data';
import { $$, A, html, ibtn, type Markup, nameHTML, panel, patch, S, says, sparkSVG } from '#kit';
import { chgHTML, LIVE_HOOKS, pxHTML, refresh } from '#shell';
import { watched } from '../stars.ts';

/** How a market has moved lately. */
function run(k: string): Markup {
  const { hist, px, open } = MKT[k];
  return sparkSVG(hist.slice(-24), 40, 20, px >= open ? 'var(--up)' : 'var(--down)');
}

function line({ k, sym, name, venue }: Market): Markup {
  const on = k === S.sym;
  return html`<button type="button" role="radio" aria-checked="${String(on)}" tabindex="${on ? 0 : -1}" class="item ${on && 'on'}" data-a="symSel" data-v="${k}">
    ${nameHTML(sym, `${name}, ${venue}`)}<span data-run="${k}">${run(k)}</span><span class="price">${pxHTML(k)}${chgHTML(k)}</span>
  </button>`;
}

/** The markets to choose from. */
export const wlHTML = (): Markup =>
  panel('Избранное', html`<div class="strip" role="radiogroup" aria-label="Избранное">${watched().map(line)}</div>`, {
    cls: 'watch',
    flush: true,
    acts: ibtn('plus', says('Поиск инструментов: 18 000 тикеров', 'info'), 'Добавить инструмент', {
      cls: 'ghost sm',
    }),
  });

A.symSel = ({ dataset: { v = '' } }) => {
  S.sym = v;
  refresh();
};

let ticks = 0;

/** The small lines change so slowly that each is drawn anew only once in so many ticks, one after the other. */
LIVE_HOOKS.push(() => {
  const next = $$('.watch [data-run]')[ticks++ % 30];
  if (next) patch(next, run(next.dataset.run!));
});
