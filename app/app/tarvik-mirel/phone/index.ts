import { late, phone } from '#kit';

// The phone is a part of the page of its own, which is read when somebody first looks at it.
phone.now = late(() => import('./phone.ts'), true);
