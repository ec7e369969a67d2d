import { beforeAll } from 'vitest';

// Test files that run one after another share a browser. Each begins as a new user does, with nothing stored.
localStorage.clear();
for (const { name } of await indexedDB.databases())
  await new Promise((resolve) => {
    indexedDB.deleteDatabase(name!).onsuccess = resolve;
  });

// Nobody looks at the page here, so it needn't be painted. Frames come as ever.
(frameElement as HTMLElement).style.opacity = '0';

// What the page brings after its first screen is there before the first test.
beforeAll(async () => (await import('#kit')).bringLate());
