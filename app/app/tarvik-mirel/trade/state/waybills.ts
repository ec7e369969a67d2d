import { CLOSED, MOVES, TITLES, TRIP_DRIVERS, type Transfer, WAYBILLS, type Waybill } from '#data';
import { A, dropSecondPress, html, ic, type Markup, panel, pill, toast } from '#kit';
import { changeButton, guardChange, keptTable, xUpdate } from '#records';
import { refresh } from '#shell';
import { accept } from '../warehouse/transfer.ts';

const keepWaybill = keptTable('waybills', WAYBILLS, 'id');

/** The waybill of a transfer that has left: the warehouse signs it when it accepts the goods. */
function waybillOf(move: Transfer): Waybill {
  const { id, from, to, snt, drv, st, handed } = move;
  const route = `${from} → ${to}, перемещение ${id}`;
  const way = { id: snt, move, route, car: 'Tarvik Logistics', drv: TRIP_DRIVERS[drv] };
  if (st !== 'done') return { ...way, signed: 2, st: 'В пути, склад подпишет Т3 при приёмке' };
  return handed ? { ...way, signed: 4, st: CLOSED } : { ...way, signed: 3, st: TITLES[3] };
}

export const isOnTheWay = ({ signed }: Waybill): boolean => signed < TITLES.length;

/** So many transfers still show their waybill once it is closed. */
const CLOSED_SHOWN = 20;

export function allWaybills(): Waybill[] {
  const ofTransfers = MOVES.filter(({ st }) => st !== 'new').map(waybillOf);
  const closed = ofTransfers.filter((r) => !isOnTheWay(r));
  return [...WAYBILLS, ...ofTransfers.filter(isOnTheWay), ...closed.slice(0, CLOSED_SHOWN)];
}

/** The module where the next title is signed: accepting goods of a transfer is for the warehouse. */
const signedIn = ({ move }: Waybill) => (move?.st === 'transit' ? 'whdocs' : 'gov');

/** The titles in their order: what is signed, what comes next, and what is left. */
const titles = ({ signed }: Waybill): Markup =>
  html`<ol class="row" aria-label="Титулы">${TITLES.map(
    (title, i) =>
      html`<li${i === signed && html` aria-current="step"`}>${pill(
        html`${i < signed && ic('check', 13)}${title}`,
        i < signed ? 'ok' : i === signed ? 'acc' : 'mute',
        i === signed ? '' : 'nd',
      )}</li>`,
  )}</ol>`;

/** Signs the next title of a waybill, on a button that names it, or says that the waybill is closed. */
export const nextTitle = (r: Waybill, label: (title: string) => string, icon?: string): Markup =>
  isOnTheWay(r)
    ? changeButton(signedIn(r), label(TITLES[r.signed]), {
        cls: 'sm pri',
        icon,
        a: 'epdNext',
        data: { id: r.id },
        about: r.id,
      })
    : pill('Закрыт', 'ok');

const card = (r: Waybill): Markup =>
  panel(
    html`<span class="row">${r.id}${pill('ГИС ЭПД', 'info')}</span>`,
    html`<div class="stack">${titles(r)}<p class="muted">${[r.car, r.drv && `водитель ${r.drv}`, r.st].filter(Boolean).join(' · ')}</p></div>`,
    { sub: r.route, acts: nextTitle(r, (title) => `Подписать: ${title.replace(/^Т\d /, '')}`, 'signature') },
  );

export const waybills = (): Markup => html`<div class="stack">${allWaybills().map(card)}</div>`;

A.epdNext = ({ dataset: { id } }) => {
  const waybill = allWaybills().find((one) => one.id === id);
  if (!waybill || !isOnTheWay(waybill) || !guardChange(signedIn(waybill))) return;
  const { signed, move } = waybill;
  // In its place, there is the button for the next title at once.
  dropSecondPress();
  if (move?.st === 'transit') return accept(move);
  if (move) xUpdate('move', move.id, { handed: true });
  else keepWaybill(waybill.id, { signed: signed + 1, st: TITLES[signed + 1] ?? CLOSED });
  refresh();
  const way = signed % 2 ? 'водителем в приложении (простая подпись)' : 'УКЭП';
  toast(`ЭТрН: ${TITLES[signed]} — подписано ${way}`);
};
