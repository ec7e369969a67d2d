/*
 * Draws a comment's reactions as chips and lets the user join or leave them. Each button carries
 * the comment's id and its emoji, both in the chips and in the pop-up of choices. The toggle finds
 * the comment by that id, changes its count and the user's own list together, then saves;
 * cardAction redraws afterwards.
 */
import { data, html, ibtn, type Markup, openPop } from '#kit';
import { type Comment, xMeta } from '../../engine/meta.ts';
import { onRecord } from '../../list/row/record-of.ts';
import { DB } from '../../storage/database.ts';
import { cardAction } from '../shown.ts';

const EMOJI = ['👍', '❤️', '🎉', '👀', '✅', '🔥', '🙏', '😂'];

const button = (cid: string, e: string, content: string, cls = ''): Markup =>
  html`<button type="button" class="${cls}"${data({ a: 'xdReact', cid, e })}>${content}</button>`;

/** The reactions to a comment, each a button that joins it or takes one's own back. */
export const reactions = ({ id, re, mine }: Comment): Markup => html`<div class="reactions">
  ${Object.entries(re).map(([e, n]) => n > 0 && button(id, e, `${e} ${n}`, `chip ${mine?.includes(e) ? 'on' : ''}`))}
  ${ibtn('smile', 'xdReactAdd', 'Добавить реакцию', { cls: 'ghost xs', s: 14, data: { cid: id } })}
</div>`;

onRecord('xdReactAdd', (t, id, el) => {
  const all = EMOJI.map((e) => button(el.dataset.cid!, e, e));
  // The wrapper names the record, because xdReact looks for it around the pressed button.
  openPop(el, html`<div class="emoji"${data({ t, id })}>${all}</div>`, { w: 280 });
});

cardAction('xdReact', (t, id, { dataset: { cid, e = '' } }) => {
  const comment = xMeta(t, id).c.find((c) => c.id === cid);
  if (!comment) return;
  const { re, mine = [] } = comment;
  const taken = mine.includes(e);
  // From a count of 3, joining gives 4 and taking back gives 2; a missing count starts at 0. A
  // count that falls to 0 stays in `re`, but no chip is drawn for it.
  re[e] = Math.max(0, (re[e] ?? 0) + (taken ? -1 : 1));
  comment.mine = taken ? mine.filter((one) => one !== e) : [...mine, e];
  DB.save(t, id);
});
