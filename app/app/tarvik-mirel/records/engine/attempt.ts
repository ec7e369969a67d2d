/** Runs what a record type has to say, where a failure of it must not stop the rest; nothing comes back then. */
export function attempt<T>(hook: () => T): T | undefined {
  try {
    return hook();
  } catch (error) {
    console.error('hook', error);
  }
}
