/*
 * Shows a tender's offers as a ranked table and puts the assistant's opinion of them into words.
 * Both take the offers through `bidsOf` and their order from `ranked`, so the row on top and the
 * supplier named in the advice are the same. The button in a row hands the tender and supplier to
 * `A.rfqWin`.
 */
import type { Tender } from '#data';
import { btn, fnum, html, inFull, type Markup, nameHTML, note, open, panel, pill, tableHTML } from '#kit';
import { can } from '#records';
import { bidsOf, ranked, WEIGHTS } from './bids.ts';

/** The offers beside each other, the best first. A supplier has only its own to look at, so the portal shows that instead. */
export const tenderOverview = open((r: Tender): Markup => {
  const { id, w = WEIGHTS } = r;
  if (!bidsOf(r).length)
    return note('clock', 'Поставщики получили приглашения. Предложения появятся здесь, Mirel сравнит их по цене, сроку и рейтингу.');
  const isOpen = r.st !== 'done';
  // Rows come best first, so index 0 is the leader. A chosen winner is marked wherever it ranks,
  // and once the tender is 'done' the leader loses its own mark.
  const mark = (win: boolean | undefined, i: number) => (win ? pill('Победитель', 'ok') : isOpen && !i && pill('Лучшее', 'ok'));
  const table = tableHTML(
    [
      { l: 'Поставщик', cls: 'cut', r: ({ sup, terms, win }, i) => nameHTML(html`${sup} ${mark(win, i)}`, terms) },
      { l: 'Цена', num: true, r: ({ price }) => inFull(price) },
      { l: 'Срок', num: true, r: ({ days }) => `${days} дн.` },
      { l: 'Рейтинг', num: true, r: (bid) => fnum(bid.r, 1) },
      { l: 'Баллы', num: true, r: ({ score }) => html`<b>${score}</b>` },
      ...(isOpen && can('rfq', 'edit', r)
        ? [{ l: '', r: ({ sup }: { sup: string }) => btn('Выбрать', { cls: 'sm', a: 'rfqWin', data: { id, sup, once: 1 }, about: sup }) }]
        : []),
    ],
    ranked(r),
    { cls: 'dense', row: ({ win }) => html`${win && html`class="ok" style="background:var(--tone-soft)"`}` },
  );
  return panel(null, table, {
    flush: true,
    foot: html`<span class="muted">Веса: цена ${w.price}%, срок ${w.days}%, рейтинг ${w.rating}%</span>`,
  });
});

/** What the assistant thinks of the offers. */
export function tenderAdvice(r: Tender): string {
  const bids = bidsOf(r);
  if (bids.length < 2) return 'для честного сравнения нужно минимум 3 предложения. Пригласите ещё поставщиков из каталога.';
  // At least two offers are left at this point, so the first one exists.
  const [{ sup, price, days }] = ranked(r);
  // With offers of 100, 120 and 150 and the one of 120 leading, the saving is 30. If the leader is
  // the dearest it is 0, and the sentence is left out.
  const saved = Math.max(...bids.map((bid) => bid.price)) - price;
  return `по сумме баллов лидирует ${sup}: ${inFull(price)}, ${days} дн.${saved ? ` Экономия к максимальной цене ${inFull(saved)}.` : ''}`;
}
