import { count, html, type Markup } from '#kit';
import { ENT, historyHTML, idOf, type Row, xMeta } from '#records';
import { mCard } from '../../shell/parts.ts';
import { foldBtn, isUnfolded } from './unfolded.ts';

/** So many changes show at first. */
const LATEST = 5;

/** What has happened to a record, the last of it first. */
export function history(type: string, r: Row): Markup {
  const id = idOf(type, r);
  const { h } = xMeta(type, id);
  const shown = isUnfolded(type, id, 'h') ? h : h.slice(0, LATEST);
  return mCard(
    'История',
    html`<div class="timeline">${shown.map((entry) => historyHTML(ENT[type]!, r, entry))}
      ${!h.length && html`<p class="muted">Изменений пока нет</p>`}
      ${h.length > LATEST && foldBtn(type, id, 'h', `Вся история, ${count(h.length, 'событие', 'события', 'событий')}`)}
    </div>`,
  );
}
