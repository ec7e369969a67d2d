import { LIVE_HOOKS } from '#shell';
import { ENT } from '../descriptor/registry.ts';
import { minuteNow } from '../fields/times.ts';
import { DB } from '../storage/database.ts';
import { takeDemo } from '../storage/demo.ts';
import { expectChange } from '../storage/unsaved.ts';
import { runDue } from './later.ts';
import { idOf } from './lookup.ts';
import { xRedraw } from './redraw.ts';
import { upToNow } from './up-to-now.ts';

/** Brings all records up to the day and the hour. Returns whether that has changed any. */
function bringAllUp(): boolean {
  let changed = false;
  for (const d of Object.values(ENT)) {
    if (!d?.now) continue;
    for (const r of d.rows()) {
      if (!upToNow(d.type, r).length) continue;
      expectChange(d.type, idOf(d.type, r));
      changed = true;
    }
  }
  return changed;
}

takeDemo.wrap((inner) => () => {
  bringAllUp();
  inner();
});

let minute: number | undefined;

// A page may stay open for days.
LIVE_HOOKS.push(() => {
  if (minute === minuteNow()) return;
  minute = minuteNow();
  DB.newDay();
  if (bringAllUp()) xRedraw();
  runDue();
});
