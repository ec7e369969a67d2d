import { ME, type Task, TPRI } from '#data';
import { A, btn, closeModal, dateStr, html, setModal, toast, topModal } from '#kit';
import { ENT, enterNew, formOf, guard, xAsk, xNew, xRead, xSet } from '#records';
import { mgo } from '../../shell/navigation.ts';
import { span } from './tasks.ts';

/** Until when a new task may be due, in days from today. */
const DUE = [
  [0, 'Сегодня'],
  [1, 'Завтра'],
  [3, 'Через 3 дня'],
  [7, 'На неделе'],
  ['', 'Без срока'],
] as const;

const dueIn = (days: number | ''): string => (days === '' ? '' : dateStr(days));

/** Asks for no more than a new task needs. */
A.mNewTask = () => {
  if (!guard('task', 'create')) return;
  xAsk({
    title: 'Новая задача',
    fields: [
      { k: 't', l: 'Название задачи', req: 'Напишите, что нужно сделать', max: 140, w: 2, ph: 'Что нужно сделать' },
      { ...ENT.task!.F.pr!, w: 2 },
      { k: 'days', l: 'Срок', t: 'select', opts: DUE, seg: true, def: 0, w: 2 },
      { k: 'p', l: 'Приоритет', t: 'select', opts: TPRI, seg: true, def: 2, w: 2 },
    ],
    onOk: ({ days, ...values }) => create({ ...values, due: dueIn(days) }),
  });
  setModal({
    foot: html`${btn('Подробная форма', { a: 'mNewTaskFull' })}${btn('Создать задачу', { cls: 'pri', a: 'xAskOk' })}`,
  });
};

function create(values: Partial<Task>): void {
  span.now = 'today';
  enterNew('task', { st: 'todo', who: ME.name, tags: ['моб'], ...values }, { src: 'mobile' }, ({ id }) =>
    toast('Задача создана', 'ok', { label: 'Открыть', fn: () => mgo('task', String(id)) }),
  );
}

/** Goes on in the form of a task, with what has been entered. */
A.mNewTaskFull = () => {
  const { t, pr, p, days } = xRead(formOf(topModal()!)!) as Partial<Task> & { days: number | '' };
  closeModal(true);
  const form = xNew('task', { pr, p, due: dueIn(days) });
  if (form && t) xSet(form, 't', t);
};
