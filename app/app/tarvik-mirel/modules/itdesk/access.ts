/*
 * Shows who can use which system and lets an access be revoked by hand. No granted access is
 * stored: a cell asks the rule of its system about the person's department, then looks for the
 * pair in the list of revoked ones. An open cell is a button that hands both parts of the pair to
 * accRevoke, which adds them to that list once confirmed and refreshes the matrix.
 */
import { PEOPLE, type Person } from '#data';
import { A, av, confirmBox, html, ic, type Markup, named, note, type Piece, panel, tableHTML, tile, toast } from '#kit';
import { changeButton, demoValue, guardChange, xAudit } from '#records';
import { refresh } from '#shell';

const everyone = (): boolean => true;
const ofIt = ({ dept }: Person): boolean => dept === 'IT';

/** Who gets into which system by their department. */
const SYSTEMS: [name: string, opens: (person: Person) => boolean][] = [
  ['Tarvik Mirel', everyone],
  ['1С:Бухгалтерия', ({ dept }) => dept.includes('Финанс')],
  ['СберБизнес', ({ dept }) => /Финанс|Руковод/.test(dept)],
  ['Яндекс 360', everyone],
  ['GitHub', ofIt],
  ['Yandex Cloud', ofIt],
];

/** What was taken from people by hand: "u2 GitHub". */
const revoked = demoValue<string[]>('revoked', []);

/** What stands for an access that somebody doesn't have. */
const none = (why: string, icon: Markup): Markup =>
  html`<span class="muted" role="img" aria-label="${why}" title="${why}" style="display:inline-block;vertical-align:middle">${icon}</span>`;

/**
 * The department is asked first, so an access it doesn't give shows as missing even if the pair
 * was once revoked by hand.
 */
function cell(person: Person, system: string, isOpen: boolean): Markup {
  if (!isOpen) return none('Нет доступа', ic('minus'));
  // The key has to be put together just as accRevoke does it. It holds the name of the system, so
  // renaming one in SYSTEMS would make its revoked accesses open again.
  if (revoked.get().includes(`${person.id} ${system}`)) return none('Отозван вручную', tile('minus', 'warn', 28));
  return changeButton('itdesk', '', {
    icon: 'check',
    cls: 'icon ghost xs toned ok',
    a: 'accRevoke',
    data: { id: person.id, system },
    title: 'Отозвать доступ',
    attrs: html`aria-label="Отозвать доступ ${system}: ${person.name}"`,
  });
}

/** In a small window, the names alone leave room for all systems. */
const extra = (part: Piece): Markup => html`<span class="extra">${part}</span>`;

/**
 * The columns come from SYSTEMS, so a new system needs just an entry there. The rows stop after
 * the first 12 people.
 */
export const access = (): Markup => html`
  ${note('shield', 'Доступы выдаются по должности автоматически при найме и отзываются при увольнении. Ручные исключения подсвечены.', 'info')}
  ${panel(
    'Матрица доступов',
    tableHTML(
      [
        { l: 'Сотрудник', r: ({ name, role }) => named(extra(av(name)), name, extra(role)) },
        ...SYSTEMS.map(([l, opens]) => ({ l, r: (person: Person) => cell(person, l, opens(person)) })),
      ],
      PEOPLE.slice(0, 12),
      { cls: 'dense pinned even', sheet: true },
    ),
    { flush: true },
  )}`;

A.accRevoke = ({ dataset: { id, system = '' } }) => {
  const person = PEOPLE.find((one) => one.id === id);
  if (!person || !guardChange('itdesk')) return;
  confirmBox({
    title: 'Отозвать доступ?',
    text: `${person.name} потеряет доступ к ${system}. Сотрудник получит уведомление.`,
    ok: 'Отозвать',
    danger: true,
    // The list is read on confirming, not on asking, so what was revoked in between is kept. It is
    // stored before the refresh, which draws the cells from it.
    onOk() {
      revoked.set([...revoked.get(), `${id} ${system}`]);
      xAudit('Отозвал доступ', `${person.name}, ${system}`, 'warn');
      refresh();
      toast('Доступ отозван');
    },
  });
};
