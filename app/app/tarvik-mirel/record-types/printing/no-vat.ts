import { type OwnCompany, TAX } from '#data';
import { RUBN } from '#kit';

/** By which law a company sells without VAT, as its papers have to say. None allows it to one that sells with VAT. */
export function ruNoVatWhy(company: OwnCompany): string | undefined {
  if (TAX.ruVat(company)) return;
  switch (company.reg) {
    case 'psn':
      return 'ИП на патентной системе не является плательщиком НДС (п. 11 ст. 346.43 НК РФ)';
    case 'usn6':
    case 'usn15':
      return `освобождение для применяющих УСН с доходом до ${RUBN(TAX.ru().usnVatFree)} (п. 1 ст. 145 НК РФ)`;
    case 'ausn':
      return 'применяющие АУСН не являются плательщиками НДС (ч. 6 ст. 2 закона от 25.02.2022 № 17-ФЗ)';
  }
}
