import { S } from '#kit';
import { mgo } from '../shell/navigation.ts';
import { mRender } from '../shell/render.ts';

/** Shows the card of a record. */
export function openRecord(type: string, id: string): void {
  const p = `${type}|${id}`;
  if (S.m.screen === 'xd' && S.m.p === p) mRender();
  else mgo('xd', p);
}
