import { type Candidate, VACANCIES } from '#data';
import { fmtD, toast } from '#kit';
import { can, ofStatus, xNew } from '#records';
import { askFor } from '../approvals/ask.ts';
import { hrHead } from './heads.ts';

const vacancyOf = ({ v }: Candidate) => VACANCIES.find(({ t }) => t === v);

/** What follows when a candidate has reached a stage. */
export function afterStage(r: Candidate, stage: string, _from: string, quiet?: boolean): void {
  if (stage === 'iv') toast('Приглашение на интервью отправлено кандидату и добавлено в календарь', 'info');
  if (stage === 'offer') askForOffer(r);
  if (stage === 'hired' && !quiet)
    setTimeout(() => {
      if (r.st !== 'hired' || !can('employee', 'create')) return;
      const action = { label: 'Создать', fn: () => xHire(r), ms: 8000 };
      ofStatus('candidate', r, toast(`Создать карточку сотрудника для ${r.n}?`, 'info', action));
    }, 700);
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
