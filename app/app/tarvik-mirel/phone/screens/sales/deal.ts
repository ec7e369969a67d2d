/*
 * Shows one deal on the phone: its worth, its stage, quick contact, a hint, the main actions and
 * the chosen fields. render finds the deal and passes it to card, which puts the parts together;
 * buttons and stage steps carry the type and id of the deal, so that shared actions can find it
 * again. enter notes the visit, and mount hands the screen to goWith.
 */
import { type Deal, STAGES } from '#data';
import { fmtD, html, type Markup, money, note, stepsHTML } from '#kit';
import { can, ENT, mainActs, type Row, seesNotes, xRecent, xRows, xSeen } from '#records';
import { mxQuick } from '../../records/calls/quick.ts';
import { mxFieldRows } from '../../records/card/fields.ts';
import { goWith } from '../../records/go-with.ts';
import { mBtn, mGone, mNav, mSec, mxAllRow, mxNavBtns } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

const FIELDS = ['contact', 'owner', 'amt', 'prob', 'close', 'next'];

/** What the deal is worth, and to whom. */
const head = ({ co, name, amt, prob, owner, close }: Deal): Markup => html`<div>
  <p class="muted">${co}</p>
  <h2 class="m-name">${name}</h2>
  <p class="value">${money(amt || 0, { full: true })}</p>
  <p class="muted">Вероятность ${prob || 0}% · ${owner}${close && html` · <span class="num">закрытие ${fmtD(close)}</span>`}</p>
</div>`;

const lost = ({ lostWhy }: Deal): Markup =>
  note(
    'ban',
    html`<b>Проиграна:</b> ${lostWhy || 'причина не указана'}. Выберите этап, чтобы вернуть сделку в работу`,
    'err',
  );

function card(r: Deal): Markup {
  const { id, stage } = r;
  // The cast changes the type alone: the record helpers take a general Row, and this is still the
  // same object.
  const row = r as object as Row;
  // The right to see notes is checked first, so the hint isn't even worked out for a user without
  // it. A type without a mirel function gives undefined, and no note appears.
  const hint = seesNotes('deal') && ENT.deal!.mirel?.(row);
  return html`${mNav(id, mxNavBtns('deal', id))}${head(r)}
    ${stepsHTML('Этап сделки', STAGES, stage, can('deal', 'edit', r) && { a: 'xDealStage', id })}
    ${stage === 'lost' && lost(r)}
    ${mxQuick('deal', row)}
    ${hint && note('mirel', html`<b>Mirel:</b> ${hint}`, 'acc')}
    ${mainActs('deal', row).map(({ l, icon, cls, k }) => mBtn(l, { a: 'xActRun', t: 'deal', id, k, once: 1 }, cls ?? '', icon))}
    ${mSec('Детали', mxFieldRows('deal', row, FIELDS))}
    ${mxAllRow('deal', id)}`;
}

MS.deal = {
  title: 'Сделка',
  desc: 'Карточка сделки: этап, связь с клиентом в один тап, следующий шаг от Mirel и история.',
  hints: ['Смена этапа', 'Звонок и WhatsApp', 'Совет Mirel'],
  mod: 'crm',
  // Without an id the first deal is shown. An id that xSeen doesn't find gets the "gone" message
  // and not another deal; so does an empty list.
  render(id) {
    const r = id ? xSeen('deal', id) : xRows('deal')[0];
    return r ? card(r) : html`${mNav('Сделка')}${mGone('deal')}`;
  },
  // Looks up the id as it was given, without the fallback of render, and records the visit just
  // for a deal that was found.
  enter(id) {
    if (xSeen('deal', id)) xRecent('deal', id);
  },
  mount: (_, id) => goWith('deal', id),
};
