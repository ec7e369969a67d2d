/*
 * Registers production jobs as a record type with their form, cards, statuses and buttons. Status
 * and readiness are two views of one thing, and prep keeps them in step: after it has run, a job
 * is 'Готово' exactly when its readiness is at least 100. The order of its three checks matters.
 */
import { type Job, WORK, WORK_ST } from '#data';
import { html, pillOf, prog, tag } from '#kit';
import { ent, isChanged, lic, xSeqAll } from '#records';

const SITES = ['Обжарочный цех', 'Склад Москва', 'Склад Санкт-Петербург', 'Кухня Tarvik Café'];

ent<Job>({
  type: 'work',
  one: 'Производственное задание',
  many: 'Задания',
  acc: 'задание',
  forms: ['задание', 'задания', 'заданий'],
  g: 'n',
  icon: 'factory',
  route: 'erp',
  tab: 'production',

  rows: () => WORK,
  newId: () => xSeqAll('ПЗ-', WORK),
  tk: 'n',
  sub: (r) => `${r.id} · ${r.who}`,
  lead: lic((r) => (r.st === 'Готово' ? 'ok' : r.st === 'Идёт' ? 'acc' : 'mute'), 'factory'),

  fields: [
    { k: 'n', l: 'Что производим', req: true, max: 100, w: 2 },
    { k: 'q', l: 'Объём', req: true, ph: '800 шт.' },
    { k: 'who', l: 'Участок', t: 'select', opts: SITES, def: 'Склад Москва' },
    { k: 'st', l: 'Статус', t: 'select', opts: WORK_ST, def: 'Запланировано' },
    { k: 'p', l: 'Готовность', t: 'range', min: 0, max: 100, def: 0 },
    { k: 'due', l: 'Срок', req: true, moment: true, ph: '18 окт, 18:00' },
  ],

  cols: ['n', 'q', 'who', 'st', 'p', 'due'],
  views: [{ id: 'go', l: 'Идут', f: (r) => r.st === 'Идёт' }],
  card: (r) => html`
    <div class="row"><span class="grow">${tag(r.id)}</span>${pillOf(WORK_ST, r.st)}</div>
    <b>${r.n}</b>
    <span class="muted">${r.q}, ${r.who}</span>
    ${prog(r.p, r.p >= 100 ? 'ok' : 'acc')}
    <div class="row"><span class="muted grow">Срок: ${r.due}</span><b class="num">${r.p}%</b></div>`,

  status: {
    k: 'st',
    hideField: true,
    // A finished job goes on only when its readiness is lowered.
    next: (r) => (r.st === 'Готово' ? [] : WORK_ST.map(([st]) => st)),
  },
  acts: [
    { l: 'Начать', icon: 'play', cls: 'pri', primary: true, to: 'Идёт' },
    { l: 'Пауза', icon: 'pause', primary: true, when: (r) => r.st === 'Идёт', to: 'Пауза' },
    { l: 'Завершить', icon: 'check2', cls: 'okfill', primary: true, to: 'Готово' },
  ],

  prep(r, _, changes) {
    // Lowering the readiness alone reopens a finished job: 100 moved to 80 gives 'Идёт' at 80.
    // This has to come first, as the next check would otherwise put the 80 back to 100.
    if (r.st === 'Готово' && r.p < 100 && isChanged(changes, 'p') && !isChanged(changes, 'st')) r.st = 'Идёт';
    // Finishing a job fills up its readiness, so 'Завершить' at 60 gives 100.
    if (r.st === 'Готово') r.p = 100;
    // The same the other way round: a job whose readiness is set to 100 is finished, even if it
    // was only planned or paused.
    if (r.p >= 100) r.st = 'Готово';
  },

  anew: ['p', 'due'],
});
