import { beforeAll } from 'vitest';
import { bringLate } from '#kit';

// People act on a page that is there as a whole.
beforeAll(bringLate);
