/*
 * Plays a guard's shift on the phone, with a round, two guests and an alarm, and then checks what
 * other roles see of it on the phone and at the desk. One phone object serves all roles, so each
 * check first switches to the role it needs. The clock is moved by hand, so the times in the
 * access log are known exactly. A second start on the next morning shows that a new shift and
 * round can begin.
 */
import { afterEach, expect, test } from 'vitest';
import { Phone } from './phone.ts';

const phone = new Phone();
const { tap, fill, said, text, section, tab } = phone;
afterEach(() => phone.remove());

/** What the overview of security says of the posts, the rounds of today, the incidents and the guests. */
async function overview(): Promise<string[]> {
  // This leaves the phone for the owner's desk, so whoever goes on as somebody else has to take
  // the phone again afterwards.
  await phone.sitDown('owner');
  await section('Охрана');
  // The answers come back in this order, whichever is read first, and the test picks them by
  // position.
  const figures = ['На постах сейчас', 'Обходы сегодня', 'Открытые происшествия', 'Гостей на объектах'];
  return Promise.all(figures.map((name) => text('.kpi', name)));
}

/** Who was told behind the bell that somebody has come. */
async function guestsToldTo(role: string): Promise<string[]> {
  await phone.take(role);
  await tap(phone.page.locator('.m-bell'));
  const titles = await phone.page.locator('.m-body .item b').allInnerTexts();
  // The stem fits both «пришёл» and «пришла»; other notices are left out.
  return titles.filter((title) => /приш/.test(title));
}

const GUEST = 'Алексей Будзинский';
const WALK_IN = 'Тимур Ожидаев';

test('a guard’s day: security has the round, the guests and the alarm, the hosts hear of their guests, and the next day has its work', async () => {
  await phone.start('owner', '2026-10-14T12:55');
  // Only these two are needed as a starting point; rounds and guests are compared with fixed words
  // at the end.
  const [posts, , incidents] = await overview();
  await phone.take('guard');
  const { page } = phone;
  // A hasty thumb presses each step twice.
  await tap('Отметиться на посту', 2);
  await tap('Подтвердить начало смены', 2);
  await said('Смена начата с опозданием');

  await tap('Обход');
  await tap('Начать обход', 2);
  await tap('Сканировать метку «Ресепшн»', 2);
  await tap('Не могу пройти точку');
  await tap(page.getByRole('menuitem', { name: 'Нет доступа' }));
  // The restart comes in the middle of the round, with one point scanned and one given up. The
  // round has to go on with the remaining points instead of beginning anew.
  await phone.restart();
  await tap('Обход');
  await tap('Сканировать метку «Серверная 14»');
  await tap('Сканировать метку «Паркинг -1»');
  await said('Обход завершён с пропусками');

  await tap('Гости');
  await fill('Код пропуска из SMS', '372950');
  await page.keyboard.press('Enter');
  await tap('Впустить', 2);
  await said(`${GUEST} вошёл`);
  await tap('Пропуск без заявки');
  await fill('Гость', WALK_IN);
  await tap(page.getByRole('combobox', { name: 'К кому' }));
  await tap(page.getByText('Максим Дорошук').last());
  await tap('Отправить на согласование', 2);
  await said('Гость в списке «Ожидаются»');
  await tap(new RegExp(`^${WALK_IN}`));
  await tap('Впустить', 2);
  await said(`${WALK_IN} вошёл`);

  await tap('Смена');
  await tap(/^Тревога/);
  await tap('Поднять тревогу');
  await said('Тревога передана');
  // Everything before this is expected in the log at 12:55, and only the end of the shift at
  // 19:58.
  await page.clock.setFixedTime('2026-10-14T19:58');
  await tap('Завершить смену');
  await fill('Комментарий к смене', 'Ключ от серверной у старшего');
  await tap('Завершить', 2);
  await said('Отчёт отправлен');

  expect(await guestsToldTo('employee')).toEqual([`${WALK_IN} пришёл`]);
  expect(await guestsToldTo('cfo')).toEqual([]);
  expect(await guestsToldTo('sec')).toEqual([]);
  // The posts are as before because the shift that began has also ended. The alarm adds one open
  // incident, so 3 becomes 4.
  expect(await overview()).toEqual([
    posts,
    'Обходы сегодня 3 из 6 есть пропущенные точки',
    incidents.replace('3', '4'),
    'Гостей на объектах 4 0 ожидается сегодня',
  ]);
  expect(await text('.note', 'Ресепшн')).toContain('Тревожная кнопка');
  await tab('Обходы');
  expect(await text('tbody tr', 'Пахомкин', '17:00')).toContain('4 из 5 Пропущены точки');
  await tab('График смен');
  expect(await text('tbody tr', 'Пахомкин', '12:55')).toContain('Завершена');
  await tab('СКУД');
  const passes = await page.locator('tbody tr').allInnerTexts();
  // The log has passes of other people too. Cells of a row are separated by tabs or line breaks,
  // which become single blanks so that the patterns below can match.
  const own = passes
    .filter((line) => /Будзинский|Ожидаев|Пахомкин/.test(line))
    .map((line) => line.replace(/\s+/g, ' '));
  // The newest comes first, also among the three that share the same minute.
  expect(own).toEqual([
    expect.stringMatching(/^19:58 Виктор Пахомкин .*Конец смены/),
    expect.stringMatching(/^12:55 Тимур Ожидаев .*Вход/),
    expect.stringMatching(/^12:55 Алексей Будзинский .*Вход/),
    expect.stringMatching(/^12:55 Виктор Пахомкин .*Начало смены/),
  ]);
  await phone.close();

  await phone.start('guard', '2026-10-15T07:50');
  await tap('Отметиться на посту', 2);
  await tap('Подтвердить начало смены', 2);
  await said('Смена начата в 07:50');
  await tap('Обход');
  await tap('Начать обход', 2);
  await phone.button('Сканировать метку «Ресепшн»').waitFor();
  expect(phone.errors).toEqual([]);
});
