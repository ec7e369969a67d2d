import { afterAll, beforeAll, beforeEach } from 'vitest';
import { DB } from '#records';
import { closeAll } from '#shell';

// Each test of the file begins with nothing open and with the demo data, which are stored as well.
beforeAll(() => DB.init());
beforeEach(async () => {
  closeAll();
  DB.reset();
  await DB.flush();
});
afterAll(closeAll);
