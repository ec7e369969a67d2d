import { ME } from '#data';
import {
  $,
  A,
  ago,
  av,
  btn,
  composer,
  data,
  dropSecondClick,
  html,
  logoSVG,
  type Markup,
  takeMessage,
  toast,
} from '#kit';
import { type Comment, xMeta } from '../../engine/meta.ts';
import { undoToast } from '../../engine/undo.ts';
import { DB } from '../../storage/database.ts';
import { cardAction, xdRender } from '../shown.ts';
import { xMentions } from './mentions.ts';
import { reactions } from './reactions.ts';

/** The picture of whoever wrote something; the assistant has its own mark. */
const face = (who: string): Markup =>
  who === 'Mirel' ? html`<span class="tile acc">${logoSVG(16)}</span>` : av(who, 32);

const editor = ({ id, text }: Comment): Markup =>
  composer('xdEdited', id, {
    send: 'xdCmSave',
    save: 'Сохранить',
    label: 'Комментарий',
    text,
    typed: 'xdType',
    long: true,
    after: btn('Отмена', { cls: 'sm', a: 'xdCmCancel' }),
  });

/** The comment that is being edited; there is never more than one. */
let edited: string | undefined;

/** Shows the comment that is being edited as it was. */
export const stopEditing = (): void => {
  edited = undefined;
};

/** A comment about a record, with all that can be done about it. */
export function commentHTML(t: string, record: string, comment: Comment): Markup {
  const { id, who, at, ed, text } = comment;
  const isOwn = who === ME.name;
  const act = (label: string, a: string, more = {}) => btn(label, { cls: 'ghost xs', a, data: { cid: id, ...more } });
  return html`<article class="comment" data-id="${id}">
    ${face(who)}
    <div${data({ t, id: record })}>
      <header><b>${who}</b><small>${ago(at)}${ed && ', изменён'}</small><span class="acts">${
        isOwn ? [act('Изменить', 'xdCmEdit'), act('Удалить', 'xdCmDel')] : act('Ответить', 'xdReply', { who })
      }</span></header>
      ${isOwn && id === edited ? editor(comment) : [xMentions(text), reactions(comment)]}
    </div>
  </article>`;
}

A.xdCmEdit = (el) => {
  edited = el.dataset.cid;
  xdRender();
  // Wherever the comment stands, its editor is there by then.
  queueMicrotask(() => {
    const field = $<HTMLTextAreaElement>('#xdEdited', el.closest('.comment')!)!;
    field.focus();
    field.selectionStart = field.value.length;
  });
};

cardAction('xdCmCancel', (_t, _id, button) => {
  takeMessage(button);
  stopEditing();
});

cardAction('xdCmSave', (t, id, button) => {
  const { text } = takeMessage(button);
  if (!text) return toast('Напишите комментарий', 'warn');
  const comment = xMeta(t, id).c.find((one) => one.id === edited);
  if (comment) Object.assign(comment, { text, ed: true });
  stopEditing();
  DB.save(t, id);
  toast('Комментарий изменён');
});

cardAction('xdCmDel', (t, id, { dataset: { cid } }) => {
  const comments = () => xMeta(t, id).c;
  const at = comments().findIndex((comment) => comment.id === cid);
  if (at < 0) return;
  const [comment] = comments().splice(at, 1);
  DB.save(t, id);
  undoToast('Комментарий удалён', () => {
    comments().splice(at, 0, comment);
    DB.save(t, id);
    xdRender();
  });
  // The next comment has come beneath the pointer.
  dropSecondClick();
});
