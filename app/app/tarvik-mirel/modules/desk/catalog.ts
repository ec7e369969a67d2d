/*
 * Draws the page where a request begins: a text field that guesses the department, and below it a
 * card for each department with its term, its open requests and what it can be asked for. The
 * typed text is kept in S.deskQ, from which a redraw fills both the field and the guess. The
 * button beside a guess and the lines of the cards lead to the same deskNew action, which gets the
 * department and the category from their data.
 */
import { type DeskRequest, openReq, REQ_CAT, REQ_DEPT, REQ_SLA, rqDept } from '#data';
import {
  $,
  A,
  count,
  eachUser,
  findHTML,
  groupBy,
  html,
  ic,
  item,
  logoSVG,
  type Markup,
  named,
  panel,
  patch,
  S,
  textLink,
  tile,
} from '#kit';
import { createButton, xRows } from '#records';
import { deskGuess, type Guess } from './guess.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** What somebody has typed who looks for the right department. */
    deskQ: string;
  }
}
// Set anew for each user, so that one user's text doesn't show up for the next.
eachUser(() => {
  S.deskQ = '';
});

/** Where the description seems to belong, or what else to do. */
function deskGuessHTML(guess: Guess | null): Markup {
  // No guess can mean two things: text that matched nothing gets a way to write the request by
  // hand, while an empty field only gets a pointer to the cards.
  if (!guess)
    return S.deskQ
      ? html`<span class="muted">Не нашёл точного совпадения — выберите подразделение ниже или ${textLink('создайте заявку вручную', { a: 'deskNew' })}</span>`
      : html`<span class="muted">Или выберите тип заявки в каталоге ниже</span>`;
  const { dept, cat } = guess;
  const [, label, icon] = rqDept(dept);
  return html`<span class="muted">Похоже на:</span>
    <span class="chip on">${ic(icon, 14)}${label} → ${cat}</span>
    ${createButton('req', 'Создать заявку', { cls: 'pri sm', a: 'deskNew', data: { d: dept, c: cat, t: S.deskQ } })}`;
}

const ask = (): Markup =>
  panel(
    null,
    html`<div class="stack wish">
      ${named(html`<span class="tile acc" style="--size:36px">${logoSVG(18)}</span>`, 'Опишите, что нужно, — Mirel подскажет, куда отправить')}
      ${findHTML(S.deskQ, 'Например: не работает принтер на складе или нужен пропуск для гостя', { in: 'deskQ' }, 'Что нужно')}
      <div class="row" id="deskGuess" role="status">${deskGuessHTML(S.deskQ ? deskGuess(S.deskQ) : null)}</div>
    </div>`,
  );

/** Within which time a department is done: "8 ч", "3 дня". */
export function slaText(dept: string, inDays = (days: number) => count(days, 'день', 'дня', 'дней')): string {
  // Terms are kept in hours. Under 24 they are shown as hours, from 24 on as rounded days: 8 gives
  // "8 ч", 24 gives one day, and 36 gives 1.5, which rounds to two. A caller can word the days
  // differently through inDays.
  const hours = REQ_SLA[dept];
  return hours < 24 ? `${hours} ч` : inDays(Math.round(hours / 24));
}

/**
 * A department nobody has written to is missing from the grouped map, so its requests arrive as
 * undefined and the default makes them an empty list.
 */
function card(dept: string, label: string, icon: string, requests: readonly DeskRequest[] = []): Markup {
  const open = requests.filter(openReq).length;
  // The queue is left out of the text when it is 0.
  const about = `Срок по SLA: ${slaText(dept)}${open ? ` · в очереди ${open}` : ''}`;
  const line = (cat: string) =>
    item(html`<span class="grow">${cat}</span>${ic('chevr', 14)}`, { a: 'deskNew', d: dept, c: cat });
  return panel(null, html`${item(named(tile(icon), label, about))}${REQ_CAT[dept].map(line)}`, {
    cls: 'dept',
    flush: true,
  });
}

/** What all departments can be asked for. */
export function catalog(): Markup {
  const requests = groupBy(xRows('req'), ({ dept }) => dept);
  return html`<div class="stack">
    ${ask()}
    <div class="cards" style="--min:260px">${REQ_DEPT.map(([dept, label, icon]) => card(dept, label, icon, requests.get(dept)))}</div>
  </div>`;
}

A.deskQ = ({ value }: HTMLInputElement) => {
  // Stored even when the text is too short for a guess, so that a redraw doesn't lose it.
  S.deskQ = value;
  // Two letters say too little while somebody types on.
  const guess = value.trim().length > 2 ? deskGuess(value) : null;
  // Only the line with the guess is patched. The field being typed in is left alone, and nothing
  // happens if the line isn't on the page.
  const line = $('#deskGuess');
  if (line) patch(line, deskGuessHTML(guess));
};
