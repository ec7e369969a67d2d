/*
 * Creates a draft course and assigns it twice through its action, reading the count, the status
 * and the last message after each time.
 */
import { expect, test } from 'vitest';
import '#record-types/staff/course.ts';
import { xCreate } from '#records';
import { act, answer, said } from './by-hand.ts';

test('a course is there for as many people as it was assigned to', () => {
  const r = xCreate('course', { n: 'Первая помощь', kind: 'Обязательный', dur: 30, for: 'Охрана' });
  expect([r.asg, r.done, r.st]).toEqual([0, 0, 'draft']);
  const assign = (to: string) => {
    act('course', r, 'Назначить');
    answer({ to });
    return [r.asg, r.st, said().at(-1)];
  };
  // The counts add up, 58 + 14 = 72, while each message names just the newly added people.
  expect(assign('Охране')).toEqual([58, 'active', '58 сотрудников получили курс в приложении']);
  expect(assign('Новичкам')).toEqual([72, 'active', '14 сотрудников получили курс в приложении']);
});
