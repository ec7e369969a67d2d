import { digits } from '#kit';

export const phoneOk = (text: unknown): boolean => digits(text).length === 11;

export const emailOk = (text: string): boolean => /^[^\s@]+@[^\s@]+\.[^\s@]{2,}$/.test(text.trim());

/** A web address, with or without "https://", in Latin or Cyrillic letters. */
export const urlOk = (text: string): boolean =>
  /^(?:https?:\/\/)?(?:[\wа-яё-]+\.)+[a-zа-яё]{2,}(?::\d+)?(?:\/\S*)?$/i.test(text.trim());
