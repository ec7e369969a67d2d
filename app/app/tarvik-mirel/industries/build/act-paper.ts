import { TAX } from '#data';
import { A, rub } from '#kit';
import { xDocHTML } from '#record-types/printing/paper.ts';
import { payeeOf } from '#record-types/printing/requisites.ts';
import { saveFile } from '#records';
import { actSeen, objectName } from './acts.ts';

/** Whose legal entity has an object built. */
const customerOf = (object: string): string =>
  object.includes('Tarvik Logistics') ? 'logistics' : object.includes('Tarvik Café') ? 'cafe' : 'retail';

A.ks2Print = ({ dataset: { id } }) => {
  const act = actSeen(id);
  if (!act) return;
  const object = objectName(act);
  const { n, bin, kpp } = payeeOf(customerOf(object));
  const facts = [
    ['Объект', object],
    ['Заказчик', `${n}, ИНН ${bin}${kpp && `, КПП ${kpp}`}`],
    ['Подрядчик', act.by],
    ['Отчётный период', act.per],
    ['Справка КС-3', `Стоимость выполненных работ за период: ${rub(act.sum)}`],
  ] as const;
  const title = `Акт о приёмке выполненных работ (форма КС-2) № ${id}`;
  saveFile(`КС-2_${id}.html`, xDocHTML(title, facts, act.lines, TAX.docVat()));
};
