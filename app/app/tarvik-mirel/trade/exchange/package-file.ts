/*
 * Writes one exchange package as an XML message with a header and a body. The package gives the
 * date and the number, `ruOrg` the seller's tax numbers, and `OC_SALE` the one sale in the body.
 */
import { type ExchangePackage, OC_SALE, ruOrg } from '#data';
import { html } from '#kit';
import { packageNo } from './packages.ts';

// Names of the formats, by which programs know them. Nothing is fetched from there.
const FORMAT = 'http://v8.1c.ru/edi/edi_stnd/EnterpriseData/1.16';
/**
 * Bound to the prefix `msg` for the header, while `FORMAT` is the default namespace and so covers
 * the body.
 */
const ENVELOPE = 'http://www.1c.ru/SSL/Exchange/Message';

/** A package as the accounting system reads it. */
export function packageFile(one: ExchangePackage): string {
  const { inn, kpp } = ruOrg();
  const sale = OC_SALE;
  // The declaration has to be the very first thing in an XML file, so no line break may come
  // before it. The date is in UTC, cut to 19 characters: "2025-03-31T09:30:00", without
  // milliseconds and "Z".
  return html`<?xml version="1.0" encoding="UTF-8"?>
<Message xmlns="${FORMAT}" xmlns:msg="${ENVELOPE}">
 <msg:Header>
  <msg:Format>${FORMAT}</msg:Format>
  <msg:CreationDate>${new Date(one.at).toISOString().slice(0, 19)}</msg:CreationDate>
  <msg:Confirmation><msg:ExchangePlan>СинхронизацияДанныхЧерезУниверсальныйФормат</msg:ExchangePlan><msg:MessageNo>${packageNo(one)}</msg:MessageNo></msg:Confirmation>
 </msg:Header>
 <Body>
  <Документ.РеализацияТоваровУслуг>
   <КлючевыеСвойства><Номер>${sale.id}</Номер><Организация><ИНН>${inn}</ИНН><КПП>${kpp}</КПП></Организация></КлючевыеСвойства>
   <Контрагент><Наименование>${sale.cp}</Наименование><ИНН>${sale.inn}</ИНН></Контрагент>
   <Товары><Строка><Номенклатура><Артикул>${sale.sku}</Артикул></Номенклатура><Количество>${sale.q}</Количество></Строка></Товары>
  </Документ.РеализацияТоваровУслуг>
 </Body>
</Message>
`.text;
}
