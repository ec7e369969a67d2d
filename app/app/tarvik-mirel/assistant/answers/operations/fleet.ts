/*
 * Answers questions about vehicles, transport costs and trips. The objects costs and trips hold
 * the module and the answer, and aboutFleet spreads each into several topics with their own
 * trigger words. The last topic covers the fleet itself: it shows the vehicles that a question
 * names, else those of a kind from KINDS, else advice on those that need attention.
 */
import { VEXP_KINDS, type Vehicle, VH_ST } from '#data';
import { count, html, labelOf, money, sum } from '#kit';
import { needsAttention, vehicleAdvice } from '#record-types/fleet/condition.ts';
import { isRecent } from '#record-types/term.ts';
import { xRows } from '#records';
import { list, recordLink } from '../../wording/parts.ts';
import { finder, likeness } from '../../wording/words.ts';
import type { Topic } from '../topics.ts';

/** Which vehicles a question asks for, besides those that it names. */
const KINDS: [isAsked: (question: string) => boolean, isMeant: (r: Vehicle) => boolean][] = [
  [finder('свобод'), ({ st }) => st === 'free'],
  [finder('ремонт'), ({ st }) => st === 'repair'],
  [finder('где. куда.'), () => true],
];

const costs = {
  module: 'logistics',
  answer() {
    // These 14 days must agree with the "two weeks" in the text of the answer.
    const spent = xRows('vexp').filter(({ date }) => isRecent(date, 14));
    // The totals keep the order of VEXP_KINDS, and kinds without spending are dropped only when
    // the list is made. Totals of 40, 0 and 60 give two lines under a headline of 100. The
    // headline adds up all recent rows, whatever their kind.
    const kinds = VEXP_KINDS.map(
      (kind) => [kind, sum(spent.filter((r) => r.kind === kind).map((r) => r.sum))] as const,
    );
    return {
      html: html`<p>Расходы на транспорт за две недели: <b>${money(sum(spent.map((r) => r.sum)))}</b>.</p>
        ${list(kinds.filter(([, total]) => total).map(([kind, total]) => html`${kind}: ${money(total)}`))}`,
      acts: [['Открыть расходы', 'go:logistics.costs']],
    };
  },
} satisfies Partial<Topic>;

const trips = {
  module: 'logistics',
  answer() {
    // The state of a trip is compared as its Russian text, so a change of that wording in the data
    // must be made here too.
    const under = xRows('ship').filter(({ d }) => d !== 'Доставлен');
    const moving = under.filter(({ d }) => d === 'В пути').length;
    // The sentence counts only the trips on the road, while the list has every undelivered one:
    // with 5 undelivered and 3 moving it says 3 and lists 5.
    return {
      html: html`<p>В пути ${count(moving, 'рейс', 'рейса', 'рейсов')}.</p>
        ${list(under.map(({ id, r, d, eta }) => html`${recordLink('ship', id, r)}: ${d.toLowerCase()}${eta && `, прибытие ${eta}`}`))}`,
      acts: [['Открыть рейсы', 'go:logistics.trips']],
    };
  },
} satisfies Partial<Topic>;

export const aboutFleet: Topic[] = [
  { ...costs, words: 'топлив гсм. штраф', unless: 'налог' },
  { ...costs, words: 'машин автопарк автомобил транспорт', also: 'расход затрат трати потрат' },
  { ...trips, words: 'рейс грузовик фура. фуры фур.', unless: 'машин' },
  { ...trips, words: 'машин грузовик', also: 'приедет приедут прибуд' },
  {
    words: 'машин автопарк автомобил водител транспорт',
    module: 'logistics',
    answer(question) {
      const all = xRows('vehicle');
      // Plate, model and driver are joined into one text, so any of them can identify a vehicle.
      const named = all.filter(({ plate, model, driver }) => likeness(question, `${plate} ${model} ${driver}`));
      // The first matching entry of KINDS wins. The empty array lets the destructuring give
      // undefined when nothing matches.
      const [, isMeant] = KINDS.find(([isAsked]) => isAsked(question)) ?? [];
      // Stays undefined only if the question names no vehicle and no kind. An empty array is
      // different: asking for free vehicles when none is free yields an empty list, not the advice
      // that `??` falls back to below.
      const shown = named.length ? named : isMeant && all.filter(isMeant);
      const wanting = all.filter(needsAttention);
      const out = all.filter(({ st }) => st === 'route').length;
      const rest = wanting.length ? `, требуют внимания ${wanting.length}` : ', все в порядке';
      // The number on the road is always counted over the whole fleet. The remark on attention is
      // added only when no selection is shown.
      return {
        html: html`<p>В рейсе <b>${out} из ${count(all.length, 'машины', 'машин', 'машин')}</b>${!shown && rest}.</p>
          ${list(
            shown?.map(
              ({ id, plate, model, driver, st, city }) =>
                html`${recordLink('vehicle', id, plate)}, ${model}, ${driver}: ${labelOf(VH_ST, st).toLowerCase()}, ${city}`,
            ) ?? wanting.map((r) => html`${recordLink('vehicle', r.id, r.plate)}: ${vehicleAdvice(r)}`),
          )}`,
        acts: [
          ['Открыть логистику', 'go:logistics'],
          ['Автопарк', 'go:logistics.fleet'],
        ],
      };
    },
  },
];
