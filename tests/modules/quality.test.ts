/*
 * Checks the ranking of sites by audit score, read from the data attributes of the bars in the
 * scores tab. The first part relies on the demo audits as they stand; the second adds checks for
 * one site and opens the tab again.
 */
import { beforeEach, expect, test } from 'vitest';
import { AU_OBJ, type Audit } from '#data';
import { $$, dateStr } from '#kit';
import '#modules/quality/quality.ts';
import '#record-types/office/audit.ts';
import { xCreate } from '#records';
import { go } from '#shell';
import { start } from '../page/start.ts';

beforeEach(() => start('quality'));

const rating = () => $$('.hbars > div').map(({ dataset: { tt, ttv, ttc } }) => [tt, ttv, ttc]);

test('sites are rated by the mean of their finished checks, the best first', () => {
  go('quality', 'scores');
  expect(rating().map(([site, score]) => `${site}: ${score}`)).toEqual([
    'Офис Tarvik Group: 95%',
    'Склад Санкт-Петербург: 92%',
    'Tarvik Café, Мясницкая 24: 91%',
    'Tarvik Café, Садовая 9: 86%',
    'Tarvik Café, Санкт-Петербург Мега: 84%',
    'Склад Москва: 79%',
  ]);

  // Ten of eleven points and six of seven.
  const check = (met: number, st: Audit['st']) =>
    xCreate('audit', {
      obj: AU_OBJ[5],
      kind: '',
      st,
      cl: Array.from({ length: met + 1 }, (_, i) => ({ t: '', d: i > 0 })),
    });
  // Point 0 is the one not met, so this check meets 10 of 11, about 91%, and the next 6 of 7,
  // about 86%.
  check(10, 'done');
  check(6, 'done');
  // Not finished, so its 1 of 2 must stay out; counted, 50% would pull the mean down.
  check(1, 'run');
  // Too long ago to count.
  check(1, 'done').date = dateStr(-100);
  go('quality', 'scores');
  expect(rating()).toContainEqual([AU_OBJ[5], '89%', 'var(--warn-mark)']);
});
