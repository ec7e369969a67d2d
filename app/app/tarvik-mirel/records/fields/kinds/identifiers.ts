/*
 * Edits and checks contacts and official numbers that records keep as text: mail, web address,
 * phone, taxpayer number and account. They share the control of `line` and the reading of
 * `typedText`, and differ in placeholder, mask and check. The checks leave the rules to the
 * functions under `identifiers` and only word the message; `undefined` means that nothing is
 * wrong.
 */
import { digits, fmtIban, fmtPhone, html } from '#kit';
import { ibanOk } from '../../identifiers/accounts.ts';
import { emailOk, phoneOk, urlOk } from '../../identifiers/contacts.ts';
import { binOk } from '../../identifiers/inn.ts';
import type { Kind } from '../kind.ts';
import { line, typedText } from './text.ts';

export const email: Kind<string> = {
  show: (value) => html`<span class="cut">${value}</span>`,
  // The field is spread after the placeholder, so a `ph` of its own replaces this one. The other
  // kinds here do the same.
  edit: (value, f, { id }) => line(value, { ph: 'imya@company.ru', ...f }, id, 'email'),
  read: typedText,
  check: (value) => (emailOk(value) ? undefined : 'Почта в формате imya@company.ru'),
};

export const url: Kind<string> = {
  show: (value) => html`<span class="cut">${value.replace(/^https?:\/\//i, '')}</span>`,
  edit: (value, f, { id }) => line(value, f, id, 'url'),
  read: typedText,
  check: (value) => (urlOk(value) ? undefined : 'Адрес в формате company.ru'),
};

export const phone: Kind<string> = {
  show: (value) => html`<span class="num">${value}</span>`,
  edit: (value, f, { id }) => line(value, { ph: '+7 (9__) ___-__-__', ...f }, id, 'tel'),
  read: typedText,
  // A number of another country stays as it is typed.
  mask: (typed) => (/^\s*\+[^7]/.test(typed) ? typed : fmtPhone(typed)),
  check: (value) => (phoneOk(value) ? undefined : 'Нужно 11 цифр, например +7 (916) 123-45-67'),
};

const BAD_INN = 'Контрольная цифра ИНН не сходится';
/**
 * Asked before `binOk`, so that a number of the wrong length gets another message than one whose
 * check digit is wrong.
 */
const hasInnLength = (value: string) => value.length === 10 || value.length === 12;

/** A taxpayer number. */
export const bin: Kind<string> = {
  edit: (value, f, { id }) => line(value, { ph: '10 или 12 цифр', ...f }, id, 'text', html`inputmode="numeric"`),
  read: typedText,
  // Cuts at the longer of the two lengths, so a thirteenth digit is dropped.
  mask: (typed) => digits(typed).slice(0, 12),
  // Says nothing while the length fits neither case. On the way to 12 digits it speaks at 10,
  // falls silent at 11 and speaks again at 12.
  remark: (value) =>
    !hasInnLength(value)
      ? undefined
      : binOk(value)
        ? `✓ ИНН ${value.length === 10 ? 'организации' : 'ИП или физлица'}, контрольная цифра верна`
        : `✗ ${BAD_INN}`,
  // Unlike the remark, this also objects to a wrong length, as the value is taken for finished
  // here.
  check: (value) =>
    !hasInnLength(value)
      ? 'ИНН — 10 цифр у организации или 12 у ИП и физлица'
      : binOk(value)
        ? undefined
        : `${BAD_INN}. Проверьте номер`,
};

/** An account of 20 digits, or a foreign IBAN. */
export const iban: Kind<string> = {
  edit: (value, f, { id }) => line(value, { ph: '40702 810 0 0000 0000000', ...f }, id),
  read: typedText,
  mask: fmtIban,
  // The check doesn't tell which of the two forms was meant, so the message names both.
  check: (value) =>
    ibanOk(value) ? undefined : 'Расчётный счёт — 20 цифр, например 40702 810 4 3800 0123456. У нерезидента — IBAN',
};
