/*
 * Checks which role a reload brings back. An administrator first chooses their own role, then
 * signs in as somebody else and from there works on behalf of a third, and the page must return to
 * the administrator.
 */
import { afterEach, expect, test } from 'vitest';
import { App } from './app.ts';

const app = new App();
const { button, text } = app;
afterEach(() => app.remove());

test('the page comes back in the role in which it was left, and never in that of another', async () => {
  const page = await app.open();
  const role = () => text('#side footer');
  const choose = async (name: string) => {
    await button(/Роль:.*Сменить роль/).click();
    await page.getByPlaceholder('Роль, имя или подразделение').fill(name);
    await page.locator('.modal').getByRole('button', { name }).click();
  };
  await choose('Администратор системы');
  await page.reload();
  // The chosen role outlasts a reload, which is the baseline for the borrowed ones below.
  expect(await role()).toContain('Администратор системы');

  await app.tab(/^Пользователи/);
  await page.locator('tr', { hasText: 'Людмила Прокопчук' }).getByRole('button', { name: 'Войти от имени' }).click();
  await button('Войти').click();
  expect(await role()).toContain('Людмила Прокопчук');
  await button(/^Мой кабинет/).click();
  await button('Работать по поручению').click();
  expect(await text('#view h1')).toBe('Финансы');
  // Two borrowed roles are stacked here, and neither may survive the reload.
  await page.reload();
  expect(await role()).toContain('Администратор системы');
  expect(await text('#view h1')).toBe('Администрирование');
  expect(app.errors).toEqual([]);
});
