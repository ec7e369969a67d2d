/*
 * Lists the alcohol waybills and the stock of the sales floor, and registers them as MS.m_egais.
 * The answers to a waybill are buttons that carry an action's name and the waybill's id; nothing
 * in this module carries them out.
 */
import { type AlcoholWaybill, EG_ST, EG_TTN } from '#data';
import { fmx, html, type Markup, pillOf } from '#kit';
import { mayChange } from '#records';
import { registers } from '#russia/egais/stock.ts';
import '#russia/egais/waybills.ts';
import { mBtn, mNav, mRow, mSec } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

/** A waybill, and below a new one what can be answered, for those who may. */
function waybill({ id, sup, items, st }: AlcoholWaybill): Markup {
  // Decides both the tone and whether answers are offered. A waybill with any other status shows
  // just its row, even to those who may change things.
  const isNew = st === 'new';
  return html`${mRow({
    icon: 'truck',
    tone: isNew ? 'warn' : 'ok',
    title: `${id} · ${sup}`,
    sub: items.map(([product, q]) => `${product}\u00a0×\u00a0${fmx(q)}`).join('; '),
    status: pillOf(EG_ST, st),
  })}${
    isNew &&
    mayChange('gov') &&
    html`<div class="m-answer">
      ${mBtn('Принять', { a: 'egAccept', id }, 'pri', 'check')}
      ${mBtn('Расхождение', { a: 'egDiff', id }, '')}${mBtn('Отказать', { a: 'egReject', id }, '')}
    </div>`
  }`;
}

MS.m_egais = {
  title: 'ЕГАИС',
  desc: 'Накладные на алкоголь и пиво: принять, отказать или составить акт расхождений прямо с телефона.',
  hints: ['Принять ТТН', 'Акт расхождений', 'Остатки'],
  mod: 'gov',
  // The r2 register is spread into an array of product and quantity pairs, so that each can be
  // mapped to a row.
  render: () => html`${mNav('ЕГАИС')}
    ${mSec('Накладные', EG_TTN.map(waybill))}
    ${mSec(
      'Торговый зал',
      [...registers().r2].map(([product, q]) => mRow({ title: product, right: html`<b class="num">${fmx(q)}</b>` })),
    )}`,
};
