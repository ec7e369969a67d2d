import { ORG_T, PEOPLE, type Person, person } from '#data';
import { A, av, avs, btn, data, groupBy, html, intoSight, type Markup, panel, S, says, tile } from '#kit';
import { can, opens } from '#records';
import { refresh } from '#shell';

declare module '#kit/state/state.ts' {
  interface State {
    /** The heads whose teams the org chart shows, by id. */
    orgOpen: Record<string, boolean>;
  }
}
S.orgOpen = {};

type Team = [head: Person, people: Person[]];

/** The heads below the founder, each with all who report to them; and first the founder, with all others. */
function teams(): Team[] {
  const founder = person('u1');
  const names = new Set(PEOPLE.map(({ name }) => name));
  // Whoever has lost the manager reports to the founder.
  const reports = groupBy(
    PEOPLE.filter((p) => p !== founder),
    ({ mgr = '' }) => (names.has(mgr) ? mgr : founder.name),
  );
  const below = ({ name }: Person): Person[] => reports.get(name)?.flatMap((p) => [p, ...below(p)]) ?? [];
  const isHead = ({ id, name }: Person) => reports.has(name) || ORG_T.some(([head]) => head === id);
  const direct = reports.get(founder.name) ?? [];
  return [
    [founder, direct.filter((p) => !isHead(p))],
    ...direct.filter(isHead).map((head): Team => [head, below(head)]),
  ];
}

/** A person, whose file opens for those who may read it. */
function orgNode(p: Person, size: number): Markup {
  const use = can('employee', 'view', p) ? data(opens('employee', p.id)) : html` disabled`;
  return html`<button type="button" class="node"${use}>${av(p.name, size)}<b class="clamp">${p.name}</b><small class="clamp">${p.role}</small></button>`;
}

function branch([{ id }, people]: Team, lead: Markup): Markup {
  const isOpen = !!S.orgOpen[id];
  const faces = avs(people.slice(0, 3).map(({ name }) => name));
  const toggle = btn(html`${faces} ${people.length}`, {
    cls: 'ghost sm',
    a: 'orgToggle',
    data: { id },
    title: isOpen ? 'Свернуть команду' : 'Показать команду',
    attrs: html`aria-expanded="${String(isOpen)}"`,
    after: isOpen ? 'chevu' : 'chevd',
  });
  return html`<div class="branch">
    ${lead}${people.length > 0 && toggle}
    ${isOpen && html`<div class="people">${people.map((p) => orgNode(p, 22))}</div>`}
  </div>`;
}

/** The ids of all who have a team. */
const leading = (): string[] => teams().flatMap(([{ id }, people]) => (people.length ? [id] : []));

const areAllOpen = (): boolean => leading().every((id) => S.orgOpen[id]);

export function orgChart(): Markup {
  const [own, ...others] = teams();
  const heads = others.map((team) => branch(team, orgNode(team[0], 34)));
  // Whom the founder leads without a head between them.
  if (own[1].length)
    heads.push(
      branch(
        own,
        html`<div class="direct">${tile('users', 'mute', 34)}<b class="clamp">Остальные</b><small class="clamp">подчиняются основателю</small></div>`,
      ),
    );
  return panel(
    'Оргструктура холдинга',
    html`<div class="tw org" style="--heads:${heads.length}"><div class="branch">${orgNode(own[0], 34)}</div><div class="heads">${heads}</div></div>`,
    {
      sub: 'Нажмите на сотрудника, чтобы открыть профиль, или на счётчик, чтобы раскрыть команду',
      acts: html`
      ${btn(areAllOpen() ? 'Свернуть всё' : 'Развернуть всё', { cls: 'sm', icon: 'updown', a: 'orgAll' })}
      ${btn('Редактировать', { cls: 'sm', icon: 'edit', data: says('Режим редактирования структуры: перетаскивайте карточки', 'info') })}`,
      flush: true,
    },
  );
}

/** Opens or closes a team. Its column comes into sight as far as it was out of it. */
A.orgToggle = (button) => {
  const { id = '' } = button.dataset;
  S.orgOpen[id] = !S.orgOpen[id];
  refresh();
  intoSight(button.parentElement);
};

A.orgAll = () => {
  const isOpen = !areAllOpen();
  for (const id of leading()) S.orgOpen[id] = isOpen;
  refresh();
};
