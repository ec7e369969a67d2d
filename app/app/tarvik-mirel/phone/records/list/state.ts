import { A, eachUser } from '#kit';
import { idOf, type List, newList, type Row, xFav } from '#records';
import { mRender } from '../../shell/render.ts';

/** So many rows there are at first, and so many more with each "Показать ещё". */
export const PAGE = 60;

/** The list of a record type on the phone. */
export interface PhoneList extends List {
  /** Only favourites are there. */
  fav: boolean;
  /** Records are being ticked, to do something with all of them. */
  selecting: boolean;
  /** How many rows are shown at most. */
  limit: number;
}

const lists = new Map<string, PhoneList>();

eachUser(() => lists.clear());

/** How the list of a type stands now. */
export function mList(type: string): PhoneList {
  let list = lists.get(type);
  if (!list) {
    const base = (r: Row) => !list!.fav || xFav(type, idOf(type, r));
    list = { ...newList(type), options: { base }, fav: false, selecting: false, limit: PAGE };
    lists.set(type, list);
  }
  return list;
}

/** Registers an action on the list which the element names in `data-t`. The screen shows what has changed. */
export function onList(name: string, act: (list: PhoneList, el: HTMLElement) => void): void {
  A[name] = (el) => {
    act(mList(el.dataset.t!), el);
    mRender();
  };
}
