/*
 * Generates deals from their index alone and hands them to `writeLarge` in one call, so every run
 * stores the same deals but for the time.
 */
import type { Deal } from '#data';
import { writeLarge } from '#records/storage/large.ts';

/**
 * 7919 shares no factor with the lengths used here (7, 5 and 3), so each list is used evenly but
 * not in order: with seven names, deal 1 takes index 7919 % 7 = 2.
 */
const any = <T>(list: readonly T[], i: number): T => list[(i * 7919) % list.length];

/** Stores so many deals, as an import does. */
export async function storeDeals(number: number): Promise<void> {
  const at = Date.now();
  const deals = Array.from(
    { length: number },
    (_, i): Deal => ({
      id: `D-${i + 2000}`,
      name: `Оснащение магазина № ${i}`,
      co: any(['Тёплый угол', 'Velmora Home', 'Балтийский маяк', 'Orbifit', 'Knigolet', 'UralGastro', 'Stroyvega'], i),
      contact: '',
      amt: i * 1000,
      stage: any(['lead', 'qual', 'prop', 'nego', 'won'], i),
      prob: (i % 10) * 10,
      days: 0,
      close: `${1 + (i % 28)} дек`,
      owner: any(['Анна Белова', 'Илья Громов', 'Мария Кожевникова'], i),
      biz: any(['retail', 'tech', 'cafe'], i),
      src: 'Сайт',
      next: '',
      tags: [],
    }),
  );
  const m = {
    h: [{ who: 'Анна Белова', at, k: 'create', src: 'import' } as const],
    c: [],
    f: [],
    fav: false,
    fol: false,
    seed: true,
  };
  // `p` stays negative and rises with the index: 20 000 deals get -20 000 to -1.
  await writeLarge(
    deals.map((r, i) => ({ t: 'deal', id: r.id, u: i + 1, n: i + 1, at, r: { ...r }, p: i - number, m })),
    0,
  );
}
