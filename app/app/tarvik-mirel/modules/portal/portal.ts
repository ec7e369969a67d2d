/*
 * Registers the employee's own page with the shell: its head, its badge and five tabs. The tabs
 * for the day and for documents are imported directly, and the badge needs isNew from the latter;
 * the greeting and the other tabs come through late, by dynamic import. The actions at the end
 * each start a new record with the user's name filled in.
 */
import { HR_DOCS, ME } from '#data';
import { A, late } from '#kit';
import { xNew } from '#records';
import { mod } from '#shell';
import { documents, isNew } from './documents.ts';
import { today } from './today.ts';

const { colleagues } = late(() => import('./colleagues.ts'));
const { hello } = late(() => import('./greeting.ts'));
const { learning } = late(() => import('./learning.ts'));
const { pay } = late(() => import('./pay.ts'));

mod({
  id: 'portal',
  name: 'Мой кабинет',
  icon: 'home',
  perm: null,
  catalog: ['Люди', 'Личный кабинет: задачи, документы, зарплата, отпуск и коллеги'],
  kw: 'кабинет мой день сотрудник зарплата отпуск документы обучение коллеги новости',
  help: 'Личный кабинет сотрудника: задачи и заявки на сегодня, документы на подпись, расчётный листок, отпуск, обучение и справочник коллег.',
  badge: () => HR_DOCS.filter(isNew).length,
  head: hello,
  tabs: [
    ['today', 'Мой день', today],
    ['docs', 'Документы', documents],
    ['pay', 'Зарплата и отпуск', pay],
    ['learn', 'Обучение', learning],
    ['team', 'Коллеги', colleagues],
  ],
});

// A visitor's record takes the user as host, the other three as who. The button for a new task in
// work.ts calls ptlNewTask by name.
A.ptlLeave = () => xNew('leave', { who: ME.name });
A.ptlPass = () => xNew('visitor', { host: ME.name });
A.ptlRoom = () => xNew('booking', { who: ME.name });
A.ptlNewTask = () => xNew('task', { who: ME.name });
