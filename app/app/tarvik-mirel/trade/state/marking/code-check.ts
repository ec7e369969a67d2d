import { CODE_STATES, type CodeState } from '#data';
import { scansInto } from '#industries/engine/scanner.ts';
import { A, btn, eachUser, hashStr, html, inFrame, inp, type Markup, mobileOn, note, panel, S } from '#kit';
import { refresh } from '#shell';

declare module '#kit/state/state.ts' {
  interface State {
    /** The marking code that was asked for last; none since the start. */
    mkCode?: string;
  }
}

eachUser(() => {
  S.mkCode = undefined;
});

/** The least length of a whole code, and how much of one shows. */
const LEAST = 20;
const SHOWN = 31;

const readNext = scansInto('#mkCode');

/** What the marking system answers: the same for the same code. */
const stateOf = (code: string): CodeState => CODE_STATES[hashStr(code) % CODE_STATES.length];

const onDay = (date: Date): string => date.toLocaleDateString('ru-RU');

function answer(code: string): Markup {
  if (code.length < LEAST)
    return note('alert', 'Отсканируйте DataMatrix или вставьте код целиком: не меньше 20 символов', 'err');
  const { st, ok, prod, own, sold, until } = stateOf(code);
  return note(
    ok ? 'okc' : 'alert',
    html`<b>${st}</b><br><code>${code.slice(0, SHOWN)}${code.length > SHOWN && '…'}</code><br>
      ${until && html`${prod} · ${!mobileOn() && 'владелец: '}${own} ${sold && onDay(sold)} · годен до ${onDay(until)}`}`,
    ok ? 'ok' : 'err',
  );
}

/** Where people ask the marking system for a code, and its answer. */
export const codeForm = (): Markup =>
  html`<form class="row" novalidate>
      <div class="grow">${inp('mkCode', mobileOn() ? '010460123456789021…' : '01046000000000002152Ab...', S.mkCode, 'text', html`autocomplete="off" spellcheck="false" aria-label="Код маркировки"`)}</div>
      ${btn('Проверить', { icon: 'scan', cls: 'pri', a: 'mkCheck', submit: true })}
    </form>
    <div class="code-state" role="status">${S.mkCode !== undefined && answer(S.mkCode)}</div>`;

export const codeCheck = (): Markup => panel('Проверить код', codeForm());

A.mkCheck = () => {
  const field = inFrame<HTMLInputElement>('#mkCode');
  S.mkCode = field?.value.trim() ?? '';
  refresh();
  // On a phone, the keyboard would hide the answer.
  if (mobileOn()) field?.blur();
  else readNext();
};
