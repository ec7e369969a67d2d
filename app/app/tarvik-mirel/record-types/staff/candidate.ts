/*
 * Registers the candidate type, which opens as a board with the highest marks first. A candidate
 * moves from 'new' or 'screen' to 'iv', 'offer' and 'hired', or drops out to 'rej'. The actions
 * name the target stage, `status.need` lists what must be asked before entering it, and
 * `afterStage` does what follows. Once somebody is hired, `xHire` leads on to the form of a new
 * employee, as long as `isExpected` finds none of that name.
 */
import { CAND_SRC, CAND_ST, CANDS, type Candidate, JOB_BOARD } from '#data';
import { av, dateStr, hashStr, html, ic, type Markup, money, named, pill, stats } from '#kit';
import { ent, freshId } from '#records';
import { hrHead } from './heads.ts';
import { afterStage, isExpected, xHire } from './hiring.ts';

/**
 * The order matters, since the refusal dialog preselects the second reason by its index.
 */
const REJ_WHY = ['Не подходит опыт', 'Выбрали другого кандидата', 'Не прошёл интервью', 'Высокие ожидания по зарплате'];

/** From this mark on, a candidate is a strong one. */
const STRONG = 85;

/**
 * With marks of 90, 80 and 70 the tones are 'ok', 'info' and 'mute'. A missing mark fails both
 * comparisons, so it shows a dash in the muted tone.
 */
const score = ({ score: mark }: Candidate): Markup =>
  pill(html`${ic('spark', 12)}${mark ?? '—'}`, mark >= STRONG ? 'ok' : mark >= 75 ? 'info' : 'mute', 'nd');

/**
 * Empty parts are dropped before joining, so a candidate without experience shows the source
 * alone, with no stray comma.
 */
const past = ({ exp, src }: Candidate): string => [exp, src].filter(Boolean).join(', ');

/**
 * The three interview fields depend on this, and it holds in the stage 'iv' alone. Their condition
 * fails again as soon as the candidate moves on to an offer.
 */
const isInterviewed = ({ st }: Candidate): boolean => st === 'iv';

ent<Candidate>({
  type: 'candidate',
  one: 'Кандидат',
  many: 'Кандидаты',
  acc: 'кандидата',
  forms: ['кандидат', 'кандидата', 'кандидатов'],
  g: 'm',
  icon: 'userplus',
  route: 'hr',
  tab: 'recruit',
  personal: true,

  rows: () => CANDS,
  newId: () => freshId('c'),
  tk: 'n',
  sub: (r) => [r.v, r.exp].filter(Boolean).join(' · '),
  lead: (r, size) => av(r.n, size),
  of: 'v',

  fields: [
    { k: 'n', l: 'Имя и фамилия', req: true, max: 80 },
    { k: 'v', l: 'Вакансия', t: 'ref', ref: 'vacancy', vkey: 't', req: true },
    { k: 'st', l: 'Этап', t: 'select', opts: CAND_ST, def: 'new' },
    { k: 'src', l: 'Источник', t: 'select', opts: CAND_SRC, def: JOB_BOARD },
    { k: 'exp', l: 'Опыт', ph: '5 лет' },
    { k: 'sal', l: 'Ожидания по зарплате', t: 'money', min: 0, sens: true },
    { k: 'em', l: 'Почта', t: 'email' },
    { k: 'ph', l: 'Телефон', t: 'phone' },
    { k: 'score', l: 'Оценка Mirel', t: 'number', ro: true },
    { k: 'ivd', l: 'Дата интервью', t: 'date', when: isInterviewed },
    { k: 'ivt', l: 'Время интервью', t: 'time', when: isInterviewed },
    { k: 'ivw', l: 'Интервьюеры', t: 'users', when: isInterviewed, fmt: (names) => names.join(', ') },
    { k: 'offer', l: 'Оклад в оффере', t: 'money', ro: true, sum: false, sens: true, when: (r) => !!r.offer },
    { k: 'start', l: 'Дата выхода', t: 'date', ro: true, when: (r) => !!r.start },
    { k: 'rejWhy', l: 'Причина отказа', ro: true, when: (r) => r.st === 'rej' },
    { k: 'note', l: 'Заметки', t: 'textarea', adv: true },
  ],

  cols: [{ k: 'n', r: (r) => named(av(r.n, 30), r.n, past(r)) }, 'v', 'st', { k: 'score', l: 'Оценка', r: score }, 'sal'],
  mode: 'board',
  sort: { k: 'score', dir: 'desc' },
  bcard: (r) => html`
    ${named(av(r.n, 26), r.n)}
    <div class="row muted">${ic('briefcase', 14)}<span class="grow cut">${r.v}</span></div>
    <div class="row muted"><span class="grow">${past(r)}</span>${score(r)}</div>`,

  status: {
    k: 'st',
    hideBoard: ['rej'],
    need: {
      rej: {
        title: 'Отказ кандидату',
        text: 'Кандидат получит вежливое письмо от имени рекрутера.',
        ok: 'Отправить отказ',
        fields: [{ k: 'rejWhy', l: 'Причина', t: 'select', opts: REJ_WHY, req: true, def: REJ_WHY[1] }],
      },
      iv: {
        title: 'Назначить интервью',
        ok: 'Отправить приглашение',
        fields: [
          { k: 'ivd', l: 'Дата', t: 'date', req: true, def: () => dateStr(2) },
          { k: 'ivt', l: 'Время', t: 'time', req: true, def: '11:00' },
          { k: 'ivw', l: 'Интервьюеры', t: 'users', def: () => [hrHead()] },
        ],
      },
      offer: {
        title: 'Отправить оффер',
        text: 'Оффер уйдёт на согласование финансовому директору, затем кандидату.',
        ok: 'Отправить на согласование',
        fields: [
          { k: 'offer', l: 'Оклад в оффере', t: 'money', req: true, min: 1 },
          { k: 'start', l: 'Дата выхода', t: 'date', req: true, def: () => dateStr(21) },
        ],
      },
    },
    after: afterStage,
  },
  acts: [
    {
      l: 'Пригласить на интервью',
      icon: 'cal',
      cls: 'pri',
      primary: true,
      // Both early stages lead straight to the interview, so screening can be skipped.
      when: (r) => r.st === 'new' || r.st === 'screen',
      to: 'iv',
    },
    { l: 'Отправить оффер', icon: 'send', cls: 'pri', primary: true, when: (r) => r.st === 'iv', to: 'offer' },
    { l: 'Нанять', icon: 'award', cls: 'okfill', primary: true, when: (r) => r.st === 'offer', to: 'hired' },
    {
      l: 'Создать карточку сотрудника',
      icon: 'userplus',
      cls: 'pri',
      primary: true,
      makes: 'employee',
      when: isExpected,
      run: xHire,
    },
    { l: 'Отказать', icon: 'x', when: (r) => r.st !== 'hired' && r.st !== 'rej', to: 'rej' },
  ],

  prep(r, mode) {
    // The mark is derived from the name: a hash of 1000 leaves 20 after division by 35, which
    // gives 80. The remainder is at most 34, so the result never exceeds 94. A mark that is
    // already there stays, even 0, and an update doesn't touch it, so renaming a candidate keeps
    // the mark.
    if (mode === 'create') r.score ??= 60 + (hashStr(r.n) % 35);
  },

  // A mark of 0 is shown as 0, because only null or undefined turns into a dash there. For the
  // salary, 0 counts as not stated and gives a dash.
  overview: (r) =>
    stats([
      ['Оценка Mirel', `${r.score ?? '—'} из 100`],
      ['Опыт', r.exp || '—'],
      ['Ожидания', r.sal ? money(r.sal) : '—'],
    ]),
  // Without a mark the comparison is false, so the candidate gets the cautious text.
  mirel: (r) =>
    r.score >= STRONG
      ? 'сильный кандидат: опыт и навыки совпадают с требованиями на 90%. Рекомендую ускорить процесс.'
      : 'частичное совпадение с требованиями. Проверьте на интервью практические навыки.',
  files: [(r) => `Резюме_${r.n.replace(/\s+/g, '_')}.pdf`],

  dupKey: 'em',
  // The keys on the left are fields of this type, and an amount is taken as the expected salary.
  // The vacancy is required but isn't among them, so it still has to be chosen.
  ai: ({ person, email, phone, amount }) => ({ n: person, em: email, ph: phone, sal: amount }),
});
