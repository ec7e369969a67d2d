/*
 * Settles exchange errors through dialogs, one for each kind of fix. `A.ocFix` finds the open
 * error by its id and picks the dialog from `FIX`; what is chosen there goes to `resolve`, which
 * writes the mapping through `match`, redraws the page and reports success.
 */
import { type ExchangeError, knownTwice, TAX } from '#data';
import { $, A, addDays, confirmBox, html, note, optsHTML, toast, today0 } from '#kit';
import { guardChange, xAsk } from '#records';
import { refresh } from '#shell';
import { match, openErrors } from './books.ts';

/** Settles an error by what its object is in the accounting system. */
function resolve({ map }: ExchangeError, there: string, message: string, byItself = false): void {
  // The flag becomes the status of the mapping: `auto` for the item created on confirmation,
  // `manual` for what a person picked.
  match(map, there, byItself ? 'auto' : 'manual');
  refresh();
  toast(message);
}

/** Which of two companies there is meant. */
function chooseCompany(error: ExchangeError): void {
  const { n, bin } = knownTwice();
  // Serves both as the stored value and as the start of the labels. The contract number stands in
  // the first label only, so it does not get into the mapping.
  const legal = `ООО «${n}»`;
  const added = addDays(today0(), -30).toLocaleDateString('ru');
  const dialog = xAsk({
    title: 'Выберите контрагента в 1С',
    sub: `${n} · ИНН ${bin}`,
    ok: 'Сопоставить',
    fields: [
      html`<div class="wide stack">
        ${optsHTML('ocCompany', [
          [`${legal} (договор ДГ-077)`, legal, 'Создан 12.02.2024, договор ДГ-077, 4 документа'],
          [`${legal} (дубль)`, `${legal} (дубль)`, `Создан ${added} вручную, документов нет`],
        ])}
        ${note('spark', 'Mirel советует первый: по нему есть договор и история. Дубль можно пометить на удаление в 1С.', 'acc')}
      </div>`,
    ],
    // The options are markup of their own, so their value is taken from the checked input inside
    // this dialog. The `!` relies on there being one.
    onOk() {
      const { value } = $<HTMLInputElement>('[name=ocCompany]:checked', dialog)!;
      resolve(error, value, 'Контрагент сопоставлен, счёт выгружен в 1С');
    },
  });
}

/**
 * The order matters: the first entry is the default of the field.
 */
const ACCOUNTS = ['94 Недостачи и потери от порчи ценностей', '44.01 Издержки обращения', '91.02 Прочие расходы'];

const chooseAccount = (error: ExchangeError) =>
  xAsk({
    title: 'Счёт затрат для списаний',
    sub: 'Склад Москва',
    ok: 'Сохранить и выгрузить',
    fields: [{ k: 'account', l: 'Счёт', t: 'select', opts: ACCOUNTS, def: ACCOUNTS[0], req: true, w: 2 }],
    // The chosen account itself is what the mapping row gets as its counterpart.
    onOk: ({ account }) => resolve(error, account, 'Счёт затрат сохранён, списание выгружено в 1С'),
  });

/**
 * The mapping is written only on confirmation, under the same item name that the question shows.
 */
const createItem = (error: ExchangeError) =>
  confirmBox({
    title: 'Создать номенклатуру в 1С?',
    text: `«Подарочный набор „Кофейное утро“», вид «Товар», единица «шт.», ставка НДС ${TAX.docVat()}%. После создания сборка СБ-19 выгрузится автоматически.`,
    ok: 'Создать',
    onOk: () => resolve(error, 'Подарочный набор «Кофейное утро»', 'Номенклатура создана в 1С, сборка выгружена', true),
  });

/**
 * The keys are the values of `fix` on an error; a new kind of error needs an entry here.
 */
const FIX = { map: chooseCompany, acc: chooseAccount, create: createItem };

A.ocFix = ({ dataset }) => {
  // An id that is no longer among the open errors finds nothing, and the click has no effect.
  const error = openErrors().find(({ id }) => id === dataset.id);
  if (error && guardChange('onec')) FIX[error.fix](error);
};
