import { CLOSED, MOVES, TITLES, TRIP_DRIVERS, type Transfer, WAYBILLS, type Waybill } from '#data';
import { A, html, ic, type Markup, panel, pill, toast } from '#kit';
import { isRecent } from '#record-types/term.ts';
import { changeButton, guardChange, keptTable, xUpdate } from '#records';
import { refresh } from '#shell';
import { accept } from '../warehouse/transfers/transfer.ts';

const keepWaybill = keptTable('waybills', WAYBILLS, 'id');

/** The waybill of a transfer that has left: the warehouse signs it when it accepts the goods. */
function waybillOf({ id, from, to, snt, drv, st, handed }: Transfer): Waybill {
  const way = { id: snt, route: `${from} → ${to}, перемещение ${id}`, car: 'Tarvik Logistics', drv: TRIP_DRIVERS[drv] };
  if (st !== 'done') return { ...way, signed: 2, st: 'В пути, склад подпишет Т3 при приёмке' };
  return handed ? { ...way, signed: 4, st: CLOSED } : { ...way, signed: 3, st: TITLES[3] };
}

export const isOnTheWay = ({ signed }: Waybill): boolean => signed < TITLES.length;

/** Those on the way, and the ones of transfers of the last month. */
export const allWaybills = (): Waybill[] => [
  ...WAYBILLS,
  ...MOVES.filter(({ st, handed, date }) => st !== 'new' && (!handed || isRecent(date, 30))).map(waybillOf),
];

const transferOf = ({ id }: Waybill): Transfer | undefined => MOVES.find(({ snt }) => snt === id);

/** The module where the next title is signed: accepting goods of a transfer is for the warehouse. */
const signedIn = (r: Waybill) => (transferOf(r)?.st === 'transit' ? 'whdocs' : 'gov');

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

const next = (r: Waybill): Markup =>
  isOnTheWay(r)
    ? changeButton(signedIn(r), `Подписать: ${TITLES[r.signed].replace(/^Т\d /, '')}`, {
        cls: 'sm pri',
        icon: 'signature',
        a: 'epdNext',
        data: { id: r.id },
        about: r.id,
      })
    : pill('Закрыт', 'ok');

const card = (r: Waybill): Markup =>
  panel(
    html`<span class="row">${r.id}${pill('ГИС ЭПД', 'info')}</span>`,
    html`<div class="stack">${titles(r)}<p class="muted">${[r.car, r.drv && `водитель ${r.drv}`, r.st].filter(Boolean).join(' · ')}</p></div>`,
    { sub: r.route, acts: next(r) },
  );

export const waybills = (): Markup => html`<div class="stack">${allWaybills().map(card)}</div>`;

A.epdNext = ({ dataset: { id } }) => {
  const waybill = allWaybills().find((one) => one.id === id);
  if (!waybill || !isOnTheWay(waybill) || !guardChange(signedIn(waybill))) return;
  const { signed } = waybill;
  const transfer = transferOf(waybill);
  if (transfer?.st === 'transit') return accept(transfer);
  if (transfer) xUpdate('move', transfer.id, { handed: true });
  else keepWaybill(waybill.id, { signed: signed + 1, st: TITLES[signed + 1] ?? CLOSED });
  refresh();
  const way = signed % 2 ? 'водителем в приложении (простая подпись)' : 'УКЭП';
  toast(`ЭТрН: ${TITLES[signed]} — подписано ${way}`);
};
