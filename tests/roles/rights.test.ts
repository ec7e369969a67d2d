/*
 * Checks what each role may open, change and see, from the computed levels to the buttons, rows,
 * messages and drafts on the page. pEnt and pMod are asked about a role directly; can, xRows and
 * the forms answer for the current persona, so personaApply has to come first. POV holds the
 * administrator's changes to the rights and is shared by the tests.
 */
import { afterEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { CANDS, CO, ME } from '#data';
import { $, $$ } from '#kit';
import { type Act, can, denyMsg, ENT, XDRAFT, xCreate, xForm, xModDenied, xPickItems, xRows } from '#records';
import { PER_BY } from '#roles/personas/personas.ts';
import { POV, pEnt, pMod } from '#roles/rights/levels.ts';
import { personaApply } from '#roles/switching/apply.ts';
import { closeAll, go, MODS } from '#shell';
import { latest } from '#shell/live/feed.ts';
import { offered } from '../record-types/by-hand.ts';

afterEach(() => {
  closeAll();
  // The entries are deleted one by one because POV is an imported binding and can't be replaced.
  // The persona is applied last, when the changed rights are gone.
  for (const id in POV) delete POV[id];
  personaApply();
});

test.each([
  // A type that the role doesn't name has the level of its module, also where the administrator has changed that.
  ['support', 'deal', 'read'],
  ['marketing', 'campaign', 'none'],
  // What the role names stays.
  ['manager', 'invoice', 'full'],
  ['manager', 'deal', 'own'],
  // Everybody books rooms and sends requests; who works on a department's requests sees those of others.
  ['cafe', 'booking', 'own'],
  ['sales', 'req', 'own'],
  ['acc', 'req', 'full'],
  // Partners have none of what the holding's people have.
  ['client', 'req', 'none'],
  ['client', 'ticket', 'read'],
  ['supplier', 'supplier', 'none'],
  ['cfo', 'nothing', 'none'],
  ['owner', 'nothing', 'full'],
])('a %s has for records of the type "%s" the level "%s"', (role, type, level) => {
  // Both changes hold for each row of the table. Marketing's campaigns follow their module down to
  // none, while the manager's invoices stay full although finance is closed.
  POV.marketing = { marketing: 'none' };
  POV.manager = { finance: 'none' };
  expect(pEnt(PER_BY()[role], type)).toBe(level);
});

test('a partner opens the portal, the messages and the settings alone', () => {
  const { client } = PER_BY();
  // The names come in the order of MODS, and toEqual depends on it.
  expect(Object.keys(MODS).filter((id) => pMod(client, id) !== 'none')).toEqual(['settings', 'client', 'chat']);
  // The way to those who look after them can't be closed.
  POV.client = { chat: 'none' };
  expect(pMod(client, 'chat')).toBe('full');
});

test.each<[string, string, Act[], string]>([
  ['support', 'deal', ['view'], 'Роль «Руководитель поддержки» может только просматривать раздел «Сделки»'],
  [
    'manager',
    'deal',
    ['view', 'create', 'edit'],
    'Роль «Менеджер по продажам» не может удалять записи раздела «Сделки»',
  ],
  ['guard', 'deal', [], 'Роль «Охранник» не работает с разделом «Сделки». Если доступ нужен, отправьте заявку в IT'],
  [
    'client',
    'deal',
    [],
    'Роль «Клиент B2B» не работает с разделом «Сделки». Если доступ нужен, напишите вашему менеджеру',
  ],
])('a %s is told what they can’t do with records of the type "%s"', (role, type, may, refusal) => {
  personaApply(role);
  const acts: Act[] = ['view', 'create', 'edit', 'delete'];
  // Filtering a fixed list keeps the order of the acts, so the expected arrays must list them as
  // view, create, edit, delete.
  expect([acts.filter((act) => can(type, act)), denyMsg(type, 'delete')]).toEqual([may, refusal]);
});

test.each([
  ['cms', 'media', 'mediaDel'],
  ['cms', 'editor', 'edPublish'],
  ['hr', 'okr', 'okrCheck'],
])('who may only look at the module "%s" changes nothing in its tab "%s"', async (module, tab, action) => {
  POV.marketing = { [module]: 'read' };
  personaApply('marketing');
  go(module, tab);
  // The tab may be drawn some time after go() returns, so the button is waited for.
  await expect.poll(() => $(`#view [data-a=${action}]`)).not.toBeNull();
  const button = $<HTMLButtonElement>(`#view [data-a=${action}]`)!;
  expect(button.disabled).toBe(true);
  // A click on a disabled button does nothing. Enabling it by hand lets the click through and
  // shows that the action itself refuses: no modal opens, and the last toast gives the reason.
  button.disabled = false;
  button.click();
  expect([$('.modal'), $$('.toast').at(-1)?.textContent]).toEqual([
    null,
    expect.stringContaining('только просматривать'),
  ]);
});

test('who asks for something decides neither on that nor on a guest', () => {
  const request = (type: string, values = {}) => xCreate(type, values, { quiet: true });
  const acts = () => {
    // The name is read on each call, so the leave and the guest belong to whichever persona is
    // current, and acts() makes fresh records each time.
    const { name } = ME;
    const leave = request('leave', { who: name, type: 'vac', from: '1 июн 2041', to: '2 июн 2041' });
    // For each of the three records the first action on offer is returned, or undefined when there
    // is none, as with the employee's own leave.
    return [leave, request('visitor', { n: 'Гость', host: name }), request('req', { t: 'Мышь', dept: 'IT' })].map(
      (r, i) => offered(['leave', 'visitor', 'req'][i], r)[0],
    );
  };
  personaApply('employee');
  expect(acts()).toEqual([undefined, 'Отправить код повторно', 'Передать другому']);
  personaApply('hrd');
  expect(acts()[0]).toBe('Согласовать');
  personaApply('sec');
  expect(acts()[1]).toBe('Впустить');
  personaApply('admin');
  expect(acts()[2]).toBe('Взять в работу');
});

test('what tells about a record is there for those alone who see that one', () => {
  personaApply('manager');
  const deals = xRows('deal').map(({ id }) => id);
  // Activities count as foreign when they hang on a deal the manager doesn't see and were not done
  // by the manager. Those without a deal are left out of the check.
  const foreign = xRows('activity').filter(({ deal, who }) => deal && !deals.includes(deal) && who !== ME.name);
  // The first two values make sure there are rows at all; without them an empty list of foreign
  // ones would prove nothing.
  expect([deals.length > 0, xRows('activity').length > 0, foreign]).toEqual([true, true, []]);
  personaApply('quality');
  const vacancies = xRows('vacancy').map(({ t }) => t);
  // A candidate is tied to a vacancy by its title, v against t. The length check below makes sure
  // that the role really has some candidates hidden.
  expect(xRows('candidate')).toEqual(CANDS.filter(({ v }) => vacancies.includes(v)));
  expect(xRows('candidate').length).toBeLessThan(CANDS.length);
});

test('decisions on requests of other businesses are closed to a business', () => {
  personaApply('trader');
  // The module must be open, or the absence of foreign decisions could come from a closed section
  // instead of the filter by business.
  expect(xModDenied('finance')).toBe(false);
  expect(xRows('apprlog').filter(({ biz }) => biz !== 'capital')).toEqual([]);
});

test('the live feed tells of nothing that the user may not see', () => {
  xCreate('deal', { name: 'Фулфилмент', co: 'Velmora Home', biz: 'logistics' });
  xCreate('deal', { name: 'Оснащение', co: 'Velmora Home', biz: 'retail' });
  // Entries that don't match give an empty array, which flatMap drops, so the names of created
  // deals remain, newest first.
  const told = () => latest(60).flatMap(({ t }) => /^Сделка создана: (.+)/.exec(t)?.[1] ?? []);
  expect(told().slice(0, 2)).toEqual(['Оснащение', 'Фулфилмент']);
  personaApply('sales');
  // Of the two deals, sales sees the one in retail; the logistics one must be missing and not
  // merely lower down.
  expect(told()[0]).toBe('Оснащение');
  expect(told()).not.toContain('Фулфилмент');
});

test('a draft is offered to the one who has entered it', () => {
  // The form is closed and opened anew on each call, since the offer is looked for in a freshly
  // opened form.
  const isOffered = () => {
    closeAll();
    xForm('deal');
    return !!$('.modal .draft');
  };
  // Setting value fires no events, so the input event and the pagehide that stands for leaving the
  // page are sent by hand. The selector fits a key on the input as well as on an element around
  // it.
  const enter = (name: string) => {
    const input = $<HTMLInputElement>('.modal [data-fk=name] input, .modal input[data-fk=name]')!;
    input.value = name;
    input.dispatchEvent(new Event('input', { bubbles: true }));
    dispatchEvent(new Event('pagehide'));
  };
  expect(isOffered()).toBe(false);
  enter('Покупка склада');
  personaApply('manager');
  expect(isOffered()).toBe(false);
  enter('Лампы');
  expect(isOffered()).toBe(true);
  $('.modal [data-a=xDraftDrop]')!.click();
  expect(isOffered()).toBe(false);
  // Dropping the manager's draft must not touch the first one. Back under the default persona, the
  // form offers it again with the name entered then.
  personaApply();
  expect([isOffered(), XDRAFT.deal?.v.name]).toEqual([true, 'Покупка склада']);
});

test('our own people name the other side of a document whose record they can’t open; partners don’t', () => {
  const names = (type: string, k: string) => xPickItems(ENT[type]!.F[k]!);
  const companies = CO.map(({ n }) => n).sort();
  for (const [who, type, k] of [
    ['acc', 'invoice', 'cl'],
    ['lawyer', 'doc', 'cp'],
  ]) {
    personaApply(who);
    // The starting point is checked first: the role may create the document but neither view
    // companies nor get rows of them, so the names offered next can't come from those rows.
    expect([can(type, 'create'), can('company', 'view'), xRows('company')]).toEqual([true, false, []]);
    const items = names(type, k);
    // Both sides are sorted, so the order in the picker doesn't matter, but a missing or doubled
    // company would show.
    expect(items.map(({ v }) => v).sort()).toEqual(companies);
    // What else the record says stays closed.
    expect(items.every(({ sub }) => !sub)).toBe(true);
  }
  for (const who of ['client', 'supplier']) {
    personaApply(who);
    // Partners get empty lists for the same two fields, so a form can't tell them who else the
    // holding deals with.
    expect([names('invoice', 'cl'), names('doc', 'cp')]).toEqual([[], []]);
  }
});
