/*
 * Registers advance reports, in which employees account for money they spent. A report goes from
 * draft or rejected to checking, and from there to approved or back with a reason. `prep` keeps
 * the balance between issued and spent up to date. Approval sets the status first and then books
 * the expense; the id of that entry stays on the report, so later changes of the amount go to the
 * same entry.
 */
import { ADVREPS, type AdvanceReport, AR_ST, ME, TAX } from '#data';
import { av, count, dateStr, inFull } from '#kit';
import { byItself, ent, xChanged, xGet, xSetStatus } from '#records';
import { post, repost } from './posting.ts';

/** Who owes whom after the expenses: "Возместить 12 400 ₽". */
function outcome(diff: number): string {
  // A positive difference means the employee spent more than was issued: 12 400 spent of 10 000
  // gives 2 400 to reimburse. With 9 000 spent it is −1 000, shown without its sign as money to
  // return to the cash desk.
  if (!diff) return 'Без остатка';
  return `${diff > 0 ? 'Возместить' : 'Вернуть в кассу'} ${inFull(Math.abs(diff))}`;
}

ent<AdvanceReport>({
  type: 'advrep',
  one: 'Авансовый отчёт',
  many: 'Авансовые отчёты',
  forms: ['отчёт', 'отчёта', 'отчётов'],
  g: 'm',
  nw: 'Авансовый отчёт',
  icon: 'receipt',
  route: 'accounting',
  tab: 'advance',
  noImport: true,

  rows: () => ADVREPS,
  newId: 'АО-000',
  blank: { issued: 0, docs: 1, st: 'check' },
  title: (r) => `${r.id}, ${r.who}`,
  sub: (r) => `${r.purp} · ${count(r.docs, 'документ', 'документа', 'документов')}`,
  lead: (r, size) => av(r.who, size),
  owner: (r) => r.who,

  fields: [
    { k: 'who', l: 'Сотрудник', t: 'user', own: true, req: true, def: () => ME.name },
    { k: 'purp', l: 'Цель расходов', req: true, max: 140 },
    { k: 'issued', l: 'Выдано под отчёт', t: 'money', min: 0, def: 0, fmt: inFull },
    { k: 'spent', l: 'Потрачено по чекам', t: 'money', req: true, min: 0, fmt: inFull },
    { k: 'docs', l: 'Чеков и документов', t: 'number', min: 0, def: 1 },
    { k: 'diff', l: 'Итог', t: 'money', calc: true, sum: false, fmt: outcome, csv: outcome },
    { k: 'st', l: 'Статус', t: 'select', opts: AR_ST, def: 'check', ro: true },
    { k: 'why', l: 'Что исправить', t: 'textarea', ro: true, when: (r) => r.st === 'rej' },
  ],

  cols: [{ k: 'id', l: 'Отчёт', w: 128 }, 'who', 'purp', 'issued', 'spent', { k: 'diff', w: 208 }, 'st'],
  sort: { k: 'id', dir: 'desc' },

  status: {
    k: 'st',
    need: {
      rej: {
        title: 'Вернуть на доработку',
        ok: 'Вернуть',
        fields: [{ k: 'why', l: 'Что исправить', t: 'textarea', req: true }],
      },
    },
  },
  acts: [
    { l: 'Утвердить', icon: 'check2', cls: 'okfill', primary: true, makes: 'jentry', when: (r) => r.st === 'check', run: approve },
    { l: 'Вернуть на доработку', icon: 'undo', when: (r) => r.st === 'check', to: 'rej' },
    {
      l: 'Отправить на проверку',
      icon: 'send',
      primary: true,
      // The way back into checking; approving and returning are offered in no other status.
      when: (r) => r.st === 'draft' || r.st === 'rej',
      to: 'check',
    },
  ],

  prep(r) {
    // Runs on creation and on edits alike, since the difference can't be entered by hand. A
    // missing amount counts as zero.
    r.diff = TAX.r2((r.spent || 0) - (r.issued || 0));
  },
  // Passes a changed amount on to the entry. Before approval there is nothing to keep in step.
  onUpdate({ st, entry, spent: sum }) {
    if (st === 'ok') repost(entry, { sum });
  },

  file: 'авансовые отчёты',
});

function approve({ id }: AdvanceReport): void {
  xSetStatus('advrep', id, 'ok');
  // The status change may not have gone through, so the report is read again and booked only if it
  // really is approved. Without this a refused approval would still leave an entry.
  const r = xGet('advrep', id);
  if (r?.st === 'ok') byItself(() => book(r));
}

/** Books what was spent, once: a report that is approved again keeps its entry. */
export function book(r: AdvanceReport): void {
  const { id, purp, spent: sum } = r;
  // If the report's entry could be updated, the work is done. Going on would post the same expense
  // twice.
  if (repost(r.entry, { sum })) return;
  const desc = `Авансовый отчёт ${id}: ${purp}`;
  // The whole amount spent is booked, not the difference: 12 400 spent of 10 000 gives an entry of
  // 12 400 from the account of people who account for money to expenses.
  r.entry = post({ date: dateStr(0), desc, dt: '26', kt: '71', sum, src: 'Ручная', biz: 'all' }).id;
  // The id was assigned directly and not through an update, so the change has to be reported
  // separately.
  xChanged('advrep', id);
}
