import { $, S } from '#kit';
import { mgo } from '../shell/navigation.ts';
import { mRender } from '../shell/render.ts';
import { unfold } from './card/unfolded.ts';

/** Shows the card of a record, and brings the part of it into view that is a tab on the desktop. */
export function openRecord(type: string, id: string, tab = 'ov'): void {
  const p = `${type}|${id}`;
  if (tab !== 'ov') unfold(type, id, tab);
  if (S.m.screen === 'xd' && S.m.p === p) mRender();
  else mgo('xd', p);
  $(`#phone .m-card [data-tab="${tab}"]`)?.scrollIntoView();
}
