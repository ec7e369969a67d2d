/*
 * Lists the storekeeper's tasks on the phone as cards, each leading to the w_task screen. One call
 * to wMine gives both the number at the top and the cards, so the two agree, while doneInShift
 * counts the finished ones over ownTasks. Without tasks, an empty state takes the place of the
 * list.
 */
import { type WarehouseTask, WT_KIND, WT_ST, wtProg } from '#data';
import { empty, html, item, type Markup, pill, pillOf, tile } from '#kit';
import { doneInShift } from '#modules/erp/tasks/tasks.ts';
import { mFigures, mSec, mTopHead } from '../../shell/parts.ts';
import { MS, toScreen } from '../../shell/screens.ts';
import { progressBar } from './lines.ts';
import { ownTasks, ownWh, wMe, wMine } from './own.ts';

function card(task: WarehouseTask): Markup {
  const { id, kind, ref, due, pri, st } = task;
  const [label, icon] = WT_KIND[kind];
  // The priority is text, so it is compared with '1' and not with a number. An urgent card shows
  // its urgency in place of the status.
  const isUrgent = pri === '1';
  return item(
    html`${tile(icon, isUrgent ? 'warn' : 'acc', 36)}
      <div>
        <b>${label}: ${ref}</b>
        <small>${id} · до ${due}</small>
        <span class="row">${isUrgent ? pill('Срочно', 'err') : pillOf(WT_ST, st)}<small class="num">${wtProg(task)}</small></span>
        ${progressBar(task)}
      </div>`,
    toScreen('w_task', id),
    'w-card',
  );
}

MS.w_tasks = {
  title: 'Задания',
  app: 'wms',
  tab: 'w_tasks',
  desc: 'Задания кладовщика на терминале: срочные сверху, прогресс и срок. Нажмите, чтобы начать.',
  hints: ['Приоритет и срок', 'Прогресс по позициям'],
  render() {
    const tasks = wMine();
    return html`
      ${mTopHead(`ТСД Zebra TC21 №14 · склад ${ownWh()}`)}
      ${mFigures([
        { label: 'В работе', value: tasks.length },
        { label: 'Выполнено', value: doneInShift(wMe(), ownTasks()) },
        { label: 'Точность', value: '99,8%' },
      ])}
      ${
        tasks.length
          ? mSec('Мои задания', tasks.map(card))
          : empty('check2', 'Все задания выполнены', 'Новые придут сюда и звуковым сигналом')
      }`;
  },
};
