/*
 * Collects what a decision needs before it is taken: a reason for a refusal, or a person to hand
 * the request to. Nothing changes until the dialog is confirmed. After that reject relies on
 * apprDone to see whether the request still waits, while delegate checks this itself before it
 * calls settle.
 */
import { type Approval, PEOPLE } from '#data';
import { toast } from '#kit';
import { xAsk, xLog } from '#records';
import { apprDone, settle, stillWaiting } from './decide.ts';

/** Rejects a request, once it is known why. */
export function reject({ id, t }: Approval): void {
  xAsk({
    title: 'Отклонить запрос',
    sub: t,
    fields: [
      {
        k: 'why',
        l: 'Причина',
        t: 'select',
        req: true,
        w: 2,
        def: 'Нет бюджета',
        opts: ['Нет бюджета', 'Нужны документы', 'Перенести на следующий месяц', 'Другое'],
      },
      { k: 'note', l: 'Комментарий автору', t: 'textarea', w: 2, ph: 'Что нужно исправить, чтобы вы согласовали' },
    ],
    ok: 'Отклонить',
    danger: true,
    // The reason «Другое» with the note «нет счёта» becomes «Другое: нет счёта»; without a note
    // the reason goes alone.
    onOk: ({ why, note }) => apprDone(id, false, note ? `${why}: ${note}` : why),
  });
}

/** Leaves the decision to someone else. */
export function delegate(request: Approval): void {
  xAsk({
    title: 'Делегировать решение',
    sub: request.t,
    fields: [
      { k: 'to', l: 'Кому', t: 'user', req: true, w: 2, def: PEOPLE[1].name },
      { k: 'note', l: 'Комментарий', t: 'textarea', w: 2 },
    ],
    ok: 'Передать',
    onOk({ to }) {
      // Someone may have decided while the dialog was open; stillWaiting then tells the user, and
      // nothing is logged or settled.
      if (!stillWaiting(request.id)) return;
      xLog('approval', request.id, `Решение делегировано: ${to}`);
      settle(request, 'del', `Передано: ${to}`);
      toast(`${to} получит запрос на решение`);
    },
  });
}
