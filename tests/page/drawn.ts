import { afterFrame } from '#kit';

/** Until the page shows what has changed, with all that follows from it a frame later. */
export const drawn = (): Promise<void> => new Promise((done) => afterFrame(() => setTimeout(done)));
