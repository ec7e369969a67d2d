import { demoValue } from '#records';

/** The PIN of a demo key, as something that nobody can read it out of, and that takes long to work out. */
interface Lock {
  salt: number[];
  hash: number[];
}

const locks = demoValue<Record<string, Lock | undefined>>('pins', {});

async function hashOf(pin: string, salt: number[]): Promise<number[]> {
  const key = await crypto.subtle.importKey('raw', new TextEncoder().encode(pin), 'PBKDF2', false, ['deriveBits']);
  const how = { name: 'PBKDF2', hash: 'SHA-256', salt: Uint8Array.from(salt), iterations: 300_000 };
  return [...new Uint8Array(await crypto.subtle.deriveBits(how, key, 256))];
}

/** Whether the key of a certificate opens with the PIN. The first PIN that is entered becomes that of the key. */
export async function pinFits(certificate: string, pin: string): Promise<boolean> {
  const lock = locks.get()[certificate];
  const salt = lock?.salt ?? [...crypto.getRandomValues(new Uint8Array(16))];
  const hash = await hashOf(pin, salt);
  if (lock) return lock.hash.join() === hash.join();
  locks.set({ ...locks.get(), [certificate]: { salt, hash } });
  return true;
}

/** Makes a new key for a certificate: the old one's PIN is forgotten. */
export const renewKey = (certificate: string): void => locks.set({ ...locks.get(), [certificate]: undefined });
