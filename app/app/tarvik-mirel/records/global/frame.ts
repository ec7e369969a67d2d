/*
 * Hands the shell the records' side of its work, by setting `engine.now` as soon as this module is
 * imported.
 */
import { engine } from '#shell';
import { ENT } from '../descriptor/registry.ts';
import { xAudit } from '../engine/journal.ts';
import { xNetBar } from '../engine/offline.ts';
import { xOpen } from '../engine/open-record.ts';
import { xCreate } from '../engine/operations/create.ts';
import { can, xModDenied, xOnly } from '../engine/rights.ts';
import { xRoleBar } from '../engine/role-preview.ts';
import { xRows, xSeen } from '../engine/rows.ts';
import { DB } from '../storage/database.ts';
import { xCmdTop } from './top-commands.ts';

engine.now = {
  load: DB.init,
  rows: (type) => ENT[type] && xRows(type),
  openRecord: xOpen,
  create: xCreate,
  audit: xAudit,
  bars: () => [xNetBar(), xRoleBar()],
  denied: xModDenied,
  // The right to view a type is enough unless `xOnly` holds for it; then `xSeen` must also find
  // that very record.
  heard: (type, id) => can(type, 'view') && (!xOnly(type) || !!xSeen(type, id)),
  topCommands: xCmdTop,
};
