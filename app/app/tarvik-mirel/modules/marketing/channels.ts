/*
 * Draws the channels tab: spending and revenue of this month's campaigns by channel, beside the
 * sources of orders. The bars are computed on each call from the campaigns that ofThisMonth lets
 * through, while the sources are fixed percentages that add up to 100.
 */
import { chart, fmx, html, type Markup, MONTHS_N, money, panel, seriesColor, shares, sum, today0 } from '#kit';
import { ofThisMonth } from './campaigns.ts';

/**
 * A campaign is counted where its ch equals one of these names exactly; with any other it is in no
 * bar. Its further channels are not looked at.
 */
const CHANNELS = ['VK Реклама', 'Яндекс Директ', 'VK Клипы', 'ВКонтакте', 'Telegram Ads', 'Email и push'];

/** Where orders come from, in percent. */
const SOURCES = [
  { name: 'Поиск', value: 34 },
  { name: 'Соцсети', value: 28 },
  { name: 'Прямые', value: 17 },
  { name: 'Email и push', value: 12 },
  { name: 'Маркетплейсы', value: 9 },
];

function spentAndEarned(): Markup {
  // One list of campaigns per channel, in the order of CHANNELS. Both series keep that order,
  // which ties their values to the labels; a channel without campaigns keeps its place with an
  // empty list.
  const byChannel = CHANNELS.map((channel) => ofThisMonth().filter(({ ch }) => ch === channel));
  const series = [
    { name: 'Расход', values: byChannel.map((all) => sum(all.map(({ spent }) => spent))) },
    {
      name: 'Выручка',
      values: byChannel.map((all) => sum(all.map(({ spent, roas }) => spent * roas))),
      color: seriesColor(2),
    },
  ];
  return chart('bar', { labels: CHANNELS, series }, { h: 260, yfmt: money });
}

export const channels = (): Markup => html`<div class="grid widgets">
  ${panel('Расход и выручка по каналам', spentAndEarned(), { cls: 'c8', sub: `${MONTHS_N[today0().getMonth()]}, сквозная аналитика` })}
  ${panel(
    'Атрибуция заказов',
    shares(SOURCES, { center: [fmx(14_820), 'заказов'], fmt: (value) => `${value}%`, size: 180 }),
    { cls: 'c4', sub: 'Модель: по последнему значимому касанию' },
  )}
</div>`;
