/*
 * Lists the holding's claims against the supplier and takes the answers to them. A click on an
 * open claim leads to a confirmation or to a form that asks for the reason, and both end in the
 * same function, which stores the answer, notifies the buyer and redraws. A claim is answered
 * once: it goes from 'open' to 'closed' or 'disp', and its buttons give way to a pill.
 */
import { type SupplierClaim, VD, VD_CLAIMS, vdClaims } from '#data';
import { A, confirmBox, fmtD, html, inFull, item, type Markup, money, panel, pill, tile, toast } from '#kit';
import { setClaim } from '#record-types/procurement/claims.ts';
import { changeButton, guardChange, type News, xAsk, xGet, xNotify, xRedraw } from '#records';

/**
 * The keys are the claim states, so a new state needs a tone here as well.
 */
export const TONE = { open: 'warn', disp: 'err', closed: 'ok' } as const;

function answers({ id, st }: SupplierClaim): Markup {
  if (st === 'disp') return pill('Оспорена', 'warn');
  if (st === 'closed') return pill('Закрыта', 'ok');
  // `v` tells the click handler which answer was chosen. It isn't the new state: accepting sends
  // 'ok' but stores 'closed'.
  const answer = (label: string, v: string, cls: string) =>
    changeButton('vendor', label, { cls, a: 'vdClaim', data: { id, v }, about: id });
  return html`${answer('Оспорить', 'disp', 'sm')}${answer('Принять', 'ok', 'pri sm')}`;
}

function line(claim: SupplierClaim): Markup {
  const { id, po, t, sum, st, date, from, res } = claim;
  // A claim may have no `from` or `res`; filtering keeps the separator from appearing around a
  // gap.
  const about = [`Заказ ${po}`, fmtD(date), inFull(sum), from, res].filter(Boolean).join(' · ');
  return item(
    html`${tile('alert', TONE[st])}<div><b>${id}: ${t}</b><small>${about}</small></div><span class="row">${answers(claim)}</span>`,
  );
}

export const claims = (): Markup => panel('Претензии Tarvik Group', vdClaims().map(line), { flush: true });

/** Gives the supplier's answer to a claim, unless it has had one meanwhile, and tells the buyer. */
function settle(
  { id, po }: SupplierClaim,
  answer: Pick<SupplierClaim, 'st' | 'res'>,
  news: Omit<News, 'route'>,
  message: string,
): void {
  // The claim is read again because the dialog was open in between. If it has been answered
  // meanwhile, nothing is stored or sent, and the first answer stands.
  const claim = VD_CLAIMS.find((one) => one.id === id);
  if (claim?.st !== 'open') return;
  setClaim(id, { ...claim, ...answer });
  // The notification points to the order only if that can be found; otherwise it still goes to
  // procurement, without a record to open.
  const about = xGet('po', po) ? ({ rec: ['po', po], work: true } as const) : {};
  xNotify({ ...news, ...about, kind: 'imp', route: 'procurement' });
  toast(message);
  xRedraw();
}

function accept(claim: SupplierClaim): void {
  const { id, sum } = claim;
  confirmBox({
    title: 'Принять претензию?',
    text: `Сумма ${inFull(sum)} будет зачтена в следующей оплате или компенсирована товаром.`,
    ok: 'Принять',
    onOk: () =>
      settle(
        claim,
        { st: 'closed', res: 'Принята поставщиком, зачёт в следующей оплате' },
        { ic: 'check2', sev: 'ok', t: `${VD.co} принял претензию ${id}`, d: money(sum) },
        'Претензия принята',
      ),
  });
}

function dispute(claim: SupplierClaim): void {
  xAsk({
    title: 'Оспорить претензию',
    sub: claim.t,
    ok: 'Отправить',
    fields: [
      {
        k: 'why',
        l: 'Ваша позиция',
        t: 'textarea',
        rows: 3,
        req: true,
        ph: 'Например: по накладной отгружено полностью, есть фото погрузки',
      },
    ],
    onOk: ({ why }) =>
      settle(
        claim,
        { st: 'disp', res: `Оспорена: ${why}` },
        { ic: 'alert', sev: 'warn', t: `${VD.co} оспорил претензию ${claim.id}`, d: why },
        'Позиция отправлена закупщику',
      ),
  });
}

A.vdClaim = ({ dataset: { id, v } }) => {
  const claim = VD_CLAIMS.find((one) => one.id === id);
  if (claim?.st !== 'open' || !guardChange('vendor')) return;
  // Everything except 'ok' opens the dispute form, so a further kind of answer needs its own
  // branch before this one.
  if (v === 'ok') accept(claim);
  else dispute(claim);
};
