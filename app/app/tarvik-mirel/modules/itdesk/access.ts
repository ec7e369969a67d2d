import { PEOPLE, type Person } from '#data';
import { A, av, confirmBox, html, ic, type Markup, named, note, panel, tableHTML, tile, toast } from '#kit';
import { changeButton, guardChange, xAudit } from '#records';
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

/** What was taken from people by hand since the start: "u2 GitHub". */
const revoked = new Set<string>();

function cell(person: Person, system: string, isOpen: boolean): Markup {
  if (!isOpen) return html`<span class="muted">${ic('minus')}</span><span class="heard">Нет доступа</span>`;
  if (revoked.has(`${person.id} ${system}`))
    return html`<span title="Отозван вручную">${tile('minus', 'warn', 28)}</span><span class="heard">Отозван вручную</span>`;
  return changeButton('itdesk', '', {
    icon: 'check',
    cls: 'icon ghost xs toned ok',
    a: 'accRevoke',
    data: { id: person.id, system },
    title: 'Отозвать доступ',
    attrs: html`aria-label="Отозвать доступ ${system}: ${person.name}"`,
  });
}

export const access = (): Markup => html`
  ${note('shield', 'Доступы выдаются по должности автоматически при найме и отзываются при увольнении. Ручные исключения подсвечены.', 'info')}
  ${panel(
    'Матрица доступов',
    tableHTML(
      [
        { l: 'Сотрудник', r: (person) => named(av(person.name), person.name, person.role) },
        ...SYSTEMS.map(([l, opens]) => ({ l, r: (person: Person) => cell(person, l, opens(person)) })),
      ],
      PEOPLE.slice(0, 12),
      { cls: 'pinned even', row: () => html`focusgroup="toolbar inline"` },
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
    onOk() {
      revoked.add(`${id} ${system}`);
      xAudit('Отозвал доступ', `${person.name}, ${system}`, 'warn');
      refresh();
      toast('Доступ отозван');
    },
  });
};
