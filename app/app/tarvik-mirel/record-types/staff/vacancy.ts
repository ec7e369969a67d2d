import { BIZ_BY, CANDS, CITIES, JOB_BOARD, VAC_ST, VACANCIES, type Vacancy, WORK_MODES } from '#data';
import { money, S, toast } from '#kit';
import { ent, lic, xEnter, xLog, xNew } from '#records';
import { hrHead } from './heads.ts';

const candidatesFor = ({ t }: Vacancy) => CANDS.filter(({ v }) => v === t);

const applicants = (r: Vacancy): number => candidatesFor(r).length || r.c;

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
  perm: 'HR',

  rows: () => VACANCIES,
  newId: 'vc',
  tk: 't',
  sub: (r) => `${BIZ_BY[r.biz]?.name} · ${r.city} · до ${money(r.sal ?? 0)}`,
  lead: lic('acc', 'briefcase'),
  owner: (r) => r.hr,
  bizK: 'biz',

  fields: [
    { k: 't', l: 'Должность', req: true, max: 80, w: 2 },
    { k: 'biz', l: 'Бизнес', t: 'biz', noAll: true, req: true, def: () => (S.biz === 'all' ? 'tech' : S.biz) },
    { k: 'city', l: 'Город', t: 'select', opts: CITIES, def: 'Москва' },
    { k: 'mode', l: 'Формат', t: 'select', opts: WORK_MODES, def: 'Офис' },
    { k: 'sal', l: 'Зарплата до', t: 'money', min: 0, sum: false },
    { k: 'hr', l: 'Рекрутер', t: 'user', def: hrHead },
    { k: 'st', l: 'Статус', t: 'select', opts: VAC_ST, def: 'open' },
    { k: 'c', l: 'Кандидатов', t: 'number', ro: true, fmt: (_, r) => applicants(r) },
    { k: 'd', l: 'Дней открыта', t: 'number', ro: true },
    { k: 'desc', l: 'Описание', t: 'textarea', rows: 5, w: 2, ph: 'Задачи, требования, условия' },
  ],

  cols: ['t', 'biz', 'city', 'sal', { k: 'c', r: applicants, sv: applicants }, 'd', 'st'],
  sort: { k: 'd', dir: 'desc' },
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
    { l: 'Добавить кандидата', icon: 'userplus', primary: true, run: (r) => xNew('candidate', { v: r.t }) },
    { l: 'Mirel: описание вакансии', icon: 'spark', when: (r) => r.desc !== description(r), run: describe },
  ],

  prep(r, mode) {
    if (mode === 'create') r.c = r.d = 0;
  },
  onCreate(r, { src }) {
    if (r.desc || src === 'import') return;
    setTimeout(() => {
      if (!r.desc) toast('Mirel может написать описание вакансии', 'info', { label: 'Написать', fn: () => describe(r) });
    }, 600);
  },

  related: (r) => [{ t: 'candidate', rows: candidatesFor(r), add: { v: r.t } }],
});

function publish({ id }: Vacancy): void {
  const where = `на ${JOB_BOARD}, в Telegram-канале и на сайте`;
  xLog('vacancy', id, `Опубликована ${where}`);
  toast(`Вакансия опубликована ${where}. HR-рекрутер разберёт отклики`);
}

function describe(r: Vacancy): void {
  xEnter('vacancy', r.id, { desc: description(r) }, () => 'Mirel написал описание вакансии');
}
