import { expect, test } from 'vitest';
import { $, $$, topModal } from '#kit';
import '#record-types/staff/course.ts';
import { formOf, type Row, runAct, xCreate, xSet } from '#records';

test('a course is there for as many people as it was assigned to', () => {
  const r = xCreate('course', { n: 'Первая помощь', kind: 'Обязательный', dur: 30, for: 'Охрана' });
  expect([r.asg, r.done, r.st]).toEqual([0, 0, 'draft']);
  const assign = (to: string) => {
    runAct('course', r as unknown as Row, 0);
    xSet(formOf($('.fields', topModal())!)!, 'to', to);
    $('[data-a=xAskOk]', topModal())!.click();
    return [r.asg, r.st, $$('.toast p').at(-1)?.textContent];
  };
  expect(assign('Охране')).toEqual([58, 'active', '58 сотрудников получили курс в приложении']);
  expect(assign('Новичкам')).toEqual([72, 'active', '14 сотрудников получили курс в приложении']);
});
