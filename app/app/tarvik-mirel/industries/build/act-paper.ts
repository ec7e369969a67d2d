/*
 * Saves a printable HTML copy of one act, named after its id. The act is looked up through
 * actSeen, so an act whose object the user may not view produces no file. The customer is derived
 * from the object's name by customerOf, and the act's own lines make up the table.
 */
import { TAX } from '#data';
import { A, rub } from '#kit';
import { xDocHTML } from '#record-types/printing/paper.ts';
import { ruOwnReq, saveFile } from '#records';
import { actSeen, objectName } from './acts.ts';

/** The own legal entity that has an object built. */
const customerOf = (object: string): string =>
  object.includes('Tarvik Logistics') ? 'ЮЛ-03' : object.includes('Tarvik Café') ? 'ЮЛ-02' : 'ЮЛ-01';

A.ks2Print = ({ dataset: { id } }) => {
  const act = actSeen(id);
  if (!act) return;
  const object = objectName(act);
  const facts = [
    ['Объект', object],
    ['Заказчик', ruOwnReq(customerOf(object))],
    ['Подрядчик', act.by],
    ['Отчётный период', act.per],
    ['Справка КС-3', `Стоимость выполненных работ за период: ${rub(act.sum)}`],
  ] as const;
  const title = `Акт о приёмке выполненных работ (форма КС-2) № ${id}`;
  saveFile(`КС-2_${id}.html`, xDocHTML(title, facts, act.lines, TAX.docVat()));
};
