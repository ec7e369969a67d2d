import { BIZ, type Biz } from '#data';
import { S, type State } from '#kit';
import { xBusinesses } from '#records';
import { finder, formsOf, wordsOf } from '../wording/words.ts';

const isHolding = finder('холдинг');

/** What people ask of a business rather than of its work today: "выручка охраны", "вакансия курьера". */
export const OF_BUSINESS =
  'выручк прибыл марж доход расход затрат оборот заработ принос ваканси нанять найми найм. штат. штате. штату. расскаж';

/** The businesses that a question names, as far as the user may hear of them. */
export const bizIn = (question: string): Biz[] =>
  xBusinesses().filter(({ id, name, kw }) => {
    const own = wordsOf(name.replace('Tarvik ', ''));
    return (
      finder(`${id}. ${kw ?? ''}`.trim())(question) || (own.length > 0 && own.every((word) => formsOf(word)(question)))
    );
  });

/** The one business that a question names, or "all" where it names the holding. Nothing when it compares several. */
export function namedBiz(question: string): string | undefined {
  const named = bizIn(question);
  if (named.length === 1) return named[0].id;
  return isHolding(question) && xBusinesses().length === BIZ.length ? 'all' : undefined;
}

/** What comes out while the page shows something else: another business, or another time. */
export function asIf<T>(shown: Partial<State>, work: () => T): T {
  const before = { ...S };
  Object.assign(S, shown);
  try {
    return work();
  } finally {
    Object.assign(S, before);
  }
}
