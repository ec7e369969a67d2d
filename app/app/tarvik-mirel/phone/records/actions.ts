/*
 * Opens a menu of a record's actions under its name, with following the record added to what xActs
 * gives.
 */
import { menuHTML, named, openPop } from '#kit';
import { ENT, isMarked, onRecord, xActs, xLead, xSeen, xTitle } from '#records';

/** All that can be done with a record, but for opening it. */
onRecord('mxMore', (type, id, el) => {
  const r = xSeen(type, id);
  if (!r) return;
  const head = named(xLead(type, r, 42), xTitle(type, r), `${ENT[type]!.one}, ${id}`);
  const [, ...acts] = xActs(type, r);
  const follow = {
    label: isMarked(type, id, 'fol') ? 'Не следить за изменениями' : 'Следить за изменениями',
    icon: 'bell',
    a: 'xdFollow',
    data: { t: type, id },
  };
  // Following goes right after the favourite action. Where there is none, the index is -1 and it
  // comes first.
  const favourite = acts.findIndex((act) => act !== 'sep' && 'a' in act && act.a === 'xActFav');
  openPop(el, menuHTML([{ head }, ...acts.toSpliced(favourite + 1, 0, follow)]));
});
