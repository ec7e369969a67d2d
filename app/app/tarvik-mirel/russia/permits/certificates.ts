/*
 * Builds the tab of conformity documents: a red note naming the goods barred from sale, shown only
 * if there are some, then a standing explanation and the list itself.
 */
import { fmtD, html, type Markup, note } from '#kit';
import { isBarred } from '#record-types/stock/certificates.ts';
import { xRows, xView } from '#records';

export function certificates(): Markup {
  const barred = xRows('rucert').filter(isBarred);
  // A barred document that isn't stopped is taken to have run out, so its end date is given as the
  // reason.
  const why = barred.map(
    ({ n, st, to }) => `${n} — ${st === 'stopped' ? 'декларация прекращена' : `срок истёк ${fmtD(to)}`}`,
  );
  return html`<div class="stack">
    ${
      barred.length > 0 &&
      note(
        'ban',
        html`<b>Продажа заблокирована:</b> ${why.join('; ')}. Кассы, B2B-кабинет и маркетплейсы не продадут эти товары, пока не загружен действующий документ.`,
        'err',
      )
    }
    ${note('info', 'Товары из технических регламентов ЕАЭС продаются только с действующей декларацией или сертификатом. Mirel раз в неделю сверяет номера с реестром Росаккредитации и предупреждает за 60 дней до окончания срока.', 'info')}
    ${xView('rucert')}
  </div>`;
}
