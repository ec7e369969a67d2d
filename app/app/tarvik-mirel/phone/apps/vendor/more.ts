/*
 * Shows the supplier's payments, claims, profile and settings on one screen. Payments and claims
 * are each mapped to rows by a small function of their own, and a claim can be accepted here only
 * while it still wants an answer.
 */
import { type SupplierClaim, type SupplierPayment, VD, vdClaims } from '#data';
import { fmtD, html, inFull, type Markup, pill } from '#kit';
import { changeButton } from '#records';
import { TONE } from '#roles/supplier/claims.ts';
import { vdPays, wantsAnswer } from '#roles/supplier/dealings.ts';
import { aMe } from '../../shell/apps.ts';
import { mHead, mRow, mSec } from '../../shell/parts.ts';
import { mProfile } from '../../shell/profile.ts';
import { mRoleRows } from '../../shell/role.ts';
import { MS, toScreen } from '../../shell/screens.ts';

/**
 * There are two looks only: a paid sum gets the ok tone and is marked as paid, and any other
 * status is shown as planned.
 */
const payment = ({ po, date, sum, st }: SupplierPayment): Markup =>
  mRow({
    icon: 'wallet',
    tone: st === 'paid' ? 'ok' : 'acc',
    title: inFull(sum),
    sub: `${po} · ${fmtD(date, { rel: true })}`,
    right: st === 'paid' ? pill('Оплачено', 'ok') : pill('План', 'info'),
  });

/**
 * The outcome is left out of the subtitle while there is none, so no stray separator shows. The
 * button is there only for a claim that wants an answer.
 */
const claim = (r: SupplierClaim): Markup =>
  mRow({
    icon: 'alert',
    tone: TONE[r.st],
    title: `${r.id}: ${r.t}`,
    sub: [inFull(r.sum), r.res].filter(Boolean).join(' · '),
    right:
      wantsAnswer(r) &&
      changeButton('vendor', 'Принять', { cls: 'pri', a: 'vdClaim', data: { id: r.id, v: 'ok' }, about: r.id }),
  });

MS.v_more = {
  title: 'Ещё',
  app: 'vendor',
  tab: 'v_more',
  desc: 'Оплаты, претензии, документы компании и настройки поставщика.',
  hints: ['График оплат', 'Претензии'],
  mod: 'vendor',
  render() {
    const me = aMe('vendor');
    return html`${mHead('Ещё')}${mProfile(me, `${me.role}, ${VD.co}`)}
      ${mSec('Оплаты', vdPays().map(payment))}
      ${mSec('Претензии', vdClaims().map(claim))}
      ${mSec(null, [
        mRow({ icon: 'scale', title: 'Акт сверки', use: { a: 'vdRecon', once: 1 } }),
        mRow({ icon: 'settings', title: 'Настройки', use: toScreen('settings') }),
        mRoleRows(),
      ])}`;
  },
};
