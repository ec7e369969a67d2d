/*
 * Shows a call in a modal and keeps what came of it. The Call is the modal's data, so the handlers
 * reach it from the pressed button. startCall opens the modal and its clock; endCall stores the
 * talk time and turns the same modal into a result form, or just closes it where nothing can be
 * kept. mxCallSave relies on that stored time to create the activity and to note the call in the
 * record's history.
 */
import { ME } from '#data';
import {
  $,
  A,
  av,
  btn,
  closeModal,
  dateStr,
  hhmm,
  html,
  ibtn,
  type Modal,
  openModal,
  putText,
  setModal,
  toast,
  txa,
  write,
} from '#kit';
import { can, guardFields, tmStr, xCreate, xOpen } from '#records';
import { isKept, noteTouch, type Whom } from './whom.ts';

/** So many seconds pass until somebody answers. */
const RINGING = 3;

interface Call {
  whom: Whom;
  /** When somebody answers, in milliseconds, and how many seconds they have talked since, once the call is over. */
  from: number;
  talked?: number;
}

/**
 * Negative while it still rings: about -3 at the start. Rounding makes it reach 0 half a second
 * before the time in from, and from 0 on the call counts as answered.
 */
const secondsOf = ({ from }: Call): number => Math.round((Date.now() - from) / 1000);

const callOf = (el: Element) => {
  const modal = el.closest<Modal>('.modal')!;
  return { modal, call: modal.data as Call };
};

/** Calls somebody. The call lasts until the person ends it; one that was answered is then asked about. */
export function startCall(whom: Whom): void {
  const { name, ph } = whom;
  if (!ph) return void toast('Телефон не указан', 'warn');
  const call: Call = { whom, from: Date.now() + RINGING * 1000 };
  const modal = openModal({
    title: name,
    sub: ph,
    body: html`<div class="m-call">
      ${av(name, 72)}<p role="timer">Вызов…</p>
      <div class="row">
        ${ibtn('mic', 'mxMute', 'Микрофон', { cls: '', s: 24, pressed: false })}
        ${ibtn('call', 'mxCallEnd', 'Завершить звонок', { cls: 'dangerfill', s: 24 })}
        ${ibtn('volume', 'mxSpk', 'Динамик', { cls: '', s: 24, pressed: false })}
      </div>
    </div>`,
    data: call,
  });
  // Once answered, the call makes the modal dirty, and asking about it ends the call the same way
  // as the button does.
  modal.guard = { dirty: () => secondsOf(call) >= 0, ask: () => endCall(modal) };
  const clock = setInterval(() => {
    const time = $('[role=timer]', modal);
    // Nothing else stops the clock: when the timer element has left the page, the next tick clears
    // the interval.
    if (!time?.isConnected) clearInterval(clock);
    else if (secondsOf(call) >= 0) write(time, tmStr(secondsOf(call)));
  }, 1000);
}

function flip(button: HTMLElement): boolean {
  const on = button.classList.toggle('on');
  button.ariaPressed = String(on);
  return on;
}

A.mxMute = (button) => toast(flip(button) ? 'Микрофон выключен' : 'Микрофон включён', 'info');
A.mxSpk = flip;

const RESULTS = ['Перезвонить завтра', 'Отправить КП', 'Назначить встречу', 'Не дозвонились'];

/** Ends a call, and asks what came of it, where that can be kept. */
function endCall(modal: Modal): void {
  const call = modal.data as Call;
  if (!isKept(call.whom)) {
    closeModal(true, modal);
    return;
  }
  const talked = secondsOf(call);
  // Taken before the form opens, so the time spent writing the result doesn't count as talk.
  call.talked = talked;
  setModal({
    title: 'Итог звонка',
    sub: `${call.whom.name}, ${talked >= 0 ? tmStr(talked) : 'не дозвонились'}`,
    body: html`<div class="stack">
      ${txa('callResult', 'О чём договорились, следующий шаг', '', 3, html`aria-label="Итог звонка"`)}
      <div class="chips">${RESULTS.map((v) => html`<button type="button" class="chip" data-a="mxResChip" data-v="${v}">${v}</button>`)}</div>
    </div>`,
    foot: html`${btn('Не сохранять', { a: 'mxCallDrop' })}${btn('Сохранить в CRM', { cls: 'pri', a: 'mxCallSave' })}`,
  });
  guardFields(modal);
}

A.mxCallEnd = (button) => endCall(callOf(button).modal);
A.mxCallDrop = (button) => closeModal(true, callOf(button).modal);

A.mxResChip = (chip) => {
  const text = $<HTMLTextAreaElement>('#callResult')!;
  const said = text.value.trimEnd();
  // The chip's words follow as a sentence of their own: after "Да" comes ". ", after "Да." only a
  // space, and an empty field gets neither.
  const end = /[.!?…]$/.test(said) ? ' ' : '. ';
  putText(text, `${said && said + end}${chip.dataset.v}`);
};

A.mxCallSave = (button) => {
  const { modal, call } = callOf(button);
  // Below zero nobody answered: the activity becomes 'miss' without a duration, and the contact's
  // last date stays as it was. Otherwise begun minutes count, so 61 seconds give 2.
  const { whom, talked = -1 } = call;
  const isAnswered = talked >= 0;
  const res = $<HTMLTextAreaElement>('#callResult')!.value.trim();
  closeModal(true, modal);
  const kept =
    can('activity', 'create') &&
    xCreate(
      'activity',
      {
        ...whom.client,
        type: 'call',
        subj: `Звонок: ${whom.name}`,
        who: ME.name,
        when: dateStr(0),
        time: hhmm(new Date()),
        dur: isAnswered ? Math.ceil(talked / 60) : undefined,
        st: isAnswered ? 'done' : 'miss',
        res,
      },
      { silent: true },
    );
  // Noted even where no activity could be created; the toast then mentions only the history.
  noteTouch(whom, `Звонок с телефона${res && `: ${res}`}`, isAnswered);
  if (kept)
    toast(whom.client ? 'Звонок сохранён в истории клиента' : 'Звонок сохранён', 'ok', {
      label: 'Открыть',
      fn: () => xOpen('activity', kept.id),
    });
  else toast('Звонок отмечен в истории');
};
