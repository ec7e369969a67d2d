/*
 * Registers the vacancy type with its fields, list, actions and hooks. The form, the list and the
 * export share a few helpers, so the number of candidates and the days open agree wherever they
 * appear. Candidates point to a vacancy by its title, not by its id. A description is written by
 * describe, which is reached from the action or from the offer made after creation.
 */
import { BIZ_BY, CANDS, CITIES, JOB_BOARD, VAC_ST, VACANCIES, type Vacancy, WORK_MODES } from '#data';
import { dateStr, dDiff, money, S, toast, untilNextUser } from '#kit';
import { ent, lic, xEnter, xLog, xNew } from '#records';
import { hrHead } from './heads.ts';

const candidatesFor = ({ t }: Vacancy) => CANDS.filter(({ v }) => v === t);

/**
 * The stored number counts only while no candidate has a record, and the two are never added up: 3
 * records and a stored 12 give 3, no records give 12.
 */
const applicants = (r: Vacancy): number => candidatesFor(r).length || r.c;

/** Days since it was opened; none once it is closed. */
const daysOpen = ({ since, st }: Vacancy): number | undefined => (st === 'closed' ? undefined : Math.abs(dDiff(since) ?? 0));

const description = ({ t }: Vacancy): string =>
  `Ищем: ${t}. Задачи: развитие продукта, работа с командой, измеримые результаты каждый квартал. Требования: опыт от 3 лет, ответственность, умение договариваться. Условия: официальное оформление, ДМС, обучение за счёт компании.`;

ent<Vacancy>({
  type: 'vacancy',
  one: 'Вакансия',
  many: 'Вакансии',
  acc: 'вакансию',
  forms: ['вакансия', 'вакансии', 'вакансий'],
  icon: 'briefcase',
  route: 'hr',
  tab: 'recruit',

  rows: () => VACANCIES,
  newId: 'vc',
  tk: 't',
  // Parts that are missing drop out before the join, so no separator is left hanging. A salary of
  // 0 counts as missing.
  sub: (r) => [BIZ_BY[r.biz]?.name, r.city, r.sal && `до ${money(r.sal)}`].filter(Boolean).join(' · '),
  lead: lic('acc', 'briefcase'),
  owner: (r) => r.hr,
  bizK: 'biz',

  fields: [
    // Candidates refer to it.
    { k: 't', l: 'Должность', req: true, uniq: true, max: 80, w: 2 },
    { k: 'biz', l: 'Бизнес', t: 'biz', noAll: true, req: true, def: () => (S.biz === 'all' ? 'tech' : S.biz) },
    { k: 'city', l: 'Город', t: 'select', opts: CITIES, def: 'Москва' },
    { k: 'mode', l: 'Формат', t: 'select', opts: WORK_MODES, def: 'Офис' },
    { k: 'sal', l: 'Зарплата до', t: 'money', min: 0, sum: false, sens: true },
    { k: 'hr', l: 'Рекрутер', t: 'user', def: hrHead },
    { k: 'st', l: 'Статус', t: 'select', opts: VAC_ST, def: 'open' },
    { k: 'c', l: 'Кандидатов', t: 'number', ro: true, form: false, fmt: (_, r) => applicants(r) },
    {
      k: 'since',
      l: 'Дней открыта',
      t: 'date',
      ro: true,
      form: false,
      // A vacancy opened today shows 0, since ?? replaces only the undefined of a closed one. The
      // export leaves that cell empty, and the column sorts it as −1, below those opened today.
      fmt: (_, r) => daysOpen(r) ?? '—',
      csv: (_, r) => String(daysOpen(r) ?? ''),
    },
    { k: 'desc', l: 'Описание', t: 'textarea', rows: 5, w: 2, ph: 'Задачи, требования, условия' },
  ],

  cols: [
    't',
    'biz',
    'city',
    'sal',
    { k: 'c', r: applicants, sv: applicants },
    { k: 'since', num: true, sv: (r) => daysOpen(r) ?? -1 },
    'st',
  ],
  sort: { k: 'since', dir: 'desc' },
  views: [{ id: 'open', l: 'Открытые', f: (r) => r.st === 'open' }],

  status: { k: 'st' },
  acts: [
    {
      l: `Опубликовать на ${JOB_BOARD} и в Telegram`,
      icon: 'send',
      primary: true,
      when: (r) => r.st === 'open',
      run: publish,
    },
    { l: 'Добавить кандидата', makes: 'candidate', icon: 'userplus', primary: true, run: (r) => xNew('candidate', { v: r.t }) },
    { l: 'Mirel: описание вакансии', icon: 'spark', when: (r) => !r.desc?.includes(description(r)), run: describe },
  ],

  prep(r, mode) {
    // Neither field is in the form, so a new vacancy gets its starting values here. Other modes
    // leave them alone, or an edit would restart the count of days.
    if (mode === 'create') Object.assign(r, { c: 0, since: dateStr(0) });
  },
  onCreate(r, { quiet }) {
    if (r.desc || quiet) return;
    // The description is looked at again when the offer is due, as somebody may have written one
    // since the vacancy was created.
    const offer = () => !r.desc && toast('Mirel может написать описание вакансии', 'info', { label: 'Написать', fn: () => describe(r) });
    setTimeout(untilNextUser(offer), 600);
  },

  // A candidate added from here gets the title in v, the very field by which candidatesFor finds
  // it.
  related: (r) => [{ t: 'candidate', rows: candidatesFor(r), add: { v: r.t } }],
  began: 'since',
});

function publish({ id }: Vacancy): void {
  const where = `на ${JOB_BOARD}, в Telegram-канале и на сайте`;
  xLog('vacancy', id, `Опубликована ${where}`);
  toast(`Вакансия опубликована ${where}. HR-рекрутер разберёт отклики`);
}

/** The description comes below what somebody has written. */
function describe(r: Vacancy): void {
  // An empty description is filtered out, so the text doesn't begin with a blank line.
  const desc = [r.desc, description(r)].filter(Boolean).join('\n\n');
  xEnter('vacancy', r.id, { desc }, () => 'Mirel написал описание вакансии');
}
