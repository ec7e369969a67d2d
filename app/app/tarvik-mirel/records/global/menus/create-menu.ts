/*
 * Draws the menu for creating things and acts on what is chosen there. `quickCreate` asks for
 * types and rights at each opening, and `entry` puts the type into the button's data, from which
 * `xCreateT` reads it to open the form.
 */
import { A, btn, closePop, html, type Markup, openPop } from '#kit';
import { ENT } from '../../descriptor/registry.ts';
import { can, denyMsg, isTypeInUse } from '../../engine/rights.ts';
import { xForm } from '../../form/form.ts';
import { creatable } from '../creatable.ts';

/** What is created by other ways than a form; each stands here once its section has registered the action. */
const OTHERS = [
  ['newAgent', 'bot', 'AI-агента'],
  ['connectAny', 'plug', 'Интеграцию'],
  ['xImport', 'upload', 'Импорт из CSV'],
];

const entry = ([t, icon, label]: readonly string[]): Markup => {
  // A type that the user may not create stays in the menu, disabled, with the reason as its title.
  const denied = !can(t, 'create');
  return btn(label, {
    icon,
    cls: 'ghost sm',
    a: 'xCreateT',
    data: { t },
    title: denied ? denyMsg(t) : undefined,
    disabled: denied,
  });
};

A.quickCreate = (button) => {
  const groups = creatable().map(([group, entries]) => {
    const known = entries.filter(([type]) => ENT[type] && isTypeInUse(type));
    // A group with none of its types left gives `false`, so its heading goes too.
    return known.length > 0 && html`<section><h3>${group}</h3>${known.map(entry)}</section>`;
  });
  openPop(
    button,
    html`<section class="create">
      ${groups}
      <footer>
        ${OTHERS.map(([a, icon, label]) => A[a] && btn(label, { icon, cls: 'ghost sm', a, data: { t: 'deal' } }))}
        <span class="muted">В списках: клавиша N</span>
      </footer>
    </section>`,
    { w: 560, align: 'right' },
  );
};

A.xCreateT = ({ dataset: { t = '' } }) => {
  closePop();
  xForm(t);
};
