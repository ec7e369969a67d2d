/*
 * Shows the history of decisions on approval requests as a read-only record type. Its rows are not
 * entered by hand: settle puts them into APPR_LOG when a request leaves the queue, which is why
 * creation and import are off and the fields are ro. The lead function draws the same icon for the
 * record and for the first column.
 */
import { APPR_LOG, APPR_T, DEC_ST, type Decision, isSalary } from '#data';
import { type Markup, money, named, tile } from '#kit';
import { ent } from '#records';

/**
 * Needs a pair for every value of dec, because lead destructures the result and would throw on a
 * missing one.
 */
const FACE = { ok: ['check', 'ok'], no: ['x', 'err'], del: ['users', 'mute'] } as const;

function lead({ dec }: Decision, size: number): Markup {
  const [icon, tone] = FACE[dec];
  return tile(icon, tone, size);
}

ent<Decision>({
  type: 'apprlog',
  one: 'Решение',
  many: 'История решений',
  forms: ['решение', 'решения', 'решений'],
  g: 'n',
  icon: 'history',
  route: 'finance',
  tab: 'payments',
  noCreate: true,
  noImport: true,

  rows: () => APPR_LOG,
  title: (r) => r.t,
  sub: (r) => `${money(r.sum)} · ${r.by}`,
  lead,

  fields: [
    { k: 't', l: 'Запрос', ro: true },
    { k: 'dec', l: 'Решение', t: 'select', opts: DEC_ST, ro: true },
    { k: 'sum', l: 'Сумма', t: 'money', ro: true, sens: isSalary },
    { k: 'type', l: 'Тип', t: 'select', opts: APPR_T, ro: true },
    { k: 'biz', l: 'Бизнес', t: 'biz', ro: true },
    { k: 'who', l: 'Инициатор', t: 'user', ro: true },
    { k: 'by', l: 'Кто решил', t: 'user', ro: true },
    { k: 'at', l: 'Когда', t: 'date', ro: true },
    { k: 'reason', l: 'Комментарий', ro: true },
  ],

  cols: [{ k: 't', r: (r) => named(lead(r, 28), r.t, r.who) }, 'dec', 'sum', 'by', 'at'],
  sort: { k: 'at', dir: 'desc' },
  began: 'at',
  emptyT: 'Решений пока нет',
  emptyX: 'Здесь останется каждое решение по запросам',
});
