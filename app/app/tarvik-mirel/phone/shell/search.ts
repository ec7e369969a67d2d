import { A, eachUser, findHTML, type Markup } from '#kit';
import { mRender } from './render.ts';

/** What people look for on a screen, as typed. */
export interface Search {
  now: string;
  /** The field for that. `found` tells who can't see it how much there is. */
  html(found: number): Markup;
}

/** Such a search. `action` is its own, and each user begins with nothing. */
export function search(action: string, label: string, placeholder: string): Search {
  const sought: Search = {
    now: '',
    html: (found) => findHTML(sought.now, placeholder, { in: action }, label, sought.now ? found : undefined),
  };
  eachUser(() => {
    sought.now = '';
  });
  A[action] = ({ value }: HTMLInputElement) => {
    sought.now = value;
    mRender();
  };
  return sought;
}
