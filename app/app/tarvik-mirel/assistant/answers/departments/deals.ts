/*
 * Answers CRM questions about offers, deals by their state, the number of companies and the
 * pipeline as a whole. An offer question goes through dealToOffer, and the chosen deal's id
 * travels on in the confirm button. A question about deals by state is matched against KINDS,
 * which supplies both the wording and the filter, and gets no answer there if no kind fits. The
 * answers only read records; changes are left to the buttons.
 */
import { CO_SEG, type Deal, inBiz, isIdleDeal, isOpenDeal, ME } from '#data';
import { count, html, money, monthName, S, sum } from '#kit';
import { dealFigures } from '#modules/crm/pipeline.ts';
import { isThisMonth } from '#record-types/today.ts';
import { cnt, xRows, xShown } from '#records';
import { forPeople } from '../../context/visible.ts';
import { hasOffer } from '../../deeds/offer.ts';
import { figures, list, listFirst, recordLink, whose } from '../../wording/parts.ts';
import { finder, nameIn, wordsOf } from '../../wording/words.ts';
import { monthsAgo, OTHER_TIME } from '../times.ts';
import type { Topic } from '../topics.ts';
import { isAboutMe } from './colleagues.ts';

/** Says that the offer is for somebody: "для Velmora", "КП Velmora". */
const isForOne = (question: string): boolean => /(?<!\p{L})для(?!\p{L})|\s["«]?\p{Lu}\p{Ll}/u.test(question);

/** The open deal that an offer is asked for: that of the client who is named, or else the largest that has been qualified. */
function dealToOffer(question: string): Deal | undefined {
  // The filter yields a new array, so sorting leaves the records alone. Largest first matters for
  // each find below: a client with open deals of 100 and 300 gets the one of 300.
  const open = xRows('deal')
    .filter(isOpenDeal)
    .sort((a, b) => b.amt - a.amt);
  // Ids are compared as whole words of the upper-cased question. An id wins over a client's name,
  // and the deal only has to be open, whatever its stage.
  const ids = wordsOf(question.toUpperCase());
  const one = open.find(({ id }) => ids.includes(id));
  if (one) return one;
  const client = nameIn(
    question,
    open.map(({ co }) => co),
  );
  if (client) return open.find(({ co }) => co === client);
  // Stops the search when somebody is meant but has no open deal. Without this, "КП для Velmora"
  // would fall through to the next line and propose the deal of another client.
  if (isForOne(question)) return;
  // Only this default choice looks at the stage, the business and whether an offer exists. A deal
  // named by its id or client skips these checks.
  return open.find(({ stage, id, biz }) => stage === 'qual' && inBiz(biz) && !hasOffer(id));
}

/** The deals that people ask for by how they stand, as they are called before their number, and whether they have come to their end. */
const KINDS = [
  [finder('проигр'), 'проигранных сделок', ({ stage }: Deal) => stage === 'lost', true],
  [finder('выигр'), 'выигранных сделок', ({ stage }: Deal) => stage === 'won', true],
  [finder('лид. лиды лидов'), 'лидов', ({ stage }: Deal) => stage === 'lead', false],
  [(question: string) => /крупн/i.test(question) || isAboutMe(question), 'открытых сделок', isOpenDeal, false],
] as const;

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
      // Reached only for a deal named by its id or client, since the default choice leaves out
      // deals that have an offer.
      if (hasOffer(id))
        return {
          html: html`<p>Коммерческое предложение для ${co} уже отправлено: ${recordLink('deal', id, name)}.</p>`,
          acts: [open],
        };
      // The confirm button carries the id, so it names the very deal described here instead of
      // leaving the choice to be made again.
      return {
        html: html`<p>Коммерческое предложение для ${co} готово:</p>
          ${list([
            html`${recordLink('deal', id, name)}, <b>${money(amt)}</b>`,
            'запуск за 10 недель, три пакета на выбор',
            'вложения окупятся за 7 месяцев',
          ])}
          <p>Перед отправкой нужно ваше подтверждение.${contact && html` Получит предложение ${forPeople(contact)}.`}</p>`,
        acts: [['Подтвердить и отправить', `do:sendKp:${id}`], open],
      };
    },
  },
  {
    words: 'сделк сделок проигр выигр крупн лид. лиды лидов',
    module: 'crm',
    answer(question) {
      // The first match wins, so the order of KINDS matters: "крупные проигранные сделки" means
      // lost deals, because that kind stands before the one for large deals. "Мои сделки" names no
      // state and falls to the open ones.
      const kind = KINDS.find(([isAsked]) => isAsked(question));
      if (!kind) return;
      const [, name, isMeant, isEnded] = kind;
      const own = isAboutMe(question);
      const months = monthsAgo(question);
      // Zero stands for the current month. For won or lost deals, [0] keeps those whose since is
      // in this month, while an empty list keeps all of them. With [1] nothing is filtered by
      // date, and the text starts with OTHER_TIME instead.
      const isOtherTime = months.some((ago) => ago !== 0);
      const isOfMonth = isEnded && months.length > 0 && !isOtherTime;
      const deals = xShown('deal')
        .filter((deal) => isMeant(deal) && (!isOfMonth || isThisMonth(deal.since)) && (!own || deal.owner === ME.name))
        .sort((a, b) => b.amt - a.amt);
      // Summed over the whole selection, not just the deals that get listed.
      const total = money(sum(deals.map(({ amt }) => amt)));
      return {
        html: html`<p>${isOtherTime && OTHER_TIME}У ${own ? 'вас' : whose()} ${isOfMonth && `в ${monthName(0, 'prepositional')} `}${name}${
          deals.length
            ? html`: <b>${deals.length}</b> на <b>${total}</b>.${deals.length > 5 && ' Самые крупные:'}`
            : ' нет.'
        }</p>
          ${listFirst(deals, ({ id, name, co, amt }) => html`${recordLink('deal', id, name)}, ${co}: <b>${money(amt)}</b>`)}`,
        acts: [['Открыть сделки', 'go:crm.deals']],
      };
    },
  },
  {
    words: 'клиент',
    also: 'сколько число количество',
    unless: 'сделк сделок',
    module: 'crm',
    answer() {
      // A company whose seg is missing from CO_SEG counts in the total but in none of the lines
      // below it.
      const companies = xRows('company');
      return {
        html: html`<p>В CRM <b>${cnt('company', companies.length)}</b>, по типам:</p>
          ${list(CO_SEG.map(([seg, label]) => html`${label}: <b>${companies.filter((company) => company.seg === seg).length}</b>`))}`,
        acts: [['Открыть компании', 'go:crm.companies']],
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
              ${listFirst(idle, ({ id, name, co, days }) => html`${recordLink('deal', id, name)}, ${co}, ${count(days, 'день', 'дня', 'дней')}`)}`
          }`,
        acts: [
          ['Напомнить менеджерам', `do:remindDeals:${S.biz}`],
          ['Открыть воронку', 'go:crm.pipeline'],
        ],
      };
    },
  },
];
