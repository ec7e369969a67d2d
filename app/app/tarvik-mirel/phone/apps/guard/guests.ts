/*
 * Shows the guard today's guests of the site by status and finds a pass by its code. A row and a
 * checked code end in the same place, openPass, which shows the pass and the steps possible with
 * it. The code field is cleaned while something is put in, so the check can compare it with the
 * stored codes as it stands.
 */
import type { Visitor } from '#data';
import { $, A, btn, digits, html, inp, type Markup, type Piece, toast } from '#kit';
import { isCurrent } from '#record-types/today.ts';
import { tmSpan, xLead, xRows } from '#records';
import { mBtn, mHead, mRow, mSec } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';
import { comesHere, gPost } from './own.ts';
import { openPass } from './pass.ts';
import './walk-in.ts';

/**
 * Takes first how the second line is worded and whether the row leads anywhere, then the visitor,
 * so that the result can be handed straight to map.
 */
const row =
  (sub: (r: Visitor) => string, leads = true) =>
  (r: Visitor) =>
    mRow({ lead: xLead('visitor', r, 36), title: r.n, sub: sub(r), use: leads ? { a: 'gVis', id: r.id } : undefined });

const awaited = row((r) => `${tmSpan(r)} · к ${r.host}`);
const inside = row((r) => `Вошёл в ${r.in} · к ${r.host}`);
/**
 * Guests who have left get rows that cannot be pressed, since no step remains for them.
 */
const left = row((r) => `${r.in}–${r.out}`, false);

/** Lets a guest be found by the code that they show. */
const codeField = (): Markup => html`<form class="m-ask">
  ${inp('gCode', 'Код пропуска из SMS', '', 'text', html`aria-label="Код пропуска из SMS" inputmode="numeric" autocomplete="off" enterkeyhint="done" data-in="gCode"`)}
  ${btn('Проверить', { cls: 'pri', a: 'gCodeCheck', submit: true })}
</form>`;

function guests(): Piece {
  // comesHere() is called once and returns the test, so the post is looked up once and not for
  // each visitor.
  const today = xRows('visitor').filter(isCurrent).filter(comesHere());
  const of = (st: Visitor['st']) => today.filter((r) => r.st === st);
  // An empty list still keeps its heading, with a muted row that says there is nobody.
  const list = (title: string, rows: Markup[], none: string) =>
    mSec(title, rows.length ? rows : mRow({ icon: 'idcard', tone: 'mute', title: none }));
  return html`
    ${mHead('Гости', gPost()?.obj)}${codeField()}
    ${list('Ожидаются', of('plan').map(awaited), 'Никого не ждём')}
    ${list('На объекте', of('in').map(inside), 'Гостей нет')}
    ${mSec('Ушли', of('out').map(left))}`;
}

MS.g_guests = {
  title: 'Гости',
  app: 'guard',
  tab: 'g_guests',
  desc: 'Пропуска гостей и машин на объекте: проверка кода, впуск, выход, отказ и пропуск без заявки с согласованием.',
  hints: ['Проверка кода пропуска', 'Впустить и выпустить', 'Пропуск без заявки'],
  render: guests,
  foot: () => mBtn('Пропуск без заявки', { a: 'gWalkin' }, '', 'idcard'),
};

A.gVis = ({ dataset: { id } }) => openPass(id);

/** What is pasted may have blanks in it, or words around it. */
A.gCode = (el) => {
  const input = el as HTMLInputElement;
  // Digits are picked out before the cut to six: "Код: 482 913" becomes "482913". Cutting first
  // would keep the word and lose digits.
  input.value = digits(input.value).slice(0, 6);
};

A.gCodeCheck = () => {
  const input = $<HTMLInputElement>('#phone #gCode')!;
  // An empty field is no wrong code, so the guard is just put back into it.
  if (!input.value) return input.focus();
  // Searches all visitors, not just those listed above, so a pass for another day or site is found
  // too and openPass can show it.
  const pass = xRows('visitor').find(({ code }) => code === input.value);
  if (!pass) return void toast('Пропуск с таким кодом не найден', 'err');
  // The field is emptied only after a match; a code that was not found stays there to be
  // corrected.
  input.value = '';
  openPass(pass.id);
};
