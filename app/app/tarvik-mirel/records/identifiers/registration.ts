import { digits } from '#kit';

/** Whether it has the form of a registration-reason code (КПП). */
export const kppOk = (text: unknown): boolean => /^\d{4}[\dA-Z]{2}\d{3}$/.test(String(text ?? '').trim());

/** Whether it is a valid state registration number: 13 digits of an organisation, or 15 of a sole trader. */
export function ogrnOk(text: unknown): boolean {
  const n = digits(text);
  if (n.length !== 13 && n.length !== 15) return false;
  const control = Number(BigInt(n.slice(0, -1)) % BigInt(n.length - 2)) % 10;
  return control === Number(n.at(-1));
}
