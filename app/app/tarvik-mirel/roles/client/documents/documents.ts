import { CL, clInvoices, DOCS, type Doc, type Invoice } from '#data';
import { btn, facts, fmtD, html, ibtn, item, type Markup, money, named, panel, tile } from '#kit';
import { can, changeButton } from '#records';
import { TARVIK_REQ } from './requisites.ts';

const file = (name: string): Markup => ibtn('download', 'clDocDl', 'Скачать', { data: { n: name }, about: name });

function contract({ n, st, sum }: Doc): Markup {
  const isSigned = st === 'signed';
  const state = isSigned ? 'Подписан обеими сторонами' : 'Подписан Tarvik Group, ждёт вашей подписи УКЭП';
  return item(html`${named(tile('signature', isSigned ? 'ok' : 'warn'), n, `${state} · ${money(sum)}`)}
    ${isSigned ? file(n) : changeButton('client', 'Подписать УКЭП', { icon: 'key', cls: 'pri sm', a: 'clSign' })}`);
}

/** The transfer document that follows the payment of an invoice. */
const transfer = ({ id, date, sum }: Invoice): Markup =>
  item(
    html`${named(tile('receipt', 'mute'), `УПД к счёту ${id}`, `${fmtD(date)} · ${money(sum)} · УПД подписан в Контур.Диадоке`)}${file(`УПД к счёту ${id}`)}`,
  );

function papers(): Markup {
  const signed = DOCS.find(({ id }) => id === CL.contract);
  const paid = can('invoice', 'view') ? clInvoices().filter(({ st }) => st === 'paid') : [];
  return panel(
    'Документы',
    html`${signed && contract(signed)}${paid.map(transfer)}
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
