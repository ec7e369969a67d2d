/*
 * Draws the Kubernetes page: fixed key figures, a table of the pods in `PODS`, and a panel that
 * changes how many copies of a service run. The copy counts live in `replicas`, the one state that
 * this code writes. A scaling button carries the service name and a step as data; `A.scale` reads
 * both, checks the right to edit, stores the new count and then calls `refresh`, so that the panel
 * is built from the store again.
 */
import { PODS, type Pod } from '#data';
import {
  A,
  clamp,
  count,
  html,
  ibtn,
  item,
  kpi,
  type Markup,
  note,
  panel,
  pill,
  plural,
  says,
  type Tone,
  tableHTML,
  tag,
  toast,
} from '#kit';
import { can, demoValue, guard } from '#records';
import { link, refresh } from '#shell';

const TONE: Record<Pod['st'], Tone> = { Работает: 'ok', Выполнен: 'mute', Перезапуск: 'warn' };

/**
 * Russian forms after 1, after 2 to 4, and after 5 or more: 1 реплика, 3 реплики, 12 реплик. The
 * order matters, because the three are spread as arguments into `plural` and `count`.
 */
const REPLICA = ['реплика', 'реплики', 'реплик'] as const;
const MOST = 12;

/** How many copies of each service run. */
export const replicas = demoValue<Record<string, number>>('replicas', {
  'api-gateway': 3,
  'orders-svc': 2,
  'ai-router': 2,
  'inference-llama': 1,
  'queue-consumer': 4,
});

const figures = (): Markup => html`<div class="kpis">
  ${kpi({ label: 'Кластер prod-msk', value: 'v1.31', dl: '3 узла управления', icon: 'network' })}
  ${kpi({ label: 'Подов', value: 184, dl: '1 перезапускается', icon: 'container' })}
  ${kpi({ label: 'Деплойментов', value: 42, dl: 'все в норме', icon: 'layers' })}
  ${kpi({ label: 'Использование', value: '61% CPU', dl: '74% памяти', icon: 'gauge' })}
</div>`;

function podButtons({ name }: Pod): Markup {
  // The button for logs depends on what `link` gives: without a link to the terminal it is left
  // out.
  const terminal = link('infra', 'terminal');
  const look = { cls: 'ghost xs', s: 16, about: name };
  return html`<div class="acts">
    ${terminal && ibtn('terminal', terminal, 'Логи', look)}
    ${can('server', 'edit') && ibtn('refresh', says(`Под ${name} перезапускается`, 'info'), 'Перезапустить', look)}
  </div>`;
}

const pods = (): Markup =>
  panel(
    'Поды',
    tableHTML(
      [
        { l: 'Под', r: ({ name }) => html`<code>${name}</code>` },
        { l: 'Пространство', r: ({ ns }) => tag(ns) },
        { l: 'Статус', r: ({ st }) => pill(st, TONE[st]) },
        {
          l: 'Перезапуски',
          num: true,
          // The mark starts at three restarts: 2 still looks plain, 3 is toned as an error.
          r: ({ restarts }) => html`<span class="${restarts > 2 && 'toned err'}">${restarts}</span>`,
        },
        { l: 'Узел', cls: 'extra', r: ({ node }) => html`<small><code>${node}</code></small>` },
        { l: 'Возраст', k: 'age' },
        { l: '', r: podButtons },
      ],
      PODS,
      { cls: 'dense' },
    ),
    { cls: 'c9', flush: true },
  );

function service([name, n]: [string, number]): Markup {
  // Without the right to edit, both buttons stay in sight but are disabled; `A.scale` checks the
  // right again by itself.
  const look = { cls: 'sm', s: 14, about: name, disabled: !can('server', 'edit') };
  return item(html`<div><b><code>${name}</code></b><small>${plural(n, ...REPLICA)}</small></div>
    ${ibtn('minus', { a: 'scale', n: name, step: -1 }, 'Меньше', look)}
    <b class="num" style="min-width:2ch;text-align:center">${n}</b>
    ${ibtn('plus', { a: 'scale', n: name, step: 1 }, 'Больше', look)}`);
}

const scaling = (): Markup =>
  panel('Масштабирование', Object.entries(replicas.get()).map(service), {
    cls: 'c3',
    flush: true,
    foot: note('bot', 'Автомасштабирование включено: до 8 реплик при CPU выше 70%.'),
  });

export const kubernetes = (): Markup =>
  html`<div class="stack">${figures()}<div class="grid roomy">${pods()}${scaling()}</div></div>`;

A.scale = ({ dataset: { n: name = '', step } }) => {
  if (!guard('server', 'edit')) return;
  const now = replicas.get();
  // The step arrives from the dataset as text, and without `Number` 4 and "1" would join into
  // "41". The result is held between 0 and `MOST`: 4 and 1 give 5, while 12 and 1 stay 12.
  const next = clamp(now[name] + Number(step), 0, MOST);
  // Writes a new object with one count replaced, so the other services keep theirs.
  replicas.set({ ...now, [name]: next });
  toast(`${name}: ${count(next, ...REPLICA)}`);
  refresh();
};
