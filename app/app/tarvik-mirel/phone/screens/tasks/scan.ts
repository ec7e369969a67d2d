/*
 * Plays through the scan of a sample receipt and makes a document from it. S.mScan goes from 'new'
 * to 'reading' to 'read', and result() draws a button, a waiting line or the recognised facts to
 * match. Changes of state on this screen go through step(), which stops the timer, sets the state
 * and draws again. Nothing is read from a camera: the receipt, the facts and the document use the
 * same constants and company data.
 */
import { TAX, VD } from '#data';
import { $, A, dateStr, eachUser, facts, fmtD, fnum, html, type Markup, RUB, S, toast, today0 } from '#kit';
import { guard, xCreate, xLog, xOpen } from '#records';
import { mBack } from '../../shell/navigation.ts';
import { mBtn, mCard, mNav } from '../../shell/parts.ts';
import { mRender } from '../../shell/render.ts';
import { MS } from '../../shell/screens.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** How far the assistant is with the receipt. */
    mScan: 'new' | 'reading' | 'read';
  }
}
/**
 * Kept outside the actions so that a change of user or of step can stop a reading that is still
 * under way.
 */
let reading: ReturnType<typeof setTimeout> | undefined;

// A pending timer would otherwise move the state on to 'read' after this reset.
eachUser(() => {
  clearTimeout(reading);
  S.mScan = 'new';
});

/** The receipt that stands for whatever would be photographed. */
const LINES = [
  ['Кофе Эфиопия 1 кг ×12', 134_400],
  ['Доставка', 3000],
] as const;
/**
 * Must equal the sum of LINES: 134 400 + 3000 = 137 400. Nothing adds them up in the code, so
 * change the two together.
 */
const TOTAL = 137_400;

/** The VAT in it, and the rate. */
const vat = () => [TAX.docVat(), Math.round(TAX.vatIn(TOTAL, TAX.docVat()))] as const;

const line = (name: string, amount: string): Markup =>
  html`<p class="row"><span class="grow">${name}</span><span>${amount}</span></p>`;

function receipt(): Markup {
  const [rate, included] = vat();
  return html`<figure class="m-finder">
    <div>
      <article>
        <b>${VD.legal}</b>
        <p>ИНН ${VD.bin}</p>
        <hr>
        ${LINES.map(([name, amount]) => line(name, fnum(amount)))}
        <hr>
        <b>${line('ИТОГО', RUB(TOTAL))}</b>
        ${line(`в т. ч. НДС ${rate}%`, fnum(included))}
      </article>
    </div>
    <figcaption>Пример чека для демонстрации</figcaption>
  </figure>`;
}

function result(): Markup {
  // Two states return early; what follows is for 'read', the one state that offers the button to
  // create the document.
  if (S.mScan === 'new') return mBtn('Распознать', { a: 'mScan' }, 'pri', 'scan');
  if (S.mScan === 'reading') return html`<p class="m-reading" role="status"><i class="spin"></i>Распознаю чек…</p>`;
  const [rate, included] = vat();
  return html`${mCard(
    'Распознано',
    facts([
      ['Поставщик', VD.legal],
      ['ИНН', VD.bin],
      ['Сумма', RUB(TOTAL)],
      [`НДС ${rate}%`, RUB(included)],
      ['Статья', 'Себестоимость, Tarvik Café'],
    ]),
  )}${mBtn('Создать расход', { a: 'mScanOk' })}`;
}

MS.scan = {
  title: 'Скан чека',
  desc: 'Сфотографируйте чек или счёт — Mirel распознает поля и создаст расход. В прототипе показан пример чека.',
  hints: ['Видоискатель', 'Распознавание Mirel', 'Создание расхода'],
  type: 'doc',
  act: 'create',
  render: () => html`${mNav('Скан чека')}${receipt()}${result()}`,
  enter() {
    // Coming back to the screen starts over, whether a reading was under way or done. The check
    // spares a second drawing when the state is already 'new'.
    if (S.mScan !== 'new') step('new');
  },
};

function step(now: typeof S.mScan): void {
  // Comes first, so that a timer from an earlier step can't overwrite the state set here.
  clearTimeout(reading);
  S.mScan = now;
  mRender();
}

A.mScan = () => {
  step('reading');
  // The timer is set after step('reading'), since step clears the handle. When it fires,
  // step('read') has to come before the search for the button, which isn't drawn in the other
  // states; if the user has left, the optional call does nothing.
  reading = setTimeout(() => {
    step('read');
    // On a small phone it has come below what is in sight.
    $('#phone [data-a=mScanOk]')?.scrollIntoView({ block: 'center', behavior: 'smooth' });
  }, 1100);
};

A.mScanOk = () => {
  // The state is checked before the right, so a press outside 'read' ends without a word from
  // guard.
  if (S.mScan !== 'read' || !guard('doc', 'create')) return;
  const [rate, included] = vat();
  const { id } = xCreate(
    'doc',
    {
      n: `Чек ${VD.legal} от ${fmtD(today0())}`,
      type: 'Накладная',
      cp: VD.co,
      sum: TOTAL,
      date: dateStr(0),
      st: 'draft',
    },
    { src: 'mirel' },
  );
  // The document holds the total alone; the rate and the VAT are kept in this log entry.
  xLog('doc', id, `Распознано Mirel по фото чека: ${RUB(TOTAL)}, в т. ч. НДС ${rate}% — ${RUB(included)}`);
  // Leaving 'read' at once means that another press of the button creates no second document.
  step('new');
  mBack();
  toast('Расход создан и отправлен в\u00a01С', 'ok', { label: 'Открыть', fn: () => xOpen('doc', id) });
};
