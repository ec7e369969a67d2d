import { A, btn, fmx, html, kpi, type Markup, money, monthName, note, sum } from '#kit';
import { xRows, xShown, xView } from '#records';

function figures(): Markup {
  const shown = xShown('campaign');
  const [spent, budget] = (['spent', 'budget'] as const).map((k) => money(sum(shown.map((r) => r[k]))));
  return html`<div class="kpis">
    ${kpi({ label: `Расход за ${monthName()}`, value: spent, dl: `из ${budget}`, icon: 'wallet' })}
    ${kpi({ label: 'Лиды и заказы', value: fmx(14_820), d: 12.4, dl: `к ${monthName(-1, 'dative')}`, icon: 'userplus' })}
    ${kpi({ label: 'Стоимость заказа', value: money(1490, { full: true }), d: -7.1, good: false, dl: 'дешевле', icon: 'target' })}
    ${kpi({ label: 'ROAS', value: '4,1', d: 5.6, dl: 'выручка на 1 ₽ рекламы', icon: 'trendup' })}
  </div>`;
}

const WEAK = 'B2B-логистика: тендеры';
const STRONG = 'Поиск: электроника Москва';

/** What Mirel would do, as long as there are both campaigns that it speaks of. */
const advice = (): Markup | false =>
  [WEAK, STRONG].every((name) => xRows('campaign').some(({ n }) => n === name)) &&
  note(
    'mirel',
    html`<div class="row">
      <div class="grow"><b>Mirel:</b> кампания «${WEAK}» окупается в 1,4 раза при среднем 4,1. Предлагаю перенести ${money(2e6)} в «${STRONG}».</div>
      ${A.aiAct && btn('Перераспределить', { cls: 'sm', a: 'aiAct', data: { v: 'do:rebalance' } })}
    </div>`,
    'acc',
  );

export const campaigns = (): Markup => html`${figures()}${xView('campaign')}${advice()}`;
