/*
 * Registers app crashes as records that people can neither create nor import here. Just the status
 * and the person in charge can be edited, while what was measured is read-only. The list begins
 * with the crashes that hit the most users, and an action turns a crash into a task.
 */
import { CRASH_ST, CRASHES, type Crash } from '#data';
import { count, EMPTY, html, named, tile } from '#kit';
import { ent, xNew } from '#records';

ent<Crash>({
  type: 'crash',
  one: 'Падение',
  many: 'Падения',
  forms: ['падение', 'падения', 'падений'],
  g: 'n',
  icon: 'bug',
  route: 'apps',
  tab: 'crashes',
  noCreate: true,
  noImport: true,

  rows: () => CRASHES,
  title: (r) => r.e,
  sub: (r) => `${r.a} ${r.v} · ${count(r.u, 'пользователь', 'пользователя', 'пользователей')}`,
  lead: (_, size) => tile('bug', 'err', size),

  fields: [
    { k: 'e', l: 'Ошибка', ro: true, w: 2 },
    { k: 'a', l: 'Приложение', t: 'ref', ref: 'app', vkey: 'n', ro: true },
    { k: 'v', l: 'Версия', ro: true },
    { k: 'u', l: 'Пользователей', t: 'number', ro: true },
    { k: 'ev', l: 'Событий', t: 'number', ro: true },
    { k: 'st', l: 'Статус', t: 'select', opts: CRASH_ST, req: true },
    { k: 'who', l: 'Ответственный', t: 'user' },
  ],

  cols: [{ k: 'e', w: 320, r: (r) => named(EMPTY, html`<code>${r.e}</code>`, `${r.a} ${r.v}`) }, 'u', 'ev', 'st', 'who'],
  sort: { k: 'u', dir: 'desc' },

  status: { k: 'st' },
  acts: [
    { l: 'Создать задачу', makes: 'task', icon: 'listtodo', cls: 'pri', primary: true, run: planFix },
    { l: 'Исправлена', icon: 'check', primary: true, to: 'Исправлена' },
  ],

  file: 'падения',
});

/**
 * Gives the new task the error as its title and the crash's person in charge as its own. The crash
 * isn't touched, so its status has to be changed separately.
 */
function planFix({ e, who }: Crash): void {
  xNew('task', { t: `Исправить: ${e}`, who, p: 1, tags: ['mobile', 'bug'] });
}
