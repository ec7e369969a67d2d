/*
 * Registers the request desk as a module of the shell: its head, its badge, its tabs and the
 * deskNew action that opens the request form. Which tabs appear is worked out from the current
 * persona each time tabs() is called. The tab bodies come from the neighbouring files through
 * dynamic imports, and deskNew is the shared way into the form for the head button and the
 * catalog.
 */
import { type DeskRequest, rqField } from '#data';
import { A, late, pageHead } from '#kit';
import { isMyWork } from '#record-types/desk/request.ts';
import { createButton, forViewers, PER, xNew, xRows, xView } from '#records';
import { type Module, mod } from '#shell';

const { catalog } = late(() => import('./catalog.ts'));
const { mine } = late(() => import('./mine.ts'));
const { quality } = late(() => import('./quality.ts'));
const { queue } = late(() => import('./queue.ts'));

type Tabs = NonNullable<Module['tabs']>;

const FOR_ALL: Tabs = [
  ['catalog', 'Новая заявка', catalog],
  ['mine', 'Мои заявки', forViewers('req', mine)],
];
const FOR_DEPARTMENTS: Tabs = [['queue', 'Очередь отдела', forViewers('req', queue)]];
const FOR_HEADS: Tabs = [
  ['all', 'Все заявки', () => xView('req')],
  ['sla', 'SLA и качество', forViewers('req', quality)],
];

mod({
  id: 'desk',
  name: 'Заявки',
  icon: 'inbox',
  perm: 'Заявки',
  catalog: ['Люди', 'Единое окно заявок в любое подразделение с SLA'],
  kw: 'заявки сервис деск helpdesk обращения сотрудников it hr ахо пропуск закупка',
  help: 'Единое окно: любой сотрудник создаёт заявку в IT, HR, АХО, охрану, закупки, бухгалтерию, юристам или логистике. Исполнитель и срок назначаются автоматически по правилам SLA, автор видит статус и оценивает результат.',
  badge: () => xRows('req').filter(isMyWork).length,
  head: () =>
    pageHead(
      'Заявки',
      'Единое окно для заявок в любое подразделение. Исполнитель и срок назначаются автоматически по SLA',
      createButton('req', 'Новая заявка', { cls: 'pri', a: 'deskNew', about: 'в любое подразделение' }),
    ),
  tabs() {
    // No persona, or one with all set, gets every tab. A persona with a deskDept, or the one with
    // the id admin, gets the department queue as well as the tabs for all. Anyone else sees just
    // the first two.
    const persona = PER();
    const seesAll = !persona || !!persona.all;
    const hasQueue = seesAll || !!persona.deskDept || persona.id === 'admin';
    return [...FOR_ALL, ...(hasQueue ? FOR_DEPARTMENTS : []), ...(seesAll ? FOR_HEADS : [])];
  },
});

/** Opens the form of a request from anywhere: to a department, with what it is asked for, and about something. */
A.deskNew = ({ dataset: { d, c, t } }) => {
  // The category goes into a different field depending on the department, and rqField names it.
  // Without a department, or without such a field, c is dropped.
  const field = d && rqField(d);
  // Spreading a falsy value adds nothing, so the preset holds no empty keys for what wasn't given.
  const preset: Partial<DeskRequest> = { ...(d && { dept: d }), ...(field && { [field]: c }), ...(t && { t }) };
  // If the title is already filled from the typed text, the focus goes to the description,
  // otherwise to the title.
  xNew('req', preset, { focus: t ? 'desc' : 't' });
};
