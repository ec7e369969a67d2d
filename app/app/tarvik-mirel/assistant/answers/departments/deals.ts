import { type Deal, inBiz, isIdleDeal, isOpenDeal } from '#data';
import { count, html, money, once, S } from '#kit';
import { dealFigures } from '#modules/crm/pipeline.ts';
import { xRows, xShown } from '#records';
import { isOffered } from '../../deeds/offer.ts';
import { figures, list, recordLink, whose } from '../parts.ts';
import type { Topic } from '../topics.ts';
import { formsOf, wordsOf } from '../words.ts';

/** Says that the offer is for somebody: "для Velmora", "КП Velmora". */
const isForOne = (question: string): boolean => /(?<!\p{L})для(?!\p{L})|\s["«]?\p{Lu}\p{Ll}/u.test(question);

/** The open deal that an offer is asked for: that of the client who is named, or else the largest that has been qualified. */
function dealToOffer(question: string): Deal | undefined {
  const open = xRows('deal')
    .filter(isOpenDeal)
    .sort((a, b) => b.amt - a.amt);
  const ids = wordsOf(question.toUpperCase());
  const one = open.find(({ id }) => ids.includes(id));
  if (one) return one;
  const likeness = once(
    (name: string) => wordsOf(name).filter((word) => word.length > 3 && formsOf(word)(question)).length,
  );
  const [named] = open.toSorted((a, b) => likeness(b.co) - likeness(a.co));
  if (named && likeness(named.co)) return named;
  if (isForOne(question)) return;
  return open.find(({ stage, id, biz }) => stage === 'qual' && inBiz(biz) && !isOffered(id));
}

export const aboutDeals: Topic[] = [
  {
    words: 'кп. предложени коммерческ',
    module: 'crm',
    ofOne: true,
    answer(question) {
      const deal = dealToOffer(question);
      const open = ['Открыть воронку', 'go:crm.pipeline'] as const;
      if (!deal)
        return {
          html: html`<p>${isForOne(question) ? 'Открытой сделки с этим клиентом нет, поэтому предлагать пока нечего' : 'Все клиенты уже получили предложения'}.</p>`,
          acts: [open],
        };
      const { id, name, co, amt, contact } = deal;
      if (isOffered(id))
        return {
          html: html`<p>Коммерческое предложение для ${co} уже отправлено: ${recordLink('deal', id, name)}.</p>`,
          acts: [open],
        };
      return {
        html: html`<p>Коммерческое предложение для ${co} готово:</p>
          ${list([
            html`${recordLink('deal', id, name)}, <b>${money(amt)}</b>`,
            'запуск за 10 недель, три пакета на выбор',
            'вложения окупятся за 7 месяцев',
          ])}
          <p>Перед отправкой нужно ваше подтверждение.${contact && ` Получит предложение ${contact}.`}</p>`,
        acts: [['Подтвердить и отправить', `do:sendKp:${id}`], open],
      };
    },
  },
  {
    words: 'сделк сделок лид. лиды лидов crm црм воронк клиент',
    module: 'crm',
    answer() {
      const idle = xShown('deal').filter(isIdleDeal);
      return {
        html: html`<p>Сделки ${whose()}:</p>
          ${figures(dealFigures().slice(0, 3))}
          ${
            idle.length > 0 &&
            html`<p>Больше двух недель без движения:</p>
              ${list(idle.slice(0, 5).map(({ id, name, co, days }) => html`${recordLink('deal', id, name)}, ${co}, ${count(days, 'день', 'дня', 'дней')}`))}`
          }`,
        acts: [
          ['Напомнить менеджерам', `do:remindDeals:${S.biz}`],
          ['Открыть воронку', 'go:crm.pipeline'],
        ],
      };
    },
  },
];
