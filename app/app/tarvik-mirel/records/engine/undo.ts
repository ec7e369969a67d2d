import { closeToast, mobileOn, open, type Piece, type ToastKind, toast } from '#kit';
import { onKey } from '#shell';
import { xAudit } from './journal.ts';
import { xRoleSet } from './role-preview.ts';

const LIFETIME = 8000;

type TakeBack = () => void;

/** The last action that can be taken back, and whether the person has done something else since then. */
let last: TakeBack | undefined;
let isPast = false;

/** What messages on the page offer to take back, with those messages, and whether that is still possible. */
const offers = new Map<TakeBack, { el: HTMLElement; holds?(): boolean }>();

function withdraw(takeBack: TakeBack): void {
  const offer = offers.get(takeBack);
  offers.delete(takeBack);
  if (offer) closeToast(offer.el);
}

function run(takeBack: TakeBack): void {
  if (last === takeBack) last = undefined;
  withdraw(takeBack);
  takeBack();
}

/** Takes the last action back, if there is still one to take back. */
export function undo(): boolean {
  const takeBack = last;
  if (takeBack) run(takeBack);
  return !!takeBack;
}

/** Lets Ctrl+Z take an action back for eight seconds. */
export function undoable(takeBack: TakeBack): void {
  last = takeBack;
  isPast = false;
  const end = () => {
    if (last !== takeBack) return;
    // The message stays while somebody is at it.
    if (offers.get(takeBack)?.el.matches('.toast:not(.gone)')) setTimeout(end, 1000);
    else last = undefined;
  };
  setTimeout(end, LIFETIME);
}

/** Reports an action that can be taken back for eight seconds, by the button or by Ctrl+Z, while `holds` says that it can. */
export function undoToast(message: Piece, takeBack: TakeBack, kind: ToastKind = 'ok', holds?: () => boolean): void {
  // The phone has no Ctrl+Z, which means the last action alone: each keeps its button there for its time.
  for (const [one, offer] of offers)
    if (!mobileOn() || !offer.el.isConnected || offer.holds?.() === false) withdraw(one);
  undoable(takeBack);
  const fn = () => offers.has(takeBack) && run(takeBack);
  offers.set(takeBack, { el: toast(message, kind, { label: 'Отменить', fn, ms: LIFETIME, bar: true }), holds });
}

/** The same where people are mostly sure of it: the message has a button on the phone alone, which has no Ctrl+Z. */
export function undoNote(message: Piece, takeBack: TakeBack, kind?: ToastKind, holds?: () => boolean): void {
  if (mobileOn()) return void undoToast(message, takeBack, kind, holds);
  const note = toast(message, kind);
  undoable(() => {
    closeToast(note);
    takeBack();
  });
}

/** Nothing that was done so far can be taken back any more. */
export function endUndo(): void {
  last = undefined;
  for (const one of offers.keys()) withdraw(one);
}

/** What was done with the rights of one role can't be taken back with those of another. */
xRoleSet.wrap((inner) => (role) => {
  endUndo();
  inner(role);
});

/** Whatever a person does is written to the audit log. */
xAudit.wrap((inner) => (...entry) => {
  isPast = true;
  inner(...entry);
});

/** Runs what the system does by itself, so that Ctrl+Z still takes back what the person did. */
export function byItself<T>(work: () => T): T {
  const before = { last, isPast };
  const result = work();
  if (last === before.last) isPast = before.isPast;
  return result;
}

/**
 * What Ctrl+Z does, and whether there was anything to do: a screen with a history of its own goes on with that. The button
 * of an older action still says what it takes back; the key would take back the wrong thing.
 */
export const undoByKey = open((): boolean => !isPast && undo());

onKey('Ctrl+KeyZ', undoByKey);
