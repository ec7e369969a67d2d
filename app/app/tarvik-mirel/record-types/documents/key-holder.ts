/** The demo keys, by certificate. Each is made of its PIN, which nobody can read out of it. */
const keys = new Map<string, CryptoKey>();

/** Whether the key of a certificate opens with the PIN. The first PIN that is entered makes the key. */
export async function pinFits(certificate: string, pin: string): Promise<boolean> {
  const hmac = { name: 'HMAC', hash: 'SHA-256' };
  const key = await crypto.subtle.importKey('raw', new TextEncoder().encode(pin), hmac, false, ['sign', 'verify']);
  const known = keys.get(certificate);
  if (!known) {
    keys.set(certificate, key);
    return true;
  }
  const probe = crypto.getRandomValues(new Uint8Array(32));
  return crypto.subtle.verify('HMAC', known, await crypto.subtle.sign('HMAC', key, probe), probe);
}
