/*
 * Describes the record type `ruemp`, a worker of a Russian company, to the shared record code.
 * What has to be done is derived by `ruEmpIss` and feeds the icon, the column and the view of
 * pressing cases. The actions set `mvd` or `efs` to 'sent', which removes the matching finding and
 * hides the action itself. Dismissal or a closed company makes `isEmployed` false, and with it the
 * findings and actions cease.
 */
import { RU_CIT, RU_DOCS, RUEMP, RUEMP_EFS, RUEMP_MVD, RUEMP_ST, ruOrgN, ruOrgOpts, type Worker } from '#data';
import { av, dateStr, named, pillOf, RUB, toast } from '#kit';
import { hiddenSalary } from '#record-types/staff/salary.ts';
import { ent, lic, xEnter, xLog } from '#records';
import { findingsHTML, isPressing, urgency, worst } from '../findings.ts';
import { isEmployed, isForeign, noticeNow, ruEmpIss } from './findings.ts';

/**
 * Merges `ruemp` into the shared `Rows` interface, so that code such as `xRows('ruemp')` in
 * staff.ts can be typed as workers.
 */
declare module '#records/descriptor/field.ts' {
  interface Rows {
    ruemp: Worker;
  }
}

ent<Worker>({
  type: 'ruemp',
  one: 'Сотрудник в России',
  acc: 'сотрудника',
  many: 'Сотрудники в России',
  forms: ['сотрудник', 'сотрудника', 'сотрудников'],
  g: 'm',
  nw: 'Принять сотрудника в РФ',
  icon: 'idcard',
  route: 'ru',
  tab: 'hr',
  perm: 'HR',

  rows: () => RUEMP,
  newId: 'РС-000',
  tk: 'n',
  // `org` holds a company's id, such as 'ЮЛ-02', so it goes through `ruOrgN` to be readable.
  sub: ({ pos, org, cit }) => `${pos} · ${ruOrgN(org)} · ${cit}`,
  lead: lic((r) => (isEmployed(r) ? worst(ruEmpIss(r)) : 'mute'), 'idcard'),

  fields: [
    // Some are on the holding's staff as well, and bear the same name there.
    { k: 'n', l: 'ФИО', ref: 'employee', vkey: 'name', own: true, req: true, max: 80 },
    { k: 'org', l: 'Работодатель', t: 'select', opts: ruOrgOpts, def: 'ЮЛ-02' },
    { k: 'pos', l: 'Должность', req: true, max: 60 },
    {
      k: 'cit',
      l: 'Гражданство',
      t: 'select',
      opts: RU_CIT,
      def: 'Россия',
      hint: 'Граждане ЕАЭС работают без патента, но уведомление МВД обязательно',
    },
    { k: 'doc', l: 'Документ для работы', t: 'select', opts: RU_DOCS, def: 'Паспорт РФ' },
    { k: 'docTo', l: 'Документ действует до', t: 'date', due: true, doneIf: (r) => !isEmployed(r) },
    { k: 'hire', l: 'Дата приёма', t: 'date', def: () => dateStr(0) },
    { k: 'mvd', l: 'Уведомление МВД', t: 'select', opts: RUEMP_MVD, when: isForeign, def: 'due' },
    { k: 'efs', l: 'ЕФС-1 о приёме', t: 'select', opts: RUEMP_EFS, def: 'due' },
    { k: 'mil', l: 'Подлежит воинскому учёту', t: 'bool', def: false },
    {
      k: 'sal',
      l: 'Оклад, ₽',
      t: 'number',
      min: 0,
      def: 0,
      sens: true,
      csv: false,
      // The worker's name goes along with the amount, and `RUB` is handed over as the way to write
      // it; the list column below calls the same function.
      fmt: (sum, { n }) => hiddenSalary(n, sum, RUB),
    },
    { k: 'st', l: 'Статус', t: 'select', opts: RUEMP_ST, def: 'active' },
  ],

  searchPh: 'ФИО, должность или работодатель',
  cols: [
    { k: 'n', l: 'Сотрудник', w: 280, r: ({ n, pos, org }) => named(av(n, 28), n, `${pos} · ${ruOrgN(org)}`) },
    'cit',
    'doc',
    { k: 'mvd', l: 'МВД', r: (r) => pillOf(RUEMP_MVD, isEmployed(r) || r.mvd === 'sent' ? r.mvd : 'na') },
    {
      k: 'todo',
      l: 'Что сделать',
      w: 320,
      state: true,
      // For somebody dismissed `ruEmpIss` returns an empty list, which would read as 'Всё в
      // порядке'. The status is shown instead.
      r: (r) => (r.st === 'fired' ? pillOf(RUEMP_ST, r.st) : findingsHTML(ruEmpIss(r), 'Всё в порядке')),
      // Has to use the same findings as the cell above it.
      sv: (r) => urgency(ruEmpIss(r)),
    },
    { k: 'sal', hide: true, w: 120, r: ({ n, sal }) => hiddenSalary(n, sal, RUB, true) },
  ],
  views: [
    { id: 'foreign', l: 'Иностранцы', f: (r) => isForeign(r) && isEmployed(r) },
    { id: 'todo', l: 'Требуют действий', icon: 'alert', f: (r) => isPressing(ruEmpIss(r)) },
  ],

  acts: [
    {
      l: 'Уведомить МВД',
      icon: 'send',
      primary: true,
      // Russians need no such notice, and 'sent' is final: `noticeNow` keeps it whatever the date
      // or the status, so the action does not come back.
      when: (r) => isEmployed(r) && isForeign(r) && r.mvd !== 'sent',
      run: ({ id, n }) =>
        xEnter(
          'ruemp',
          id,
          { mvd: 'sent' },
          () => `Уведомление о заключении договора с ${n} отправлено в МВД через Госуслуги`,
        ),
    },
    {
      l: 'Отправить ЕФС-1',
      icon: 'file',
      // Unlike the notice to the ministry, this report is due for Russians and foreigners alike,
      // hence no test of citizenship.
      when: (r) => isEmployed(r) && r.efs !== 'sent',
      run: ({ id }) => xEnter('ruemp', id, { efs: 'sent' }, () => 'ЕФС-1 о приёме отправлена в СФР'),
    },
    {
      l: 'Договор в кадровом ЭДО',
      icon: 'signature',
      when: isEmployed,
      // Only logs and tells the user. No field changes, so the action stays available and can be
      // repeated.
      run({ id, n }) {
        xLog('ruemp', id, 'Трудовой договор отправлен на подпись через Госуслуги');
        toast(`Трудовой договор отправлен ${n} на подпись через Госуслуги («Работа в России»)`);
      },
    },
  ],

  // Works out the state of the notice from today's date, as 'due' turns into 'late' without
  // anybody editing the record. For a hire on the Monday of a week without holidays the last day
  // is Thursday: it is 'due' through Thursday and 'late' from Friday. An unreadable hire date
  // leaves it 'due'.
  now: (r) => ({ mvd: noticeNow(r) }),
  // Contributions and limits go by the number of workers.
  adds: ({ org, st }) => (st === 'fired' ? [] : [['rulegal', org, { staff: 1 }]]),

  began: 'hire',
  anew: ['docTo', 'hire', 'mvd', 'efs', 'sal'],
  file: 'сотрудники-в-россии',
});
