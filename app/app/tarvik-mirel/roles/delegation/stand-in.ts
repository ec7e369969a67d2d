/*
 * Lets a user hand the active persona to a deputy for some days, and lets whoever may change
 * 'admin' withdraw it. delegAsk collects the answers, and letStandIn stores them as a delegation.
 * Both handing over and withdrawing pass a new list to keepDelegations and leave an audit entry.
 * Deputies are offered their work from that same list.
 */
import { ME } from '#data';
import { A, closePop, dateStr, fmtD, parseRu, toast } from '#kit';
import { pastDayMsg } from '#record-types/today.ts';
import { freshId, guardChange, PER, xAsk, xAudit } from '#records';
import { renderView } from '#shell';
import { DELEG, type Delegation, keepDelegations, REASONS, SCOPES } from './delegations.ts';

/** Somebody hands the persona over while away. */
A.delegAsk = () => {
  closePop();
  const active = PER();
  if (!active) return;
  xAsk({
    title: 'Передать полномочия',
    sub: `Роль «${active.n}» на время вашего отсутствия`,
    ok: 'Передать',
    fields: [
      { k: 'to', l: 'Кому', t: 'user', req: true },
      { k: 'scope', l: 'Что передать', t: 'select', opts: SCOPES, def: SCOPES[0], req: true },
      { k: 'd1', l: 'С', t: 'date', def: () => dateStr(1), req: true, check: pastDayMsg },
      { k: 'd2', l: 'По', t: 'date', def: () => dateStr(8), req: true, check: endsEarly },
      { k: 'why', l: 'Причина', t: 'select', opts: REASONS, def: REASONS[0] },
    ],
    // The own fields come after the answers, so no answer can replace them. The persona is the one
    // that was active when the form opened.
    onOk: (answers) => letStandIn({ ...answers, id: freshId('dl'), from: ME.name, fromP: active.id }),
  });
};

/**
 * The same day for start and end is allowed: 5 to 5 March passes, 5 to 4 March gives the message.
 * If either date can't be read, this check stays silent.
 */
function endsEarly(last: string, { d1 }: { d1?: string }): string | undefined {
  const [start, end] = [parseRu(d1), parseRu(last)];
  return start && end && end < start ? 'Дата окончания раньше начала' : undefined;
}

function letStandIn(one: Delegation): void {
  const { to, scope } = one;
  // Naming oneself is refused only after the form is sent, and before anything is stored or
  // audited.
  if (to === ME.name) return void toast('Нельзя передать полномочия самому себе', 'warn');
  const [first, last] = [fmtD(one.d1), fmtD(one.d2)];
  // The new one goes to the front, which keeps the list newest first.
  keepDelegations([one, ...DELEG]);
  xAudit('Передал полномочия', `${to}: ${scope}, ${first} – ${last}`, 'warn');
  toast(`${to} получит полномочия с ${first} по ${last}. Вы получите отчёт о каждом действии`);
}

A.delegOff = ({ dataset: { id } }) => {
  const one = DELEG.find((other) => other.id === id);
  if (!one || !guardChange('admin')) return;
  // A deputy who is at work under this delegation is sent back by the live hook, which finds the
  // id gone.
  keepDelegations(DELEG.filter((other) => other !== one));
  xAudit('Отозвал полномочия', `${one.to}: ${one.scope}`, 'warn');
  renderView(true);
  toast('Полномочия отозваны');
};
