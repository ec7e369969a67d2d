/*
 * Draws the whole card of a record of any type on the phone. The screen's parameter joins type and
 * id with a bar, and about takes it apart for both render and mount. The card shows only if the
 * record exists and the user may view it; otherwise a notice says which of the two is wrong. The
 * sections follow the type's description in ENT, and those that don't apply are left out.
 */
import { data, html, type Markup, panel } from '#kit';
import { can, ENT, idOf, isKept, isSeen, noAccess, type Row, seesNotes, xGet, xRows } from '#records';
import { mBtn, mGone, mNav, mxNavBtns } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';
import { mxQuick } from '../calls/quick.ts';
import { goWith } from '../go-with.ts';
import { MX_LISTS } from '../list/lists.ts';
import { mxChecks } from './checklist.ts';
import { comments } from './comments.ts';
import { fieldSections } from './fields.ts';
import { files } from './files.ts';
import { headOf } from './head.ts';
import { history } from './history.ts';
import { lineItems } from './lines.ts';
import { related } from './related.ts';
import { ownTabs } from './tabs.ts';

/** The type and the id that a card is about; an example, where it names no type that there is. */
function about(p: string): [type: string, id: string] {
  // Only the first bar divides, so "deal|7" gives "deal" and "7", and an id may hold further bars.
  const end = p.indexOf('|');
  const type = p.slice(0, end);
  if (ENT[type]) return [type, p.slice(end + 1)];
  // The listed types are tried before the rest, and the first that has rows gives its first one as
  // the example. If none has rows, the id is empty.
  const types = [...MX_LISTS.map(([one]) => one), ...Object.keys(ENT)];
  const example = types.find((one) => xRows(one).length) ?? 'deal';
  const [r] = xRows(example);
  return [example, r ? idOf(example, r) : ''];
}

function card(type: string, r: Row): Markup {
  const { fields, overview, acc } = ENT[type]!;
  const id = idOf(type, r);
  const quick = mxQuick(type, r);
  // An overview can come out blank, so its text is looked at before a panel is put around it.
  const glance = overview && html`${overview(r)}`;
  // Line items and checklists are picked from these, so a field hidden for this record brings
  // neither.
  const seen = fields.filter((f) => isSeen(f, r));
  return html`<div class="stack m-card"${data({ t: type, id })}>
    ${headOf(type, r, quick)}
    ${quick}
    ${glance?.text.trim() && panel(null, html`<div class="stack">${glance}</div>`)}
    ${fieldSections(type, r)}
    ${seen.filter((f) => f.items).map(({ k }) => lineItems(type, r, k))}
    ${seen.filter((f) => f.t === 'check').map(({ k }) => mxChecks(type, r, k))}
    ${ownTabs(type, r)}
    ${related(type, r)}
    ${seesNotes(type) && [files(type, r), comments(type, r), history(type, r)]}
    ${can(type, 'delete', r) && !isKept(type, r) && mBtn(`Удалить ${acc}`, { a: 'xActDel' }, 'danger', 'trash')}
  </div>`;
}

MS.xd = {
  title: 'Карточка записи',
  desc: 'Карточка любой записи: статус меняется нажатием, любое поле редактируется в шторке, ниже — связанные записи, чек-лист, файлы, комментарии с упоминаниями и история изменений.',
  hints: ['Смена статуса', 'Изменение поля в шторке', 'Связанные записи', 'Файлы и комментарии', 'История'],
  render(p) {
    const [type, id] = about(p);
    const r = xGet(type, id) as Row | null;
    const isShown = r && can(type, 'view', r);
    return html`${mNav(ENT[type]!.one, isShown && mxNavBtns(type, id))}
      ${isShown ? card(type, r) : r ? noAccess(type) : mGone(type)}`;
  },
  mount: (_, p) => goWith(...about(p)),
};
