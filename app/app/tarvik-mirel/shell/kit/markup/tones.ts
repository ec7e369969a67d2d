/** What a colour says: good, attention, failure, information, the accent, neutral. A tone is a style class. */
export type Tone = 'ok' | 'warn' | 'err' | 'info' | 'acc' | 'mute';

/** A line of a status table: id, label, tone. Fields, pills and boards take their options from such tables, in order. */
export type Status<Id extends string = string> = readonly [id: Id, label: string, tone?: Tone];

/** The colour of the series at that position of a chart, the same in its legend. */
export const seriesColor = (position: number): string => `var(--s${(position % 8) + 1})`;
