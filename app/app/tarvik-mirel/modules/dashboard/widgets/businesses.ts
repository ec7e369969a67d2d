/*
 * Draws a row for each business the user has, with its earnings, a small trend line and its
 * health, and a link to the whole holding.
 */
import type { Biz } from '#data';
import {
  A,
  bizTileOf,
  btn,
  fnum,
  hashStr,
  html,
  item,
  type Markup,
  money,
  type Piece,
  panel,
  seriesColor,
  sparkSVG,
  walk,
} from '#kit';
import { health } from '#record-types/business-health.ts';
import { can, xBusinesses } from '#records';
import { link } from '#shell';

/**
 * Without revenue the margin is left out as well.
 */
const earnings = ({ rev, margin }: Biz): Piece =>
  rev
    ? html`<span class="num">${money(rev)} в месяц,</span> <span class="num">маржа ${fnum(margin, 1)}%</span>`
    : 'Выручки ещё нет';

export function businesses(): Markup {
  const holding = link('holding');
  const rows = xBusinesses().map((biz) => {
    const { id, name, rev, growth } = biz;
    // The trend is generated from the business's figures, not read from a history. A growth of 18
    // is passed as 18 / 900 = 0.02, and the number made from the id depends on the business alone.
    const trend = walk(16, rev, 0.08, growth / 900, hashStr(id));
    return item(
      html`${bizTileOf(biz, 32)}
        <div><b>${name}</b><small>${earnings(biz)}</small></div>
        ${rev > 0 && sparkSVG(trend, 64, 24, seriesColor(growth >= 0 ? 0 : 1), false)}${health(biz, 34, 4)}`,
      A.openBiz && can('biz', 'view', biz) ? { a: 'openBiz', id } : undefined,
    );
  });
  return panel('Бизнесы', rows, {
    cls: 'c4',
    sub: 'Здоровье: финансы, операции и команда',
    flush: true,
    acts: holding && btn('Холдинг', { cls: 'ghost sm', after: 'arrowr', data: holding }),
  });
}
