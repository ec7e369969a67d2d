import { ME, type Task } from '#data';

/** How to go about a task that the assistant can't do itself. */
export const PLAN_STEPS = [
  'Собрать данные из CRM, ERP и финансов',
  'Подготовить черновик результата',
  'Согласовать и выполнить',
];

/** The longest name of a task. */
const MOST = 140;

/** What somebody has asked for, as a task of their own. */
export function planned(question: string): Pick<Task, 't' | 'who' | 'cl' | 'desc'> {
  const name = question.replace(/\s+/g, ' ');
  return {
    t: name.length > MOST ? `${name.slice(0, MOST - 1)}…` : name,
    who: ME.name,
    cl: PLAN_STEPS.map((t) => ({ t, d: false })),
    desc: name.length > MOST ? question : '',
  };
}
