/*
 * Walks through a fixed series of given and family name pairs and returns the first that no listed
 * person, candidate or worker bears.
 */
import { CANDS, OS_WORKERS, PEOPLE } from '#data';

const GIVEN = 'Арсений Борис Вадим Герман Захар Кирилл Лев Никита Родион Тихон'.split(' ');

const FAMILY =
  'Веретенников Дубовской Жилинский Красильщиков Лукошников Мельничук Овсянкин Посохин Рябушкин Сухоручко Тетерев Белокопытов Голощёкин Житников Кожемякин Лопатников Медвецкий Оглоблин Половцев Ремезов Сермягин'.split(
    ' ',
  );

/** The name of somebody new, which nobody else has: records know people by it. */
export function newcomer(): string {
  const known = new Set([...PEOPLE.map(({ name }) => name), ...[...CANDS, ...OS_WORKERS].map(({ n }) => n)]);
  for (let i = 0; i < GIVEN.length * FAMILY.length; i++) {
    // The 10 given and 21 family names have no common divisor, so the two remainders meet in all
    // 210 pairs before one repeats: i = 10 gives "Арсений Тетерев". With 20 family names only 20
    // pairs would come up.
    const name = `${GIVEN[i % GIVEN.length]} ${FAMILY[i % FAMILY.length]}`;
    if (!known.has(name)) return name;
  }
  throw new Error('Everybody is here already');
}
