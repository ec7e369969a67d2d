/*
 * Draws a small form that tells cashiers whether to take goods back. The answers live in S.ruRet:
 * the controls show them, a change writes them back and redraws, and the verdict is worked out
 * from them on every drawing.
 */
import { A, eachUser, field, formVals, html, inp, type Markup, note, panel, S, sel } from '#kit';
import { refresh } from '#shell';
import { type Purchase, RET_CAT, ruRet } from './returns.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** What the advisor on returns was told last. */
    ruRet: Purchase;
  }
}

// Sets a full set of answers for each user, so advisor and verdict never have to deal with missing
// ones.
eachUser(() => {
  S.ruRet = { cat: 'wear', q: 'good', where: 'shop', days: '5', used: 'no', check: 'yes' };
});

/**
 * Needs an entry for each verdict that ruRet can give, as verdict looks it up without a fallback.
 */
const LOOKS = {
  ok: ['okc', 'Принять', 'ok'],
  no: ['ban', 'Можно отказать', 'err'],
  warn: ['alert', 'Проверить', 'warn'],
} as const;

function verdict(): Markup {
  const { v, t, L } = ruRet(S.ruRet);
  const [icon, heading, tone] = LOOKS[v];
  return note(
    icon,
    html`<b>${heading}</b><p>${t}</p>${L.map((line) => html`<div><small class="muted">${line}</small></div>`)}`,
    tone,
  );
}

/** Tells cashiers whether to take something back. */
export function advisor(): Markup {
  // The id serves both as the control's name and as the key in S.ruRet, so typing it as a key of
  // Purchase keeps the two in step.
  const choice = (label: string, id: keyof Purchase, options: readonly (readonly [string, string])[]) =>
    field(label, sel(id, options, S.ruRet[id]));
  return panel(
    'Можно ли принять возврат?',
    html`<div class="stack">
      <div class="fields" data-in="ruRetCh">
        ${choice('Товар', 'cat', RET_CAT)}
        ${choice('Состояние', 'q', [
          ['good', 'Надлежащее качество'],
          ['bad', 'С недостатком'],
        ])}
        ${choice('Где куплен', 'where', [
          ['shop', 'В магазине или кофейне'],
          ['online', 'Онлайн, с доставкой'],
        ])}
        ${field('Дней с покупки', inp('days', '', S.ruRet.days, 'text', html`inputmode="numeric" autocomplete="off"`))}
        ${choice('Был в употреблении', 'used', [
          ['no', 'Нет, ярлыки на месте'],
          ['yes', 'Да'],
        ])}
        ${choice('Чек', 'check', [
          ['yes', 'Есть'],
          ['no', 'Нет'],
        ])}
      </div>
      <div role="status">${verdict()}</div>
    </div>`,
    { cls: 'c7', sub: 'Закон о защите прав потребителей: правила для кассиров и поддержки' },
  );
}

// Goes by the name in the form's data-in, so both must be renamed together.
A.ruRetCh = (fields) => {
  // Merges into the existing object, so answers that the form doesn't hand over stay. It has to
  // come before refresh, or the verdict would be drawn from the old ones.
  Object.assign(S.ruRet, formVals(fields));
  refresh();
};
