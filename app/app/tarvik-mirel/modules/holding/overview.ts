/*
 * Shows each business as a card with its figures, above a stacked chart of their revenue by month.
 * The cards only name the `openBiz` action with an id; `card.ts` does the opening.
 */
import type { Biz } from '#data';
import { av, bizTileOf, btn, chart, html, type Markup, money, named, note, panel } from '#kit';
import { hasResults, health } from '#record-types/business-health.ts';
import { xBusinesses } from '#records';
import { link } from '#shell';
import { LBL12 } from '../dashboard/series.ts';
import { figures } from './figures.ts';
import { BIZ_REV12 } from './revenue.ts';

/**
 * A stated risk takes precedence in the note. Without one, the text depends on whether the
 * business has results yet, so a new one is not called normal.
 */
const card = (biz: Biz): Markup =>
  panel(
    null,
    html`<div class="stack">
      <div class="row">${named(bizTileOf(biz, 36), biz.name, biz.type)}${health(biz)}</div>
      ${figures(biz)}
      ${biz.risk ? note('alert', biz.risk, 'warn') : note('check', hasResults(biz) ? 'Показатели в норме' : 'Показателей ещё нет')}
    </div>`,
    {
      foot: html`${named(av(biz.lead, 24), biz.lead)}${btn('Открыть', { cls: 'sm', a: 'openBiz', data: { id: biz.id }, about: biz.name })}`,
    },
  );

/**
 * One series for each business, stacked, so a bar's height is the month's sum over them.
 */
const revenue = (): Markup =>
  panel(
    'Выручка по бизнесам',
    chart(
      'bar',
      { labels: LBL12, series: xBusinesses().map((biz) => ({ name: biz.name, values: BIZ_REV12(biz) })) },
      { h: 280, stacked: true, yfmt: money },
    ),
    {
      sub: 'По месяцам, накопительно',
      acts: btn('Таблица', { cls: 'sm', icon: 'table', data: link('holding', 'compare') }),
    },
  );

export const overview = (): Markup =>
  html`<div class="stack"><div class="cards businesses">${xBusinesses().map(card)}</div>${revenue()}</div>`;
