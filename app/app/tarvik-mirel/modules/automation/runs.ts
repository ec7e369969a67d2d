/*
 * Lists the recent runs of automations in a table and opens a dialog with the steps of one. Each
 * row's button carries the run's `n` in its data, and `A.runDetail` reads it back from the clicked
 * element as the subtitle, so the two share no state.
 */
import { RUN_ST, WORKFLOW_RUNS } from '#data';
import { A, btn, EMPTY, html, item, type Markup, named, openModal, panel, pillOf, says, tableHTML, tile } from '#kit';
import { can } from '#records';

/**
 * Columns with `r` build their own cell from the row, while those with `k` name the field to show.
 * The last column has an empty heading because it holds the button.
 */
export const runs = (): Markup =>
  panel(
    'Последние запуски',
    tableHTML(
      [
        { l: 'Сценарий', cls: 'cut', r: ({ n, what }) => named(EMPTY, n, what) },
        { l: 'Статус', r: ({ st }) => pillOf(RUN_ST, st) },
        { l: 'Шагов', cls: 'extra', k: 'steps', num: true },
        { l: 'Длительность', cls: 'extra', k: 'took', num: true },
        { l: 'Когда', r: ({ at }) => html`<span class="num">${at}</span>` },
        { l: '', r: ({ n }) => btn('Детали', { cls: 'xs', a: 'runDetail', data: { n }, about: n }) },
      ],
      WORKFLOW_RUNS,
    ),
    { flush: true },
  );

/** What a run has done, step by step, and how long each took. */
const STEPS = [
  ['store', 'Триггер: новый заказ ЗК-48210', 'Яндекс Маркет, 612 000 ₽, Москва', '0 мс'],
  ['spark', 'AI: оценка заказа', 'category = электроника, risk = 4', '820 мс'],
  ['split', 'Условие: сумма больше 500 000 ₽', 'да', '2 мс'],
  ['contact', 'Создана сделка D-1058', 'CRM, воронка B2B', '310 мс'],
  ['package', 'Резерв на складе Москва', '3 позиции', '640 мс'],
] as const;

// Whoever may not edit automations still sees the button for a repeat, but disabled.
A.runDetail = ({ dataset: { n } }) =>
  openModal({
    title: 'Запуск сценария',
    sub: n,
    body: STEPS.map(([icon, text, detail, took]) =>
      item(html`${tile(icon)}<div><b>${text}</b><small>${detail}</small></div><span class="num muted">${took}</span>`),
    ),
    foot: html`${btn('Повторить', { data: says('Запуск повторён', 'info'), disabled: !can('workflow', 'edit') })}${btn('Закрыть', { cls: 'pri', a: 'closeModal' })}`,
  });
