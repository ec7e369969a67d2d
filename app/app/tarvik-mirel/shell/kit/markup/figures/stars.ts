import { fnum } from '../../format/numbers.ts';
import { html, type Markup } from '../html.ts';
import { ic } from '../icons.ts';

/** A rating of up to five as stars. */
export const stars = (rating: number): Markup =>
  html`<span class="stars" role="img" aria-label="${fnum(rating, 1)} из 5">${[1, 2, 3, 4, 5].map((star) =>
    ic('star', 14, star <= Math.round(rating) ? 'on' : ''),
  )}</span>`;
