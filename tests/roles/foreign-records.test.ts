/*
 * Tries to reach and change records that a role has nothing to do with. WAYS lists the routes to a
 * record, FOREIGN the records with the roles barred from them, and each way is tried on each
 * record. The owner goes first as a control: a way that leads nobody anywhere would otherwise
 * pass. Further tests cover editing, import, single actions and the choices that forms offer. The
 * role, the open panels and dialogs and the record lists are shared, so each attempt must clear up
 * before the next.
 */
import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import '../page/whole.ts';
import { TOOLS } from '#assistant/tools/registry.ts';
import { ACTS, BIZ } from '#data';
import { $, $$, A, element, html, MODALS, run, S } from '#kit';
import {
  can,
  ENT,
  type Row,
  TRASH,
  xAskDelete,
  xCmdTop,
  xCreate,
  xForm,
  xGet,
  xl,
  xOpen,
  xPickItems,
  xRows,
  xSetStatus,
  xTitle,
  xUpdate,
} from '#records';
import { RECENT } from '#records/engine/recent.ts';
import { readRows } from '#records/exchange/import/read-rows.ts';
import { xDefaults } from '#records/form/body.ts';
import { xDup } from '#records/list/row/duplicate.ts';
import { selected } from '#records/list/selection/selected.ts';
import { personaApply } from '#roles/switching/apply.ts';
import { closeAll, cmdItems, go } from '#shell';
import { drawn } from '../page/drawn.ts';
import { saved } from '../page/saved.ts';

/**
 * Answers true if the way has led to the record. A way that changes a shared list takes its own
 * entry out again.
 */
type Way = (type: string, id: string, r: Row) => boolean | Promise<boolean>;

const button = (data: Record<string, string>) => {
  const el = element(html`<button></button>`);
  Object.assign(el.dataset, data);
  return el;
};

/** The ways to a record. Each tells whether it has led there. */
const WAYS: Record<string, Way> = {
  'a link'(type, id) {
    xOpen(type, id);
    return !!$('.drawer');
  },
  'the arrows of the panel'(type, id) {
    const first = xRows(type)[0];
    if (!first) return false;
    xOpen(type, first[ENT[type]!.key]);
    for (let i = 0; i < 50; i++) {
      if ($('.drawer header .link')!.textContent === id) return true;
      $('[data-a=xdNext]')!.click();
    }
    return false;
  },
  'a reference field': (type, id) => xPickItems({ k: 'r', l: '', t: 'ref', ref: type }).some(({ v }) => v === id),
  'the palette': (type, _, r) =>
    cmdItems().some(({ label, hint }) => label === xTitle(type, r) && hint === ENT[type]!.one),
  'recent records'(type, id, r) {
    // The entry is put straight into the list, as if left by another role. So it is the reading of
    // the list that has to leave it out.
    RECENT.unshift({ t: type, id });
    const top = xCmdTop().some(({ label }) => label === xTitle(type, r));
    RECENT.shift();
    return top;
  },
  'the copy of all data': async (type, id) =>
    !!JSON.parse(await saved(() => run('xBackup'))).data[type]?.some((one: Row) => one[ENT[type]!.key] === id),
  'what was ticked in its list'(type, id) {
    // Ticks the record behind the list's back, so selected() itself must drop what the role may
    // not see.
    xl(type).sel.add(id);
    return selected(xl(type)).length > 0;
  },
  'its copy'(type, id) {
    const before = ENT[type]!.rows().length;
    xDup(type, id);
    const made = ENT[type]!.rows().length - before;
    // Takes the copy out again, or it would be there for the next role. A dialog counts as success
    // too, since copying may open a form instead of adding a row.
    if (made) ENT[type]!.rows().shift();
    return made > 0 || MODALS.length > 0;
  },
  'the trash'(type, _, r) {
    // The deleted record gets a key of its own, so it cannot be mistaken for the living one. Its
    // other fields still tell whose it was.
    const entry = { tid: 'tr-foreign', t: type, r: { ...r, [ENT[type]!.key]: 'X-1' }, at: Date.now(), idx: 0, who: '' };
    TRASH.unshift(entry);
    go('settings', 'trash');
    // Calls the action even if the trash shows no such line. Either the line or a dialog would
    // mean that the record is within reach.
    A.xTrashPurge!(button({ id: entry.tid }));
    const isOffered = !!$(`#view [data-id=${entry.tid}]`) || MODALS.length > 0;
    TRASH.shift();
    return isOffered;
  },
  async 'the assistant’s tools'(type, id) {
    const call = { step: () => {}, chat: 'cop' as never };
    // Being async, this turns anything thrown on the way into a rejection, which then counts as
    // not reached.
    const read = async () => TOOLS.find(({ name }) => name === 'get_record')!.execute({ type, id }, call);
    return read().then(
      () => true,
      () => false,
    );
  },
};

/** Other people's records, and records of other businesses and companies, by the role that has nothing to do with them. */
const FOREIGN: [role: string, type: string, id: string][] = [
  ['manager', 'deal', 'D-1050'],
  ['manager', 'deal', 'D-1043'],
  ['manager', 'invoice', 'СЧ-2026-0914'],
  ['client', 'invoice', 'СЧ-2026-0914'],
  ['client', 'ticket', 'T-9918'],
  ['client', 'deal', 'D-1042'],
  ['supplier', 'po', 'ЗП-2207'],
  ['supplier', 'rfq', 'ТН-030'],
  ['supplier', 'supplier', 'sp301'],
];

beforeEach(() => personaApply());
afterEach(() => {
  closeAll();
  personaApply();
});

describe.each(Object.entries(WAYS))('%s', (_, way) => {
  test.each(FOREIGN)('doesn’t lead a %s to somebody else’s %s %s, but the owner', async (role, type, id) => {
    // Read before any role is applied, because the barred role might not get the record and some
    // ways need its title.
    const r = xGet(type, id) as Row;
    const led: boolean[] = [];
    for (const who of ['owner', role]) {
      personaApply(who);
      S.route = 'settings';
      led.push(await way(type, id, r));
      // A panel or dialog left from the owner's turn would count as a success for the role after
      // it.
      closeAll();
    }
    expect(led).toEqual([true, false]);
  });
});

test.each(FOREIGN)('a %s changes nothing in somebody else’s %s %s', (role, type, id) => {
  // A deep copy, since a change made in the record itself would otherwise alter both sides of the
  // comparison.
  const before = structuredClone(xGet(type, id));
  const { key, status, F, tk } = ENT[type]!;
  personaApply(role);
  xForm(type, id);
  xAskDelete(type, id);
  expect(MODALS).toHaveLength(0);
  // Tries each status the type knows, as a single one might be refused for another reason. Types
  // without a status skip this.
  if (status) for (const [to] of (F[status.k]?.opts as [string][] | undefined) ?? []) xSetStatus(type, id, to);
  expect(xGet(type, id)).toEqual(before);
  const heading = [F[key]?.l ?? '№', F[tk ?? key]?.l ?? ''];
  // Import is one more way to change a record: a row with its key and another title must be turned
  // down with a reason. A type without a title field of its own maps the second column to nothing.
  const [{ wrong }] = [...readAll(type, heading, [id, 'Другое'], [key, tk ?? ''])];
  expect(wrong).toContain('эту запись изменяют другие');
});

test.each([
  ['manager', 'xDealTouch', 'D-1050'],
  ['manager', 'xDealMeet', 'D-1050'],
  ['courier', 'apprInfo', 'ap1'],
  ['courier', 'apprNo', 'ap1'],
  ['courier', 'signDoc', 'ДГ-118'],
])('a %s gets nowhere by the action "%s" on somebody else’s %s, but the owner', (role, action, id) => {
  const led: boolean[] = [];
  for (const who of ['owner', role]) {
    personaApply(who);
    const before = ACTS.length;
    // The action is called directly, whether or not the page offers it. A dialog or a new entry in
    // ACTS shows that it took effect.
    A[action]!(button({ id, v: 'call' }));
    led.push(MODALS.length > 0 || ACTS.length > before);
    closeAll();
  }
  expect(led).toEqual([true, false]);
});

function readAll(type: string, head: string[], cells: string[], map: string[]) {
  // The rows are read by a generator whose result is its return value. A for...of loop would
  // discard that, so the steps are taken by hand.
  const work = readRows(ENT[type]!, head, [{ at: 2, cells }], map, 'update');
  for (;;) {
    const { done, value } = work.next();
    if (done) return value;
  }
}

test('a record that goes to somebody else closes its panel, and the person goes on', async () => {
  personaApply('manager');
  go('crm', 'deals');
  const values = { name: 'Поставка ламп', co: 'VoltBazar', amt: 1e6 };
  const { id } = xCreate('deal', xDefaults(ENT.deal!, values));
  xOpen('deal', id);
  // The new deal belongs to the manager by default, which the right to edit confirms. The loss of
  // access below therefore comes from the new owner alone.
  expect([can('deal', 'edit', xGet('deal', id)), !!$('.drawer')]).toEqual([true, true]);
  xUpdate('deal', id, { owner: 'Диана Кравцевич' });
  await drawn();
  expect([can('deal', 'view', xGet('deal', id)), $('.drawer')]).toEqual([false, null]);
  // The list must be drawn again without the deal, not just the panel closed.
  expect($$('#view [data-x=deal]').map((el) => el.dataset.id)).not.toContain(id);
});

test('who works in one business chooses and hears of that one alone', () => {
  const businesses = () => xPickItems({ k: 'biz', l: '', t: 'biz' }).map(({ v }) => v);
  expect(businesses()).toEqual(['all', ...BIZ.map(({ id }) => id)]);
  personaApply('sales');
  expect(businesses()).toEqual(['retail']);
  for (const route of ['dashboard', 'bi']) {
    go(route);
    // The pages are searched for the names of the other businesses, because figures or captions
    // could give them away even where the choice is limited.
    expect($('#view')!.textContent).not.toMatch(/Tarvik (Tech|Logistics|Media)/);
  }
});

test('a form offers colleagues to those who may not read personnel files, and to partners whom they know', () => {
  const people = () => xPickItems({ k: 'who', l: '', t: 'user' }).map(({ l }) => l);
  const all = people();
  personaApply('courier');
  // Choosing a colleague does not need the right to read personnel files: the courier lacks it and
  // still gets the full list. The client gets a single name.
  expect([can('employee', 'view'), people()]).toEqual([false, all]);
  personaApply('client');
  expect(people()).toEqual(['Диана Кравцевич']);
});
