import type { Markup } from '#kit';
import type { Row } from '#records';

/** How to reach whom a record is about, with one press; nothing for records that are about nobody. */
export const mxQuick = (_type: string, _r: Row): Markup | undefined => undefined;
