/** Waits until the next press of a key or button is no longer the second half of the last one. */
export const pause = () => new Promise((done) => setTimeout(done, 500));
