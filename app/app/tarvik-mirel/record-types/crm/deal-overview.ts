/*
 * Draws the overview of a deal, words the assistant's advice, and registers on `A` the handlers
 * that the drawn buttons name. The buttons carry just the deal's id and a value, so each contact
 * handler looks the deal up again with `xSeen` and does nothing if it gets none. A change of stage
 * goes by id to `xSetStatus`.
 */
import { type Deal, STAGES } from '#data';
import { A, btn, html, type Markup, money, note, stepsHTML } from '#kit';
import { can, xSeen, xSetStatus } from '#records';
import { aboutDeal, planActivity } from './activity.ts';
import { isToBill } from './offer.ts';
import { type Touch, xTouch } from './touch-log.ts';

/** What a deal is worth, the ways to reach the client, and how far it has come. */
export function dealOverview({ id, amt, prob = 0, stage, lostWhy, lostNote }: Deal): Markup {
  const reach = (label: string, icon: string, v: Touch) => btn(label, { icon, cls: 'sm', a: 'xDealTouch', data: { id, v } });
  // The weighted sum is amount times chance: 12 000 000 at 30% shows 3 600 000. The default of 0
  // for `prob` keeps it from becoming NaN. A lost deal shows its reason in place of the stage
  // steps.
  return html`
    <div class="row">
      <div class="grow">
        <span class="muted">Сумма сделки</span>
        <div class="value">${money(amt, { full: true })}</div>
        <span class="muted">Взвешенно ${money((amt * prob) / 100)} при вероятности ${prob}%</span>
      </div>
      ${
        can('activity', 'create') &&
        html`${reach('Позвонить', 'call', 'call')}${reach('WhatsApp', 'msgc', 'msg')}${reach('Письмо', 'mail', 'mail')}
          ${btn('Встреча', { icon: 'cal', cls: 'sm', a: 'xDealMeet', data: { id } })}`
      }
    </div>
    ${
      stage === 'lost'
        ? note('ban', html`<b>Сделка проиграна.</b> ${lostWhy || 'Причина не указана'}${lostNote && `. ${lostNote}`}`, 'err')
        : stepsHTML('Этап сделки', STAGES, stage, can('deal', 'edit') && { a: 'xDealStage', id })
    }`;
}

/** What the assistant would do next with a deal. */
export function dealAdvice(r: Deal): string {
  const { stage, prob } = r;
  // For a won deal `isToBill` is false once an invoice that isn't cancelled exists, so this case
  // must come before the general one for won deals.
  if (stage === 'won' && !isToBill(r)) return 'запустите онбординг клиента и следите за оплатой: счёт уже выставлен.';
  if (stage === 'won') return 'запустите онбординг клиента и выставите счёт по графику. Mirel уже подготовил черновик счёта.';
  if (stage === 'lost') return 'вернитесь к клиенту через 3 месяца: 34% проигранных по цене сделок возвращаются после смены бюджета.';
  // The bound is inclusive: 60 gets the advice to close, 59 the advice to hold a demo. The `hot`
  // view of deals uses the same bound.
  return prob >= 60
    ? 'предложите закрытие до конца месяца со скидкой 3% за предоплату. Похожие сделки закрывались так в 68% случаев.'
    : 'назначьте демо с лицом, принимающим решение. Без него вероятность падает вдвое.';
}

A.xDealTouch = ({ dataset: { id, v } }) => {
  const r = xSeen('deal', id);
  if (r) xTouch(v as Touch, aboutDeal(r));
};
A.xDealMeet = ({ dataset: { id } }) => {
  const r = xSeen('deal', id);
  if (r) planActivity(r, 'meet');
};
A.xDealStage = ({ dataset: { id, v = '' } }) => xSetStatus('deal', id, v, { byHand: true });
