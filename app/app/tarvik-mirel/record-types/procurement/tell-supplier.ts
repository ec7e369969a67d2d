import { VD } from '#data';
import { type News, xNotify } from '#records';

/** Tells the supplier of that name something in its portal, if it has one. */
export function tellSupplier(name: string, news: Omit<News, 'route'>): void {
  if (name === VD.co) xNotify({ ...news, kind: 'imp', route: 'vendor' });
}
