/** What kind of value something is: a list, a text, nothing. */
const kindOf = (value: unknown): string => Object.prototype.toString.call(value);

/**
 * The user's settings, kept between runs as JSON under "kolmo." and the key.
 * A setting that can't be read, or is of another kind than its fallback, counts as absent; one that can't be written lasts
 * until the page closes.
 */
export const store = {
  get<T>(key: string, fallback: T): T {
    try {
      const value = JSON.parse(localStorage.getItem(`kolmo.${key}`) ?? 'null');
      return fallback === null || kindOf(value) === kindOf(fallback) ? value : fallback;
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
