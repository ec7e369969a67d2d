/*
 * Builds the dialog on a client's credit: the debt against the limit, the overdue part, what is
 * free and why shipments are held back. `openCredit` and `creditHTML` both read `trCredit`, and a
 * blocked client's dialog leads on to `A.trExc`.
 */
import { A, btn, html, inFull, type Markup, note, openModal, prog, stats } from '#kit';
import { can, guard } from '#records';
import { credPill, trCredit } from './credit.ts';

/** How much of the limit a client has used, and what is overdue. */
function creditHTML(cp: string): Markup {
  const { debt, over, lim, left = 0, block, why } = trCredit(cp);
  // Without a limit this divides by zero, so `used` is read only where `isKnown` holds. A debt of
  // 96 000 out of 120 000 gives 80 and a warning; 130 000 gives 108, cut to 100, and an error.
  const used = Math.min(100, Math.round((debt / lim) * 100));
  const isKnown = lim > 0;
  return html`
    ${
      isKnown
        ? html`<div class="stack" style="gap:8px">
            <div class="row"><b class="value num">${inFull(debt)}</b><span class="muted num">из ${inFull(lim)}</span>${credPill(cp)}</div>
            ${prog(used, used >= 100 ? 'err' : used >= 80 ? 'warn' : 'ok', false, 'Использовано лимита')}
          </div>`
        : html`<p>Лимит не установлен</p>`
    }
    ${stats([
      ['Задолженность', inFull(debt)],
      ['Просрочено', over ? inFull(over) : 'нет', over ? 'err' : undefined],
      ['Свободно', isKnown ? inFull(Math.max(0, left)) : '—'],
    ])}
    ${block && note('lock', `Новые отгрузки заблокированы: ${why}. Исключение согласует финансовый директор.`, 'err')}`;
}

/** Shows how a client stands. Where nothing may be shipped, an exception can be asked for. */
export function openCredit(cp: string): void {
  // The button for an exception needs both a blocked client and the right to edit sales. It passes
  // no sale id, so the request will be about the client's drafts.
  const { ag, block } = trCredit(cp);
  openModal({
    title: `Кредит: ${cp}`,
    sub: ag?.n ?? 'Соглашение не найдено',
    size: 'sm',
    body: html`<div class="stack">${creditHTML(cp)}</div>`,
    foot: html`${btn('Закрыть', { a: 'closeModal' })}${
      block && can('sale', 'edit') && btn('Запросить исключение', { cls: 'pri', a: 'trExc', data: { cp } })
    }`,
  });
}

// Without the right to view agreements `guard` stops it here, before a dialog opens.
A.trCredit = ({ dataset: { cp = '' } }) => guard('agree', 'view') && openCredit(cp);
