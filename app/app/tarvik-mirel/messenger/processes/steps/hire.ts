/*
 * Defines the process of hiring somebody, from the vacancy to the first day, and what its steps do
 * to the records. The vacancy's id and the employee's id are passed on in the shared Made object;
 * the candidate isn't, but is found again through the title of the vacancy. People may have done a
 * part by hand, so the steps look for a hired candidate, an employee or a pass before they make
 * one. The vacancy comes first, and the access and the pass need the employee.
 */
import { sound } from '#assistant/tools/new-name.ts';
import { BIZ_BY, CANDS, type Candidate, JOB_BOARD, MAIL, PEOPLE, type Person, PLACE, VACANCIES, VISITORS } from '#data';
import { dateStr, dDiff } from '#kit';
import { askForTfa } from '#record-types/access/user.ts';
import { xGet, xUpdate } from '#records';
import { setPersona } from '#roles/admin/user-role.ts';
import { admU } from '#roles/admin/users.ts';
import { flowPW, type Made, type Process } from '../process.ts';
import { newcomer } from './newcomer.ts';
import { make, need } from './records.ts';

/**
 * One amount for the vacancy, the offer and the salary, so that the three agree.
 */
const PAY = 650_000;

/** In how many days somebody who has signed begins to work. */
const SOON = 3;

const JOB = 'Менеджер по работе с маркетплейсами';

/** A title that no other vacancy has: candidates know theirs by it. */
function freeTitle(): string {
  let title = JOB;
  // The number starts at 2 and grows until the title is free: with the plain title and "ставка 2"
  // both taken, the result ends in "ставка 3".
  for (let n = 2; VACANCIES.some(({ t }) => t === title); n++) title = `${JOB}, ставка ${n}`;
  return title;
}

/** "Лев Тетерев" writes from "l.teterev@…". */
function mailOf(name: string): string {
  const words = sound(name).split(' ');
  // The first letter of the first word and the whole last word; middle names are left out. A name
  // of a single word serves as both.
  return `${words[0][0]}.${words.at(-1)}@${MAIL}`;
}

function openVacancy(made: Made): string {
  made.vac = make('vacancy', { t: freeTitle(), biz: 'retail', mode: 'Гибрид', sal: PAY }).id;
  return `Вакансия ${made.vac} открыта`;
}

/** Who has been hired for the vacancy, also by hand. */
function chosen({ vac }: Made): Candidate | undefined {
  const title = xGet('vacancy', vac)?.t;
  // The title is the only link between a candidate and a vacancy, so renaming the vacancy on its
  // own would lose the one hired for it.
  return CANDS.find(({ v, st }) => v === title && st === 'hired');
}

function choose(made: Made): string {
  const { t: v } = need('vacancy', made.vac);
  const offer = { sal: PAY, offer: PAY, start: dateStr(SOON) };
  // A new candidate gets the vacancy's title and the status "hired" at once, which is just what
  // chosen looks for in the later steps. One who was hired by hand keeps their own terms.
  const { n } = chosen(made) ?? make('candidate', { n: newcomer(), v, exp: '4 года', ...offer, st: 'hired' });
  return `Оффер принят: ${n}`;
}

const newEmployee = (name: string): Person =>
  make('employee', {
    name,
    role: 'Менеджер по маркетплейсам',
    dept: 'Продажи',
    biz: 'retail',
    mgr: flowPW({ role: 'sales' }),
    email: mailOf(name),
    mode: 'Гибрид',
    salary: PAY,
  });

/** The contract ends the search. */
function employ(made: Made): string {
  // If no hired candidate is found any more, a new name is taken, so that the step can still be
  // done.
  const name = chosen(made)?.n ?? newcomer();
  // Somebody may have entered them by hand.
  const known = PEOPLE.find((one) => one.name === name);
  // Employees are matched by their full name, letter for letter. The one found keeps their role
  // and salary, and only the id is passed on.
  made.emp = (known ?? newEmployee(name)).id;
  xUpdate('vacancy', made.vac, { st: 'closed' });
  return 'Сотрудник оформлен, ЕФС-1 отправлена в СФР';
}

function giveAccess({ emp }: Made): string {
  // The employee has to have a user by now: the exclamation mark only quiets the type check, and
  // setPersona would get undefined.
  const user = admU(need('employee', emp).id)!;
  setPersona(user, 'manager');
  // Who has a second factor already isn't asked for it again.
  if (!user.tfa) askForTfa(user);
  return 'Доступы выданы по роли';
}

function givePass(made: Made): string {
  const { name: n } = need('employee', made.emp);
  // In days from today, taken from the candidate's own date where there is one, or else SOON. A
  // start that has passed counts as 0 below, so the pass is for today.
  const start = dDiff(chosen(made)?.start) ?? SOON;
  // Only a permanent pass that is still planned for the same name counts. One for a single visit,
  // or one with another status, doesn't keep a new one from being made.
  if (!VISITORS.some((pass) => pass.n === n && pass.kind === 'Постоянный' && pass.st === 'plan'))
    make('visitor', {
      n,
      co: BIZ_BY.retail!.name,
      kind: 'Постоянный',
      host: flowPW({ role: 'sales' }),
      date: dateStr(Math.max(0, start)),
    });
  return 'Пропуск оформлен';
}

export const hire: Process = {
  id: 'hire',
  n: 'Вакансия → первый рабочий день',
  icon: 'userplus',
  d: 'От заявки руководителя до доступов, пропуска и обучения нового сотрудника',
  sla: '2–4 недели',
  lanes: ['Руководитель', 'HR', 'IT', 'Охрана', 'Сотрудник'],
  steps: [
    {
      lane: 0,
      role: 'sales',
      t: 'Открывает вакансию',
      d: 'Должность, бюджет, требования, бизнес',
      sys: ['Персонал'],
      r: ['desk', 'catalog'],
      run: openVacancy,
    },
    {
      lane: 1,
      role: 'hrd',
      t: 'Подбор и оффер',
      d: 'Агент HR отбирает резюме, руководитель проводит интервью',
      sys: [JOB_BOARD, 'HR-агент'],
      r: ['hr', 'recruit'],
      run: choose,
    },
    {
      lane: 1,
      role: 'hrd',
      t: 'Договор в кадровом ЭДО и ЕФС-1',
      d: 'Трудовой договор подписывается электронной подписью в кадровом ЭДО, сведения о приёме уходят в СФР по форме ЕФС-1 не позже следующего рабочего дня',
      sys: ['Кадровый ЭДО', 'ЕФС-1 в СФР'],
      r: ['hr', 'people'],
      run: employ,
    },
    {
      lane: 2,
      role: 'admin',
      t: 'Учётная запись и доступы',
      d: 'Роль «Менеджер по продажам» выдаёт права автоматически, 2FA обязательна',
      sys: ['Роли', '2FA'],
      r: ['admin', 'users'],
      run: giveAccess,
    },
    {
      lane: 3,
      role: 'sec',
      t: 'Пропуск в офис',
      d: `Постоянный пропуск в ${PLACE.office} на 7 этаж`,
      sys: ['СКУД'],
      r: ['guard', 'visitors'],
      run: givePass,
    },
    {
      lane: 4,
      role: 'employee',
      t: 'Первый день',
      d: 'Приветствие в кабинете, наставник, курсы по безопасности и продукту',
      sys: ['Мой кабинет', 'Обучение'],
      r: ['portal', 'today'],
      // Nothing changes in the records at this step; it only gives its message.
      run: () => 'Первый день запланирован',
    },
  ],
};
