/*
 * Adds the user's chats and FLOW_RUNS to the backup, each unless its module is denied.
 */
import { FLOW_RUNS } from '#data';
import { xModDenied } from '#records';
import { backedUp } from '#records/exchange/backup.ts';
import { cxMine } from './chat/mine.ts';

backedUp.wrap((inner) => () => ({
  ...inner(),
  ...(!xModDenied('chat') && { chats: cxMine() }),
  ...(!xModDenied('flows') && { processes: FLOW_RUNS }),
}));
