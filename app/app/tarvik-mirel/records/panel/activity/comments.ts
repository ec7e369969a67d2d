import { ME } from '#data';
import { freshId } from '../../engine/ids.ts';
import { type Comment, xMeta } from '../../engine/meta.ts';
import { DB } from '../../storage/database.ts';

/** Adds a comment to a record. The caller redraws, mostly by the change that the comment goes with. */
export function cmPush(type: string, id: unknown, text: string, who: string = ME.name): Comment {
  const comment = { id: freshId('c'), who, at: Date.now(), text, re: {} };
  xMeta(type, id).c.push(comment);
  DB.save(type, id);
  return comment;
}
