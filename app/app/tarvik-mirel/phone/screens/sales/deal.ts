import { type Deal, STAGES } from '#data';
import { empty, fmtD, html, type Markup, money, note, stepsHTML } from '#kit';
import { can, ENT, mainActs, type Row, seesNotes, xRecent, xRows, xSeen } from '#records';
import { mxQuick } from '../../records/calls/quick.ts';
import { mxFieldRows } from '../../records/card/fields.ts';
import { goWith } from '../../records/go-with.ts';
import { mBtn, mNav, mSec, mxAllRow, mxNavBtns } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

/** The deal that the screen is about: without an id, the first one there is. */
const dealOf = (p: string): Deal | null | undefined => (p ? xSeen('deal', p) : xRows('deal')[0]);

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

function deal(p: string): Markup {
  const r = dealOf(p);
  if (!r)
    return html`${mNav('Сделка')}${empty('contact', 'Сделка не найдена', 'Возможно, её удалили. Удалённое можно вернуть из корзины')}`;
  const { id, stage } = r;
  const row = r as object as Row;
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
  render: deal,
  enter(p) {
    const r = dealOf(p);
    if (r) xRecent('deal', r.id);
  },
  mount: (_, p) => goWith('deal', dealOf(p)?.id ?? p),
};
