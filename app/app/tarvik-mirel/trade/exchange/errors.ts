/*
 * Lists the exchange errors that are still open and lets people settle them. An error has no state
 * of its own: it is open while the mapping row it points to is in conflict or missing, so `match`,
 * which rewrites that row, is what closes it. A click goes through `A.ocFix` to the dialog that
 * `FIXES` holds for the kind of error, and the dialog ends in `resolve`.
 */
import { type ExchangeError, knownTwice, OC_ERR, OC_MAP, TAX } from '#data';
import { $, A, addDays, confirmBox, html, ic, item, type Markup, note, optsHTML, panel, toast, today0 } from '#kit';
import { changeButton, guardChange, keptTable, xAsk, xAudit } from '#records';
import { refresh } from '#shell';

/** The errors that still keep documents back. */
export const openErrors = (): ExchangeError[] =>
  OC_ERR.filter(({ map }) => ['conflict', 'none'].includes(OC_MAP.find(({ id }) => id === map)!.st));

const setMapping = keptTable('exchangeMapping', OC_MAP, 'id', ['b']);

/** Says what an object is in the accounting system. That settles the error about it, if there is one. */
export function match(id: string, b: string, st: 'manual' | 'auto' = 'manual'): void {
  // Has to be looked up before the mapping changes; afterwards the error no longer counts as open
  // and would not reach the audit log.
  const error = openErrors().find(({ map }) => map === id);
  setMapping(id, { b, st });
  if (error) xAudit('Исправил ошибку обмена с 1С', error.t);
}

/** Settles an error by what its object is in the accounting system. */
function resolve({ map }: ExchangeError, there: string, message: string, st?: 'auto'): void {
  // With `st` left out, undefined makes `match` fall back to `manual`. Only `createItem` passes
  // `auto`.
  match(map, there, st);
  refresh();
  toast(message);
}

/** Which of two companies there is meant. */
function chooseCompany(error: ExchangeError): void {
  const { n, bin } = knownTwice();
  const legal = `ООО «${n}»`;
  // Thirty days before today, in the Russian format: on 31.03.2025 it reads 01.03.2025.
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
    // The choice is made in raw markup, not in a described field, so it is read from the dialog's
    // own elements. `dialog` is set by then, as this runs after `xAsk` has returned. The `!`
    // relies on one option being checked.
    onOk() {
      const { value } = $<HTMLInputElement>('[name=ocCompany]:checked', dialog)!;
      resolve(error, value, 'Контрагент сопоставлен, счёт выгружен в 1С');
    },
  });
}

/**
 * The first account is the one preselected.
 */
const ACCOUNTS = ['94 Недостачи и потери от порчи ценностей', '44.01 Издержки обращения', '91.02 Прочие расходы'];

/**
 * The account is stored like any counterpart: it becomes `b` of the mapping row to which the error
 * points.
 */
const chooseAccount = (error: ExchangeError) =>
  xAsk({
    title: 'Счёт затрат для списаний',
    sub: 'Склад Москва',
    ok: 'Сохранить и выгрузить',
    fields: [{ k: 'account', l: 'Счёт', t: 'select', opts: ACCOUNTS, def: ACCOUNTS[0], req: true, w: 2 }],
    onOk: ({ account }) => resolve(error, account, 'Счёт затрат сохранён, списание выгружено в 1С'),
  });

/**
 * Nothing changes until the question is confirmed; otherwise the error stays open.
 */
const createItem = (error: ExchangeError) =>
  confirmBox({
    title: 'Создать номенклатуру в 1С?',
    text: `«Подарочный набор „Кофейное утро“», вид «Товар», единица «шт.», ставка НДС ${TAX.docVat()}%. После создания сборка СБ-19 выгрузится автоматически.`,
    ok: 'Создать',
    onOk: () =>
      resolve(error, 'Подарочный набор «Кофейное утро»', 'Номенклатура создана в 1С, сборка выгружена', 'auto'),
  });

/** What the button of an error says, and what it asks. */
const FIXES: Record<ExchangeError['fix'], [label: string, ask: (error: ExchangeError) => void]> = {
  map: ['Сопоставить', chooseCompany],
  acc: ['Указать счёт', chooseAccount],
  create: ['Создать в 1С', createItem],
};

A.ocFix = ({ dataset }) => {
  // Searched among the open errors only, so a button left on the page after its error was settled
  // does nothing.
  const error = openErrors().find(({ id }) => id === dataset.id);
  // The right to change is asked once the error is found, and before any dialog opens.
  if (error && guardChange('onec')) FIXES[error.fix][1](error);
};

/**
 * The label comes from the same table as the dialog, so a button cannot promise one fix and open
 * another.
 */
const line = ({ id, t, d, fix }: ExchangeError): Markup =>
  item(html`<span class="toned err">${ic('alert')}</span><div><b>${t}</b><small>${d}</small></div>
    ${changeButton('onec', FIXES[fix][0], { cls: 'sm pri', a: 'ocFix', data: { id } })}`);

export function errors(): Markup | false {
  // With no open errors the result is false instead of an empty panel.
  const open = openErrors();
  return open.length > 0 && panel(`Ошибки обмена · ${open.length}`, open.map(line), { flush: true });
}
