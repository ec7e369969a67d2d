import { html, type Markup } from '#kit';
import type { Body } from './body.ts';
import { runs } from './runs.ts';

const RUN = 20;

/**
 * The messages of a `conversation` of any length: its `frame` goes in there, and the module's `mount` draws those in
 * sight, by `drawRuns`. The first and the latest are always there.
 */
export const longTalk = <R>(messages: readonly R[], message: (r: R, at: number) => Markup): Body<R> => ({
  frame: html`${runs(0, messages.length, RUN)}`,
  items: messages,
  item: message,
});
