/*
 * Shows a searchable directory of colleagues as cards. The typed query and the chosen department
 * live in the shared state `S`; the two handlers write them there and call refresh(), and
 * colleagues() filters by both when it draws again.
 */
import { DEPTS, isSought, PEOPLE, type Person, presenceOf } from '#data';
import { A, av, chips, eachUser, empty, findHTML, html, item, type Markup, panel, S } from '#kit';
import { can, opens } from '#records';
import { refresh } from '#shell';

/**
 * Adds the fields to the type only; their starting values are set by the eachUser call below.
 */
declare module '#kit/state/state.ts' {
  interface State {
    /** Whom the user looks for among the colleagues, as typed, and in which department. */
    teamQ: string;
    teamD: string;
  }
}
eachUser(() => Object.assign(S, { teamQ: '', teamD: '' }));

/**
 * Without the right to view the employee record the card still appears, but opens nothing.
 */
function card(r: Person): Markup {
  const [, label, tone] = presenceOf(r);
  return panel(
    null,
    item(
      html`${av(r.name, 44)}
        <span class="name"><b>${r.name}</b><small>${r.role}</small><small class="dotted ${tone}">${label}, ${r.city}</small></span>`,
      can('employee', 'view', r) ? opens('employee', r.id) : undefined,
    ),
    { flush: true, data: { id: r.id } },
  );
}

/** Everybody may know who works here, whatever they may see of the personnel files. */
export function colleagues(): Markup {
  // Both filters must match; an empty department lets everybody through.
  const found = PEOPLE.filter(isSought(S.teamQ)).filter(({ dept }) => !S.teamD || dept === S.teamD);
  return html`<div class="toolbar">
      ${findHTML(S.teamQ, 'Имя, должность или отдел', { in: 'teamQ' }, 'Поиск коллег', S.teamQ.trim() ? found.length : undefined)}
      ${chips([['', 'Все'], ...DEPTS.map((dept) => [dept, dept] as const)], S.teamD, 'teamD')}
    </div>
    ${
      found.length
        ? html`<div class="cards colleagues">${found.map(card)}</div>`
        : panel(null, empty('search', 'Никого не нашли', 'Измените запрос'))
    }`;
}

A.teamQ = ({ value }: HTMLInputElement) => {
  S.teamQ = value;
  refresh();
};

// The chip for all departments carries an empty value, which the default also covers when `v` is
// absent.
A.teamD = ({ dataset: { v = '' } }) => {
  S.teamD = v;
  refresh();
};
