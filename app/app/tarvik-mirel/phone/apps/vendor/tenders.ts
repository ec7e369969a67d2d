/*
 * Lists the supplier's tenders, each with its terms, the supplier's own bid if there is one, and
 * its state. One button serves both a first bid and a change to it, and appears only while the
 * tender is open.
 */
import { RFQ_ST, type Tender } from '#data';
import { empty, fmtD, html, inFull, type Markup, panel, pillOf } from '#kit';
import { changeButton } from '#records';
import { ownBid, vdTenders } from '#roles/supplier/dealings.ts';
import { outcome } from '#roles/supplier/tenders.ts';
import { mHead } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

function tender(r: Tender): Markup {
  const { id, t, qty, dl, st } = r;
  // Whether a bid exists decides three things below: the line with price and days, the wording and
  // weight of the button, and the badge, which shows the bid's outcome or, failing that, the
  // tender's own status.
  const bid = ownBid(r);
  return panel(
    t,
    html`<div class="stack">
      <p class="muted">${[id, qty, `до ${fmtD(dl)}`].filter(Boolean).join(' · ')}</p>
      ${bid && html`<p>Ваше предложение: <b>${inFull(bid.price)}</b>, ${bid.days} дн.</p>`}
      ${
        st === 'open' &&
        changeButton('vendor', bid ? 'Изменить предложение' : 'Подать предложение', {
          cls: bid ? 'wide' : 'wide pri',
          icon: bid ? 'edit' : 'send',
          a: 'vdBid',
          data: { id },
          about: id,
        })
      }
    </div>`,
    { acts: (bid && outcome(r, bid.win)) ?? pillOf(RFQ_ST, st) },
  );
}

MS.v_rfq = {
  title: 'Тендеры',
  app: 'vendor',
  tab: 'v_rfq',
  desc: 'Приглашения в тендеры Tarvik Group: объём, сроки, подача и изменение предложения.',
  hints: ['Подать предложение', 'Статус тендера'],
  mod: 'vendor',
  type: 'rfq',
  render() {
    const rows = vdTenders();
    return html`${mHead('Тендеры')}
      ${
        rows.length
          ? rows.map(tender)
          : empty('scale', 'Приглашений нет', 'Когда Tarvik Group объявит тендер в вашей категории, он появится здесь')
      }`;
  },
};
