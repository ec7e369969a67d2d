/*
 * Reports on goods brought in from the ЕАЭС: the answer lists the open deliveries, and the context
 * line gives the language model the VAT still to be paid. The two select differently, so a
 * delivery can be in the first and not in the second.
 */
import type { Topic } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { listFirst, recordLink } from '#assistant/wording/parts.ts';
import type { Import } from '#data';
import { html, RUBS, sum } from '#kit';
import { xRows } from '#records';

/**
 * Typed by the states of zv, so a new state doesn't compile until it has its wording here.
 */
const STATEMENT: Record<Import['zv'], string> = { draft: 'не отправлено', sent: 'отправлено', accepted: 'принято' };

export const imports = {
  module: 'ru',
  type: 'ruimp',
  answer() {
    // A delivery closes only when both halves are done: one that is paid but whose statement is
    // merely 'sent' stays open.
    const open = xRows('ruimp').filter(({ pay, zv }) => pay === 'due' || zv !== 'accepted');
    return {
      html: html`${
        open.length
          ? html`<p>Открытые поставки из ЕАЭС:</p>${listFirst(open, (r) => html`${recordLink('ruimp', r.id, r.id)} — НДС ${RUBS(r.vat)}, заявление: ${STATEMENT[r.zv]}`)}`
          : html`<p>Все поставки закрыты.</p>`
      }
      <p>НДС и заявление о ввозе — до 20-го числа следующего месяца. Если товар едет автомобилем, предварительно сообщить о поставке и внести обеспечение НДС нужно не позже чем за 2 календарных дня до въезда.</p>`,
      acts: [['Импорт из ЕАЭС', 'go:ru.eaeu']],
    };
  },
} satisfies Partial<Topic>;

addContext({
  modules: ['ru'],
  type: 'ruimp',
  text() {
    // Only unpaid VAT counts here, whatever the statement's state: 100 and 50 due make 150.
    const due = xRows('ruimp').filter(({ pay }) => pay === 'due');
    return due.length ? `Импорт из ЕАЭС: НДС к уплате ${RUBS(sum(due.map(({ vat }) => vat)))}` : undefined;
  },
});
