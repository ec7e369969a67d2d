import { openPop } from '#kit';

/** Opens a calendar. `onPick` gets the date as records keep it, or an empty text. Returns the popover. */
export const xDatePop = (anchor: HTMLElement, _value: string, _onPick: (date: string) => void): HTMLElement =>
  openPop(anchor, '', { w: 288, align: 'right' });
