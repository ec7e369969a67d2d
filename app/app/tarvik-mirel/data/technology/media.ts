import { dateStr, table } from '#kit';
import { SITE } from './sites.ts';

/** A picture in the library from which articles and pages take theirs. */
export interface Media {
  /** The name of its file. */
  n: string;
  /** The colour and the icon that stand for a picture without `src`. */
  c: string;
  i: string;
  /** The size of the file in bytes. */
  sz: number;
  /** The day it came, or how many days ago that was in the demo. */
  d: string | number;
  /** The address of the picture itself, for as long as the page is open. */
  src?: string;
}

/** Newest first, with what people have uploaded. */
export const MEDIA: Media[] = table<Media>()(
  ['n',                       'c',       'i',         'sz',      'd'], [
  ['Склад Москва.jpg',        '#3346F0', 'warehouse', 1_260_000, 0],
  ['Тыквенный раф.jpg',       '#C2410C', 'store',     2_000_000, 3],
  ['Команда Tarvik Tech.jpg', '#0F766E', 'users',     2_730_000, 6],
  ['Баннер Осень.png',        '#BE185D', 'image',     3_460_000, 9],
  ['Курьер.jpg',              '#0369A1', 'truck',     4_190_000, 12],
  ['Tarvik Mirel 3.0.png',    '#1E2A78', 'mirel',     4_930_000, 15],
  ['Интерьер кофейни.jpg',    '#A16207', 'store',     5_660_000, 18],
  ['Каталог Дом.jpg',         '#15803D', 'home',      6_400_000, 21],
]);

export const mediaDay = ({ d }: Media): string => (typeof d === 'number' ? dateStr(-d) : d);

/** Where everybody finds the picture. */
export const mediaUrl = ({ n }: Media): string => `https://media.${SITE.holding}/${encodeURIComponent(n)}`;
