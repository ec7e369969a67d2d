/*
 * Takes the wizard for a new business through its five steps in a browser page and checks what it
 * refuses, what it remembers and what it leaves behind. The steps run from name and numbers over
 * modules and roles to the launch, and launch() below goes through them for tests that need a
 * finished business. From there the tests follow the new record into the rest of the program: cash
 * desk, invoices, users, taxes and the launch plan on its dashboard. They share the records, the
 * signed-in persona and the open window, so these are set or cleared around each test.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { AUDIT, BIZ, BIZ_BY, companyOf, INVOICES, ME, NOTIFS, TAX } from '#data';
import { $, $$, A, closeModal, element, html, S, topModal } from '#kit';
import { invoicePaper } from '#record-types/printing/invoice.ts';
import { DB, mkBin, XS, xBusinesses, xCreate, xForm, xGet, xUpdate } from '#records';
import { admU } from '#roles/admin/users.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { cmdItems, go, link, MODS, type Module, setBiz } from '#shell';
import { text, words } from '../page/read.ts';
import { expectSound } from '../page/sound.ts';
import { expectUsable } from '../page/usable.ts';
import '../page/whole.ts';
import { drawn } from '../page/drawn.ts';
import { restart } from '../records/restart.ts';

// What the page consists of comes after the page itself.
const { aiAnswer } = await import('#assistant/answers/answer.ts');
const { BIZ_MODS } = await import('#industries/sets/module-sets.ts');
const { addTemplate, TPL, TPL_BY } = await import('#industries/sets/templates.ts');
const { launchSteps } = await import('#industries/wizard/launch-steps.ts');
/**
 * Kept as a whole namespace, because asked.WZ then reads the wizard's state as it is at that
 * moment, even if begin() has put a new object there. A copy taken here could go stale.
 */
const asked = await import('#industries/wizard/state.ts');

beforeEach(() => {
  // The owner may open a business, which the accountant further down may not. The holding page is
  // where the addBiz button stands.
  personaSet('owner', { silent: true });
  go('holding');
});
afterEach(() => {
  // Passing true closes the window without asking about typed input. A plain closeModal() would
  // leave the question open for the next test.
  closeModal(true);
  for (const el of $$('.toast')) el.remove();
  DB.reset();
});

/**
 * The check digits have to be right, or the first step refuses them. For the ИНН, the first nine
 * digits times 2, 4, 10, 3, 5, 9, 4, 6 and 8 add up to 169, which leaves 4 when divided by 11, and
 * 4 is its last digit.
 */
const NUMBERS = { ИНН: '7704182504', КПП: '770401001', ОГРН: '1027700123450' };

/**
 * Takes the last match, since a window comes after the page beneath it, where a button may have
 * the same name. The name must match exactly, as "Бизнес" is also part of longer ones.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true }).last();
const field = (label: string) => page.getByLabelText(label).element() as HTMLInputElement;
const on = () => button('Далее').click();
const title = () => text('.modal header p');
const toasts = () => $$('.toast').map(words).join();
/**
 * Calls the action as a click would, with an element that carries data-t when a template is named
 * and nothing otherwise.
 */
const open = (t?: string) => A.bizWizard!(element(html`<i${t && html` data-t="${t}"`}></i>`));

async function fill(values: Record<string, string>): Promise<void> {
  for (const [label, value] of Object.entries(values)) await page.getByLabelText(label).fill(value);
}

/** What is said below a field. */
const said = (label: string) => words(field(label).closest('.field')!.querySelector('.fh'));

/** Opens a business and leaves what isn't named as the template has it. */
async function launch(
  name: string,
  template?: string,
  emails: Record<string, string> = {},
  ИНН = NUMBERS.ИНН,
): Promise<string> {
  open(template);
  // ИНН stands after the spread, so the number passed in wins over the one from NUMBERS.
  await fill({ 'Название бизнеса': name, ...NUMBERS, ИНН });
  // Two steps lead to the roles, where the address fields are, and two more to the last step with
  // its launch button. The window that reports success stays open, so callers close it or go on
  // from it.
  await on();
  await on();
  await fill(emails);
  await on();
  await on();
  await button('Запустить бизнес').click();
  return BIZ.at(-1)!.id;
}

test('a new café sells at a point of its own, as itself', async () => {
  const id = await launch('Двор', 'horeca');
  setBiz(id);
  closeModal(true);
  go('pos', 'pos');
  expect(text('#view .empty b')).toBe('Нет открытых смен');
  // A new business has a point of its own but no open shift, and without a shift nothing can be
  // sold. The form is accepted as it comes up.
  await button('Открыть смену').click();
  await button('Создать').click();
  closeModal(true);
  go('pos', 'pos');
  expect($$('#posPt option').map(words)).toEqual([expect.stringMatching(/^Двор, Москва · /)]);
  await page.getByText('Капучино 300 мл').click();
  await button('Наличные').click();
  await button('Пробить чек').click();
  expect(text('.receipt header')).toMatch(/ПРИХОДООО «Двор», ИНН 7704182504Двор, Москва/);
  closeModal(true);
  // Others don't see it, and the holding does.
  setBiz('cafe');
  expect($$('#posPt option')).toHaveLength(3);
  setBiz('all');
  // Five are the three of the café, the one just opened and one more elsewhere in the holding.
  expect($$('#posPt option')).toHaveLength(5);
});

test('every way to a new business leads to the wizard', async () => {
  const ways = [
    () => $('[data-a=addBiz]')!.click(),
    () => xForm('biz'),
    () => A.xCreateT!(element(html`<i data-t="biz"></i>`)),
    () =>
      cmdItems()
        .find(({ label }) => label === 'Новый бизнес по шаблону')!
        .run(),
    () => aiAnswer('Открой новый бизнес'),
    () => aiAnswer('Создай бизнес Северный двор'),
  ];
  for (const way of ways) {
    // Some ways answer at once and others later, and awaiting suits both.
    await way();
    expect(title()).toBe('Шаг 1 из 5 · Бизнес');
    // The last way stays open, because the name it took from the sentence is read below. The
    // others have nothing typed, so they close without a question.
    if (way !== ways.at(-1)) closeModal();
  }
  expect(field('Название бизнеса').value).toBe('Северный двор');
  closeModal(true);
  personaSet('acc', { silent: true });
  open();
  expect(topModal()).toBeUndefined();
});

// What is typed is cleaned before it is judged: spaces, dashes and Cyrillic letters go, and Latin
// ones in a КПП become capitals. "77 04" thus keeps 4 of 10 digits and asks for 6 more, while
// "7704аб01001" shrinks to nine digits and is complete.
test.each([
  ['ИНН', '77 04', '7704', 'Ещё 6 знаков'],
  ['ИНН', '7704123451', '7704123451', 'Контрольная цифра не сходится'],
  ['ИНН', '7704-12-3450', '7704123450', 'Контрольная цифра сходится'],
  ['КПП', '7704аб01001', '770401001', 'Формат верный'],
  ['КПП', '7704ab001', '7704AB001', 'Формат верный'],
  ['КПП', '77040100', '77040100', 'Ещё 1 знак'],
  ['ОГРН', '1027700123451', '1027700123451', 'Контрольная цифра не сходится'],
])('%s «%s» is read as %s: %s', async (label, typed, kept, hint) => {
  open();
  await fill({ [label]: typed });
  expect([field(label).value, said(label)]).toEqual([kept, hint]);
});

test('the first step says at the field what is wrong', async () => {
  open();
  // The rows build on each other: every one mends what the row before complained about and keeps
  // the rest, so they can't be reordered. Names are compared without outer spaces or case. The
  // number 7704123450 has a right check digit and is refused because a company already has it, and
  // the one with 12 digits has the length used for persons.
  const steps: [Record<string, string>, string, string][] = [
    [{}, 'Название бизнеса', 'Введите название бизнеса'],
    [{ 'Название бизнеса': ' tarvik TECH ' }, 'Название бизнеса', 'Бизнес «tarvik TECH» уже есть в холдинге'],
    [{ 'Название бизнеса': 'Двор' }, 'ИНН', 'Введите ИНН'],
    [{ ИНН: '500100732259' }, 'ИНН', 'ИНН организации — 10 цифр'],
    [{ ИНН: '7704123451' }, 'ИНН', 'Контрольная цифра ИНН не сходится'],
    [{ ИНН: '7704123450' }, 'ИНН', 'Уже есть: «ООО «Тарвик Ритейл Рус»»'],
    [{ ИНН: NUMBERS.ИНН }, 'КПП', 'КПП — 9 знаков: 4 цифры, 2 знака, 3 цифры'],
    [{ КПП: NUMBERS.КПП }, 'ОГРН', 'ОГРН — 13 цифр с верной контрольной цифрой'],
  ];
  for (const [values, label, message] of steps) {
    await fill(values);
    await userEvent.keyboard('{Enter}');
    // The focus has to move to the faulty field as well, so that typing can go on there.
    expect([said(label), document.activeElement]).toEqual([message, field(label)]);
  }
  await fill({ ОГРН: NUMBERS.ОГРН });
  expect($('.modal .err')).toBeNull();
  await userEvent.keyboard('{Enter}');
  expect(title()).toBe('Шаг 2 из 5 · Модули');
});

test('another template brings its own modules, regime and roles, but forgets nobody who is invited', async () => {
  open();
  const regime = () => field('Налоговый режим').value;
  expect([regime(), field('Руководитель').value]).toEqual(['usn15', ME.name]);
  await page.getByText('Розница и e-commerce').click();
  expect(regime()).toBe('osno');
  // Until now the regime followed the template, from usn15 to osno. Once chosen by hand it must
  // stay, whichever template comes next.
  await page.getByLabelText('Налоговый режим').selectOptions('ausn');
  await page.getByText('Кофейни и рестораны').click();
  expect(regime()).toBe('ausn');

  await fill({ 'Название бизнеса': 'Двор', ...NUMBERS });
  await on();
  // Clears every module, since the step can't be left with none. The button then brings back the
  // template's choice, a number between 10 and 19.
  for (const box of $$<HTMLInputElement>('.modal :checked')) box.click();
  await on();
  expect(toasts()).toContain('Выберите хотя бы один модуль');
  await button('Как в шаблоне').click();
  expect(text('.modal [role=status]')).toMatch(/^1\d модулей выбрано/);
  await on();
  // One role gets an address and the added one doesn't. When the template changes later, the
  // cashier must still be there with the address, while the baker, whom nobody was invited for,
  // goes.
  await fill({ 'Почта: Кассир': 'kassa@dvor.ru', 'Название новой роли': 'Пекарь' });
  await userEvent.keyboard('{Enter}');
  expect(field('Почта: Пекарь').value).toBe('');
  await button('Бизнес').click();
  expect(field('ИНН').value).toBe(NUMBERS.ИНН);
  await page.getByText('Розница и e-commerce').click();
  await on();
  await on();
  expect([field('Почта: Кассир').value, page.getByLabelText('Почта: Пекарь').query()]).toEqual(['kassa@dvor.ru', null]);
  await on();
  // The bank is asked for by itself.
  expect(field('Банк').value).toBe('СберБизнес');
  expect($$('.wizard [role=switch]').map(({ ariaLabel }) => ariaLabel)).not.toContain('СберБизнес');
});

test('roles can be added, removed and brought back, and have to have right addresses', async () => {
  open('invest');
  await fill({ 'Название бизнеса': 'Двор', ...NUMBERS });
  await on();
  await on();
  const names = () => $$('.wizard .item b').map(words);
  // Roles are compared without regard to case, and the toast names the one that exists in its own
  // spelling.
  await fill({ 'Название новой роли': 'ТРЕЙДЕР' });
  await userEvent.keyboard('{Enter}');
  expect(toasts()).toContain('Роль «Трейдер» уже есть');
  await fill({ 'Почта: Трейдер': 'trader@dvor.ru' });
  // A role in the middle is removed, and the address must stay with its own role and not slip to
  // another row.
  await button('Убрать роль «Риск-менеджер»').click();
  expect($$<HTMLInputElement>('.wizard .item input').map(({ value }) => value)).toEqual(['trader@dvor.ru']);
  await button('Убрать роль «Трейдер»').click();
  expect(text('.wizard')).toContain('Ролей нет. Добавьте хотя бы руководителя.');
  // The refused "ТРЕЙДЕР" may still stand in the field, and a name left there counts as a role on
  // the way to the next step. It is emptied so that the list really has none.
  await fill({ 'Название новой роли': '' });
  await on();
  expect(toasts()).toContain('Добавьте хотя бы одну роль');
  await button('Вернуть').click();
  expect(names()).toEqual(['Трейдер']);
  await fill({ 'Почта: Трейдер': 'trader@' });
  await userEvent.keyboard('{Enter}');
  expect(toasts()).toContain('Проверьте почту для роли «Трейдер»');
  // This address has the right form but belongs to a user already. The step stays where it is,
  // with the focus on the role concerned.
  await fill({ 'Почта: Трейдер': 'R.Ladynin@tarvik.ru' });
  await on();
  expect(toasts()).toContain('Почта R.Ladynin@tarvik.ru уже занята');
  expect([title(), document.activeElement]).toEqual(['Шаг 3 из 5 · Роли и люди', field('Почта: Трейдер')]);
  // What is typed counts without a press on the button, too.
  await fill({ 'Почта: Трейдер': '', 'Название новой роли': 'Аналитик' });
  await on();
  await button('Роли и люди').click();
  expect(names()).toEqual(['Трейдер', 'Аналитик']);
});

test('what has been typed is only thrown away on purpose', async () => {
  open();
  // An untouched form closes at once. After typing, the same key asks first, and both answers are
  // tried: going on keeps the text, and closing the form leaves the 8 businesses as they were.
  await userEvent.keyboard('{Escape}');
  expect(topModal()).toBeUndefined();
  open();
  await userEvent.keyboard('Двор{Escape}');
  await button('Продолжить редактирование').click();
  expect(field('Название бизнеса').value).toBe('Двор');
  await button('Отмена').click();
  await button('Закрыть форму').click();
  expect([topModal(), BIZ.length]).toEqual([undefined, 8]);
});

test('what has been typed is there after a restart, until it is given up or the business is there', async () => {
  open('invest');
  await fill({ 'Название бизнеса': 'Двор', ...NUMBERS });
  await on();
  await on();
  await fill({ 'Почта: Трейдер': 'trader@dvor.ru' });
  // The window is closed by force in the course of the restart, and that must not count as giving
  // the input up. Further down, a plain close followed by the button in the question does.
  await restart(() => closeModal(true));
  open();
  expect([field('Название бизнеса').value, field('ИНН').value]).toEqual(['Двор', NUMBERS.ИНН]);
  await on();
  await on();
  expect(field('Почта: Трейдер').value).toBe('trader@dvor.ru');
  closeModal();
  await button('Закрыть форму').click();
  open();
  expect(field('Название бизнеса').value).toBe('');
  closeModal();
  await launch('Двор');
  closeModal();
  // Another window still asks about it.
  delete asked.WZ.done;
  asked.keepEntered();
  open();
  expect(field('Название бизнеса').value).toBe('');
});

test('a launched business has all that the wizard has asked for, and has it after a restart', async () => {
  const id = await launch('Fitness Pro Moscow', 'horeca', {
    'Почта: Бариста': 'ivan@fitness-pro.ru',
    'Почта: Кассир': 'olga@fitness-pro.ru',
  });
  // The id is made of the name's letters in lower case, cut to ten: fitnesspromoscow becomes
  // fitnesspro.
  expect(id).toBe('fitnesspro');
  expect(text('.modal')).toMatch(/«Fitness Pro Moscow» в холдинге.*приглашения отправлены.*Заполнить «Касса и смены»/);
  expect(NOTIFS[0]).toMatchObject({ t: 'Бизнес «Fitness Pro Moscow» запущен' });
  // The newest entry comes first, so this list reads backwards: the business and its legal entity
  // are created before anybody is invited.
  expect(AUDIT.slice(0, 4).map(({ what, obj }) => `${what}: ${obj}`)).toEqual([
    'Пригласил пользователей: 2 человека в Fitness Pro Moscow',
    expect.stringMatching(/^Создал бизнес по шаблону: Fitness Pro Moscow, «Кофейни и рестораны», модулей: \d+$/),
    'Создал юрлицо: ЮЛ-07, ООО «Fitness Pro Moscow»',
    expect.stringMatching(/^Создал бизнес: .*Fitness Pro Moscow/),
  ]);
  // From here on everything is read after a restart, so what the launch kept merely in memory
  // would be missing.
  await restart();
  // The staff are the two people invited, not all the roles of the template.
  expect(BIZ_BY[id]).toMatchObject({ short: 'FI', color: '#0F766E', staff: 2, rev: 0 });
  expect(companyOf(id)).toMatchObject({
    n: 'ООО «Fitness Pro Moscow»',
    kind: 'ООО',
    inn: NUMBERS.ИНН,
    reg: 'usn15',
    st: 'active',
  });
  expect([TAX.vatOfBiz(id), BIZ_MODS[id]!.slice(0, 2)]).toEqual(['0', ['pos', 'menu']]);
  go('ru', 'legal');
  expect(text('#view .cards')).toMatch(/ООО «Fitness Pro Moscow» ?ИНН 7704182504 · КПП 770401001/);
  // A copy of an invoice that exists, with the id emptied so that it doesn't pass for the first
  // one.
  const invoice = xCreate('invoice', { ...INVOICES[0], id: '', biz: id, vat: '0' });
  expect(invoicePaper(invoice)).toMatch(/Fitness Pro Moscow.*7704182504 \/ 770401001.*Без НДС: освобождение/s);
  // The invoice itself keeps its rate of 0. The line about the exemption disappears because the
  // paper looks at the company as it is when printed.
  xUpdate('rulegal', companyOf(id)!.id, { vat: '5' });
  expect(invoicePaper(invoice), 'of a company that is exempt no more').not.toContain('освобождение');
  setBiz(id);
  go('dashboard');
  // Two of the six steps count as done right after the launch.
  expect(text('#view')).toMatch(/Fitness Pro Moscow: запуск.*2 из 6 шагов готово.*Кассирolga@.*Бариста.*ivan@/);
});

test('whoever is invited gets a role of the holding, and signs in to that business alone', async () => {
  const id = await launch('Двор', 'horeca', { 'Почта: Кассир': 'olga@dvor.ru' });
  await button('Закрыть').click();
  go('admin', 'users');
  await page.getByRole('button', { name: /^Приглашены/ }).click();
  const row = () => page.getByRole('row', { name: 'olga@dvor.ru' });
  // An invited person starts with the general office role. The list offers other roles of the
  // holding but not the one for outside customers.
  await row()
    .getByRole('button', { name: /^Сотрудник офиса/ })
    .click();
  expect(text('.pop')).toMatch(/Бухгалтер.*Кладовщик/);
  expect(text('.pop')).not.toContain('Клиент B2B');
  await page.getByText('Менеджер по продажам', { exact: true }).last().click();
  await row()
    .getByRole('button', { name: /^Войти от имени/ })
    .click();
  await button('Войти').click();
  // The role shown is the one from the wizard, though a different one was picked in the list just
  // before. Signed in this way, the person sees no business but their own.
  expect(ME).toMatchObject({ name: 'olga@dvor.ru', role: 'Кассир', biz: id, salary: 0 });
  expect([S.biz, xBusinesses().map((biz) => biz.id)]).toEqual([id, [id]]);
  go('settings');
  expect($('#pane [data-save]')).toBeNull();
  await page.getByRole('switch', { name: 'Двухфакторная защита' }).click();
  // The switch has to reach both the signed-in profile and the record in the list of users, or the
  // two would disagree.
  expect([ME.tfa, admU(ME.id)?.tfa]).toEqual([true, true]);
});

// "all" already stands for the whole holding in setBiz, so that name gets a 2, as does "retail".
// Cyrillic names leave no letters for an id and fall back to biz and biz2. "constructor" is cut to
// ten letters, which also keeps it apart from the property that plain objects inherit.
test('no name makes an id that means something else', async () => {
  const ids: string[] = [];
  for (const name of ['All', 'Retail', 'Пекарня', 'Кофейня', 'Constructor'])
    ids.push(await launch(name, 'it', {}, mkBin(ids.length)));
  expect(ids).toEqual(['all2', 'retail2', 'biz', 'biz2', 'constructo']);
  expect(BIZ.slice(-5).map(({ short }) => short)).toEqual(['AL', 'RE', 'ПЕ', 'КО', 'CO']);
  setBiz('all2');
  expect(text('#side .who')).toContain('All');
});

test.each([
  ['it', 'usn6', 'Добавить сотрудников', 'постановки на учёт: «доходы» 6%'],
  ['logistics', 'usn15', 'Загрузить товары и остатки', 'постановки на учёт: «доходы минус расходы» 15%'],
  ['retail', 'osno', 'Заполнить «Касса и смены»', 'ОСНО: НДС 22%'],
  ['clinic', 'ausn', 'Заполнить «Пациенты и приёмы»', 'в течение 30 дней после регистрации'],
])('the plan for «%s» under %s has «%s» and the taxes', (template, reg, first, taxes) => {
  asked.begin(template);
  // Set after begin(), which fills the state from the template, so that the regime of the row is
  // the one the plan is made for.
  asked.WZ.reg = reg;
  const steps = launchSteps();
  // Positions matter here: the third step depends on the template and the sixth on the tax regime.
  expect([steps[2].t, steps[5].s]).toEqual([first, expect.stringContaining(taxes)]);
  // Each leads to a tab that is there, unless the module is yet to come.
  for (const { r, tab } of steps) if (MODS[r]) expect(link(r, tab), `${r}.${tab}`).toBeDefined();
});

test('a further legal entity has no regime of its own and other steps', async () => {
  // Built from the retail template with another id and the ru mark. It is that mark which takes
  // the regime field away, and the company then gets osno with 22% VAT.
  addTemplate({ ...TPL_BY.retail!, id: 'entity', n: 'Ещё одно юрлицо', ru: true });
  try {
    open('entity');
    expect(page.getByLabelText('Налоговый режим').query()).toBeNull();
    expect(said('КПП')).toBe('Для обособленного подразделения — КПП по месту учёта');
    closeModal(true);
    const id = await launch('Двор', 'entity');
    expect(companyOf(id)).toMatchObject({ reg: 'osno', vat: '22', what: '' });
    // This plan has seven steps, of which the first two are done from the start.
    expect(BIZ_BY[id]!.launch!.todo.map(({ d }) => !!d)).toEqual([true, true, false, false, false, false, false]);
  } finally {
    // The template must leave both the list and the lookup, or later tests would find it. It was
    // added last, so pop() takes the right one, and finally does so even when an expectation
    // fails.
    TPL.pop();
    delete TPL_BY.entity;
  }
});

test('a second press launches nothing, nor does one after somebody else has taken the name', async () => {
  open();
  await fill({ 'Название бизнеса': 'Двор', ...NUMBERS });
  for (let step = 1; step < 5; step++) {
    // Looks at each of the five steps before leaving it, the last one after the loop.
    await expectUsable($('.modal')!);
    await on();
  }
  await expectUsable($('.modal')!);
  const other = { ...BIZ[0], id: 'other', name: 'двор' };
  // Nothing is written while the other one is there, which nobody has saved.
  await DB.flush();
  // The name is free while the steps are filled in and taken just before the launch, so it has to
  // be checked again at the end. "двор" and "Двор" count as the same name.
  BIZ.push(other);
  await button('Запустить бизнес').click();
  expect([title(), said('Название бизнеса')]).toEqual(['Шаг 1 из 5 · Бизнес', 'Бизнес «Двор» уже есть в холдинге']);
  BIZ.pop();
  // What was entered is still there after being sent back to the first step, so four presses are
  // enough.
  for (let step = 1; step < 5; step++) await on();
  // Two quick clicks and one direct call of the action may add a single business between them: 8
  // before, 9 after.
  await button('Запустить бизнес').dblClick();
  A.wzDone!(document.body);
  expect([BIZ.length, text('.modal h2')]).toEqual([9, 'Бизнес запущен']);
  await expectUsable($('.modal')!);
});

test('the plan is worked through, left and brought back', async () => {
  const id = await launch('Двор', 'it');
  await button('Перейти к бизнесу').click();
  await expectUsable($('#view')!);
  expect(text('#view')).toContain('Пока никого');
  // The employee is tied to the business by biz, and the panel that was empty a moment ago has to
  // show them.
  xCreate('employee', { name: 'Агния Стожарова', role: 'Тестировщик', email: 'a.stozharova@dvor.ru', biz: id });
  await drawn();
  expect(text('#view')).toContain('Тестировщикa.stozharova@dvor.ru');
  for (const [i, left] of ['осталось 3', 'осталось 2', 'осталось 1', 'Все шаги запуска выполнены'].entries()) {
    // The first two of the six steps are done already, so the ticks start at index 2, and after
    // the first of them three are left.
    $$('#view .launch input')[i + 2].click();
    await drawn();
    expect(toasts()).toContain(left);
  }
  expect(text('#view .launch')).toMatch(/^.*100.*6 из 6 шагов готово.*Бизнес готов к работе/);
  $$('#view .launch input')[0].click();
  expect(AUDIT[0]).toMatchObject({ what: 'Вернул шаг запуска', obj: 'Двор: Проверить реквизиты' });

  await button('Обычный дашборд').click();
  await drawn();
  expect($('#view .launch')).toBeNull();
  // Leaving the plan can be undone. It comes back as it was left, with 5 of 6 steps, since the
  // first one had been unticked.
  await button('Отменить').click();
  await drawn();
  expect(text('#view .launch')).toContain('5 из 6 шагов готово');

  // Who may only look changes nothing.
  XS.asRole = 4;
  const before = JSON.stringify(xGet('biz', id));
  // Both actions are called directly, so a refusal has to come from the actions themselves. The
  // role is set back before the comparison, because a failing expectation would otherwise leave it
  // on for the tests that follow.
  A.launchTick!(element(html`<i data-id="${id}" data-i="3"></i>`));
  A.launchEnd!(element(html`<i data-id="${id}"></i>`));
  XS.asRole = null;
  expect(JSON.stringify(xGet('biz', id))).toBe(before);
});

test('after an hour, the plan says how the services really stand', async () => {
  const id = await launch('Двор', 'edu');
  await button('Перейти к бизнесу').click();
  const services = () => text('#view .c4 .panel:last-child');
  expect(services()).toMatch(/Zoom ?Данные придут в.течение.часа ?Подключается/);
  const { launch: plan } = xGet('biz', id)!;
  // The catalogue doesn't know every service that a template proposes.
  const integ = [...plan!.integ, { n: 'Метеоданные', on: true }];
  // Moves the launch back by 3 600 000 ms, which is one hour, to save the wait. The promise
  // "within the hour" then gives way to the real state: Zoom turns out not to be connected, while
  // a service the catalogue lacks shows as connected because it is switched on.
  xUpdate('biz', id, { launch: { ...plan!, at: plan!.at - 3_600_000, integ } });
  await drawn();
  expect(services()).toMatch(
    /Zoom ?Не подключено ?Подключить.*СберБизнес ?Данные приходят ?Подключено ?Метеоданные ?Данные приходят ?Подключено/,
  );
});

test('every screen can show a business that has just begun', async () => {
  // A business named All gets the id all2, and setBiz must take that for one business and not for
  // the whole holding.
  setBiz(await launch('All', 'production'));
  S.logged = true;
  for (const { id, tabs } of Object.values(MODS) as Module[])
    for (const [tab] of tabs ?? [[undefined]]) {
      go(id, tab);
      expectSound($('#view')!);
    }
});
