/*
 * Draws the marking screen: product groups and code reports on one side, the code check, shops and
 * alcohol on the other. Reports are not shown as stored: reportNow first combines each with its
 * warehouse receipt, and the assistant's answer counts the same combined reports.
 */
import { CODE_REPORTS, CODE_ST, type CodeReport, MARKED_GOODS, MARKED_ST, MARKING_SHOPS, RCPTS } from '#data';
import { fmx, html, item, type Markup, panel, pill, pillOf, tableHTML, tile } from '#kit';
import { link } from '#shell';
import { codeCheck } from './code-check.ts';

const goods = (): Markup =>
  panel(
    'Товарные группы',
    MARKED_GOODS.map(({ n, by, st, how }) =>
      item(html`${tile('barcode', st === 'ok' ? 'ok' : st === 'plan' ? 'acc' : 'mute')}
        <div><b>${n}</b><small>${by}${how !== '—' && ` · ${how}`}</small></div>${pillOf(MARKED_ST, st)}`),
    ),
    { flush: true },
  );

/** What has become of a report. Codes of a receipt wait until the warehouse has checked them. */
export function reportNow(report: CodeReport): CodeReport {
  const receipt = RCPTS.find(({ id }) => id === report.rcpt);
  // A report that names no known receipt comes back as the same object, with its stored document
  // and state.
  if (!receipt) return report;
  const doc = `${receipt.id}, ${receipt.sup}`;
  // Spreads into a new object, so CODE_REPORTS keeps its stored state and the outcome follows the
  // receipt at every call. The match is on the beginning of the text, so words after it don't
  // matter. Clearing the note removes the remark that went with the earlier state; an unchecked
  // receipt changes doc alone.
  return receipt.mk.startsWith('Проверено') ? { ...report, doc, st: 'ok', note: undefined } : { ...report, doc };
}

const reports = (): Markup =>
  panel(
    'Операции с кодами',
    tableHTML(
      [
        { l: 'Когда', r: ({ t }) => html`<span class="num">${t}</span>` },
        { l: 'Операция', k: 'op', w: 152 },
        {
          l: 'Документ',
          r: ({ doc, note, st }) =>
            html`${doc}${note && html`<small><span class="${st === 'err' && 'toned err'}">${note}</span></small>`}`,
        },
        { l: 'Кодов', r: ({ n }) => fmx(n), num: true },
        { l: 'Результат', r: ({ st }) => pillOf(CODE_ST, st) },
      ],
      CODE_REPORTS.map(reportNow),
    ),
    { flush: true },
  );

/**
 * The state of a shop is used twice: compared with 'ok' to choose the wording, and handed to pill
 * as its tone. A new state must therefore also be a valid tone.
 */
const shops = (): Markup =>
  panel(
    'Разрешительный режим на кассах',
    html`<div class="stack"><p>Касса проверяет каждый код до продажи: выведенный из оборота, просроченный или заблокированный товар продать нельзя. На точке стоит локальный модуль — продажи идут и при сбое связи.</p>
      <div>${MARKING_SHOPS.map(({ n, st }) => {
        const isFresh = st === 'ok';
        const about = isFresh ? 'Локальный модуль синхронизирован' : 'Локальный модуль не синхронизирован 3 часа';
        return item(html`<div><b>${n}</b><small>${about}</small></div>${pill(isFresh ? 'Работает' : 'Проверить', st)}`);
      })}</div></div>`,
  );

/**
 * The closing sentence that points to the other tab appears when link returns something truthy for
 * it.
 */
const alcohol = (): Markup =>
  panel(
    'ЕГАИС',
    html`<p>Кофейни в Москве продают вино и пиво: приёмка ТТН из ЕГАИС, журнал розничных продаж и остатки на точке через УТМ.${link('gov', 'egais') && ' Подробно — во вкладке «ЕГАИС».'}</p>`,
  );

export const marking = (): Markup => html`<div class="grid roomy">
  <div class="stack c7">${goods()}${reports()}</div>
  <div class="stack c5">${codeCheck()}${shops()}${alcohol()}</div>
</div>`;
