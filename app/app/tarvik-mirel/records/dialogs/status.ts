import { type Said, toast } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { guard } from '../engine/allow.ts';
import { idOf, xGet, xTitle } from '../engine/lookup.ts';
import { type Entered, enter } from '../engine/operations/enter.ts';
import { xPlain } from '../engine/plain.ts';
import { leadsTo, noWay } from '../engine/process.ts';
import { xRedraw } from '../engine/redraw.ts';
import { undoToast } from '../engine/undo.ts';
import { fixedMsg } from '../fields/fixed.ts';
import { xAsk } from './ask.ts';

export interface StatusOptions {
  /** The person chose it by a menu or a drop: only the changes that `status.next` allows go through. */
  byHand?: boolean;
  /** The caller has asked whether the person may: a supplier ships in its portal what it otherwise only reads. */
  may?: true;
  /** Doesn't ask for what the change requires. */
  skipNeed?: boolean;
  /** Further values, saved together with the status and taken back with it, unless they are answers of a person. */
  extra?: Row;
  /** What is said in place of the new status. The type then adds nothing to it. */
  said?: Said;
  /** What is said once it is taken back. */
  undone?: string;
}

const label = (type: string, r: Row, value: unknown): string => xPlain(ENT[type]!.F[ENT[type]!.status!.k], value, r);

/** Tells the person when the process doesn't lead there. */
function isBarred(type: string, r: Row, to: string): boolean {
  const barrier = noWay(type, r, to);
  if (barrier) toast(barrier, 'warn');
  return !!barrier;
}

/** Asks for what the change requires. Returns false when that is nothing. */
function xStatusAsk(type: string, r: Row, to: string, options: StatusOptions): boolean {
  const { k, need: needs } = ENT[type]!.status!;
  const need = needs?.[to];
  // Where the process leads there now, it still has to once the answer is given.
  const byHand = leadsTo(type, r, to);
  if (need)
    xAsk({
      ok: 'Подтвердить',
      ...need,
      sub: xTitle(type, r),
      r,
      onOk(extra: Row) {
        const now = xGet(type, idOf(type, r));
        if (!now) toast('Запись не найдена', 'warn');
        else if (String(now[k]) === to) toast(`Статус уже «${label(type, now, to)}»: введённое не сохранено`, 'warn');
        else xSetStatus(type, idOf(type, now), to, { ...options, byHand, skipNeed: true, extra });
      },
    });
  return !!need;
}

/** Tells of a new status, and offers to take it back. */
function tell(type: string, r: Row, entered: Entered, options: StatusOptions): void {
  const { k } = ENT[type]!.status!;
  const { skipNeed, extra = {}, undone = 'Статус возвращён' } = options;
  const [message, kind] = options.said ?? [`${xTitle(type, r)}: ${label(type, r, r[k])}`];
  const takeBack = () => {
    const now = xGet(type, idOf(type, r));
    const first = now && fixedMsg(ENT[type]!.F[k]!, now);
    if (entered.takeBack(k, skipNeed ? extra : {})) toast(undone, 'info');
    else toast(first ?? `Уже не вернуть: ${now ? label(type, now, now[k]) : 'записи больше нет'}`, 'warn');
  };
  undoToast(message, takeBack, kind, () => entered.canTakeBack(k));
}

/** Moves a record to a status: asks for what that requires, and offers to take it back. */
export function xSetStatus(type: string, id: unknown, to: string, options: StatusOptions = {}): void {
  const { byHand, may, skipNeed, extra } = options;
  const r = xGet(type, id);
  const status = ENT[type]?.status;
  if (!r || !status || String(r[status.k]) === to) return;
  const isAllowed = (may || guard(type, 'edit', r)) && !(byHand && isBarred(type, r, to));
  const isAsked = isAllowed && !skipNeed && xStatusAsk(type, r, to, options);
  const said = (entered: Entered) => tell(type, r, entered, options);
  const values = { [status.k]: to, ...extra };
  // A card that was dropped returns to its column, unless it may stay in the new one.
  if (!isAllowed || isAsked || !enter(type, id, values, { exact: true, quiet: !!options.said, said })) xRedraw();
}
