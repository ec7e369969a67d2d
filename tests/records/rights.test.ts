/*
 * Takes the role of a manager who may only work with his own CRM records and checks that list,
 * search, links, forms and status changes keep to that. Half of the six records are his. The hooks
 * write the right into PERMS and the role into XS.asRole, and put both back afterwards, since the
 * tests share them. The last test changes the right while a dialog is open, because saving has to
 * check it again.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { ME, PERMS } from '#data';
import { $, $$, A, type Action, closeDrawer, confirmBox, element, html, MODALS, S } from '#kit';
import {
  can,
  guardChange,
  XS,
  xAsk,
  xCmdTop,
  xForm,
  xGet,
  xMeta,
  xOpen,
  xPickItems,
  xRows,
  xSetStatus,
  xShown,
  xTitle,
} from '#records';
import { xImpSample } from '#records/exchange/import/columns.ts';
import { cmdItems, MODS, type ModuleId, refresh } from '#shell';
import '#records/global/after-modules.ts';
import { fill, ids, JOBS, job, SIX, text } from './list-screen.ts';

/**
 * The role's place in PERMS.CRM, also understood by XS.asRole.
 */
const MANAGER = 3;
/**
 * A copy, as tests write into the array itself. Afterwards splice puts the levels back into that
 * same array, so that whoever holds it sees them.
 */
const levels = [...PERMS.CRM];
/**
 * Odd indexes are his: 1, 3 and 5, which are Р-2, Р-4 and Р-6.
 */
const mine = SIX.map((r, i) => ({ ...r, who: i % 2 ? ME.name : 'Анна Берестова' }));

/** The records of a manager who sees only his own. */
const OWN = ['Р-2', 'Р-4', 'Р-6'];

beforeEach(() => {
  job.perm = 'CRM';
  job.owner = (r) => r.who as string;
  PERMS.CRM[MANAGER] = 'own';
  XS.asRole = MANAGER;
  fill(mine);
});
afterEach(() => {
  XS.asRole = null;
  PERMS.CRM.splice(0, levels.length, ...levels);
});

test('whoever has the right to what is theirs finds nothing else on any way', () => {
  expect(ids().sort()).toEqual(OWN);
  expect(text('.views .tab')).toBe('Все3');
  expect(xRows('job').length).toBe(3);
  const found = cmdItems().filter(({ g }) => g === 'Записи: работы');
  expect(found.map(({ label }) => label).sort()).toEqual(
    xRows('job')
      .map((r) => xTitle('job', r))
      .sort(),
  );
  const pointsTo = { k: 'job', l: 'Работа', t: 'ref', ref: 'job' } as const;
  expect(
    xPickItems(pointsTo)
      .map(({ v }) => v)
      .sort(),
  ).toEqual(OWN);
  for (const id of ['Р-1', 'Р-2']) xMeta('job', id).fav = true;
  expect(xCmdTop().map(({ label }) => label)).toEqual(['Ремонт офиса']);
  expect(xImpSample(job)).toContain('Ремонт офиса');
  expect(xImpSample(job)).not.toContain('Монтаж склада');
});

test('a record of somebody else opens by no link, and nothing changes in it', () => {
  xOpen('job', 'Р-1');
  expect($('.drawer')).toBeNull();
  expect($$('.toast p').at(-1)!.textContent).toContain('«Менеджер» работает только со своими записями раздела «CRM»');
  xForm('job', 'Р-1');
  expect(MODALS).toHaveLength(0);
  xSetStatus('job', 'Р-1', 'done');
  expect(JOBS[0].st).toBe('work');

  xOpen('job', 'Р-2');
  expect(text('.drawer .record-tabs .muted')).toMatch(/ из 3$/);
  // Six steps are more than his three records, so going past the end must not lead to somebody
  // else's either.
  for (let i = 0; i < 6; i++) $('[data-a=xdNext]')!.click();
  expect(text('.drawer header .link')).toMatch(new RegExp(OWN.join('|')));
  closeDrawer();
  expect([can('job', 'edit', mine[1]), can('job', 'delete', mine[1]), can('job', 'create')]).toEqual([
    true,
    false,
    true,
  ]);
});

test('the chosen business narrows what screens show, not what is searched for; the whole holding belongs to each', () => {
  XS.asRole = null;
  S.biz = 'retail';
  refresh();
  expect(ids().sort()).toEqual(['Р-2', 'Р-4', 'Р-5']);
  // xShown goes by the chosen business, xRows doesn't, and the search lists as many as xRows.
  expect([xShown('job').length, xRows('job').length]).toEqual([3, 6]);
  expect(cmdItems().filter(({ g }) => g === 'Записи: работы')).toHaveLength(6);
});

test('what was opened before a right was taken away saves nothing any more, and what was typed stays', () => {
  const sent: string[] = [];
  const letter = { title: 'Отправить', text: '', onOk: () => sent.push('письмо') };
  job.acts = [{ l: 'Отправить', icon: 'send', run: () => confirmBox(letter) }];
  const button = document.body.appendChild(
    element<HTMLElement>(html`<button data-a="tried" data-x="job" data-id="Р-2" data-k="0">Открыть</button>`),
  );
  MODS.jobs!.perm = 'CRM';
  const ask = () => guardChange('jobs' as ModuleId) && xAsk({ ...letter, fields: [{ k: 'to', l: 'Кому' }] });
  const save = () => $('.modal > footer .pri')!.click();
  const enter = () =>
    $('.modal .fields input')!.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
  const onClick = (open?: Action) => () => {
    // The button stays the same while its action is changed for each case, so opening goes the way
    // of a real click.
    A.tried = open;
    button.click();
  };
  const dialogs: [open: () => unknown, save: () => void, state: () => unknown][] = [
    [onClick(ask), save, () => sent],
    [onClick(ask), enter, () => sent],
    [onClick(A.xActRun), save, () => sent],
    // The assistant opens forms by itself.
    [ask, save, () => sent],
    [onClick(() => xForm('job', 'Р-2')), save, () => xGet('job', 'Р-2')],
  ];
  for (const [open, save, state] of dialogs) {
    PERMS.CRM[MANAGER] = 'full';
    open();
    expect(MODALS).toHaveLength(1);
    // Only the record's form has this field; with the other dialogs nothing is found and nothing
    // typed.
    const field = $<HTMLInputElement>('.modal [id$=-name]');
    if (field) {
      field.value = 'Подмена';
      field.dispatchEvent(new Event('input', { bubbles: true }));
    }
    // Kept as text, because a live object or list would equal itself after whatever change.
    const before = JSON.stringify(state());
    PERMS.CRM[MANAGER] = 'read';
    save();
    expect(JSON.stringify(state())).toBe(before);
    // A refused form stays open with what was typed, the other dialogs close.
    expect(MODALS).toHaveLength(field ? 1 : 0);
    expect($$('.toast p').at(-1)!.textContent).toContain('может только просматривать раздел «CRM»');
  }
  // The loop ended with the form, which is still open: once the right is given back, the same
  // dialog saves.
  PERMS.CRM[MANAGER] = 'full';
  save();
  expect(xGet('job', 'Р-2')!.name).toBe('Подмена');
});
