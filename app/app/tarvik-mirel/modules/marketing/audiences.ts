/*
 * Draws the audiences tab: a list of segments beside a portrait of the buyers. Segments that
 * people have made come from the stored value ownSegments and stand before the built-in ones, and
 * both kinds pass through the same row template. The portrait is drawn from constants alone, so it
 * stays the same whatever segments are added.
 */
import { CITIES } from '#data';
import { chart, fmx, hbars, html, item, type Markup, panel, type Tone, tile } from '#kit';
import { changeButton, createButton, demoValue } from '#records';

/**
 * The order of the parts matters, since rows are taken apart by position. Conditions come last
 * because the built-in segments have none.
 */
type Segment = [name: string, size: number, group: string, tone: Tone, conditions?: string];

const SEGMENTS: Segment[] = [
  ['Купили 2+ раза за 90 дней', 48_210, 'Retail', 'ok'],
  ['Брошенная корзина, 24 часа', 6120, 'Retail', 'warn'],
  ['Гости Tarvik Café без визита 30 дней', 9840, 'Café', 'info'],
  ['B2B: интерес к логистике', 412, 'Logistics', 'info'],
  ['Похожие на VIP-клиентов', 152_000, 'Lookalike', 'acc'],
  ['Подписчики рассылки', 88_300, 'Все', 'mute'],
];

/** Those that people have made, newest first. */
export const ownSegments = demoValue<Segment[]>('segments', []);

/** The buyers by city and by age, in percent. */
const BY_CITY = [38, 24, 11, 7, 5, 4].map((v, i) => ({ l: CITIES[i], v }));
const AGES = ['18–24', '25–34', '35–44', '45–54', '55+'];
/**
 * One share for each label of AGES, matched by position, so both lists must keep the same length
 * and order. Together they make 14 + 38 + 27 + 14 + 7 = 100.
 */
const BY_AGE = [14, 38, 27, 14, 7];

const percent = (value: number): string => `${value}%`;

/**
 * The stored list is read on each call, so a new segment shows up once the tab is drawn again. The
 * line of conditions appears just for segments that have some.
 */
const segments = (): Markup =>
  panel(
    'Сегменты',
    [...ownSegments.get(), ...SEGMENTS].map(([name, size, group, tone, conditions]) =>
      item(html`${tile('users', tone)}
        <div><b>${name}</b><small>${group}, обновляется каждый час</small>${conditions && html`<small>${conditions}</small>`}</div>
        <span class="num">${fmx(size)}</span>
        ${createButton('campaign', 'Запустить', { cls: 'sm', icon: undefined, a: 'newCampaign', about: name })}`),
    ),
    {
      cls: 'c7',
      flush: true,
      acts: changeButton('marketing', 'Новый сегмент', { cls: 'sm', icon: 'plus', a: 'newSegment' }),
    },
  );

/**
 * The city shares add up to 89, not 100, as they cover six cities and no remainder; the age shares
 * do make 100.
 */
const portrait = (): Markup =>
  panel(
    'Портрет покупателя Tarvik Retail',
    html`<div class="stack">
      <h4>Города</h4>${hbars(BY_CITY, { fmt: percent })}
      <h4>Возраст</h4>${chart('bar', { labels: AGES, series: [{ name: 'Доля', values: BY_AGE }] }, { h: 150, yfmt: percent, label: 'Возраст' })}
    </div>`,
    { cls: 'c5' },
  );

export const audiences = (): Markup => html`<div class="grid widgets">${segments()}${portrait()}</div>`;
