/*
 * Lets a guard request a pass for a guest who has none. The form hands its values to ask, which
 * announces the request, waits for the answer and then creates the visitor record, reporting
 * either outcome in a message.
 */
import { person, type Visitor } from '#data';
import { A, btn, dateStr, hhmm, setModal, toast, verb } from '#kit';
import { xAsk, xCreate } from '#records';
import { attempt } from '#records/engine/attempt.ts';
import { finishLater } from '#roles/portals/finish-later.ts';
import { gPost } from './own.ts';

/** So long it takes until the host has agreed. */
const ANSWER = 1600;

/** So long a guest may stay. */
const STAY = 2 * 3_600_000;

const MISSING = 'Укажите гостя и к кому он пришёл';

A.gWalkin = () => {
  xAsk({
    title: 'Пропуск без заявки',
    sub: 'Сотрудник получит запрос и подтвердит в телефоне',
    fields: [
      { k: 'n', l: 'Гость', ph: 'Имя и фамилия гостя', req: MISSING, max: 80, w: 2 },
      { k: 'co', l: 'Компания', ph: 'Компания', max: 80, w: 2 },
      { k: 'host', l: 'К кому', t: 'user', ph: `К кому, например ${person('u14').name}`, req: MISSING, w: 2 },
    ],
    onOk: ask,
  });
  // Replaces the foot of the dialog that xAsk has just opened, so it has to come second. The new
  // button still submits through xAskOk.
  setModal({ foot: btn('Отправить на согласование', { cls: 'pri', a: 'xAskOk' }) });
};

function ask({ n, co, host }: Pick<Visitor, 'n' | 'co' | 'host'>): void {
  toast(`Запрос отправлен: ${host} подтвердит вход ${n}`, 'info');
  const obj = gPost()?.obj;
  const agreed = `${host} ${verb(host, 'подтвердил', 'подтвердила')}`;
  finishLater(ANSWER, () => {
    // The clock is read when the answer comes, not when the request is sent: agreed at 14:10, the
    // pass runs from 14:10 to 16:10.
    const now = Date.now();
    const pass: Partial<Visitor> = {
      n,
      co: co || 'Частное лицо',
      host,
      obj,
      date: dateStr(0),
      from: hhmm(new Date(now)),
      to: hhmm(new Date(now + STAY)),
      kind: 'Разовый',
      doc: 'Проверить на посту',
    };
    // A falsy result of the attempt selects the error message, so the guard learns that the host
    // agreed but no pass exists.
    const made = attempt(() => xCreate('visitor', pass, { silent: true, quiet: true, src: 'mobile' }));
    return made
      ? [`${agreed}. Гость в списке «Ожидаются»`]
      : [`${agreed}, но пропуск не оформлен. Попробуйте ещё раз`, 'err'];
  });
}
