import { noticedFor } from '#data';
import { demoValue } from '#records';

/** The deadline for which the notices of computed tax went out last, as `isoDay` has it. */
export const noticed = demoValue('taxNotices', '');
noticedFor.now = noticed.get;
