import { ME } from '#data';
import { $, A, ago, av, btn, composer, dropSecondClick, html, logoSVG, type Markup, takeMessage, toast } from '#kit';
import { type Comment, xMeta } from '../../engine/meta.ts';
import { undoToast } from '../../engine/undo.ts';
import { DB } from '../../storage/database.ts';
import { panelAction, type Shown, shown, xdRender } from '../shown.ts';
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

/** A comment with all that can be done about it. */
export function commentHTML(comment: Comment, edited: boolean): Markup {
  const { id, who, at, ed, text } = comment;
  const act = (label: string, a: string, more = {}) => btn(label, { cls: 'ghost xs', a, data: { cid: id, ...more } });
  return html`<article class="comment" data-id="${id}">
    ${face(who)}
    <div>
      <header><b>${who}</b><small>${ago(at)}${ed && ', изменён'}</small><span class="acts">${
        who === ME.name ? [act('Изменить', 'xdCmEdit'), act('Удалить', 'xdCmDel')] : act('Ответить', 'xdReply', { who })
      }</span></header>
      ${edited ? editor(comment) : [xMentions(text), reactions(comment)]}
    </div>
  </article>`;
}

A.xdCmEdit = ({ dataset: { cid } }) => {
  const now = shown()!;
  now.edited = cid;
  xdRender();
  const field = $<HTMLTextAreaElement>('#xdEdited', now.drawer)!;
  field.focus();
  field.selectionStart = field.value.length;
};

const stop = (now: Shown) => {
  now.edited = undefined;
};

panelAction('xdCmCancel', (now, button) => {
  takeMessage(button);
  stop(now);
});

panelAction('xdCmSave', (now, button) => {
  const { text } = takeMessage(button);
  if (!text) return;
  const comment = xMeta(now.t, now.id).c.find(({ id }) => id === now.edited);
  if (comment) Object.assign(comment, { text, ed: true });
  stop(now);
  DB.save(now.t, now.id);
  toast('Комментарий изменён');
});

panelAction('xdCmDel', ({ t, id }, { dataset: { cid } }) => {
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
