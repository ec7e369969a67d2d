import { slot } from '../basics/open.ts';
import { type FeedEvent, S } from './state.ts';

/** What the phone frame does for the floors below it. */
export interface PhoneFrame {
  /** All screens that it has. */
  screens: readonly (readonly [id: string, title: string])[];
  /** Draws the whole frame into the page. */
  renderMobile(): void;
  /** Draws the current screen again. */
  mRender(): void;
  /** Fits the phone to the window. */
  mLayout(): void;
  /** Shows the phone's screen for a module, or for one of its tabs. */
  mGoModule(route: string, tab?: string | null): void;
  /** Has it show the app of a persona, by the app's id, when it is drawn next. */
  mAppOpen(app: string): void;
  /** Closes an open sheet and says whether there was one. */
  mEsc(): boolean;
  mFeedHook(event: FeedEvent): void;
  mtoast(...args: Parameters<typeof import('../overlays/toast.ts').toast>): void;
  mConfirm(...args: Parameters<typeof import('../overlays/confirm.ts').confirmBox>): void;
  /** Opens a record's card at that tab. */
  openRecord(type: string, id: string, tab: string): void;
}

/** The phone frame, once its section has registered it. */
export const phone = slot<PhoneFrame>();

export const isNarrow = (): boolean => innerWidth < 700;

/** Whether the phone frame is to be shown in place of the desktop shell. */
export const mobileOn = (): boolean =>
  !!phone.now && S.logged && !S.forceDesktop && (S.device === 'mobile' || isNarrow());
