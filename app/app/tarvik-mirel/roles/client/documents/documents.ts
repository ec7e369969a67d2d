import { B2B, CL, clInvoices, DOCS, type Doc, type Invoice, type Sale } from '#data';
import { btn, facts, fmtD, html, ibtn, item, type Markup, money, named, panel, tile } from '#kit';
import { can, changeButton } from '#records';
import { TARVIK_REQ } from './requisites.ts';
import { transfers } from './signing.ts';

const file = (name: string): Markup => ibtn('download', 'clDocDl', 'Скачать', { data: { n: name }, about: name });

const signButton = (id: string, about: string): Markup =>
  changeButton('client', 'Подписать УКЭП', { icon: 'key', cls: 'pri sm', a: 'clSign', data: { id }, about });

function contract({ id, n, st, sum }: Doc): Markup {
  const isSigned = st === 'signed';
  const state = isSigned ? 'Подписан обеими сторонами' : 'Подписан Tarvik Group, ждёт вашей подписи УКЭП';
  return item(html`${named(tile('signature', isSigned ? 'ok' : 'warn'), n, `${state} · ${money(sum)}`)}
    ${isSigned ? file(n) : signButton(id, n)}`);
}

const SIGNED = 'УПД подписан в Контур.Диадоке';

/** The transfer document that has come with the goods. */
function shipped({ id, esf, edo, date, sum }: Sale): Markup {
  const n = `УПД № ${esf}`;
  const isSigned = edo === 'sign';
  const state = `${fmtD(date)} · ${money(sum)} · ${isSigned ? SIGNED : 'ждёт вашей подписи УКЭП'}`;
  return item(
    html`${named(tile('signature', isSigned ? 'ok' : 'warn'), n, state)}${isSigned ? file(n) : signButton(id, n)}`,
  );
}

/** The transfer document of an invoice that is paid. */
function transfer({ id, date, sum }: Invoice): Markup {
  const n = `УПД к счёту ${id}`;
  return item(html`${named(tile('receipt', 'mute'), n, `${fmtD(date)} · ${money(sum)} · ${SIGNED}`)}${file(n)}`);
}

/** The transfer documents. One stands under its invoice once that is paid and the client has signed for the goods. */
function transferred(): Markup[] {
  const sales = transfers();
  const isOpen = (invoice: string) =>
    sales.some(({ inv, edo }) => inv === invoice && edo !== 'sign') ||
    // Who pays in advance gets the document with the goods.
    B2B.some(({ inv, st }) => inv === invoice && (st === 'conf' || st === 'pick'));
  const paid = clInvoices().filter(({ id, st }) => st === 'paid' && !isOpen(id));
  const others = sales.filter(({ inv }) => !paid.some(({ id }) => id === inv));
  return [...others.map(shipped), ...paid.map(transfer)];
}

function papers(): Markup {
  const signed = DOCS.find(({ id }) => id === CL.contract);
  return panel(
    'Документы',
    html`${signed && contract(signed)}${can('invoice', 'view') && transferred()}
      ${item(html`${named(tile('award', 'mute'), 'Сертификаты соответствия ЕАЭС', '12 сертификатов на электронику и бытовую технику')}${file('Сертификаты соответствия')}`)}`,
    { flush: true },
  );
}

const reconciliation = (): Markup =>
  panel(
    'Акт сверки',
    html`<div class="stack">
      <p>Сформируем акт сверки взаиморасчётов за любой период и подпишем УКЭП с нашей стороны.</p>
      ${btn('Сформировать акт сверки', { cls: 'pri', a: 'clRecon' })}
    </div>`,
  );

/** Where the client pays to. */
function requisites(): Markup {
  const { n, bin, kpp, bank, bik, iban, ks } = TARVIK_REQ();
  const code = (text: string) => html`<code>${text}</code>`;
  const line = `${n}, ИНН ${bin}, КПП ${kpp}, ${bank}, БИК ${bik}, р/с ${iban}, к/с ${ks}`;
  return panel(
    'Реквизиты Tarvik Group',
    facts([
      ['Получатель', n],
      ['ИНН', code(bin)],
      ['КПП', code(kpp)],
      ['Банк', bank],
      ['БИК', code(bik)],
      ['Расчётный счёт', code(iban)],
      ['Корр. счёт', code(ks)],
    ]),
    { acts: btn('Копировать', { icon: 'copy', cls: 'sm', a: 'copy', data: { copy: line } }) },
  );
}

export const documents = (): Markup => html`<div class="grid">
  <div class="stack c8">${papers()}</div>
  <div class="stack c4">${can('invoice', 'view') && reconciliation()}${requisites()}</div>
</div>`;
