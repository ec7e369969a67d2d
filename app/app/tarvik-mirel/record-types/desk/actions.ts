/*
 * Carries out what people do with a request to a department beyond plain editing. Dialogs first
 * leave the written text as a comment and then store the change or the new status. Reminders and
 * escalations send their notice from here, while passing a request on relies on `tellTaker` in
 * `request.ts`, which notices the new assignee.
 */
import { type DeskRequest, ME, type Person, REQ_HEAD } from '#data';
import { toast } from '#kit';
import { cmPush, tellOther, xAsk, xChanged, xEnter, xLog, xSetStatus, xUpdate } from '#records';

/** Adds what a person has written in a dialog, if they have. */
const comment = ({ id }: DeskRequest, text: string): unknown => text && cmPush('req', id, text);

/**
 * Status and assignee change together, and so `tellTaker` sends no notice about it.
 */
export const take = ({ id }: DeskRequest): void => xSetStatus('req', id, 'work', { extra: { as: ME.name } });

export function rate(r: DeskRequest): void {
  xAsk({
    title: 'Оцените выполнение',
    sub: r.t,
    ok: 'Отправить оценку',
    fields: [
      { k: 'rate', l: 'Оценка', t: 'select', opts: ['5', '4', '3', '2', '1'], seg: true, def: '5' },
      { k: 'text', l: 'Комментарий', t: 'textarea', ph: 'Что понравилось или что улучшить' },
    ],
    onOk({ rate, text }) {
      comment(r, text);
      // The choice comes as text, so `5` has to become a number before it is stored.
      xEnter('req', r.id, { rate: Number(rate) }, () => 'Спасибо! Оценка видна руководителю подразделения');
    },
  });
}

/** Has the author say more, for which the request waits. */
export function askAuthor(r: DeskRequest): void {
  xAsk({
    title: 'Что уточнить у автора?',
    sub: r.t,
    ok: 'Отправить вопрос',
    fields: [{ k: 'text', l: 'Вопрос', t: 'textarea', req: true }],
    // The question goes into the comments, addressed to the author, before the status turns to
    // `wait`.
    onOk({ text }) {
      comment(r, `@${r.who} ${text}`);
      xSetStatus('req', r.id, 'wait', { byHand: true });
    },
  });
}

export function passOn(r: DeskRequest): void {
  xAsk({
    title: 'Передать заявку',
    sub: r.t,
    ok: 'Передать',
    fields: [
      { k: 'as', l: 'Новый исполнитель', t: 'user', req: true, filter: ({ name }: Person) => name !== r.as },
      { k: 'text', l: 'Комментарий', t: 'textarea' },
    ],
    onOk({ as, text }) {
      comment(r, text);
      // Leaves the status alone, as `tellTaker` is silent when that changes too.
      xEnter('req', r.id, { as }, () => `${as} получит заявку и уведомление`);
    },
  });
}

/** Tells whoever works on a request something about it. */
export function tellWorker({ id, t, as, pri }: DeskRequest, said: string): void {
  const there = { route: 'desk', tab: 'all', rec: ['req', id] } as const;
  tellOther(as, { ic: 'inbox', sev: pri === 'high' ? 'warn' : 'info', kind: 'imp', t: said, d: t, ...there });
}

/**
 * No field of the request changes, so the log entry is the only trace that it keeps.
 */
export function remind(r: DeskRequest): void {
  const { id, as } = r;
  xLog('req', id, 'Автор напомнил о заявке');
  xChanged('req', id);
  tellWorker(r, `Напоминание о заявке ${id}`);
  toast(`${as || 'Исполнитель'} получит напоминание`);
}

export function escalate({ id, t, dept, as }: DeskRequest): void {
  xUpdate('req', id, { pri: 'high' });
  const there = { route: 'desk', tab: 'all', rec: ['req', id] } as const;
  const news = { ic: 'alert', sev: 'warn', kind: 'imp', t: `Эскалация: ${t}`, d: `${id}, срок прошёл`, ...there } as const;
  // A department without a head has the news go to the assignee.
  tellOther(REQ_HEAD[dept] ?? as, news);
  toast('Руководитель подразделения получил эскалацию', 'warn');
}
