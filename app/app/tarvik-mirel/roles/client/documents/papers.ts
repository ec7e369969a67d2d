import { b2bPrice, CL, clDebt, clInvoice, clInvoices, type Invoice, products, sellerOf } from '#data';
import { A, dateStr, dStore, fmtD, inFull, toast, today0 } from '#kit';
import { ruNoVatWhy } from '#record-types/printing/no-vat.ts';
import { xDocHTML } from '#record-types/printing/paper.ts';
import { payeeOf } from '#record-types/printing/requisites.ts';
import { isReversed } from '#record-types/term.ts';
import { guard, requisitesLine, saveFile, xAsk } from '#records';
import { TARVIK_REQ } from './requisites.ts';

A.clInvDl = ({ dataset: { id } }) => {
  const r = clInvoice(id);
  if (!r || !guard('invoice', 'view', r)) return;
  const { bank, bik, iban, ks } = payeeOf(r.biz);
  const facts = [
    ['Поставщик', requisitesLine(sellerOf(r.biz))],
    ['Покупатель', `${CL.legal}, ИНН ${CL.bin}`],
    ['Банк', [bank, bik && `БИК ${bik}`, ks && `к/с ${ks}`].filter(Boolean).join(', ')],
    ['Расчётный счёт', iban],
    ['Оплатить до', fmtD(r.due)],
  ] as const;
  saveFile(
    `Счёт_${id}.html`,
    xDocHTML(`Счёт на оплату ${id}`, facts, r.lines, r.vat, {
      incl: r.incl,
      paid: r.st === 'part' ? r.payAmt : undefined,
      noVat: ruNoVatWhy(sellerOf(r.biz)),
    }),
  );
};

/** The act that both sides check their accounts with. It lists all invoices that hold, and the debt of today. */
async function saveAct(from: string, to: string): Promise<void> {
  const paid = ({ st, payAmt = 0 }: Invoice) =>
    st === 'part' ? `, оплачено ${inFull(payAmt)}` : st === 'paid' ? ', оплачен' : '';
  const lines = clInvoices().flatMap((r) =>
    r.st === 'cancel' ? [] : [{ n: `Счёт ${r.id} от ${fmtD(r.date)}${paid(r)}`, q: 1, p: r.sum }],
  );
  const facts = [
    ['Период', `${fmtD(from)} – ${fmtD(to)}`],
    ['Стороны', `${CL.legal} и ${TARVIK_REQ().n}`],
    ['Задолженность на конец периода', inFull(clDebt())],
  ] as const;
  const name = `Акт_сверки_${CL.co.replaceAll(' ', '_')}.html`;
  if (await saveFile(name, xDocHTML('Акт сверки взаиморасчётов', facts, lines)))
    toast('Акт сверки подписан УКЭП Tarvik Group и скачан');
}

A.clRecon = () => {
  if (!guard('invoice', 'view')) return;
  xAsk({
    title: 'Акт сверки',
    sub: `${CL.legal} и ${TARVIK_REQ().n}`,
    ok: 'Сформировать',
    fields: [
      { k: 'from', l: 'С', t: 'date', req: true, def: () => dStore(new Date(today0().getFullYear(), 0, 1)) },
      {
        k: 'to',
        l: 'По',
        t: 'date',
        req: true,
        def: () => dateStr(0),
        check: (to, { from }) => (isReversed(from, to) ? 'Период заканчивается раньше, чем начинается' : undefined),
      },
    ],
    onOk: ({ from, to }) => saveAct(from, to),
  });
};

A.clPrice = () => {
  const facts = [
    ['Скидка по договору', `${CL.disc}%`],
    ['Действует до', fmtD(dateStr(30))],
  ] as const;
  const lines = products().map((item) => ({ n: `${item.sku} ${item.n}`, q: 1, p: b2bPrice(item) }));
  const name = `Прайс-лист_Tarvik_Group_для_${CL.co.split(' ', 1)[0]}.html`;
  saveFile(name, xDocHTML(`Прайс-лист для ${CL.legal}`, facts, lines));
};

/** Any other document, by its name. */
A.clDocDl = ({ dataset: { n = '' } }) => {
  const facts = [
    ['Контрагент', CL.legal],
    ['Дата', fmtD(dateStr(0))],
  ] as const;
  saveFile(`${n}.html`, xDocHTML(n, facts));
};
