/*
 * Turns an entry of a record's history into a line with icon, author, sentence and age. The
 * entry's kind `k` picks a teller from `TELL`, which is given a function that puts a verb into the
 * author's gender.
 */
import { ago, html, ic, type Markup, type Piece, verb } from '#kit';
import type { Ent } from '../../descriptor/descriptor.ts';
import type { Row } from '../../descriptor/field.ts';
import type { HistoryEntry } from '../../engine/meta.ts';
import { isSensitive } from '../../fields/sensitive.ts';

const SOURCES: Record<string, string | undefined> = {
  import: 'импортом из CSV',
  mirel: 'с помощью Mirel',
  mobile: 'с телефона',
};

type Telling = [icon: string, text: Piece];

/** What happened, as a sentence about whoever did it. */
const TELL: Record<HistoryEntry['k'], (entry: HistoryEntry, did: (verb: string) => string, d: Ent, r: Row) => Telling> =
  {
    // A source that `SOURCES` doesn't list adds nothing.
    create: ({ src = '' }, did) => ['plus', `${did('создал')} запись ${SOURCES[src] ?? ''}`],
    upd({ f = '', from, to, text }, did, d, r) {
      const field = d.F[f];
      // For a sensitive field the line says that it changed, but not from what to what.
      const values = !(field && isSensitive(field, r)) && html`: ${from} → <b>${to}</b>`;
      return ['edit', html`${did('изменил')} «${field?.l ?? f}»${values}${text && `. ${text}`}`];
    },
    del: (_, did) => ['trash', `${did('удалил')} запись`],
    restore: (_, did) => ['undo', `${did('восстановил')} запись из корзины`],
    file: ({ name }, did) => ['clip', `${did('прикрепил')} файл ${name}`],
    unfile: ({ name }, did) => ['clip', `${did('удалил')} файл ${name}`],
    act: ({ text }) => ['zap', text],
  };

/** A line of a record's history. */
export function historyHTML(d: Ent, r: Row, entry: HistoryEntry): Markup {
  const { who = 'Система', as, at, k } = entry;
  // The feminine is made by adding а, `создал` to `создала`, so a teller's verb must form it that
  // way.
  const [icon, text] = TELL[k](entry, (did) => verb(who, did, `${did}а`), d, r);
  return html`<p class="log-line">${ic(icon, 14)}<span>${who}${as && ` (${as})`}${k === 'act' && ':'} ${text}</span><small>${ago(at)}</small></p>`;
}
