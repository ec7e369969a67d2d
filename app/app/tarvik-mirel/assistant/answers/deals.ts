/*
 * Registers two CRM answers as soon as the module loads: one about a commercial offer, one about
 * the pipeline as a whole. The first takes the largest deal at stage 'qual' and reads its history
 * to choose between reporting an offer already sent and asking for confirmation. The second joins
 * three pipeline figures with a short list of idle deals. Both only build html and buttons, so
 * nothing is sent or changed while answering.
 */
import { type Deal, isIdleDeal } from '#data';
import { count, html, money } from '#kit';
import { dealFigures } from '#modules/crm/pipeline.ts';
import { xMeta, xRows, xShown } from '#records';
import { figures, list, recordLink, whose } from './parts.ts';
import { addTopics } from './topics.ts';

/** The deal that needs a commercial offer first: the largest one that has been qualified. */
export const dealToOffer = (): Deal | undefined =>
  xRows('deal')
    .filter(({ stage }) => stage === 'qual')
    .sort((a, b) => b.amt - a.amt)[0];

/** What the history of a deal says once its client has the offer. */
export const OFFERED = 'Отправлено коммерческое предложение';

addTopics(
  {
    words: 'кп. предложени коммерческ',
    module: 'crm',
    answer() {
      const deal = dealToOffer();
      if (!deal) return { html: html`<p>Все клиенты уже получили предложения.</p>` };
      const { id, name, co, amt, contact } = deal;
      const open = ['Открыть сделку', 'go:crm.pipeline'] as const;
      // The deal has no flag read here for a sent offer: a history entry counts only if its text
      // equals OFFERED exactly. If the constant changes, entries with the old wording no longer
      // match and the offer is proposed again.
      if (xMeta('deal', id).h.some(({ text }) => text === OFFERED))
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
          <p>Сумма крупная, поэтому нужно ваше подтверждение. Получит его ${contact}.</p>`,
        acts: [['Подтвердить и отправить', 'do:sendKp'], open],
      };
    },
  },
  {
    words: 'сделк сделок crm црм воронк клиент',
    module: 'crm',
    answer() {
      // The text lists the first five of these in the order xShown gives them, while a single idle
      // deal is enough for the reminder button.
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
          ...(idle.length ? [['Напомнить менеджерам', 'do:remindDeals'] as const] : []),
          ['Открыть воронку', 'go:crm.pipeline'],
        ],
      };
    },
  },
);
