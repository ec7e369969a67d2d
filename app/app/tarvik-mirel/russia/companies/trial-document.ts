import { CO, type OwnCompany, RU_REG, TAX } from '#data';
import { toast } from '#kit';
import { ruNoVatWhy } from '#record-types/printing/no-vat.ts';
import { xDocHTML } from '#record-types/printing/paper.ts';
import { saveFile, xAsk } from '#records';

/** A transfer document (УПД) as the company would write it. It is an invoice for VAT as well, where there is any. */
function trialPaper(r: OwnCompany, buyer: string, sum: number): string {
  const rate = TAX.ruVat(r);
  const [status, what] = rate ? [1, 'Счёт-фактура и передаточный документ'] : [2, 'Только передаточный документ'];
  return xDocHTML(
    `Универсальный передаточный документ (статус ${status})`,
    [
      ['Продавец', r.n],
      ['ИНН/КПП', r.kpp ? `${r.inn} / ${r.kpp}` : r.inn],
      ['Покупатель', buyer],
      ['Режим продавца', RU_REG()[r.reg]],
      ['Передача', what],
    ],
    [{ n: 'Товары по заказу', q: 1, p: sum }],
    rate,
    { incl: true, noVat: ruNoVatWhy(r) },
  );
}

/** Lets people see which VAT the documents of a company have. */
export function ruUpdTry(r: OwnCompany): void {
  xAsk({
    title: `Пробный УПД от ${r.n}`,
    sub: `Ставка НДС подставляется по режиму: ${TAX.ruVatL(r)}`,
    fields: [
      { k: 'buyer', l: 'Покупатель', req: true, max: 120, def: CO[0].n },
      { k: 'sum', l: 'Сумма, ₽', t: 'number', req: true, min: 1, def: 120_000 },
    ],
    ok: 'Сформировать',
    async onOk({ buyer, sum }) {
      if (!(await saveFile(`УПД_${r.id}.html`, trialPaper(r, buyer, sum)))) return;
      const rate = TAX.ruVat(r);
      toast(`УПД сформирован: ${rate ? `НДС ${rate}% выделен` : 'без НДС, статус 2'}`);
    },
  });
}
