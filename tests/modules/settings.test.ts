/*
 * Checks that settings take effect, survive and respect rights, by filling in the forms of the
 * settings section as a user would. A value is then looked for where it matters: in ME or the
 * company's record, in the store, on the page or on a printed invoice. Leaving a tab and coming
 * back, or restart, shows whether something was kept and not just displayed. Tests share the page
 * and its storage, so the hook after each one puts back the role, the profile, the records and
 * localStorage; what is changed beyond that, a test restores itself.
 */
import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { AI_TOKENS, BIZ, INTEG, ME, PEOPLE, ruOrg } from '#data';
import { $, $$, run, S, store } from '#kit';
import '#kit/styles.css';
import '#modules/finance/finance.ts';
import '#modules/security/security.ts';
import '#modules/settings/settings.ts';
import '#modules/styles.css';
import '#record-types/access/user.ts';
import '#record-types/finance/invoice.ts';
import '#record-types/staff/employee.ts';
import { invoicePaper } from '#record-types/printing/invoice.ts';
import { DB, workWeek, XS, xUpdate } from '#records';
import '#records/global/after-modules.ts';
import '#records/styles.css';
import '#russia/companies/company.ts';
import { go, PULSE } from '#shell';
import '#shell/styles.css';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

/**
 * The profile as it was at load; ME itself is changed by the tests, so a reference wouldn't do.
 */
const me = { ...ME };

beforeAll(() => DB.init());
beforeEach(() => start('settings'));
afterEach(() => {
  XS.asRole = null;
  xUpdate('employee', ME.id, me);
  // A form with unsaved input leaves this bar on the page, where the next test would find it.
  $('.save-bar')?.remove();
  DB.reset();
  localStorage.clear();
});

const toasts = () => $$('.toast p').map((el) => el.textContent);
const errors = () => $$('.field.err .fh').map((el) => el.textContent);
const choose = (label: string) =>
  $$('#pane button')
    .find((el) => el.textContent.trim() === label)!
    .click();
/**
 * Gives null for a switch that isn't there, despite the "!"; the test of the pulse counts on that.
 */
const toggle = (label: string) => $(`#view [aria-label="${label}"]`)!;

/**
 * Real image data, since the upload decodes the file and turns down one that merely claims to be a
 * PNG.
 */
async function picture(name: string): Promise<File> {
  const canvas = new OffscreenCanvas(400, 300);
  canvas.getContext('2d')!.fillRect(0, 0, 400, 300);
  return new File([await canvas.convertToBlob()], name, { type: 'image/png' });
}

test('the profile is there after a restart; nobody takes the name or the address of somebody else', async () => {
  await userEvent.fill($('#name')!, PEOPLE[1].name);
  await userEvent.fill($('#email')!, PEOPLE[1].email);
  await userEvent.fill($('#phone')!, '8 901');
  choose('Сохранить');
  // The three faults are reported together, and none of the input has reached ME.
  expect([errors(), ME.name]).toEqual([
    ['Так зовут другого сотрудника', `Уже есть: «${PEOPLE[1].name}»`, 'Нужно 11 цифр'],
    me.name,
  ]);
  await userEvent.fill($('#name')!, 'Роман Новый');
  // The user's own address must not count as taken.
  await userEvent.fill($('#email')!, me.email);
  await userEvent.fill($('#phone')!, '89162043715');
  choose('Сохранить');
  toggle('Двухфакторная защита').click();
  expect(toasts().at(-1)).toBe('2FA выключена — так небезопасно');
  // Puts the old profile back in memory, so the new values can come from nowhere but the store.
  // The phone also shows its cleaning: a leading 8 has become +7.
  await restart(() => Object.assign(ME, me));
  expect(ME).toMatchObject({ name: 'Роман Новый', ph: '+7 (916) 204-37-15', tfa: false });
});

test('a photo takes the place of the monogram wherever the user is shown, under a new name as well', async () => {
  // Fifteen characters are exactly the length of the beginning url("data:image, which is enough to
  // tell a picture from none.
  const faces = () => $$('#app .av').map((el) => [el.textContent, getComputedStyle(el).backgroundImage.slice(0, 15)]);
  const upload = (file: File) => {
    const input = $<HTMLInputElement>('#pane input[type=file]')!;
    // The files of an input can't be set from a plain array; a DataTransfer supplies the list it
    // wants.
    const chosen = new DataTransfer();
    chosen.items.add(file);
    input.files = chosen.files;
    input.dispatchEvent(new Event('change', { bubbles: true }));
  };
  upload(new File(['не картинка'], 'a.png', { type: 'image/png' }));
  await expect.poll(() => toasts().at(-1)).toContain('не удалось прочитать');
  // One byte more than 5 MB. The size is checked before reading, so the message is there without
  // polling.
  upload(new File([new Uint8Array(5 * 2 ** 20 + 1)], 'b.png', { type: 'image/png' }));
  expect(toasts().at(-1)).toBe('«b.png» больше 5 МБ');
  expect(faces()[0][0]).not.toBe('');

  const logo = 'data:,';
  // Another window has uploaded that.
  store.set('pictures', { logo });
  upload(await picture('c.png'));
  await expect.poll(() => toasts().at(-1)).toBe('Фото обновлено');
  // The photo has to be added to what the store holds by now; writing back an older state would
  // lose the other window's logo.
  expect(store.get('pictures', {})).toMatchObject({ logo, photo: expect.stringContaining('data:image') });
  const photo = ['', 'url("data:image'];
  expect(faces()).toEqual([photo, photo]);
  // A new name would change the monogram, so this shows that the photo still covers it.
  await userEvent.fill($('#name')!, 'Роман Новый');
  choose('Сохранить');
  expect(faces()).toEqual([photo, photo]);
});

test('the look changes at once, and is kept', () => {
  go('settings', 'look');
  $<HTMLInputElement>('[title="Океан"]')!.click();
  choose('Компактная');
  toggle('Свёрнутое меню').click();
  expect([document.documentElement.dataset.accent, document.body.classList.contains('compact')]).toEqual([
    'ocean',
    true,
  ]);
  expect([store.get('accent', ''), store.get('density', ''), store.get('mini', false)]).toEqual([
    'ocean',
    'compact',
    true,
  ]);
  // Skips the first chosen control on the tab and takes the next two, the accent and the density.
  expect(
    $$('#pane :is(.on, :checked)')
      .map((el) => el.title || el.textContent)
      .slice(1, 3),
  ).toEqual(['Океан', 'Компактная']);
  // Folded out from elsewhere.
  run('toggleMini');
  expect([toggle('Свёрнутое меню').ariaChecked, $('#shell.mini')]).toEqual(['false', null]);
  // Accent and density sit on the document itself, so they are set back through the form.
  choose('Обычная');
  $<HTMLInputElement>('[title="Ультрамарин"]')!.click();
});

test('the switch of the pulse tells whether it moves, also where less motion is wanted', () => {
  go('settings', 'look');
  toggle('Анимация «Пульса»').click();
  // The pulse moves by whole pixels a second.
  expect(Math.floor(PULSE.speed)).toBe(0);
  // The fallback 42 differs from the slowed speed, so a value that wasn't stored would be noticed.
  expect(store.get('pulseSpeed', 42)).toBe(PULSE.speed);
  go('settings', 'profile');
  go('settings', 'look');
  expect(toggle('Анимация «Пульса»').ariaChecked).toBe('false');
  toggle('Анимация «Пульса»').click();
  toggle('Меньше движения').click();
  // Where less motion is wanted the switch gives way to a note; once that wish is gone it returns,
  // still on, with the speed at 42.
  expect([toggle('Анимация «Пульса»'), $('#pane .pill')!.textContent]).toEqual([null, 'Выключена']);
  toggle('Меньше движения').click();
  expect([toggle('Анимация «Пульса»').ariaChecked, PULSE.speed]).toEqual(['true', 42]);
});

test('amounts follow the currency', () => {
  go('settings', 'region');
  choose('$ USD');
  expect([store.get('cur', ''), toasts().at(-1)]).toEqual(['USD', 'Суммы показаны в валюте: Доллар США']);
  go('settings', 'plan');
  expect($('#pane .c7')!.textContent).toContain('$ в месяц');
  // The currency is held in S as well as in the store, so clearing the storage wouldn't bring
  // roubles back.
  S.cur = 'RUB';
});

test('each user has switches for notifications, which are kept', () => {
  go('settings', 'notif');
  toggle('Почта: Инциденты на серверах').click();
  go('settings', 'look');
  go('settings', 'notif');
  expect(toggle('Почта: Инциденты на серверах').matches(':checked')).toBe(true);
  // The key carries the user's id, which keeps one user's switches apart from another's. No save
  // bar appears, as a switch is stored at once.
  expect(Object.keys(store.get('typed', {}))).toEqual([`notifications-${ME.id}`]);
  expect($('.save-bar')).toBeNull();
});

test("the company's data are checked, kept, and stand on its papers", async () => {
  go('settings', 'company');
  // The weighted sum of the first nine digits is 153; modulo 11 that is 10, and modulo 10 it is 0,
  // but the number ends in 1.
  await userEvent.fill($('#b')!, '7704123451');
  await userEvent.selectOptions($('#to')!, '08:00');
  await userEvent.click($('.save-bar .pri')!);
  expect(errors()).toEqual(['Контрольная цифра ИНН не сходится. Проверьте номер', 'Должно быть позже начала']);
  await userEvent.fill($('#n')!, 'ООО «Новое имя»');
  // Spaces are allowed while typing and gone from the stored number. Its sum is 267, which leaves
  // 3 modulo 11, the last digit.
  await userEvent.fill($('#b')!, '77 07 083893');
  await userEvent.selectOptions($('#to')!, '18:30');
  await userEvent.click($('.save-bar .pri')!);
  expect([errors(), $('.save-bar')]).toEqual([[], null]);
  go('settings', 'look');
  go('settings', 'company');
  expect(['n', 'b', 'from', 'to'].map((id) => $<HTMLInputElement>(`#${id}`)!.value)).toEqual([
    'ООО «Новое имя»',
    '7707083893',
    '09:00',
    '18:30',
  ]);
  expect([ruOrg(), workWeek.get()]).toMatchObject([{ n: 'ООО «Новое имя»', inn: '7707083893' }, { to: '18:30' }]);
  const paper = invoicePaper({
    id: 'СЧ-1',
    cl: 'ООО',
    biz: 'tech',
    lines: [],
    vat: '22',
    sum: 0,
    date: '',
    due: '',
    st: 'wait',
  });
  expect(paper).toContain('7707083893');
});

test('a second window takes back nothing of the company that it hasn’t changed; the reset takes back all', async () => {
  const before = structuredClone(ruOrg());
  go('settings', 'company');
  // Plays the other window: both values change behind the open form, which isn't redrawn and still
  // shows the old ones.
  xUpdate('rulegal', 'ЮЛ-01', { addr: 'Казань' }, { norefresh: true });
  workWeek.set({ to: '20:00' });
  await userEvent.fill($('#n')!, 'ООО «Второе окно»');
  await userEvent.selectOptions($('#off')!, 'Воскресенье');
  await userEvent.click($('.save-bar .pri')!);
  // Saving writes just the fields touched here. The closing time 20:00 and the address survive,
  // and the form shows the new address afterwards.
  expect([ruOrg().n, workWeek.get()]).toEqual(['ООО «Второе окно»', { to: '20:00', off: 'Воскресенье' }]);
  expect([ruOrg().addr, $<HTMLInputElement>('#addr')!.value]).toEqual(['Казань', 'Казань']);
  DB.reset();
  expect(ruOrg()).toEqual(before);
});

test('whoever may not run the system looks the company up, and sees no bills without the right to finance', async () => {
  go('settings', 'company');
  await userEvent.fill($('#n')!, 'ООО «Чужое»');
  // The right is lost while the form is being filled in, so saving has to check it again and not
  // rely on the form having been open.
  XS.asRole = 3;
  await userEvent.click($('.save-bar .pri')!);
  expect(toasts().at(-1)).toContain('«Безопасность»');
  $('.save-bar')!.remove();
  go('settings', 'company');
  // Without the right there are plain facts in place of inputs, and the refused name isn't among
  // them.
  expect([$('#pane input'), $('#pane .facts')!.textContent.includes('Чужое')]).toEqual([null, false]);
  go('settings', 'plan');
  expect([$('[data-a=planBill]'), $('#pane .empty b')!.textContent]).toEqual([null, 'Нет доступа']);
});

test('the plan counts who and what is there', () => {
  const usage = () => $$('#pane .panel small').map((el) => el.textContent);
  go('settings', 'plan');
  const [people, tokens, , services] = usage();
  expect($('#side .usage')!.textContent).toContain(tokens);
  expect(AI_TOKENS.used).toBeLessThan(AI_TOKENS.limit);
  const service = INTEG.find(({ on }) => on)!;
  // Changes one source of each count directly; the tab is opened again below because nothing else
  // redraws it.
  BIZ[0].staff += 8;
  service.on = false;
  go('settings', 'plan');
  const counted = usage();
  expect([counted[0] === people, counted[3] === services]).toEqual([false, false]);
  go('security', 'overview');
  // Given a string, toMatch looks for it within the text: the plan must count the same people as
  // the security overview.
  expect(counted[0]).toMatch(`${$('#pane .kpi .value')!.textContent} из `);
  // Changed past the records, so both values are put back by hand.
  BIZ[0].staff -= 8;
  service.on = true;
});
