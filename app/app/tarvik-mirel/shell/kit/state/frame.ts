import { slot } from '../basics/open.ts';
import { S } from './state.ts';

/** What the phone frame does for the floors below it. */
export interface PhoneFrame {
  /** All screens that it has. */
  screens(): readonly (readonly [id: string, title: string])[];
  /** Shows the phone on the page, as it was left. */
  renderMobile(): void;
  /** Brings the current screen up to date. */
  mRender(): void;
  /** Fits the phone to the window, with a frame around it where there is room for one. */
  mLayout(): void;
  /** Shows one of its screens, with no way back to the one before. */
  openScreen(id: string): void;
  /** Shows the phone's screen for a module, or for one of its tabs. */
  mGoModule(route: string, tab?: string | null): void;
  /** Has it show the app of a persona, by the app's id, when it is drawn next. */
  mAppOpen(app: string): void;
  /** Opens a record's card at that tab. */
  openRecord(type: string, id: string, tab: string): void;
}

/** The phone frame, once its section has registered it. */
export const phone = slot<PhoneFrame>();

const narrow = matchMedia('(width < 700px)');

export const isNarrow = (): boolean => narrow.matches;

/** Whether the phone frame is to be shown in place of the desktop shell. */
export const mobileOn = (): boolean =>
  !!phone.now && S.logged && !S.forceDesktop && (S.device === 'mobile' || isNarrow() || S.phoneHeld);
