/*
 * Lists the delegations in `DELEG`, each with who hands over to whom, the scope, the dates and the
 * reason. One that has ended shows a pill; the others get a button that hands their id to the
 * `delegOff` action. An empty list gives way to a hint.
 */
import { av, empty, fmtD, html, item, type Markup, nameHTML, panel, pill } from '#kit';
import { changeButton } from '#records';
import { DELEG, type Delegation, hasEnded } from '../delegation/delegations.ts';

function line(one: Delegation): Markup {
  const { id, from, to, scope, d1, d2, why } = one;
  return item(
    html`${av(from)}${nameHTML(`${from} → ${to}`, `${scope} · ${fmtD(d1)} – ${fmtD(d2)} · ${why}`)}
      ${hasEnded(one) ? pill('Закончилась') : changeButton('admin', 'Отозвать', { cls: 'sm', a: 'delegOff', data: { id }, about: to })}`,
  );
}

/** Who acts for whom. */
export const deputies = (): Markup =>
  panel(
    'Передача полномочий',
    DELEG.length
      ? DELEG.map(line)
      : empty('users', 'Передач нет', 'Руководитель передаёт полномочия из меню профиля на время отпуска'),
    { flush: true, sub: 'Заместитель действует от своего имени с пометкой «по поручению» в журнале' },
  );
