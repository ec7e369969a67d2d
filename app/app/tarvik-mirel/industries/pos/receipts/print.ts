/*
 * Saves a receipt as an HTML file: the receipt is found by its id, its facts and lines are
 * gathered for xDocHTML, and an unknown id ends it quietly.
 */
import { POS_OFD, POS_RC } from '#data';
import { A } from '#kit';
import { xDocHTML } from '#record-types/printing/paper.ts';
import { requisitesLine, saveFile } from '#records';
import { posOrg } from './seller.ts';
import { rcVat } from './vat.ts';

A.posPrint = ({ dataset: { id } }) => {
  const receipt = POS_RC.find((receipt) => receipt.id === id);
  if (!receipt) return;
  const { pt, org, at, pay, fp, disc, card } = receipt;
  const seller = posOrg(pt, org);
  const facts = [
    ['Продавец', requisitesLine(seller)],
    ...(seller.op ? [['Подразделение', seller.op] as const] : []),
    ['Точка', pt],
    ['Дата', new Date(at).toLocaleString('ru-RU')],
    ['Оплата', pay],
    ['ФП', fp],
    ['ОФД', POS_OFD],
  ] as const;
  // The discount goes in as one more line with a negative price: 150 off becomes 1 × −150.
  const discount = disc ? [{ n: card ? 'Скидка Tarvik Club' : 'Скидка', q: 1, p: -disc }] : [];
  const paper = xDocHTML(`Кассовый чек № ${id}`, facts, [...receipt.lines, ...discount], rcVat(receipt), {
    incl: true,
  });
  return saveFile(`Чек_${id}.html`, paper);
};
