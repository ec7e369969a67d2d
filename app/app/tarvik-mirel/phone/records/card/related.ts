/*
 * Lists the records related to the one on the card in a section per group, each cut short until it
 * is unfolded.
 */
import { btn, counter, html, item, type Markup } from '#kit';
import { can, ENT, idOf, opens, type Row, relatedTo } from '#records';
import { mSec } from '../../shell/parts.ts';
import { recordHTML } from '../list/row.ts';
import { foldBtn, isUnfolded } from './unfolded.ts';

/** So many records of a group show at first. */
const FEW = 3;

function line(type: string, r: Row): Markup {
  const id = idOf(type, r);
  return item(recordHTML(type, r, id), opens(type, id));
}

/** The records that belong to this one, by their types. */
export const related = (type: string, r: Row): Markup[] =>
  relatedTo(type, r).map(({ t, l = ENT[t]!.many, rows, add }, i) => {
    // This is the id of the card's record, not of a listed one: the folds are kept under it. Their
    // parts go by position, `r0`, `r1` and so on, so a group that moves takes over another's fold.
    const id = idOf(type, r);
    const { noCreate, nw } = ENT[t]!;
    // Of 5 rows 3 show, with a button for all 5; with 3 there is no button.
    const shown = isUnfolded(type, id, `r${i}`) ? rows : rows.slice(0, FEW);
    const isOffered = add && !noCreate && can(t, 'create');
    return mSec(
      html`${l} ${counter(rows.length)}`,
      html`${shown.map((one) => line(t, one as Row))}
        ${!rows.length && !isOffered && html`<p class="muted item">Пока нет</p>`}
        ${rows.length > FEW && foldBtn(type, id, `r${i}`, `Показать все ${rows.length}`)}
        ${isOffered && btn(nw, { icon: 'plus', cls: 'ghost wide', a: 'xdRelNew', data: { t, p: JSON.stringify(add) }, about: l })}`,
    );
  });
