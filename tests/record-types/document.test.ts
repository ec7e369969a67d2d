/*
 * Checks the numbering of documents, the choice of their types and signing with a PIN. Signing
 * runs in steps inside one modal, in real time, so the tests poll its text instead of moving a
 * fake clock. The accepted PIN outlives a restart and gives way only to a new key.
 */
import { afterEach, expect, test } from 'vitest';
import { DOCS, type Doc, ruOrg } from '#data';
import { $, closeModal, MODALS } from '#kit';
import '#kit/styles.css';
import '#record-types/documents/document.ts';
import { signDoc } from '#record-types/documents/signing.ts';
import { ENT, xCreate, xMeta, xOpts } from '#records';
import { restart } from '../records/restart.ts';

afterEach(() => {
  while (MODALS.length) closeModal(true);
});

const doc = (type: string): Doc => xCreate('doc', { n: `${type} на поставку`, type, cp: 'Orbifit', st: 'draft' });

test('documents are numbered by type, and no number is given twice', () => {
  // The prefix depends on the type, but the counter is shared: 126 is followed by 127 under
  // another prefix. Removing the first document frees no number, so 128 comes next.
  const first = doc('Договор');
  expect(first.id).toBe('ДГ-126');
  expect(doc('Накладная').id).toBe('Д-127');
  DOCS.splice(DOCS.indexOf(first), 1);
  expect(doc('Накладная').id).toBe('Д-128');
});

test('a type that is not in the list stays a choice of its document', () => {
  // The current value is added behind the fixed choices, so editing such a document doesn't lose
  // its type.
  const types = xOpts(ENT.doc!.F.type!, { type: 'Письмо' }).map(([type]) => type);
  expect(types).toEqual(['Договор', 'Акт', 'УПД', 'Доп. соглашение', 'Доверенность', 'Накладная', 'Письмо']);
});

/**
 * The field is looked up anew at each use, as the modal's content changes between steps.
 */
const pin = () => $<HTMLInputElement>('#pin')!;
const enter = (text: string) => {
  pin().value = text;
  $('[data-a=signDocOk]')!.click();
};
const hint = () => pin().closest('.field')!.querySelector('.fh')!.textContent;

test('a document is signed with the PIN that the key accepts, after a restart, too, until there is a new key', async () => {
  const [first, second] = [doc('Акт'), doc('Акт')];
  // Renaming the organisation first shows that the signature takes the name valid at signing.
  ruOrg().n = 'ООО «Новое имя»';
  signDoc(first);
  enter('   ');
  expect(hint()).toBe('Введите ПИН-код ключа электронной подписи');
  enter('1234');
  await expect.poll(() => $('.modal .body')!.textContent).toContain('Подписываю документ');
  // The status must not change before signing has finished.
  expect(first.st).toBe('draft');
  await expect.poll(() => $('.modal .body')!.textContent).toContain('Документ подписан');
  expect(first.st).toBe('signed');
  expect(xMeta('doc', first.id).h[0].text).toContain('Подписано УКЭП: Ладынин Роман, физлицо и МЧД от ООО «Новое имя»');
  closeModal();

  await restart();
  signDoc(second);
  // After the restart another PIN is refused, so the first one was kept.
  enter('4321');
  await expect.poll(hint).toBe('Неверный ПИН-код');
  // The message's button brings a new key, which accepts the PIN that was wrong a moment ago.
  $('.toast:last-child button')!.click();
  enter('4321');
  await expect.poll(() => $('.modal .body')!.textContent).toContain('Подписываю документ');
});
