// Test files that run one after another share a browser. Each begins as a new user does, with nothing stored.
localStorage.clear();
for (const { name } of await indexedDB.databases())
  await new Promise((resolve) => {
    indexedDB.deleteDatabase(name!).onsuccess = resolve;
  });

export {};
