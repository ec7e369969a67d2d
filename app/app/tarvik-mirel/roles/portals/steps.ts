/*
 * Adds actions to the record types' own lists while the module loads, so that a record's card
 * offers what the partner would otherwise start from the portal. Whether one appears is decided
 * later, from the active persona and the record's state.
 */
import { owed } from '#data';
import { runFor } from '#kit';
import { ENT, PER, type RowOf } from '#records';
import { wantsConfirming, wantsShipping } from '../supplier/dealings.ts';

/** Offers partners the next step of their portal on the card of a record, too. */
function step<T extends 'invoice' | 'ticket' | 'po'>(
  persona: string,
  type: T,
  [l, icon, action]: readonly [label: string, icon: string, action: string],
  wants: (r: RowOf<T>) => boolean,
): void {
  ENT[type]!.acts!.push({
    l,
    icon,
    cls: 'pri',
    primary: true,
    perm: 'view',
    // PER() is read here and not when the action is added, because the active persona can change
    // afterwards.
    when: (r) => PER()?.id === persona && wants(r as unknown as RowOf<T>),
    run: runFor(action),
  });
}

step('client', 'invoice', ['Оплатить', 'wallet', 'clPay'], (r) => owed(r) > 0);
step('client', 'ticket', ['Ответить', 'msg', 'clTkOpen'], ({ st }) => st !== 'closed');
// A sent order offers one of these two steps at a time: confirming until vconf is set, shipping
// from then on.
step('supplier', 'po', ['Подтвердить', 'check2', 'vdConf'], wantsConfirming);
step('supplier', 'po', ['Отгрузить', 'truck', 'vdShip'], wantsShipping);
