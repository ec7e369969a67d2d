/*
 * Lists the campaigns with their return on advertising and lets those who may edit one switch it
 * on or off in the row. The figure card above takes its name from the business chosen in S.biz, or
 * speaks of the whole holding when none matches. The switch calls campToggle by name with the
 * campaign's id.
 */
import { BIZ_BY, CAMP_ST, type Campaign } from '#data';
import { delta, fnum, html, type Markup, pillOf, S, sw } from '#kit';
import { roas } from '#modules/marketing/campaigns.ts';
import { can, xShown } from '#records';
import { mCard, mNav, mNone, mRow, mSec, mxLinks } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

/**
 * The right is asked for this one campaign, so one list may mix switches and plain status labels.
 * The switch is on just for the status 'run'.
 */
const row = (r: Campaign): Markup =>
  mRow({
    title: r.n,
    sub: `${r.ch}, ROAS ${fnum(r.roas, 1)}`,
    right: can('campaign', 'edit', r)
      ? sw(r.st === 'run', 'sw', { fn: 'campToggle', id: r.id }, `Кампания: ${r.n}`)
      : pillOf(CAMP_ST, r.st),
  });

/** What a rouble spent on advertising brings in. */
const returns = (): Markup => html`<span class="muted">ROAS ${BIZ_BY[S.biz]?.name ?? 'по холдингу'}</span>
  <div class="row"><b class="value">${roas()}</b>${delta(5.6)}<span class="muted">за месяц</span></div>`;

MS.marketing = {
  title: 'Маркетинг',
  desc: 'Кампании с окупаемостью и включением одним переключателем.',
  hints: ['Вкл. и выкл. кампаний', 'ROAS'],
  mod: 'marketing',
  render() {
    // Read once, so the card and the list agree: with no campaigns the card is left out and mNone
    // takes the place of the rows.
    const campaigns = xShown('campaign');
    return html`
      ${mNav('Маркетинг')}
      ${campaigns.length > 0 && mCard(null, returns())}
      ${mSec('Кампании', campaigns.length ? campaigns.map(row) : mNone('campaign'))}
      ${mxLinks(['campaign'])}`;
  },
};
