/*
 * Draws the tab of industry templates: a note and then one card per entry of TPL. The buttons of a
 * card hand the template's id to bizWizard, which gets it as t, and to tplInfo, which gets it as
 * id.
 */
import { btn, html, type Markup, named, note, panel, tile } from '#kit';
import { can } from '#records';
import { modTags } from '../sets/module-choice.ts';
import { type Template, TPL } from '../sets/templates.ts';

/** So many modules of a template stand on its card. */
const MOST = 6;

const card = ({ id, n, icon, ex, mods, roles }: Template, creates: boolean): Markup =>
  panel(
    null,
    html`<div class="stack">
      ${named(tile(icon, 'acc', 40), n, ex ? `В холдинге: ${ex}` : 'Шаблон отрасли')}
      ${modTags(mods, MOST)}
      <p class="muted">Роли: ${roles.join(', ')}</p>
    </div>`,
    {
      data: { id },
      foot: html`${creates && btn('Создать бизнес', { cls: 'sm', a: 'bizWizard', data: { t: id }, about: n })}
        ${btn('Состав', { cls: 'sm ghost', a: 'tplInfo', data: { id }, about: n })}`,
    },
  );

export function templates(): Markup {
  // The right is checked once for the whole list and passed to the cards. Without it they keep
  // just the button that shows what a template contains.
  const creates = can('biz', 'create');
  return html`
    ${note('spark', 'Шаблон отрасли — готовый набор модулей, ролей, AI-агентов, дашбордов и подключений. Новый бизнес запускается за 5 шагов, а состав можно поменять в любой момент.', 'acc')}
    <div class="cards" style="--min:320px">${TPL.map((template) => card(template, creates))}</div>`;
}
