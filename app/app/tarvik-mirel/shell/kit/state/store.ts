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
  /**
   * Returns settings to how they are in a new browser; "steps" means "steps.cfo", too. Whoever follows them with
   * `whenStored` hears of it.
   */
  forget(...keys: string[]): void {
    const isMeant = (name: string) => keys.some((key) => `${name}.`.startsWith(`kolmo.${key}.`));
    try {
      for (const key of Object.keys(localStorage).filter(isMeant)) {
        localStorage.removeItem(key);
        dispatchEvent(new StorageEvent('storage', { key }));
      }
    } catch {}
  },
};

/** Does something whenever another window has changed a setting, or it was forgotten. */
export function whenStored(key: string, work: () => void): void {
  addEventListener('storage', (change) => {
    if (change.key === `kolmo.${key}`) work();
  });
}
