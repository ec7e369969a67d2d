import { count, toast, today0 } from '#kit';
import { isLogged, type RowOf, xLog, xRedraw } from '#records';
import type { Deed } from '#shell';
import { deed } from './deed.ts';

type Noted = 'deal' | 'invoice';

interface Reminder<T extends Noted> {
  type: T;
  /** The records that people are reminded of: those of one business, or of that on show. */
  rows(biz: string | undefined): RowOf<T>[];
  /** What the history says then. */
  text: string;
  /** Who is reminded, and what such people are called. */
  who(r: RowOf<T>): string;
  whom: readonly [one: string, many: string];
  /** What there is to say when nobody has to be reminded. */
  none: string;
}

/** Reminds people of records, once a day. */
export function reminding<T extends Noted>({ type, rows, text, who, whom: [one, many], none }: Reminder<T>): Deed {
  const isFresh = ({ id }: RowOf<T>) => !isLogged(type, id, text, today0().getTime());
  return deed({
    may: () => [type, 'edit'],
    idle(biz) {
      const late = rows(biz || undefined);
      return !late.some(isFresh) && [late.length ? 'Сегодня уже напомнили всем' : none];
    },
    run(biz) {
      const fresh = rows(biz || undefined).filter(isFresh);
      for (const { id } of fresh) xLog(type, id, text);
      xRedraw();
      const people = new Set(fresh.map(who)).size;
      toast(`Напоминания отправлены ${count(people, one, many, many)}`);
    },
  });
}
