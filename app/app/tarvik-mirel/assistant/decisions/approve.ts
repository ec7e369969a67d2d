import { DEAL_ST, isOpenDeal, PARTY, type Proposal } from '#data';
import { dateStr, labelOf, money, type ToastKind } from '#kit';
import { switchBot } from '#modules/trading/bots/bots.ts';
import { xGet, xLog } from '#records';
import { giveTask } from '../deeds/assign.ts';
import { buy } from '../deeds/purchase.ts';

/** What has come of an approval: in the list of decisions, and as a message. */
export interface Effect {
  res: string;
  said: string;
  kind?: ToastKind;
  /** The record that both speak of. */
  made?: Proposal['made'];
}

/** What approving a proposal does, by its id. Sections that bring the records of a proposal add theirs. */
export const ON_APPROVAL: Record<string, ((row: Proposal) => Effect) | undefined> = {
  ad1() {
    const lines = [{ n: xGet('sku', 'CF-5001')?.n ?? 'Кофе в зёрнах', q: 300, p: 9800 }];
    const { id, sum, sup } = buy({ sup: PARTY.coffee, wh: 'Москва', eta: dateStr(2), lines });
    return {
      res: `создан заказ ${id}`,
      said: `Создан заказ поставщику ${id} на ${money(sum)}. ${sup} увидит его в своём кабинете`,
      made: ['po', id],
    };
  },

  ad2() {
    const deal = xGet('deal', 'D-1042');
    if (!deal || !isOpenDeal(deal)) {
      const why = `сделка D-1042 уже ${deal ? labelOf(DEAL_ST, deal.stage).toLowerCase() : 'удалена'}`;
      return { res: `скидка не понадобилась: ${why}`, said: `Скидка не добавлена: ${why}`, kind: 'info' };
    }
    xLog('deal', 'D-1042', 'Согласована скидка 7% за годовой объём (предложение Mirel)');
    return {
      res: 'скидка добавлена в сделку D-1042',
      said: 'Скидка согласована и добавлена в сделку D-1042. Агент продаж обновит КП',
      made: ['deal', 'D-1042'],
    };
  },
};

/** Does what has been approved. What the program can't do by itself becomes a task of the department's head. */
export function carryOut(row: Proposal): Effect {
  const { t, who = '' } = row;
  const known = ON_APPROVAL[row.id]?.(row);
  if (known) return known;
  const { id } = giveTask({ t, who });
  return { res: `поставлена задача ${id}`, said: `Решение принято. Задачу ${id} выполнит ${who}`, made: ['task', id] };
}

/**
 * What takes back a deed of an agent, by its id, and what there is to say then. Nothing comes back when it is too late; the
 * user has heard why.
 */
export const ON_UNDO: Record<string, ((row: Proposal) => string | undefined) | undefined> = {
  ad7: ({ bot }) => (switchBot(bot, true) ? 'Действие отменено' : undefined),
};
