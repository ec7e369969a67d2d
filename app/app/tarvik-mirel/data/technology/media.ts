import { dateStr, table } from '#kit';
import { SITE } from './sites.ts';

/** A picture in the library from which articles and pages take theirs. */
export interface Media {
  /** The name of its file. */
  n: string;
  /** The colour and the icon that stand for a picture without `src`. */
  c: string;
  i: string;
  /** How large the file is. */
  sz: string;
  /** The day it came, or how many days ago that was in the demo. */
  d: string | number;
  /** The address of the picture itself, for as long as the page is open. */
  src?: string;
}

/** Newest first, with what people have uploaded. */
export const MEDIA: Media[] = table<Media>()(
  ['n',                       'c',       'i',         'sz',     'd'], [
  ['Склад Москва.jpg',        '#3346F0', 'warehouse', '1,2 МБ', 0],
  ['Тыквенный раф.jpg',       '#C2410C', 'store',     '1,9 МБ', 3],
  ['Команда Tarvik Tech.jpg', '#0F766E', 'users',     '2,6 МБ', 6],
  ['Баннер Осень.png',        '#BE185D', 'image',     '3,3 МБ', 9],
  ['Курьер.jpg',              '#0369A1', 'truck',     '4,0 МБ', 12],
  ['Tarvik Mirel 3.0.png',    '#1E2A78', 'mirel',     '4,7 МБ', 15],
  ['Интерьер кофейни.jpg',    '#A16207', 'store',     '5,4 МБ', 18],
  ['Каталог Дом.jpg',         '#15803D', 'home',      '6,1 МБ', 21],
]);

export const mediaDay = ({ d }: Media): string => (typeof d === 'number' ? dateStr(-d) : d);

/** Where everybody finds the picture. */
export const mediaUrl = ({ n }: Media): string => `https://media.${SITE.holding}/${encodeURIComponent(n)}`;
