/*
 * Builds the sale counter of the pharmacy: a field for the pack's code, the batch it led to with
 * its warnings and sale form, and beside them the expired stock and the journal. What it shows
 * follows from S.ph, which scan.ts fills and then has redrawn. The handlers in scan.ts and sale.ts
 * find the fields again by the names given here, phCode, phRx and phQty, so these have to change
 * together.
 */
import { expiryOf, type MedicineBatch, PH_RX, packPrice } from '#data';
import { aboutItem, btn, field, fmtD, fmx, html, inFull, inp, type Markup, named, note, panel, S, tile } from '#kit';
import { can, denyMsg, xSeen } from '#records';
import { journal } from './journal.ts';
import './scan.ts';
import './sale.ts';
import { expiryTone, soldBefore } from './stock.ts';
import { expiredNote } from './write-off.ts';

function saleForm(r: MedicineBatch, isExpired: boolean): Markup {
  // Without the right to edit, the form still shows, but its button is disabled and says why. A
  // disabled button also matters to scan.ts: it then doesn't move on to the quantity.
  const barred = !can('batch', 'edit', r);
  // The field is plain text with a numeric keyboard, so sale.ts has to check by itself that a
  // whole number was typed.
  const numeric = html`inputmode="numeric" autocomplete="off" aria-label="Количество"`;
  return html`<form class="stack" novalidate>
    ${
      PH_RX.includes(r.n) &&
      field(
        'Номер рецепта (обязателен)',
        inp('phRx', 'ЭР-2026-…', '', 'text', html`autocomplete="off" aria-label="Номер рецепта"`),
        'Рецептурный препарат: электронный рецепт проверяется в ЕГИСЗ',
      )
    }
    ${field('Количество, упаковок', inp('phQty', '', 1, 'text', numeric))}
    ${btn('Отпустить и вывести код из оборота', {
      icon: 'check',
      cls: 'pri',
      a: 'phSell',
      submit: true,
      disabled: isExpired || barred,
      title: barred ? denyMsg('batch', 'edit') : undefined,
    })}
  </form>`;
}

/** The pack on the counter: whether it may be sold, what should go first, and the sale. */
function onCounter(r: MedicineBatch): Markup {
  const isExpired = expiryOf(r) === 'expired';
  // Set only if another batch of the same medicine, not expired itself, runs out sooner. It is
  // advice: the sale stays possible, and the button puts that batch on the counter instead.
  const first = soldBefore(r);
  return html`
    ${named(tile('pill', expiryTone(r), 40), r.n, html`<span class="clamp">Серия ${r.ser} · годен до ${fmtD(r.exp)} · в\u00a0наличии\u00a0${fmx(r.q)}\u00a0уп.</span>`)}
    <div class="ends"><span class="muted">Цена за упаковку</span><b class="num">${inFull(packPrice(r.n))}</b></div>
    ${isExpired && note('ban', html`<b>Срок годности истёк</b><br>Продажа заблокирована кассой и «Честным знаком». Партию нужно списать.`, 'err')}
    ${first && note('alert', `FEFO: сначала отпустите серию ${first.ser} — срок до ${fmtD(first.exp)}.`, 'warn', btn('Взять её', { cls: 'sm', a: 'phFefo', data: { id: first.id } }))}
    ${aboutItem(`ph-${r.id}`, saleForm(r, isExpired))}`;
}

/** Where the pharmacist scans a pack and hands it out. */
export function saleCounter(): Markup {
  const { b, err, code } = S.ph;
  // Undefined as long as no batch is found. Then the scan button is the primary one and a hint
  // takes the place of the form. Once there is a batch, the sale button takes over that role.
  const r = xSeen('batch', b);
  return html`<div class="grid">
    ${panel(
      'Отпуск лекарств',
      html`<div class="stack">
        <form class="row" novalidate>
          <div class="grow">${inp('phCode', 'DataMatrix с упаковки', code, 'text', html`autocomplete="off" spellcheck="false" aria-label="Код маркировки"`)}</div>
          ${btn('Сканировать', { icon: 'scan', a: 'phScan', submit: true, cls: r ? '' : 'pri' })}
        </form>
        ${err && note('errc', err, 'err')}
        ${r ? onCounter(r) : html`<p class="muted">Отсканируйте упаковку: система найдёт партию, проверит срок годности, рецепт и статус кода маркировки.</p>`}
      </div>`,
      { cls: 'c4 short' },
    )}
    <div class="stack c8">${expiredNote()}${journal()}</div>
  </div>`;
}
