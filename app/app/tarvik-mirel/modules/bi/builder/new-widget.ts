/*
 * Asks for the type, source, metric and breakdown of a new widget and adds it to the role's list.
 * The action can be called from any screen, so it leads to the builder first, where the result
 * will appear.
 */
import { $, A, html, optsHTML, S, toast } from '#kit';
import { xAsk, xModDenied } from '#records';
import { go } from '#shell';
import { addWidget, BREAKDOWNS, METRICS, SOURCES, type Widget } from './widgets.ts';

/**
 * The first entry of each is the value that `onOk` reads back as the widget's type, so it has to
 * be one of `Widget['type']`.
 */
const TYPES: [type: Widget['type'], name: string, about: string, icon: string][] = [
  ['line', 'Линия', 'Как меняется со временем', 'line'],
  ['bar', 'Столбцы', 'Где больше, а где меньше', 'chart'],
  ['donut', 'Доли', 'Из чего складывается целое', 'pie'],
  ['kpi', 'Число', 'Один итог крупно', 'gauge'],
];

/**
 * `K` keeps the key as a literal type instead of any string. The first option is the default, so a
 * required field starts out filled.
 */
const choice = <K extends string>(k: K, l: string, opts: string[]) =>
  ({ k, l, t: 'select', opts, def: opts[0], req: true }) as const;

A.newWidget = () => {
  if (S.route !== 'bi' || S.tab !== 'builder') go('bi', 'builder');
  // The screen says why.
  if (xModDenied('bi')) return;
  const dialog = xAsk({
    title: 'Новый виджет',
    size: 'lg',
    ok: 'Добавить',
    fields: [
      html`<div class="field wide"><span class="fl">Тип графика</span>${optsHTML('biType', TYPES)}</div>`,
      { ...choice('src', 'Источник', SOURCES), w: 2 },
      choice('metric', 'Метрика', Object.keys(METRICS)),
      choice('dim', 'Разрез', Object.keys(BREAKDOWNS)),
    ],
    onOk(asked) {
      // The type is chosen in markup of its own, not in a described field, so it is read from the
      // dialog itself.
      const type = $<HTMLInputElement>('[name=biType]:checked', dialog)!.value as Widget['type'];
      addWidget({ type, ...asked });
      toast('Виджет добавлен');
    },
  });
};
