import { html, type Markup } from '#kit';
import type { Row } from '#records';

/** A checklist of a record: ticked here, and added to. */
export const mxChecks = (_type: string, _r: Row, _key: string): Markup => html``;
