import { type Candidate, PEOPLE, VACANCIES } from '#data';
import { fmtD, toast, untilNextUser } from '#kit';
import { can, ofStatus, xGet, xLog, xNew, xUpdate } from '#records';
import { askFor, unask } from '../approvals/ask.ts';
import { ON_DECISION } from '../approvals/decide.ts';
import { hrHead } from './heads.ts';

const vacancyOf = ({ v }: Candidate) => VACANCIES.find(({ t }) => t === v);

/** Whether somebody who has been hired is no employee yet. */
export const isExpected = ({ st, n }: Candidate): boolean => st === 'hired' && !PEOPLE.some(({ name }) => name === n);

/** What follows when a candidate has reached a stage. */
export function afterStage(r: Candidate, stage: string, _from: string, quiet?: boolean): unknown {
  if (stage === 'offer') {
    askForOffer(r);
    return () => unask(r.id);
  }
  if (stage === 'iv') toast('Приглашение на интервью отправлено кандидату и добавлено в календарь', 'info');
  const offer = () => {
    if (!isExpected(r) || !can('employee', 'create')) return;
    const action = { label: 'Создать', fn: () => xHire(r), ms: 8000 };
    ofStatus('candidate', r, toast(`Создать карточку сотрудника для ${r.n}?`, 'info', action));
  };
  if (stage === 'hired' && !quiet) setTimeout(untilNextUser(offer), 700);
  // Nobody has to decide on the offer any more.
  return unask(r.id);
}

function askForOffer(r: Candidate): void {
  askFor(r.id, {
    t: `Оффер: ${r.v}, ${r.n}`,
    type: 'Найм',
    who: hrHead(),
    sum: r.offer || r.sal || 0,
    biz: vacancyOf(r)?.biz ?? 'tech',
    why: `Оклад в месяц, выход ${fmtD(r.start)}`,
    due: 'завтра',
  });
}

// An offer that was turned down can be made anew.
ON_DECISION.push(({ about }, approved, reason) => {
  const r = xGet('candidate', about);
  if (!r) return;
  xLog('candidate', r.id, approved ? 'Оффер согласован' : `Оффер не согласован${reason && `: ${reason}`}`);
  if (!approved && r.st === 'offer') xUpdate('candidate', r.id, { st: 'iv' });
});

/** Opens the form of a new employee with what is known of the candidate. */
export function xHire(r: Candidate): void {
  const { biz = 'tech', city = 'Москва' } = vacancyOf(r) ?? {};
  const [given] = r.n.toLowerCase().split(' ');
  xNew('employee', {
    name: r.n,
    role: r.v,
    biz,
    city,
    salary: r.offer || r.sal,
    email: given.replace(/[^a-z]/g, '') || 'new.employee',
    ph: r.ph,
  });
}
