import {
  $,
  A,
  closeDrawer,
  closeModal,
  closePop,
  dropSecondClick,
  eachUser,
  readOn,
  S,
  store,
  toast,
  topModal,
} from '#kit';
import { xRoleSet } from '#records';
import { homeScreen } from './apps.ts';
import { mRender } from './render.ts';
import { isHere, isLocked, isOpen, isThere, MS } from './screens.ts';

/** A screen, and what it is about. */
export interface Place {
  screen: string;
  p: string;
}

declare module '#kit/state/state.ts' {
  interface State {
    /** What the phone shows, and the way back from there with how far each screen was scrolled, the last one at the end. */
    m: Place & { stack: (Place & { top: number })[]; all: boolean };
  }
}

/** So many steps lead back. */
const WAY = 20;

/** Begins where the user's app does. */
export function begin(): void {
  S.m = { screen: store.get('phoneLocked', false) ? 'login' : homeScreen(), p: '', stack: [], all: false };
}
eachUser(begin);

/** Takes out of the way back what is closed to the user: to a role that is tried out, or as somebody else's by now. */
function clearWay(): void {
  S.m.stack = S.m.stack.filter(({ screen, p }) => isThere(screen, p));
}

/** Where the phone is may be closed to a role that is tried out. */
xRoleSet.wrap((inner) => (role) => {
  inner(role);
  clearWay();
  if (isThere(S.m.screen, S.m.p)) return;
  begin();
  mRender();
});

/** Whether the phone is locked, for who wants to go on: that says why it isn't possible. */
export function stays(): boolean {
  if (isLocked()) toast('Телефон заблокирован, сначала введите PIN-код', 'info');
  return isLocked();
}

const BODY = '#phone .m-screen:not([inert]) > .m-body';

const body = () => $(BODY);

/** The conversation on the screen, which scrolls in its place. */
const talk = () => $(`${BODY} message-scroll`);

/** Closes what lies above the screen. Where something is typed that would be lost, that asks first, or waits behind the lock. */
function clearAbove(locks: boolean): void {
  closePop();
  closeDrawer();
  while (topModal() && !topModal()!.guard?.dirty()) closeModal();
  if (!locks) closeModal();
}

function show(id: string, p = '', top = 0): void {
  const screen = isHere(id) ? id : homeScreen();
  clearAbove(screen === 'login');
  // Who presses twice has seen nothing yet of what comes there.
  dropSecondClick();
  Object.assign(S.m, { screen, p, all: false });
  mRender();
  const now = body();
  if (!now) return;
  const conversation = talk();
  if (conversation) readOn(conversation, top);
  else now.scrollTop = top;
  now.focus({ preventScroll: true });
  MS[screen]!.enter?.(p);
}

/** Shows what has no screen of its own above the present one. Returns whether that is so. */
function showAbove(id: string): boolean {
  const { open } = MS[id] ?? {};
  if (open && S.m.all) {
    S.m.all = false;
    mRender();
  }
  open?.();
  return !!open;
}

/** Goes on to a screen, from which "Назад" leads back here. */
export function mgo(id: string, p = ''): void {
  if (stays() || showAbove(id)) return;
  const { screen, p: about, stack } = S.m;
  if (screen !== id || about !== p) stack.push({ screen, p: about, top: (talk() ?? body())?.scrollTop ?? 0 });
  if (stack.length > WAY) stack.shift();
  show(id, p);
}

/** Goes to a screen with no way back. */
export function openScreen(id: string): void {
  if (id !== 'login' && stays()) return;
  if (showAbove(id)) return;
  S.m.stack = [];
  show(id);
}

/** Goes on to a screen that takes the place of the present one: "Назад" leads to the one before. */
export function mReplace(id: string, p = ''): void {
  if (!stays()) show(id, p);
}

export function mBack(): void {
  if (stays() || !S.m.stack.length) return;
  clearWay();
  const { screen, p, top } = S.m.stack.pop() ?? { screen: homeScreen() };
  show(screen, p, top);
}

A.mGo = ({ dataset: { v = '', p } }) => mgo(v, p);
A.mBack = () => {
  mBack();
  dropSecondClick(mBack);
};
A.mTab = ({ dataset: { v = '' } }) => openScreen(isOpen(v) ? v : homeScreen());
A.mAll = ({ dataset: { v } }) => {
  if (stays()) return;
  S.m.all = v === 'all';
  mRender();
};
