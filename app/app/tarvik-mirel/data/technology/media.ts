import { addDays, daily, dStore, table, today0 } from '#kit';
import { SITE } from './sites.ts';

/** A picture in the library from which articles and pages take theirs. */
export interface Media {
  id: string;
  /** The name of its file. */
  n: string;
  /** The colour and the icon that stand for a picture of the demo. */
  c: string;
  i: string;
  /** The size of the file in bytes. */
  sz: number;
  /** When it came. */
  at: number;
}

const daysAgo = (days: number): number => addDays(today0(), -days).getTime();

/** With what people have uploaded. */
export const MEDIA: Media[] = daily(() => table<Omit<Media, 'id'>>()(
  ['n',                       'c',       'i',         'sz',      'at'], [
  ['Склад Москва.jpg',        '#3346F0', 'warehouse', 1_260_000, daysAgo(0)],
  ['Тыквенный раф.jpg',       '#C2410C', 'store',     2_000_000, daysAgo(3)],
  ['Команда Tarvik Tech.jpg', '#0F766E', 'users',     2_730_000, daysAgo(6)],
  ['Баннер Осень.png',        '#BE185D', 'image',     3_460_000, daysAgo(9)],
  ['Курьер.jpg',              '#0369A1', 'truck',     4_190_000, daysAgo(12)],
  ['Tarvik Mirel 3.0.png',    '#1E2A78', 'mirel',     4_930_000, daysAgo(15)],
  ['Интерьер кофейни.jpg',    '#A16207', 'store',     5_660_000, daysAgo(18)],
  ['Каталог Дом.jpg',         '#15803D', 'home',      6_400_000, daysAgo(21)],
]).map((file) => ({ id: file.n, ...file })));

export const mediaDay = ({ at }: Media): string => dStore(new Date(at));

/** Where everybody finds the picture. */
export const mediaUrl = ({ n }: Media): string => `https://media.${SITE.holding}/${encodeURIComponent(n)}`;
