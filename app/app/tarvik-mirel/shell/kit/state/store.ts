/**
 * The user's settings, kept between runs as JSON under "kolmo." and the key.
 * A setting that can't be read counts as absent; one that can't be written lasts until the page closes.
 */
export const store = {
  get<T>(key: string, fallback: T): T {
    try {
      const text = localStorage.getItem(`kolmo.${key}`);
      return text === null ? fallback : (JSON.parse(text) as T);
    } catch {
      return fallback;
    }
  },
  set(key: string, value: unknown): void {
    try {
      localStorage.setItem(`kolmo.${key}`, JSON.stringify(value));
    } catch {}
  },
};

/** Does something whenever another window has changed a setting. */
export function whenStored(key: string, work: () => void): void {
  addEventListener('storage', (change) => {
    if (change.key === `kolmo.${key}`) work();
  });
}
