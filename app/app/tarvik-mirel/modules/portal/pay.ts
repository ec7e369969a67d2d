import { LEAVE_REQ, LEAVE_ST, type Leave, LV, ME, type Person } from '#data';
import { count, fmtD, html, item, type Markup, panel, pillOf, ring, tile } from '#kit';
import { can, createButton, opens } from '#records';
import { paySlipPanel } from './pay-slip.ts';

/** The days of a whole vacation. */
const YEARLY = 28;

/** How many days somebody has left of a whole vacation. */
export const vacationRing = ({ vac = 0 }: Person): Markup =>
  ring(Math.min(100, (vac / YEARLY) * 100), 64, 7, 'var(--accent)', vac);

function vacation(): Markup {
  const days = ME.vac ?? 0;
  return panel(
    'Отпуск',
    html`<div class="named">
      ${vacationRing(ME)}
      <span class="name vacation"><b>${count(days, 'день', 'дня', 'дней')}</b><small>доступно к отпуску</small></span>
    </div>`,
    {
      foot: html`<div class="row fill grow">${createButton('leave', 'Оформить отпуск', { cls: 'pri', icon: 'cal', a: 'ptlLeave' })}</div>`,
    },
  );
}

const absence = (r: Leave): Markup =>
  item(
    html`${tile('cal')}
      <div><b>${LV[r.type]?.[0] ?? 'Отсутствие'}</b><small>${fmtD(r.from)} – ${fmtD(r.to)}, ${r.days} дн.</small></div>
      ${pillOf(LEAVE_ST, r.st)}`,
    can('leave', 'view', r) ? opens('leave', r.id) : undefined,
  );

/** The user's own requests to be away, which are theirs to know whatever they may see of others. */
function absences(): Markup {
  const own = LEAVE_REQ.filter(({ who }) => who === ME.name);
  return own.length
    ? panel('Мои заявления', own.map(absence), { flush: true })
    : panel('Мои заявления', html`<p class="muted">Заявлений нет</p>`);
}

export const pay = (): Markup => html`<div class="grid">
  ${paySlipPanel()}
  <div class="c5 stack">${vacation()}${absences()}</div>
</div>`;
