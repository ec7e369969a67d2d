import { TITLES, WAYBILLS, type Waybill } from '#data';
import { A, html, ic, type Markup, panel, pill, toast } from '#kit';
import { changeButton, guardChange, keptTable } from '#records';
import { refresh } from '#shell';

const keepWaybill = keptTable('waybills', WAYBILLS, 'id');

export const isOnTheWay = ({ signed }: Waybill): boolean => signed < TITLES.length;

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
    ? changeButton('gov', `Подписать: ${TITLES[r.signed].replace(/^Т\d /, '')}`, {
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
    html`<div class="stack">${titles(r)}<p class="muted">${r.car} · водитель ${r.drv} · ${r.st}</p></div>`,
    { sub: r.route, acts: next(r) },
  );

export const waybills = (): Markup => html`<div class="stack">${WAYBILLS.map(card)}</div>`;

A.epdNext = ({ dataset: { id } }) => {
  const waybill = WAYBILLS.find((one) => one.id === id);
  if (!waybill || !isOnTheWay(waybill) || !guardChange('gov')) return;
  const { signed } = waybill;
  keepWaybill(waybill.id, {
    signed: signed + 1,
    st: TITLES[signed + 1] ?? 'Перевозка завершена, документ закрыт',
  });
  refresh();
  const way = signed % 2 ? 'водителем в приложении (простая подпись)' : 'УКЭП';
  toast(`ЭТрН: ${TITLES[signed]} — подписано ${way}`);
};
