/*
 * Puts two records on one page and checks that what is done in one doesn't touch the other. The
 * screen 'pair' draws a card for each probe with its status, fields, files and comments, marked
 * with type and id; 'forms' has two empty places that fillForm fills. The hook empties META and
 * draws 'pair' anew, and the imported probe.ts refills the table. Tests then act in one card
 * through at() and compare both records through both().
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { ROLES } from '#data';
import { $, $$, html, MODALS } from '#kit';
import {
  commentBox,
  commentHTML,
  type Ent,
  fillForm,
  leaveForm,
  META,
  type Row,
  statusButton,
  XDRAFT,
  XS,
  xdFiles,
  xdOverview,
  xGet,
  xMeta,
  xOpen,
  xUpdate,
} from '#records';
import { go, type ModuleId, mod } from '#shell';
import { expectUsable } from '../page/usable.ts';
import { start } from '../shell/frame.ts';
import { button, probe } from './probe.ts';

/** What a screen of its own may show of a record. */
function card(r: Row) {
  const id = String(r.id);
  return html`<section data-t="probe" data-id="${id}">
    ${statusButton('probe', r)}${xdOverview('probe', r)}${xdFiles('probe', r)}
    ${xMeta('probe', id).c.map((comment) => commentHTML('probe', id, comment))}${commentBox('probe', id)}
  </section>`;
}

mod({
  id: 'pair' as ModuleId,
  perm: null,
  name: 'Пара',
  icon: 'box',
  // The rows are read at each drawing, so going to the screen again shows what tests have changed
  // directly.
  render: () => html`<div class="cols">${(probe.rows() as Row[]).map(card)}</div>`,
});

mod({
  id: 'forms' as ModuleId,
  perm: null,
  name: 'Формы',
  icon: 'box',
  render: () =>
    html`<div class="forms">${['a', 'b'].map(
      (own) => html`<section data-id="${own}">
      <div class="form" data-own="${own}"></div><button data-a="xSubmit">Сохранить</button>
    </section>`,
    )}</div>`,
});

/** What stands in the card of the first or the second record. */
const at = (place: number, selector: string) => $(selector, $$('#view section[data-id^=П]')[place])!;
const both = <T>(read: (id: string) => T) => ['П-1', 'П-2'].map(read);

beforeEach(() => {
  META.clear();
  for (const id of ['П-1', 'П-2']) xMeta('probe', id);
  start();
  go('pair');
});

test('fields and statuses change in the record that they stand in', async () => {
  at(1, '[data-k=city]').click();
  // This city makes a reason required in the full form, yet a field changed by itself is saved
  // without it.
  await userEvent.selectOptions(at(1, '[data-k=city] select'), 'Казань');
  at(0, '[data-k=sum]').click();
  await userEvent.fill(at(0, '[data-k=sum] input'), '77');
  // Going on with the other record saves what was typed in this one.
  at(1, '[data-k=sum]').click();
  await userEvent.fill(at(1, '[data-k=sum] input'), '88');
  await userEvent.keyboard('{Enter}');
  await expect.poll(() => both((id) => xGet('probe', id)!.sum)).toEqual([77, 88]);
  expect(both((id) => xGet('probe', id)!.city)).toEqual([undefined, 'Казань']);

  at(1, '[data-a=xdStatus]').click();
  $('.pop [data-v=new]')!.click();
  expect(both((id) => xGet('probe', id)!.st)).toEqual(['new', 'new']);
});

test('a comment stays with its record, half written as well', async () => {
  const field = (place: number) => at(place, '.composer textarea') as HTMLTextAreaElement;
  const said = () => both((id) => xMeta('probe', id).c.map(({ text }) => text));
  // The second comment is begun before the first is sent, so that sending would wipe it out if the
  // cards shared what is being written.
  await userEvent.type(field(1), 'Ещё не');
  await userEvent.type(field(0), 'Первой');
  at(0, '[data-a=xdSend]').click();
  await expect.poll(() => at(0, '.comment .lines')?.textContent).toBe('Первой');
  expect([field(1).value, said()]).toEqual(['Ещё не', [['Первой'], []]]);
  await userEvent.type(field(1), ' всё');
  at(1, '[data-a=xdSend]').click();
  await expect.poll(said).toEqual([['Первой'], ['Ещё не всё']]);

  await expect.poll(() => at(1, '[data-a=xdCmEdit]')).toBeTruthy();
  at(1, '[data-a=xdCmEdit]').click();
  await expect.poll(() => document.activeElement?.matches('#xdEdited')).toBe(true);
  await userEvent.keyboard(' это');
  at(1, '[data-a=xdCmSave]').click();
  at(0, '[data-a=xdReactAdd]').click();
  $('.pop .emoji button')!.click();
  expect(said()).toEqual([['Первой'], ['Ещё не всё это']]);
  expect(both((id) => xMeta('probe', id).c[0].re)).toEqual([{ '👍': 1 }, {}]);

  // Replying puts the author's name into the field, so the comment gets an author other than the
  // one who writes, and the screen is drawn again.
  xMeta('probe', 'П-2').c[0].who = 'Марина Горлицкая';
  go('pair');
  at(1, '[data-a=xdReply]').click();
  at(0, '[data-a=xdAt]').click();
  expect([field(0).value, field(1).value]).toEqual(['@', '@Марина Горлицкая ']);
  // Shown once more in its panel, a record is answered there.
  xOpen('probe', 'П-2', { tab: 'act' });
  // The record now stands on the page twice, in its card and in the drawer, and the focus must go
  // to the one whose button was clicked.
  $('.drawer [data-a=xdReply]')!.click();
  expect($('.drawer')!.contains(document.activeElement)).toBe(true);
});

test('files and documents come to the record that they are meant for, whatever is shown by then', async () => {
  probe.docs = [{ l: 'Договор', name: (r) => `Договор ${r.id}.docx` }];
  go('pair');
  // Only these timers are faked: promises still run, while upload and document stay unfinished
  // until time is advanced.
  vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval'] });
  const input = at(0, '.drop-zone input') as HTMLInputElement;
  // A script can't build a FileList by itself, but a DataTransfer gives one that a file input
  // accepts.
  const files = new DataTransfer();
  files.items.add(new File(['смета'], 'Смета.csv'));
  input.files = files.files;
  input.dispatchEvent(new Event('change', { bubbles: true }));
  at(1, '[data-a=xdGenDoc]').click();
  await Promise.resolve();
  expect(at(0, '.item').textContent).toContain('загрузка 0%');
  expect([at(0, '.stack > .row'), at(1, '.stack > .row')].map((row) => row.textContent.trim())).toEqual([
    'Договор',
    'Mirel готовит…',
  ]);
  // Both are still under way when the screen changes, so the results must find their records
  // without the cards.
  go('dashboard');
  vi.advanceTimersByTime(3000);
  vi.useRealTimers();
  probe.docs = undefined;
  const names = (list: { name?: string }[]) => list.map(({ name }) => name);
  expect(both((id) => names(xMeta('probe', id).f))).toEqual([['Смета.csv'], ['Договор П-2.docx']]);
  expect(both((id) => names(xMeta('probe', id).h))).toEqual([['Смета.csv'], ['Договор П-2.docx']]);
  go('pair');
  at(1, '[data-a=xdFileDel]').click();
  expect(both((id) => xMeta('probe', id).f.length)).toEqual([1, 0]);
});

test('two forms on a page are filled in, checked, saved and left each by itself', async () => {
  go('forms');
  const [first, second] = $$('#view .forms > section');
  // One mock for both forms, called with the record on saving and with nothing on leaving.
  const closed = vi.fn();
  const input = (root: Element, key: string) => $<HTMLInputElement>(`[data-fk=${key}] input`, root)!;
  const save = (root: Element) => $('[data-a=xSubmit]', root)!.click();
  const edit = fillForm(first, probe as Ent, xGet('probe', 'П-1')!, {}, closed);
  const made = fillForm(second, probe as Ent, undefined, { preset: { city: 'Москва' } }, closed);

  await userEvent.fill(input(first, 'sum'), '55');
  // A change elsewhere while a form is open must not take away what was typed: 55 is still saved
  // at the end.
  xUpdate('probe', 'П-2', { sum: 1 });
  await Promise.resolve();
  save(second);
  expect([first, second].map((root) => $('.form > .note', root)!.textContent)).toEqual([
    '',
    'Проверьте поле: Название',
  ]);
  expect(document.activeElement).toBe(input(second, 'name'));
  await userEvent.keyboard('Новая');
  // Something was typed, so leaving asks first: nothing is closed yet, and the draft holds the
  // preset together with the name.
  leaveForm(made);
  expect([closed.mock.calls.length, XDRAFT.probe?.v]).toEqual([0, { city: 'Москва', name: 'Новая' }]);
  button('Продолжить').click();
  // Without the right, which was there when the form was opened.
  probe.perm = 'CRM';
  XS.asRole = ROLES.indexOf('Аналитик');
  save(second);
  expect(probe.rows()).toHaveLength(2);
  XS.asRole = null;
  save(second);
  expect(probe.rows()[0]).toMatchObject({ name: 'Новая', city: 'Москва' });
  expect(closed).toHaveBeenLastCalledWith(probe.rows()[0]);
  expect(XDRAFT.probe).toBeUndefined();

  leaveForm(edit);
  button('Закрыть форму').click();
  expect([closed.mock.lastCall, xGet('probe', 'П-1')!.sum]).toEqual([[], 1234.5678]);
  // The mock removes nothing from the page, so the form that was left can still be saved.
  save(first);
  expect(xGet('probe', 'П-1')!.sum).toBe(55);
  // Saved, it is left without a question.
  leaveForm(edit);
  // Four calls: the new record saved, the edit left, the edit saved, the edit left again.
  expect([MODALS.length, closed.mock.calls.length]).toEqual([0, 4]);
});

test('nothing bears the id of something else', async () => {
  const ids = $$('[id]').map(({ id }) => id);
  // indexOf finds the first bearer of an id, so what remains are repeated ones.
  expect(ids.filter((id, i) => ids.indexOf(id) !== i)).toEqual([]);
  await expectUsable($('.cols')!);
});
