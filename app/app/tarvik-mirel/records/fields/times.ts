import { hhmm, parseRu } from '#kit';

/** A time of day as minutes since midnight: "9:30" is 570. Nothing for any other text. */
export function tmMin(value: unknown): number | undefined {
  const [, hours, minutes] = /^\s*([01]?\d|2[0-3]):([0-5]\d)\s*$/.exec(String(value ?? '')) ?? [];
  return hours === undefined ? undefined : Number(hours) * 60 + Number(minutes);
}

/** The time of day that many minutes after midnight: 570 is "09:30". */
export const tmStr = (minutes: number): string =>
  [Math.floor(minutes / 60), minutes % 60].map((part) => String(part).padStart(2, '0')).join(':');

/** When a day or moment is that records keep, "5 окт" or "сегодня, 14:05", in milliseconds. */
export function momentOf(value: unknown): number | undefined {
  const [day, time] = String(value ?? '').split(', ');
  const date = parseRu(day);
  return date ? date.getTime() + (tmMin(time) ?? 0) * 60_000 : undefined;
}

/** The present time of day, as minutes since midnight. */
export const minuteNow = (): number => tmMin(hhmm(new Date()))!;

/** From when until when: "10:00–12:00". */
export const tmSpan = ({ from, to }: { from: string; to: string }): string => `${from}–${to}`;

/** The check of a field that holds a time of day. */
export const tmChk = (value: unknown): string | undefined =>
  value && tmMin(value) === undefined ? 'Время в формате ЧЧ:ММ, например 09:30' : undefined;

/** The check of a time that has to lie behind the one in another field: `tmAfter('from')`. */
export const tmAfter =
  <K extends string>(start: K) =>
  (value: unknown, r: { [key in K]?: unknown }): string | undefined => {
    const [from, to] = [tmMin(r[start]), tmMin(value)];
    return (
      tmChk(value) ?? (from !== undefined && to !== undefined && to <= from ? 'Должно быть позже начала' : undefined)
    );
  };
