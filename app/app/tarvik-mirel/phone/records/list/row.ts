import { btn, type Data, data, html, ic, item, type Markup, money, type Piece } from '#kit';
import {
  type AnyField,
  can,
  canChange,
  ENT,
  idOf,
  isEmpty,
  isKept,
  ownActs,
  type Row,
  xFav,
  xFmt,
  xLead,
  xTitle,
} from '#records';
import { isSensitive } from '#records/fields/sensitive.ts';
import { safely } from '#records/list/body/body.ts';
import { stateOf } from '#records/list/pipeline/columns.ts';
import { mLines } from '../../shell/parts.ts';
import type { PhoneList } from './state.ts';

/** A record in two lines: its name and its amount, or else when it is due; what is said of it, and its status. */
export function recordHTML(type: string, r: Row, id: string): Markup {
  const { fields, sub } = ENT[type]!;
  const isShown = (f?: AnyField) => f && !isEmpty(r[f.k]) && !isSensitive(f, r);
  const sum = fields.find((f) => f.t === 'money' && !f.adv && f.detail !== false);
  const due = fields.find((f) => f.t === 'date' && f.due);
  const figure = [sum, due].find(isShown);
  const show = (f?: AnyField) => isShown(f) && xFmt(f!, r[f!.k], r);
  // What has the amount in it as well needn't say it twice.
  const said = sub?.(r);
  const about =
    typeof said === 'string'
      ? said
          .split(' · ')
          .filter((part) => part !== money(Number(r[sum?.k ?? ''])))
          .join('\u00a0· ')
      : said;
  const star = xFav(type, id) && html` <i role="img" aria-label="В избранном">${ic('star', 14)}</i>`;
  return html`${xLead(type, r, 36)}${mLines(html`${xTitle(type, r)}${star}`, show(figure), about, show(stateOf(type)))}`;
}

/** What lies behind a row until it is moved aside. Who doesn't see that finds the same on the record's card. */
const behind = (side: 'left' | 'right', buttons: Piece): Markup =>
  html`<div class="m-${side}" aria-hidden="true">${buttons}</div>`;

const button = (label: string, icon: string, use: Data, cls?: string | false): Markup =>
  btn(label, { icon, is: 20, data: use, cls: cls || '', attrs: html`tabindex="-1"` });

function panels(type: string, r: Row): Piece[] {
  const first = ownActs(type, r).find(({ primary }) => primary);
  const edit = canChange(type, r) && button('Изменить', 'edit', { a: 'xActEdit' });
  const remove =
    can(type, 'delete', r) && !isKept(type, r) && button('Удалить', 'trash', { a: 'xActDel' }, 'dangerfill');
  return [
    first &&
      behind('left', button(first.l, first.icon, { a: 'xActRun', k: first.k }, first.danger ? 'dangerfill' : 'pri')),
    (edit || remove) && behind('right', [edit, remove]),
  ];
}

/** Whether something lies behind the row of a record. */
export const isMovable = (type: string, r: Row): boolean => panels(type, r).some((panel) => !!panel);

/** A record in the list of its type. While records are being ticked, it is one of them. */
export function rowHTML({ type, sel, selecting }: PhoneList, r: Row): Markup {
  const id = idOf(type, r);
  const inside = safely(() => recordHTML(type, r, id));
  return html`<div class="m-item"${data({ x: type, id })}>${
    selecting
      ? html`<label class="item m-row"><input type="checkbox" data-ch="mxTog"${sel.has(id) && html` checked`}>${inside}</label>`
      : html`${panels(type, r)}${item(inside, { a: 'xActOpen' }, 'm-row')}`
  }</div>`;
}
