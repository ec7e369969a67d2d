import { engine } from '#shell';
import { DB } from '../engine/database.ts';
import { xAudit } from '../engine/journal.ts';
import { xNetBar } from '../engine/offline.ts';
import { xOpen } from '../engine/open-record.ts';
import { xCreate } from '../engine/operations.ts';
import { can, xRoleBar } from '../engine/rights.ts';
import { xModDenied } from './module-rights.ts';
import { xCmdTop } from './top-commands.ts';

engine.now = {
  load: DB.init,
  sees: (type, r) => can(type, 'view', r),
  openRecord: xOpen,
  create: xCreate,
  audit: xAudit,
  bars: () => [xNetBar(), xRoleBar()],
  denied: xModDenied,
  topCommands: xCmdTop,
};
