import type { When } from '../dates.ts';
import { kz, REG, ru } from '../norms/in-force.ts';
import { type VatRate, vatLabel } from './amounts.ts';

export type VatChoice = [rate: string, label: string];

/** Short labels serve buttons that stand in a row. */
interface Labels {
  short?: boolean;
}

/** The VAT rates that a document of that day may carry. */
export function vatOpts(region: string, when?: When, { short }: Labels = {}): VatChoice[] {
  const choice = (percent: number, what: string): VatChoice => [`${percent}`, `${percent}%${short ? '' : what}`];
  if (region === 'RU') {
    const { vat, vatLow, usn5r, usn7r } = ru(when);
    const simplified = (percent: number): VatChoice => [
      `${percent}`,
      `${percent}%${short ? ' УСН' : ' (УСН, без вычетов)'}`,
    ];
    return [
      choice(vat, ''),
      choice(vatLow, ' — продукты, детские товары, лекарства, книги'),
      simplified(usn5r),
      simplified(usn7r),
      ['0', short ? 'Без НДС' : 'Без НДС (УСН до порога, ПСН, АУСН)'],
    ];
  }
  const { vat, vatMed, vatPrint, vatOld } = kz(when);
  return [
    choice(vat, ''),
    ...(vatMed === vatPrint
      ? [choice(vatMed, ' — лекарства, медицина, периодика')]
      : [choice(vatMed, ' — лекарства, медицина'), choice(vatPrint, ' — периодика')]),
    ['0', 'Без НДС'],
    ['0e', short ? '0% экспорт' : '0% — экспорт'],
    choice(vatOld, ' — документы до 2026 года'),
  ];
}

/** Today's choices, and the document's own rate where it is an older one. */
export function vatOptsFor(region: string, doc?: { vat?: VatRate } | null, labels?: Labels): VatChoice[] {
  const choices = vatOpts(region, null, labels);
  const own = String(doc?.vat ?? '');
  return own === '' || choices.some(([vat]) => vat === own) ? choices : [...choices, [own, vatLabel(own)]];
}

/** `vatOptsFor` in this edition's country. */
export const docOpts = (doc?: { vat?: VatRate } | null, labels?: Labels): VatChoice[] => vatOptsFor(REG(), doc, labels);

/** The general VAT rate of this edition's country. */
export const docVat = (): string => String(REG() === 'RU' ? ru().vat : kz().vat);
