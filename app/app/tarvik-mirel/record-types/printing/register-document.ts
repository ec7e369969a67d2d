import { DOC_ST, type Doc } from '#data';
import { labelOf, rub } from '#kit';
import { xDocHTML } from './paper.ts';

/** What the register knows of a document. */
export const docPaper = ({ id, n, cp, type, sum, st }: Doc): string =>
  xDocHTML(n, [
    ['Номер', id],
    ['Контрагент', cp],
    ['Тип', type],
    ['Сумма', sum && rub(sum)],
    ['Статус', labelOf(DOC_ST, st)],
  ]);
