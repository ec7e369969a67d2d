import { digits } from '#kit';

export const phoneOk = (text: unknown): boolean => digits(text).length === 11;

export const emailOk = (text: string): boolean => /^[^\s@]+@[^\s@]+\.[^\s@]{2,}$/.test(text.trim());

/** A web address, with or without "https://". */
export const urlOk = (text: string): boolean =>
  /^(?:https?:\/\/)?(?:[\w-]+\.)+[a-zа-яё]{2,}(?::\d+)?(?:\/\S*)?$/i.test(text.trim());
