/*
 * Opens the parts of the frame one after another, from the sidebar to menus, dialogs and messages,
 * and hands the element found by the selector to expectUsable(). The table holds a name, the way
 * to open the part and its selector. Parts that are there from the start have an opener that does
 * nothing.
 */
import { beforeEach, test } from 'vitest';
import { $, A, confirmBox, toast } from '#kit';
import { expectUsable } from '../page/usable.ts';
import { start } from './frame.ts';

beforeEach(start);

const body = document.body;

test.each<[string, () => unknown, string]>([
  ['the sidebar', () => {}, '#side'],
  ['the top bar', () => {}, '#top'],
  ['the folded sidebar', () => $('#shell')!.classList.add('mini'), '#side'],
  ['the dock', () => A.toggleCop!(body), '#dock'],
  ['the palette', () => A.cmdk!(body), '.palette'],
  ['the notifications', () => $('[data-a=notifs]')!.click(), '.pop'],
  ['the menu of the user', () => $('[data-a=userMenu]')!.click(), '.pop'],
  ['the businesses', () => $('[data-a=bizMenu]')!.click(), '.pop'],
  ['the list of keys', () => A.shortcuts!(body), '.modal'],
  ['a question', () => confirmBox({ title: 'Удалить?', text: 'Навсегда', onOk() {} }), '.modal'],
  ['a message', () => toast('Удалено', 'warn', { label: 'Отменить', fn() {} }), '.toasts'],
])('%s can be used by ear and by keyboard', async (_, open, place) => {
  open();
  await expectUsable($(place)!);
});
