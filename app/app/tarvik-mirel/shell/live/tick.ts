/** What runs on every tick of the simulation, 1.6 seconds apart, after the prices and the server load have moved. */
export const LIVE_HOOKS: (() => void)[] = [];

export function liveTick(): void {
  for (const hook of LIVE_HOOKS) {
    try {
      hook();
    } catch (error) {
      console.error('live', error);
    }
  }
}
