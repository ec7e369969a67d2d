/*
 * Puts the prices page together from the list of price types, the price list and the view of price
 * settings. Types that are off stay on the list, marked with their status.
 */
import { type PriceType, PTYPE_ST, PTYPES } from '#data';
import { empty, html, item, type Markup, panel, pill } from '#kit';
import { createButton, opens, xLead, xView } from '#records';
import { priceList } from './price-list.ts';
import { ruleOf } from './price-type.ts';

const line = (r: PriceType): Markup => {
  // Entries are read as status, label and tone. Each status in use needs one, or taking it apart
  // throws.
  const [, label, tone] = PTYPE_ST.find(([st]) => st === r.st)!;
  return item(
    html`${xLead('ptype', r)}<div><b>${r.n}</b><small>${ruleOf(r)}</small></div>${r.st === 'off' && pill(label, tone)}`,
    opens('ptype', r.id),
  );
};

export const prices = (): Markup => html`<div class="grid">
  ${panel('Виды цен', PTYPES.length ? PTYPES.map(line) : empty('tag', 'Видов цен нет', 'Добавьте первый, и появится прайс-лист'), { cls: 'c5 short', flush: true, acts: createButton('ptype', 'Добавить', { cls: 'sm' }) })}
  ${priceList()}
  ${xView('pset')}
</div>`;
