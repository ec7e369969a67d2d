import { type DeskRequest, type ExtUser, openReq } from '#data';
import { DAY } from '#kit';
import { xRows } from '#records';

/** The open requests for access to a system. */
export const accessRequests = (): DeskRequest[] =>
  xRows('req').filter((r) => r.dept === 'IT' && r.cat === 'Доступ к системе' && openReq(r));

/** Whether somebody hasn't come yet. */
export const isInvited = ({ st }: Pick<ExtUser, 'st'>): boolean => st === 'invited';

/** Whether the link of an invitation has ended, which holds for seven days. */
export const isExpired = (user: Pick<ExtUser, 'st' | 'at'>): boolean =>
  isInvited(user) && Date.now() - (user.at ?? Date.now()) > 7 * DAY;
