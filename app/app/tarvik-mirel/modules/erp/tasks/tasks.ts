/*
 * Draws the task screen of the warehouses: key figures, who is working on what, a proposal for
 * waiting orders and the task list. The warehouse choice kept in the shared state narrows the open
 * tasks, the list and what a new record begins with. The proposal takes its number from newOrders,
 * and its button hands over to the erpWave action, which wave.ts registers when it is imported
 * here.
 */
import { type WarehouseTask, WH_STAFF, WT_KIND, WTASKS } from '#data';
import {
  A,
  av,
  btn,
  count,
  dDiff,
  groupBy,
  hashStr,
  html,
  inStatus,
  item,
  kpi,
  type Markup,
  named,
  nameHTML,
  note,
  panel,
  pill,
  toWeekAgo,
} from '#kit';
import { can, createButton, createHere, opens, xRows, xView } from '#records';
import { isOfWarehouse, presetWh } from '../warehouse.ts';
import { newOrders } from './wave.ts';

/** How many tasks somebody has done during the shift, out of all that are theirs. */
export function doneInShift(who: string, own: readonly WarehouseTask[]): number {
  // A task without an end date stays in, so one that is done but undated counts for this shift;
  // those that ended on another day drop out.
  const ended = own.filter((task) => !task.ended || dDiff(task.ended) === 0);
  // The share taken from the name adds to the counted tasks: two done tasks and a remainder of 5
  // give 2 + 5 + 4 = 11.
  return inStatus(ended, 'done') + (hashStr(who) % 9) + 4;
}

/** Who does what now, and how much each has done during the shift. */
function keepers(): Markup[] {
  // Grouping once spares a search through all tasks for each person. Somebody without tasks is
  // missing from the map and gets an empty list below.
  const byPerson = groupBy(WTASKS, ({ who }) => who);
  return WH_STAFF().map((who) => {
    const own = byPerson.get(who) ?? [];
    // A task in work wins over a new one, wherever they stand in the list. With neither, the
    // person is shown as free and the row opens nothing.
    const now = own.find(({ st }) => st === 'work') ?? own.find(({ st }) => st === 'new');
    const work = now ? `${WT_KIND[now.kind][0]}: ${now.ref}` : 'Свободен, ждёт задание';
    return item(
      html`${named(av(who, 32), who, work)}
        ${nameHTML(now ? now.prog : pill('Свободен', 'ok'), `${doneInShift(who, own)} за смену`)}`,
      now && opens('wtask', now.id),
    );
  });
}

/** What the assistant proposes for the orders that wait. */
function advice(): Markup {
  // This one number decides both the text and the button. The button also needs the two rights
  // that erpWave checks again, since a wave creates tasks and changes orders.
  const n = newOrders().length;
  const text = n
    ? `${count(n, 'новый заказ ждёт', 'новых заказа ждут', 'новых заказов ждут')} сборки. Соберу их одной волной по маршруту через зоны B → C → A: это на 40% короче, чем по одному.`
    : 'новых заказов для сборки нет. Свободных кладовщиков можно отправить на пополнение зоны отбора.';
  return html`<div class="stack">
    ${note('mirel', html`<b>Mirel:</b> ${text}`, 'acc')}
    <div class="row fill">
      ${n > 0 && can('wtask', 'create') && can('order', 'edit') && btn('Сформировать волну сборки', { cls: 'pri', icon: 'package', a: 'erpWave', data: { once: 1 } })}
      ${createButton('wtask', 'Инвентаризация ячеек', { icon: 'scan', a: 'cellsCount' })}
    </div>
  </div>`;
}

A.cellsCount = () => createHere('wtask', { kind: 'count' });

/** What still has to be done in the warehouses on show. */
export const openTasks = () => xRows('wtask').filter((task) => isOfWarehouse(task) && task.st !== 'done');

/** The work on the floor of the warehouses. */
export function erpTasksHTML(): Markup {
  // The total and the counts by kind come from the same list, so picking and receiving can never
  // exceed the number of open tasks.
  const open = openTasks();
  const of = (kind: keyof typeof WT_KIND) => open.filter((task) => task.kind === kind).length;
  return html`<div class="kpis">
      ${kpi({ label: 'Открытых заданий', value: open.length, dl: `${of('pick')} на сборку, ${of('recv')} на приёмку`, icon: 'box' })}
      ${kpi({ label: 'Собрано заказов сегодня', value: 214, d: 6.2, dl: toWeekAgo(), icon: 'package' })}
      ${kpi({ label: 'Точность сборки', value: '99,6%', dl: '2 ошибки за неделю', icon: 'check2' })}
      ${kpi({ label: 'Время сборки заказа', value: '7 мин', d: -9, good: false, dl: 'быстрее', icon: 'timer' })}
    </div>
    <div class="grid">
      ${panel('Кладовщики на смене', keepers(), {
        cls: 'c8 keepers',
        sub: 'Задания приходят на терминалы сбора данных (ТСД) и в приложение',
        flush: true,
      })}
      ${panel(null, advice(), { cls: 'c4' })}
    </div>
    ${xView('wtask', { base: isOfWarehouse, preset: presetWh })}`;
}
