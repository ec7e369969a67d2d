/*
 * Drives record forms and questions in a real browser page, from typing to what is stored, with
 * the probe type as the subject. A test opens a form, fills controls found by their key, presses a
 * button by its label, and then compares the stored record with the messages and toasts on the
 * screen. Several tests change the same record behind an open form, since saving has to weigh what
 * was typed against what is stored by then. Some alter the shared probe descriptor for a while and
 * put it back themselves. The last test covers the text reader that can fill a form from a letter.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { $, $$, closeModal, MODALS, optsHTML } from '#kit';
import { undo, XDRAFT, xAsk, xDelete, xExtract, xForm, xGet, xSet, xSetField, xSetStatus, xUpdate } from '#records';
import { expectUsable } from '../page/usable.ts';
import { button, ctl, input, message, type Probe, probe } from './probe.ts';

/**
 * The cast hides that there may be no such record, so this is for records that the test knows to
 * be there.
 */
const saved = (id: string) => xGet('probe', id) as unknown as Probe;
/**
 * Relies on new records being put at the front of the list.
 */
const newest = () => probe.rows()[0] as unknown as Probe;

test('saving writes what was changed and leaves all else as exact as it was', async () => {
  // A copy is needed, because the stored object itself could change along with the save and then
  // the comparison would prove nothing.
  const before = structuredClone(saved('П-1'));
  xForm('probe', 'П-1');
  await userEvent.fill(input('name'), 'Оснащение двух складов');
  // Tried, and put back.
  await userEvent.selectOptions(input('level'), 'Первый');
  // This is the level that was stored, so it doesn't count as a change: the toast names «Название»
  // alone.
  await userEvent.selectOptions(input('level'), 'Второй');
  button('Сохранить').click();
  expect(MODALS).toHaveLength(0);
  expect(saved('П-1')).toEqual({ ...before, name: 'Оснащение двух складов' });
  expect($('.toast')!.textContent).toContain('Сохранено: «Название»');
});

test('what was typed for a record that is gone by now stays on the screen', async () => {
  xForm('probe', 'П-1');
  await userEvent.fill(input('name'), 'Длинный текст');
  xDelete('probe', 'П-1', { quiet: true });
  button('Сохранить').click();
  // The failed save must leave the form open with its text, as there is no record left that could
  // hold it.
  expect(input('name').value).toBe('Длинный текст');
  expect($('.toast:last-child')!.textContent).toContain('Запись не найдена');
});

test('a typed id that a deleted record may come back with is not taken for another one', async () => {
  // With the name as the key, a typed name acts as the id of the new record. The deleted
  // «Доставка» could return under that id, so it stays taken while «Доставка 2» is free.
  probe.key = 'name';
  xDelete('probe', 'Доставка', { quiet: true });
  xForm('probe');
  await userEvent.fill(input('name'), 'Доставка');
  button('Создать').click();
  expect(message('name')).toBe('Занято: возможно, записью в корзине');
  await userEvent.fill(input('name'), 'Доставка 2');
  button('Создать').click();
  // The descriptor is shared with the other tests, so the key must be the id again before they
  // run.
  probe.key = 'id';
  expect(newest().name).toBe('Доставка 2');
});

test('what has changed while a form was open is written over only by who knows of it', async () => {
  const save = () => {
    button('Сохранить').click();
    // The pattern also matches non-breaking spaces, so the expected text can be written with plain
    // ones. Without a warning in the form the result is undefined.
    return $('.form > .note')?.textContent.replace(/\s/g, ' ');
  };
  probe.F.name!.fixed = (r) => r.st === 'work';
  xForm('probe', 'П-1');
  await userEvent.fill(input('sum'), '198');
  await userEvent.fill(input('name'), 'Другая');
  // Three fields change behind the form. The sum was typed over and needs a warning, the name
  // becomes fixed through the status and falls back to its stored value, and the level was not
  // touched in the form, so it keeps the new 1 without a word.
  xUpdate('probe', 'П-1', { sum: 300, level: 1, st: 'work' });
  expect(save()).toBe(
    'Поле «Сумма» изменилось, пока форма была открыта: сейчас 300 ₽. ' +
      'Поле «Название» уже нельзя изменить, в нём снова прежнее значение. Нажмите «Сохранить» ещё раз, чтобы продолжить.',
  );
  expect([input('name').value, saved('П-1').sum]).toEqual(['Оснащение склада', 300]);
  // The first warning spoke of 300, so it doesn't cover 400. The form warns once more, and the
  // next save writes 198.
  xUpdate('probe', 'П-1', { sum: 400 });
  expect(save()).toContain('сейчас 400 ₽');
  save();
  expect(MODALS).toHaveLength(0);
  expect(saved('П-1')).toMatchObject({ name: 'Оснащение склада', sum: 198, level: 1 });
  expect(xSetField('probe', 'П-1', 'name', 'Другая')).toBe('Это поле уже нельзя изменить');
  probe.F.name!.fixed = undefined;
});

test('a warning is seen, however far the form is scrolled', () => {
  const form = xForm('probe', 'П-1')!;
  const body = $('.modal .body')!;
  body.style.maxHeight = '300px';
  xSet(form, 'sum', 198);
  xUpdate('probe', 'П-1', { sum: 300 });
  // The note appears at the top of the form, so from the very bottom of a low body it would be out
  // of sight unless the form scrolls to it.
  body.scrollTop = body.scrollHeight;
  button('Сохранить').click();
  const top = (el: HTMLElement) => el.getBoundingClientRect().top;
  expect(top($('.form > .note')!)).toBeGreaterThanOrEqual(top(body));
});

test('a number chosen from a list stays a number', async () => {
  xForm('probe', 'П-1');
  await userEvent.selectOptions(input('level'), 'Первый');
  button('Сохранить').click();
  // The value of an option in the page is a string, and toBe would not accept '1' for 1.
  expect(saved('П-1').level).toBe(1);
});

test('a new record needs what is required, with the present values', async () => {
  xForm('probe');
  await userEvent.selectOptions(input('city'), 'Казань');
  // Ctrl+Enter submits like the button. Choosing Казань has made the reason a required field, so
  // two fields are reported, and the first of them gets the focus.
  await userEvent.keyboard('{Control>}{Enter}{/Control}');
  expect(message('name')).toBe('Заполните поле');
  expect(message('why')).toBe('Заполните поле');
  expect($('.form > .note')!.textContent).toContain('Проверьте поля: Название, Почему не Москва');
  expect(document.activeElement).toBe(input('name'));

  // Nothing is clicked before typing, so the text reaches the name just because the failed save
  // moved the focus there. Typing also clears the message.
  await userEvent.keyboard('Новая проба');
  expect(message('name')).toBe('');
  await userEvent.fill(input('why'), 'Там склад');
  await userEvent.selectOptions(input('city'), 'Москва');
  await userEvent.fill(input('sum'), '42 млн ₽');
  await userEvent.keyboard('{Control>}{Enter}{/Control}');
  expect(newest()).toMatchObject({ name: 'Новая проба', city: 'Москва', sum: 42_000_000, st: 'new', tags: [] });
  // The field went away with the condition, and what was typed in it, too.
  expect(newest()).not.toHaveProperty('why');
});

test('what is wrong is said with the control that it is about, and moves nothing', async () => {
  const places = async () => {
    // The dialog moves while it opens, so positions are comparable once its animations have
    // finished.
    await Promise.all(MODALS[0].getAnimations().map((one) => one.finished));
    return [input('name'), input('sum'), button('Создать')].map((el) => el.getBoundingClientRect().y);
  };
  xForm('probe');
  const before = await places();
  await userEvent.fill(input('sum'), 'много');
  await userEvent.tab();
  expect(await places()).toEqual(before);
  button('Создать').click();
  expect(await places()).toEqual(before);
  const said = ['name', 'sum'].map((key) => {
    // The message has to be tied to its control for assistive technology, so it is read through
    // the control's own description and not looked up in the page.
    const { ariaLabel, ariaInvalid, ariaDescribedByElements: notes } = input(key);
    return [ariaLabel, ariaInvalid, notes?.[0].textContent];
  });
  expect(said).toEqual([
    ['Название', 'true', 'Заполните поле'],
    ['Сумма', 'true', 'Введите число, например 42 000 или 4,5 млн'],
  ]);
  // Notes that still say the same aren't read out again.
  const notes = $$('.modal .fh').map((note) => note.firstChild);
  button('Создать').click();
  // Compares the text nodes themselves: equal words in a new node would fail here.
  expect($$('.modal .fh').every((note, i) => note.firstChild === notes[i])).toBe(true);
  await expectUsable(MODALS[0]);
});

test('one record after another, with what stays the same', async () => {
  xForm('probe');
  await userEvent.fill(input('name'), 'Первая');
  await userEvent.selectOptions(input('city'), 'Москва');
  button('Создать и ещё').click();
  expect(newest().name).toBe('Первая');
  // The name is cleared for the next record while the city is kept.
  expect(input('name').value).toBe('');
  expect(input('city').value).toBe('Москва');
  await userEvent.fill(input('name'), 'первая');
  await userEvent.tab();
  // Uniqueness ignores case, so «первая» meets the record made a moment ago.
  expect(message('name')).toBe('Уже есть: «Первая»');
});

test('unsaved work is asked about, and a new record leaves a draft without secrets', async () => {
  xForm('probe');
  // Nothing was typed, so the form closes without a question.
  closeModal();
  expect(MODALS).toHaveLength(0);

  xForm('probe');
  await userEvent.fill(input('name'), 'Черн');
  // Leaving the page gives no chance to ask, so the draft has to be stored at this event, even
  // with a half-typed name.
  dispatchEvent(new Event('pagehide'));
  expect(XDRAFT.probe?.v).toEqual({ name: 'Черн' });
  await userEvent.fill(input('name'), 'Черновая');
  await userEvent.fill(input('key'), 'тайна');
  closeModal();
  // The form is still there beneath the question, and the button closes both.
  expect(MODALS).toHaveLength(2);
  button('Закрыть форму').click();
  expect(MODALS).toHaveLength(0);
  expect(XDRAFT.probe?.v).toEqual({ name: 'Черновая' });
  // Looks at the stored text as a whole, so that the secret would be found under whatever key it
  // was kept.
  expect(localStorage.getItem('kolmo.drafts')).not.toContain('тайна');

  xForm('probe');
  button('Восстановить').click();
  expect(input('name').value).toBe('Черновая');
  button('Создать').click();
  expect(newest().name).toBe('Черновая');
  // Creating the record uses up its draft, or else the next form would offer it again.
  expect(XDRAFT.probe).toBeUndefined();
});

test('a single field is saved through its checks', () => {
  // The result is the message of the failed check, and an empty string means that the value was
  // saved.
  expect(xSetField('probe', 'П-1', 'name', 'Доставка')).toBe('Уже есть: «Доставка»');
  expect(saved('П-1').name).toBe('Оснащение склада');
  expect(xSetField('probe', 'П-1', 'name', 'Склад')).toBe('');
  expect(saved('П-1').name).toBe('Склад');
  // A status isn't reached around the process.
  xSetField('probe', 'П-1', 'st', 'done');
  expect(saved('П-1').st).toBe('new');
});

test('a question gives typed values once they are right', async () => {
  const onOk = vi.fn();
  xAsk({
    title: 'Списать?',
    fields: [
      { k: 'n', l: 'Сколько', t: 'number', def: 5, min: 1, max: 10 },
      { k: 'why', l: 'Причина' },
    ],
    onOk,
  });
  await userEvent.fill(input('n'), '12');
  await userEvent.keyboard('{Enter}');
  expect(message('n')).toBe('Не больше 10');
  await userEvent.fill(input('n'), '7');
  await userEvent.keyboard('{Enter}');
  // Exactly one call shows that the refused 12 never reached the handler. The 7 arrives as a
  // number, and a field left empty as an empty string.
  expect(onOk).toHaveBeenCalledExactlyOnceWith({ n: 7, why: '' });
  expect(MODALS).toHaveLength(0);
});

test('a question with several fields begins at the first that can be changed, and asks before typed work is lost', async () => {
  const ask = (...fields: { k: string; l: string; ro?: boolean }[]) => xAsk({ title: 'Бот', fields, onOk: vi.fn() });
  ask({ k: 'market', l: 'Инструмент', ro: true }, { k: 'sum', l: 'Капитал' });
  // The first field is read-only, so the focus passes it by.
  expect(document.activeElement).toBe(input('sum'));
  await userEvent.keyboard('5');
  closeModal();
  button('Продолжить редактирование').click();
  // Going on with the form must close just the question and keep the typed 5.
  expect([MODALS.length, input('sum').value]).toEqual([1, '5']);
  closeModal();
  button('Закрыть форму').click();
  expect(MODALS).toHaveLength(0);

  ask({ k: 'why', l: 'Причина' });
  await userEvent.keyboard('5');
  closeModal();
  expect(MODALS, 'a single answer is soon typed again').toHaveLength(0);
});

test('a question that begins with choices begins at them', () => {
  xAsk({
    title: 'Новый бот',
    fields: [
      optsHTML('how', [
        ['a', 'Сетка', ''],
        ['b', 'Арбитраж', ''],
      ]),
      { k: 'n', l: 'Сколько', t: 'number' },
    ],
    onOk: vi.fn(),
  });
  // The choices are ready HTML and not a field description, yet they come before the number and
  // must get the focus.
  expect(document.activeElement).toBe($('[name=how]'));
});

test('a form offers the statuses that the record goes to and that ask for nothing it does not hold', async () => {
  const offered = () => $$<HTMLInputElement>('input', ctl('st')).map(({ value }) => value);
  xForm('probe', 'П-1');
  expect(offered()).toEqual(['new', 'work']);
  await userEvent.click($('[value=work]', ctl('st'))!);
  // The step is checked against the status at the time of saving, not the one the form was opened
  // with. From «Готова» there is no way to «В работе», but once the record is «Новая» again the
  // same choice goes through.
  xUpdate('probe', 'П-1', { st: 'done' });
  button('Сохранить').click();
  expect(message('st'), 'meanwhile it has gone on').toBe('Из статуса «Готова» нельзя перейти в «В работе»');
  xUpdate('probe', 'П-1', { st: 'new' });
  button('Сохранить').click();
  expect(saved('П-1').st).toBe('work');

  xForm('probe', 'П-1');
  expect(offered(), 'no result, which would be asked for').toEqual(['new', 'work']);
  closeModal(true);
  // Now the form has a field for the result, so it can ask for it itself and may offer «Готова».
  // The field is taken off again as soon as the form is built, as the descriptor is shared.
  probe.fields.push({ k: 'result', t: 'text', l: 'Итог', req: true, when: (r) => r.st === 'done' });
  xForm('probe', 'П-1');
  probe.fields.pop();
  expect(offered()).toEqual(['new', 'work', 'done']);
});

test('a status changes by the process, with what it requires, and can be taken back', async () => {
  xSetStatus('probe', 'П-1', 'done', { byHand: true });
  // There is no direct step from new to done, so the request changes nothing and doesn't even ask
  // for a result.
  expect(saved('П-1').st).toBe('new');
  expect(MODALS).toHaveLength(0);

  xSetStatus('probe', 'П-2', 'done', { byHand: true });
  // The status waits for the answer, and an empty answer is refused.
  expect(saved('П-2').st).toBe('work');
  button('Подтвердить').click();
  expect(message('result')).toBe('Заполните поле');
  await userEvent.fill(input('result'), 'Успех');
  button('Подтвердить').click();
  expect(saved('П-2')).toMatchObject({ st: 'done', result: 'Успех' });
  undo();
  // Undo takes back the status but leaves the result, so what was typed isn't lost.
  expect(saved('П-2')).toMatchObject({ st: 'work', result: 'Успех' });
});

test('what a status asks for is answered too late once the record has gone on', async () => {
  // Brings the record back to work, opens the question, lets something happen to the record and
  // only then confirms. It returns the last toast, which must give the reason for the refusal.
  const answer = async (meanwhile: () => unknown) => {
    xUpdate('probe', 'П-2', { st: 'work' });
    xSetStatus('probe', 'П-2', 'done', { byHand: true });
    await userEvent.fill(input('result'), 'Успех');
    meanwhile();
    button('Подтвердить').click();
    return $('.toast:last-child p')!.textContent;
  };
  const moved = await answer(() => xUpdate('probe', 'П-2', { st: 'new' }));
  expect([moved, saved('П-2').st]).toEqual(['Из статуса «Новая» нельзя перейти в «Готова»', 'new']);
  const done = await answer(() => xUpdate('probe', 'П-2', { st: 'done', result: 'Отказ' }));
  // The status is the wanted one already, but it was reached with another result, and «Отказ» must
  // not be replaced by «Успех».
  expect([done, saved('П-2').result]).toEqual(['Статус уже «Готова»: введённое не сохранено', 'Отказ']);
  expect(await answer(() => xDelete('probe', 'П-2', { quiet: true }))).toBe('Запись не найдена');
});

test('the assistant reads a letter', async () => {
  const letter = `Добрый день! Меня зовут Ирина Соболева, ООО «Северный терминал», ИНН/КПП 7707083893/773601001.
    Счёт 40702 810 4 3800 0123456, к/с 30101 810 4 0000 0000225, БИК 044525225. Город Казань.
    Просим 12 стеллажей до 20.11.2019 на сумму 18,5 млн ₽. 8 916 204-37-15, i.soboleva@terminal-sever.ru.`;
  // Numbers come out in different shapes: the account keeps the spaces of the letter while the
  // correspondent account loses them, and 18,5 млн becomes 18 500 000. The pair after ИНН/КПП is
  // split at the slash, and what isn't found is undefined.
  expect(xExtract(letter)).toEqual({
    first: 'Добрый день! Меня зовут Ирина Соболева, ООО «Северный терминал», ИНН/КПП 7707083893/773601001.',
    person: 'Ирина Соболева',
    company: 'Северный терминал',
    bin: '7707083893',
    kpp: '773601001',
    ogrn: undefined,
    iban: '40702 810 4 3800 0123456',
    ks: '30101810400000000225',
    bik: '044525225',
    city: 'Казань',
    date: '20 ноя 2019',
    amount: 18_500_000,
    phone: '+7 (916) 204-37-15',
    email: 'i.soboleva@terminal-sever.ru',
  });
  // A company may also be named without quotes. A city after «из» must not be taken for one.
  for (const [text, company] of [
    ['Компания Ромашка просит счёт', 'Ромашка'],
    ['Пишу из Lorenna Trade', 'Lorenna Trade'],
    ['Мы из Казани', undefined],
  ])
    expect(xExtract(text!).company).toBe(company);
  // The digits 89162043715 inside this account look like a phone number, but they are part of a
  // longer one.
  expect(xExtract('счёт 40702810891620437150').phone).toBeUndefined();
  // The first number has a wrong check digit, so the reader passes it by and takes the next.
  expect(xExtract('ИНН 7707083894, верный 500100732259').bin).toBe('500100732259');
  // The year stands right before the amount and must not be joined to it as 2 026 500 000.
  expect(xExtract('В 2026 500 000 руб. на ремонт').amount).toBe(500_000);
  expect(xExtract('Бюджет 1,2 миллиона, ждём до мая').amount).toBe(1_200_000);
  expect(xExtract('на сумму 1.234.567 руб').amount).toBe(1_234_567);
  expect(xExtract('Сумма 5 к оплате').amount).toBe(5);

  // Just setTimeout is faked, so that the wait for the recognised text can be skipped while the
  // rest of the page runs on as usual.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  xForm('probe');
  button('Mirel').click();
  $<HTMLTextAreaElement>('.autofill textarea')!.value = letter;
  button('Распознать').click();
  vi.runAllTimers();
  vi.useRealTimers();
  expect(input('sum').value).toBe('18\u00a0500\u00a0000');
  expect(ctl('name').parentElement!.classList).toContain('filled');
});
