import { html, type Markup, pill, type Tone } from '#kit';

/** Something that has to be done, the urgent ones as errors, or that is good to know. */
export type Finding = readonly [tone: 'err' | 'warn' | 'info', text: string];

/** How bad it is altogether. What is only good to know doesn't count. */
export const worst = (all: readonly Finding[]): Tone =>
  (['err', 'warn'] as const).find((tone) => all.some((one) => one[0] === tone)) ?? 'ok';

/** Whether somebody has to do something. */
export const isPressing = (all: readonly Finding[]): boolean => worst(all) !== 'ok';

/** What lists sort findings by, the urgent ones first. */
export const urgency = (all: readonly Finding[]): number => ['err', 'warn', 'ok'].indexOf(worst(all));

const LOOKS = { err: 'toned err', warn: '', info: 'muted' };

/** The findings of a record in a list, a line each; `good` where there are none. */
export const findingsHTML = (all: readonly Finding[], good: string): Markup =>
  all.length
    ? html`<ul class="findings">${all.map(([tone, text]) => html`<li class="${LOOKS[tone]}">${text}</li>`)}</ul>`
    : pill(good, 'ok');
