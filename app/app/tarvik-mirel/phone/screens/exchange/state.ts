/*
 * Puts electronic documents, the check of marking codes and transport waybills on one phone
 * screen, as three views to choose from. The parameter of the screen goes on to the chooser, which
 * has a drawing function for each view. Documents with the status 'need' become rows to sign, and
 * the others go into a short list below them.
 */
import type { EDocument, Waybill } from '#data';
import { empty, html, inFull, type Markup } from '#kit';
import { can, noAccess, opens, xRows } from '#records';
import { codeForm } from '#trade/state/marking/code-check.ts';
import { allWaybills, isOnTheWay, nextTitle } from '#trade/state/waybills.ts';
import { views } from '../../shell/choice.ts';
import { mCard, mNav, mRow, mSec } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

/** How many of the documents are shown that wait for nobody here. */
const RECENT = 6;

const waits = ({ st }: EDocument): boolean => st === 'need';

/**
 * The right to edit is checked for each document: with it a press starts signing, without it the
 * press leads to the record. A missing or zero sum is left out of the line below the title.
 */
const toSign = (r: EDocument): Markup =>
  mRow({
    icon: 'signature',
    tone: 'warn',
    title: `${r.kind} · ${r.cp}`,
    sub: [r.id, r.sum && inFull(r.sum)].filter(Boolean).join(' · '),
    use: can('edoc', 'edit', r) ? { a: 'edoSign', id: r.id } : opens('edoc', r.id),
  });

const other = ({ id, kind, cp, op }: EDocument): Markup =>
  mRow({ icon: 'file', tone: 'mute', title: `${kind} · ${cp}`, sub: `${id} · ${op}`, use: opens('edoc', id) });

function eDocuments(): Markup {
  if (!can('edoc', 'view')) return noAccess('edoc');
  const all = xRows('edoc');
  const waiting = all.filter(waits);
  // The cut comes after the split, so waiting documents take no places from the recent ones and
  // are themselves shown in full. With 2 waiting and 9 others, the lists have 2 and 6 rows.
  const others = all.filter((r) => !waits(r)).slice(0, RECENT);
  return html`${mSec('Ждут подписи', waiting.length ? waiting.map(toSign) : empty('okc', 'Всё подписано'))}
    ${mSec('Недавние', others.map(other))}`;
}

const codes = (): Markup =>
  mCard(
    'Проверка кода',
    html`<div class="stack">
      <p>Наведите камеру на DataMatrix или вставьте код. Проверка идёт в «Честном знаке» (ГИС МТ) в разрешительном режиме: статус кода, срок годности и запреты на продажу.</p>
      ${codeForm()}
    </div>`,
  );

/** A waybill with the next of its titles: "Т3". */
const waybill = (r: Waybill): Markup =>
  mRow({
    icon: 'truck',
    tone: isOnTheWay(r) ? 'acc' : 'ok',
    title: r.id,
    sub: `${r.route} · ${r.st}`,
    right: nextTitle(r, (title) => title.split(' ', 1)[0]),
  });

/**
 * The views are handed over as functions, so records and rights are read when a view is drawn, not
 * when the module loads.
 */
const body = views('mGovV', 'Что показать', [
  ['edo', 'ЭДО', eDocuments],
  ['mark', 'Маркировка', codes],
  ['epd', 'ЭТрН', () => mSec('Накладные в пути', allWaybills().map(waybill))],
]);

MS.m_gov = {
  title: 'ЭДО и маркировка',
  desc: 'Документы ЭДО (УПД, УКД) на подпись, проверка кода маркировки «Честного знака» камерой и электронные транспортные накладные ЭТрН в ГИС ЭПД.',
  hints: ['Подписать документ', 'Проверить код', 'Следующий титул'],
  mod: 'gov',
  render: (p) => html`${mNav('ЭДО и маркировка')}${body(p)}`,
};
