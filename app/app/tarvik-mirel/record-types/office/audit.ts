/*
 * Describes quality checks to the record system. A new audit gets the checklist of its kind, its
 * points are judged in the worksheet, and `prep` derives the score from those verdicts. The score
 * is shown only once the audit is done. Violated points also feed the hint text and the action
 * that makes repair tasks.
 */
import { AU_OBJ, AU_ST, AUDITS, type Audit, type CheckPoint, ME, PEOPLE, unjudged } from '#data';
import { count, dateStr, fmtD, html, type Markup, named, toast } from '#kit';
import { ent, isChanged, lic, xCreate } from '#records';
import { AU_KINDS, checklistOf } from './checklists.ts';
import { worksheet } from './worksheet.ts';

const isDone = ({ st }: Audit): boolean => st === 'done';

/**
 * The strict comparison matters: a point with null hasn't been judged and must not count as a
 * violation.
 */
const violations = ({ cl }: Audit): CheckPoint[] => cl.filter(({ d }) => d === false);

/** The share of met points among those that somebody has judged. */
function scoreOf({ cl }: Audit): number {
  // Points with null are left out of both sides of the share. With three met, one violated and one
  // not judged, the score is 3 of 4, so 75. Where nothing is judged, the length 0 itself is
  // returned, which avoids a division by zero.
  const judged = cl.filter(({ d }) => typeof d === 'boolean');
  return judged.length && Math.round((judged.filter(({ d }) => d).length / judged.length) * 100);
}

/** While the check goes on, a score would say little. */
function score(r: Audit): Markup | string {
  if (!isDone(r)) return '—';
  return html`<b class="toned ${r.score >= 90 ? 'ok' : r.score < 75 && 'err'}">${r.score}%</b>`;
}

/**
 * An audit that isn't done keeps the accent tone whatever its score. After that 90 and more is ok,
 * 75 to 89 warns and less is an error; the score cell uses the same limits but leaves the middle
 * range plain.
 */
const lead = lic<Audit>((r) => (!isDone(r) ? 'acc' : r.score >= 90 ? 'ok' : r.score >= 75 ? 'warn' : 'err'), 'sqcheck');

ent<Audit>({
  type: 'audit',
  one: 'Проверка',
  many: 'Проверки качества',
  acc: 'проверку',
  forms: ['проверка', 'проверки', 'проверок'],
  icon: 'sqcheck',
  route: 'quality',
  tab: 'audits',

  rows: () => AUDITS,
  newId: 'АУД-000',
  title: (r) => `${r.kind}: ${r.obj}`,
  sub: (r) => [fmtD(r.date, { rel: true }), r.who, isDone(r) && `${r.score}%`].filter(Boolean).join(' · '),
  lead,
  owner: (r) => r.who,
  blank: { st: 'plan', cl: [] },

  fields: [
    { k: 'obj', l: 'Объект', t: 'select', opts: AU_OBJ, req: true, def: AU_OBJ[0] },
    { k: 'kind', l: 'Вид проверки', t: 'select', opts: AU_KINDS, def: AU_KINDS[0] },
    { k: 'date', l: 'Дата', t: 'date', def: () => dateStr(1) },
    { k: 'who', l: 'Проверяющий', t: 'user', def: () => ME.name, fixed: isDone },
    { k: 'st', l: 'Статус', t: 'select', opts: AU_ST, ro: true, def: 'plan' },
    { k: 'score', l: 'Оценка, %', t: 'number', calc: true, fmt: (value, r) => (isDone(r) ? value : '—') },
    // A form has only ticks, which would make violations of what nobody has judged yet.
    { k: 'cl', l: 'Чек-лист', t: 'check', w: 2, form: false, nolog: true, fmt: (_, r) => worksheet(r) },
  ],

  searchPh: 'Объект, вид проверки или проверяющий',
  cols: [
    { k: 'obj', l: 'Проверка', w: 280, r: (r) => named(lead(r, 30), r.obj, r.kind) },
    'date',
    'who',
    { k: 'score', l: 'Оценка', r: score },
    'st',
  ],
  sort: { k: 'date', dir: 'desc' },

  status: {
    k: 'st',
    hideField: true,
    after(r, to, _, quiet) {
      if (to === 'done' && !quiet) toast(`Итоговая оценка ${r.score}%`);
    },
  },
  acts: [
    { l: 'Начать проверку', icon: 'play', primary: true, when: (r) => r.st === 'plan', to: 'run' },
    { l: 'Завершить', icon: 'check2', cls: 'okfill', primary: true, when: (r) => r.st === 'run', to: 'done' },
    {
      l: 'Задачи по нарушениям',
      icon: 'listtodo',
      makes: 'task',
      when: (r) => violations(r).length > 0,
      run: planRepairs,
    },
  ],

  prep(r, mode, changes) {
    // A list that came with the new record, as in a copy, is kept; only an empty one is filled.
    // This has to come before the score, which is counted from the list.
    if (mode === 'create' && !r.cl.length) r.cl = checklistOf(r.kind);
    // On an edit the score follows the checklist, unless the same changes set a score themselves;
    // that one then stands.
    if (mode === 'create' || (isChanged(changes, 'cl') && !isChanged(changes, 'score'))) r.score = scoreOf(r);
  },

  mirel(r) {
    const { length } = violations(r);
    if (length) return `нарушений: ${length}. Создайте задачи ответственным с контролем через 3 дня.`;
    return isDone(r) ? 'нарушений нет, объект в эталонном состоянии.' : 'отмечайте пункты прямо с телефона, фото прикрепляйте к записи.';
  },

  anew: ['date'],
  copied: ['cl'],
  // Only the texts of the points go over, so verdicts and notes stay with the first audit. This
  // `unjudged` comes from `#data` and is given separate arguments, unlike the one in
  // checklists.ts, which takes an array.
  dup(copy) {
    copy.cl = unjudged(...copy.cl.map(({ t }) => t));
  },
  file: 'проверки',
});

/** Who answers for a site. */
function headOf({ obj }: Audit): string {
  // Where nobody holds the post, the current user answers for the site.
  const post = obj.includes('Склад') ? 'Начальник склада' : 'Операционный директор Tarvik Café';
  return PEOPLE.find(({ role }) => role === post)?.name ?? ME.name;
}

/** A task for each violation. */
function planRepairs(r: Audit): void {
  // The tasks of one audit all go to the same person, since that depends on the object alone. They
  // are created quietly, and a single message at the end gives their number.
  const found = violations(r);
  for (const { t } of found)
    xCreate(
      'task',
      {
        t: `Устранить: ${t} (${r.obj})`,
        pr: 'pr1',
        who: headOf(r),
        st: 'todo',
        p: 1,
        due: dateStr(3),
        tags: ['качество'],
      },
      { quiet: true },
    );
  toast(`Создано ${count(found.length, 'задача', 'задачи', 'задач')} с контролем через 3 дня`);
}
