import { COURIER_ST, type Courier, type Delivery, DV_ST, isForNow, isOnLine, ZONES, type Zone } from '#data';
import { $$, data, html, initials, labelOf, type Markup, menuHTML, money, openPop, POP, S } from '#kit';
import { keptTable, opens, xRows } from '#records';
import { workload } from './workload.ts';

/** Changes a zone for good. */
export const setZone = keptTable('zones', ZONES, 'id');

const percent = (part: number): string => `${(100 * part).toFixed(1)}%`;

function zoneHTML({ n, tariff, sla, x, y, w, h, c }: Zone): Markup {
  const tip = { tt: `Зона «${n}»`, ttv: `Тариф ${money(tariff, { full: true })}, SLA ${sla} мин`, ttc: c };
  const [left, top, width, height] = [x, y, w, h].map(percent);
  return html`<div class="zone" role="img" aria-label="${tip.tt}: ${tip.ttv}" tabindex="0"${data(tip)}
    style="left:${left};top:${top};width:${width};height:${height};--color:${c}">${n}</div>`;
}

const PIN: Partial<Record<Delivery['st'], string>> = { new: 'var(--warn-mark)', fail: 'var(--bad-mark)' };

function pinHTML({ id, addr, cour, st, slot, x, y }: Delivery): Markup {
  const color = PIN[st] ?? 'var(--accent)';
  const tip = { tt: `${id}, ${addr}`, ttv: `${labelOf(DV_ST, st)}, ${slot}`, ttc: color };
  return html`<button type="button" class="pin ${cour && cour === S.dvSel && 'on'}" aria-label="${tip.tt}"${data({ ...opens('delivery', id), ...tip })}
    style="left:${percent(x)};top:${percent(y)};--color:${color}"></button>`;
}

/** Where a courier's marker stands: so far from the left and the top. */
export const spotOf = ({ x, y }: Courier): string => `${percent(x)} ${percent(y)}`;

function courierHTML(courier: Courier, underway = 0): Markup {
  const { id, n, tr, st } = courier;
  const tip = { tt: n, ttv: `${tr}, ${underway} в работе`, ttn: labelOf(COURIER_ST, st), ttc: 'var(--accent)' };
  const on = id === S.dvSel;
  return html`<div class="spot" data-id="${id}" style="translate:${spotOf(courier)}">
    <button type="button" class="courier ${st} ${on && 'on'}" aria-pressed="${String(on)}"${data({ a: 'dvSel', id, ...tip })}><span aria-hidden="true">${initials(n)}</span><span class="heard">${n}</span></button>
  </div>`;
}

/** The city's zones, where the couriers are and, unless `dv` is false, where they have to go. */
export function cityMap({ dv = true }: { dv?: boolean } = {}): Markup {
  const load = workload();
  return html`<div class="city-map" role="group" aria-label="Карта Москвы: зоны доставки, курьеры и адреса" focusgroup="toolbar">
    <div>
      <svg viewBox="0 0 720 398" preserveAspectRatio="none" aria-hidden="true"><path d="M0 207.6C208 190.4 398 242 720 199M360 0C344.8 156 398 285 375.2 398"/></svg>
      ${ZONES.map(zoneHTML)}
      ${dv && xRows('delivery').map((r) => r.st !== 'done' && isForNow(r) && pinHTML(r))}
      ${xRows('courier').map((courier) => isOnLine(courier) && courierHTML(courier, load.get(courier.id)))}
    </div>
  </div>`;
}

/** Marks nearer to each other than this can't be hit one by one. */
const APART = 10;

function middle(el: Element): [x: number, y: number] {
  const { x, y, width, height } = el.getBoundingClientRect();
  return [x + width / 2, y + height / 2];
}

/** Where marks lie on each other, a click asks which of them is meant. */
document.addEventListener(
  'click',
  (event) => {
    const mark = (event.target as Element).closest<HTMLElement>('.city-map button');
    // The keys choose them one by one, and a second click closes the question.
    if (!mark || !event.detail || POP?.anchor === mark) return;
    const [x, y] = middle(mark);
    const here = $$('button', mark.closest('.city-map')!).filter((one) => {
      const [left, top] = middle(one);
      return Math.hypot(left - x, top - y) < APART;
    });
    if (here.length < 2) return;
    event.stopPropagation();
    const items = here.map(({ dataset: { a, t, id, tt, ttv } }) => ({ label: tt, sub: ttv, a, data: { t, id } }));
    openPop(mark, menuHTML(items), { align: 'left' });
  },
  true,
);
