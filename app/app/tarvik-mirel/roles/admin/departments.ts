/*
 * Draws the holding's departments as a table with one row for each entry of `PILLARS`. The cell
 * functions take such an entry and return its markup, or `NONE` where there is nothing to show.
 * What appears in the columns for modules and for Mirel also depends on what `xModDenied` says.
 */
import { AI_AUTO, AI_LVL, openReq, PEOPLE, PILLARS, type Pillar } from '#data';
import { av, btn, html, ic, type Markup, named, note, panel, pill, tableHTML, tag } from '#kit';
import { xModDenied, xRows } from '#records';
import { link, MODS, type Module } from '#shell';

const NONE = html`<span class="muted">—</span>`;

const nameCell = ({ n, icon, staff }: Pillar): Markup =>
  html`<div class="named">${ic(icon)}<div><b>${n}</b><small class="folded">${staff} чел.</small></div></div>`;

/**
 * `head` is the id of somebody in `PEOPLE`. An id that isn't found there gives the dash.
 */
const headOf = ({ head }: Pillar): Markup => {
  const name = PEOPLE.find(({ id }) => id === head)?.name;
  return name ? named(html`<span class="extra">${av(name)}</span>`, name) : NONE;
};

/** A module of the department; one that the user may open is a button. */
const moduleHTML = ({ id, name, icon }: Module): Markup =>
  xModDenied(id) ? tag(name) : btn(name, { cls: 'xs', icon, is: 14, data: link(id) });

/**
 * `mods` holds ids separated by single spaces. The check of `MODS[id]` keeps an unknown id from
 * reaching `moduleHTML`, which would fail on undefined.
 */
const modules = ({ mods }: Pillar): Markup =>
  html`<div class="row">${mods.split(' ').map((id) => MODS[id] && moduleHTML(MODS[id]))}</div>`;

function level({ mods }: Pillar): Markup {
  // The order of `AI_AUTO` decides, not that of `mods`: with mods "a b" and entries for b and then
  // a, the level of b is shown.
  const found = !xModDenied('ai') && AI_AUTO.find(({ m }) => mods.split(' ').includes(m));
  return found ? pill(...AI_LVL[found.lvl]) : NONE;
}

/** What the holding consists of, and who takes care of it. */
export function departments(): Markup {
  // Filtered once for the whole table; `queue` then counts in it for each row. A department
  // without `req` gets the dash, one with no open requests a button with 0.
  const open = xRows('req').filter(openReq);
  const queue = ({ n, req }: Pillar): Markup =>
    req
      ? btn(String(open.filter(({ dept }) => dept === req).length), {
          cls: 'sm',
          a: 'admDeptQ',
          data: { v: req },
          about: n,
        })
      : NONE;
  return html`<div class="stack">
    ${note('building', 'Подразделения — опоры холдинга. У каждого свой руководитель, модули, очередь заявок и уровень автономии Mirel. Сотрудник видит только модули своего подразделения.')}
    ${panel(
      null,
      tableHTML(
        [
          { l: 'Подразделение', r: nameCell },
          { l: 'Руководитель', r: headOf },
          { l: 'Сотрудников', num: true, cls: 'extra', k: 'staff' },
          { l: 'Модули', r: modules },
          { l: 'Заявок', num: true, r: queue },
          { l: 'Mirel', r: level },
        ],
        PILLARS,
        { cls: 'roomy' },
      ),
      { flush: true },
    )}
  </div>`;
}
