/*
 * Shows the supplier its tenders, each with its own offer or a way to make one. The function part
 * decides what a card holds, and the same markup replaces the shared tender overview for external
 * personas. The wrappers at the end take effect on import and change what bidsOf, offers and
 * tenderOverview return everywhere they are used.
 */
import { RFQ_ST, type Tender } from '#data';
import { empty, fmtD, html, inFull, type Markup, panel, pill, pillOf, stats } from '#kit';
import { bidsOf } from '#record-types/procurement/bids.ts';
import { offers } from '#record-types/procurement/tender.ts';
import { tenderOverview } from '#record-types/procurement/tender-overview.ts';
import { changeButton, PER } from '#records';
import './bid.ts';
import { ownBid, vdTenders } from './dealings.ts';

/** What has become of the supplier's offer. */
export function outcome({ st }: Tender, won: boolean | undefined): Markup | undefined {
  // The win is tested first: a finished tender would otherwise tell its winner that another
  // supplier was chosen. States not handled here give undefined, so nothing is shown.
  if (won) return pill('Вы победили', 'ok');
  if (st === 'done') return pill('Выбран другой поставщик');
  if (st === 'eval') return pill('На рассмотрении', 'warn');
}

const changeBid = ({ id, t }: Tender): Markup =>
  changeButton('vendor', 'Изменить', { icon: 'edit', a: 'vdBid', data: { id }, about: t });

/** The supplier's part in a tender: its offer and nobody else's. */
function part(r: Tender): Markup {
  const bid = ownBid(r);
  if (bid) {
    const figures = [
      ['Ваша цена', inFull(bid.price)],
      ['Срок', `${bid.days} дн.`],
      ['Условия', bid.terms || '—'],
    ] as const;
    // An offer can be changed only while the tender is open; after that its outcome takes the
    // button's place.
    return html`<div class="row"><div class="grow">${stats(figures)}</div>${r.st === 'open' ? changeBid(r) : outcome(r, bid.win)}</div>`;
  }
  if (r.st !== 'open') return html`<p class="muted">Приём предложений завершён</p>`;
  // The weights of the criteria, in percent: 60, 30 and 10 would read as price 60%, term 30%,
  // rating 10%.
  const { price, days, rating } = r.w;
  return html`<div class="row">
    <div class="grow muted">Цены других участников скрыты. Оценка: цена ${price}%, срок ${days}%, рейтинг ${rating}%</div>
    ${changeButton('vendor', 'Подать предложение', { icon: 'send', cls: 'pri', a: 'vdBid', data: { id: r.id }, about: r.t })}
  </div>`;
}

/**
 * Fields without a value are filtered out before joining, so no separator is left dangling.
 */
const card = (r: Tender): Markup =>
  panel(r.t, part(r), {
    sub: [r.id, r.cat, r.qty, `приём до ${fmtD(r.dl)}`].filter(Boolean).join(' · '),
    acts: pillOf(RFQ_ST, r.st),
  });

export function tenders(): Markup {
  const rows = vdTenders();
  if (rows.length) return html`<div class="stack">${rows.map(card)}</div>`;
  return panel(
    null,
    empty('scale', 'Приглашений нет', 'Когда Tarvik Group объявит тендер в вашей категории, он появится здесь'),
  );
}

// Wherever else a supplier comes upon a tender, it finds the same there.
bidsOf.wrap((inner) => (r) => (PER()?.ext ? [ownBid(r)].filter((bid) => !!bid) : inner(r)));
// For an external persona the inner function isn't called at all, so the text can't depend on
// others' offers. The test covers whatever persona is marked ext, not just the supplier.
offers.wrap((inner) => (r) => (PER()?.ext ? (ownBid(r) ? 'предложение подано' : 'предложение не подано') : inner(r)));
tenderOverview.wrap((inner) => (r) => (PER()?.ext ? panel(null, part(r)) : inner(r)));
