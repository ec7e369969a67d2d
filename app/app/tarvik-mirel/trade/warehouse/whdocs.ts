/*
 * Registers the section for warehouse documents, with one tab for each entry of DOCUMENTS. That
 * table drives both the headings and the tabs, so a new kind of document needs an entry there and
 * a record type registered under the same type name. Each tab shows four figures above the list of
 * its records.
 */
import { OC_LOG } from '#data';
import { ago, html, kpi, late, type Markup, money, sum } from '#kit';
import { can, createButton, ENT, type Row, xRows, xView } from '#records';
import { mod } from '#shell';
import { heads } from '../heads.ts';

// The import stands inside a function, so this module doesn't load the answers itself; that waits
// until the function is called.
late(() => import('./answers.ts'));

/** The tabs: the records that each of them lists, and what is said of these. */
const DOCUMENTS: [tab: string, type: string, label: string, about: string, title?: string][] = [
  [
    'rcpt',
    'rcpt',
    'Поступления',
    'Приёмка по заказам поставщикам: сверка с УПД, сканирование кодов маркировки, гашение ветсертификатов, акты о расхождениях',
  ],
  ['move', 'move', 'Перемещения', 'Между складами с ЭТрН в ГИС ЭПД и рейсом логистики'],
  ['inv', 'invent', 'Инвентаризация', 'Пересчёт на ТСД, проверка расхождений, автоматические списания и оприходования'],
  [
    'woff',
    'woff',
    'Списания и излишки',
    'Недостачи, излишки, порча, внутреннее потребление и пересортица с утверждением',
  ],
  ['kit', 'kit', 'Сборка', 'Подарочные наборы и комплекты из товаров склада', 'Сборка и разборка'],
  ['retsp', 'retsp', 'Возвраты поставщикам', 'Брак, пересорт и излишки обратно поставщику'],
];

/**
 * Returns a function, so the permission and the record type are looked up when the heading is
 * drawn, not when this module loads. Without the permission it gives false instead of a button.
 */
const createOne = (type: string) => () => can(type, 'create') && createButton(type, ENT[type]!.nw, { cls: 'pri' });

function documents(type: string): Markup {
  // The figures cover every row xRows returns. Whatever isn't 'done' counts as in progress, drafts
  // included, and a row without a sum adds zero.
  const rows: readonly Row[] = xRows(type);
  return html`<div class="kpis">
      ${kpi({ label: 'Всего документов', value: rows.length, icon: ENT[type]!.icon })}
      ${kpi({ label: 'В работе', value: rows.filter(({ st }) => st !== 'done').length, icon: 'clock' })}
      ${kpi({ label: 'Сумма', value: money(sum(rows.map((r) => Number(r.sum ?? 0)))), dl: 'по себестоимости', icon: 'coins' })}
      ${kpi({ label: 'Обмен с 1С', value: ago(OC_LOG[0].at), dl: 'документы выгружены', icon: 'db' })}
    </div>
    ${xView(type)}`;
}

// The tab's label serves as the heading unless an entry has a title of its own, as 'kit' does.
mod({
  id: 'whdocs',
  name: 'Складские операции',
  icon: 'warehouse',
  perm: 'ERP',
  catalog: [
    'Склад, закупки и логистика',
    'Поступления, перемещения, инвентаризация, списания, комплекты и возвраты поставщикам',
  ],
  source: 'ERP и склад',
  kw: 'поступление приёмка перемещение инвентаризация списание оприходование пересортица сборка комплектация возврат поставщику этрн транспортная накладная маркировка всд',
  help: 'Складские документы 1С:УТ: приёмка с проверкой кодов маркировки и ветсертификатов, перемещения с ЭТрН, инвентаризация с ТСД, списания, оприходования, сборка комплектов, возвраты поставщикам.',
  head: heads(
    Object.fromEntries(
      DOCUMENTS.map(([tab, type, label, about, title = label]) => [tab, [title, about, createOne(type)]]),
    ),
  ),
  tabs: DOCUMENTS.map(([tab, type, label]) => [tab, label, () => documents(type)]),
});
