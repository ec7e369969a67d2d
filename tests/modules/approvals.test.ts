import { beforeEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { APPR_LOG, APPROVALS } from '#data';
import { $, $$ } from '#kit';
import '#kit/styles.css';
import '#modules/finance/finance.ts';
import '#modules/styles.css';
import '#records/styles.css';
import '#shell/styles.css';
import { start } from '../page/start.ts';

beforeEach(() => start('finance', { tab: 'payments' }));

test('a double click decides one request, and says nothing of a second one', async () => {
  const waiting = APPROVALS.length;
  await page.getByRole('button', { name: 'Согласовать' }).first().dblClick();
  expect(APPROVALS).toHaveLength(waiting - 1);
  expect($$('.toast')).toHaveLength(1);
});

test('requests are decided one by one until none is left', async () => {
  const [first, ...others] = APPROVALS.map(({ t }) => t);
  const decided = () => APPR_LOG.map(({ t, dec, reason }) => [t, dec, reason]);
  // A decided request is seen to leave before the next one takes its place.
  const left = (t: string) => expect.poll(() => $('.appr')?.textContent ?? '').not.toContain(t);

  await page.getByRole('button', { name: 'Подробнее' }).first().click();
  await page.getByRole('dialog').getByRole('button', { name: 'Отклонить' }).click();
  await page.getByLabelText('Причина').selectOptions('Другое');
  await page.getByLabelText('Комментарий автору').fill(' Дорого ');
  await page.getByRole('dialog', { name: 'Отклонить запрос' }).getByRole('button', { name: 'Отклонить' }).click();
  expect(decided()[0]).toEqual([first, 'no', 'Другое: Дорого']);
  expect($('.modal')).toBeNull();
  await left(first);

  for (const t of others) {
    await page.getByRole('button', { name: 'Согласовать' }).first().click();
    expect(decided()[0]).toEqual([t, 'ok', '']);
    await left(t);
  }
  expect($('#view')!.textContent).toContain('Все решения приняты');
  expect($('#side [data-r=finance] .cnt')).toBeNull();
});
