import { $, S } from '#kit';
import { mgo } from '../shell/navigation.ts';
import { mRender } from '../shell/render.ts';
import { isOpen, MS } from '../shell/screens.ts';
import { unfold } from './card/unfolded.ts';

/**
 * Shows the card of a record, and brings the part of it into view that is a tab on the desktop. An app may have a screen of
 * its own for such records.
 */
export function openRecord(type: string, id: string, tab = 'ov'): void {
  const own = Object.keys(MS).find((screen) => MS[screen]!.card === type && isOpen(screen));
  const p = `${type}|${id}`;
  if (tab !== 'ov') unfold(type, id, tab);
  if (own && tab === 'ov') mgo(own, id);
  else if (S.m.screen === 'xd' && S.m.p === p) mRender();
  else mgo('xd', p);
  $(`#phone .m-card [data-tab="${tab}"]`)?.scrollIntoView();
}
