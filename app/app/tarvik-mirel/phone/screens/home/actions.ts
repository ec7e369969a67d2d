import { A, type Data, data, html, ic, logoSVG, type Piece, toast } from '#kit';
import { can, xModDenied } from '#records';
import { askMirel } from '#shell';
import { mCard } from '../../shell/parts.ts';
import { toScreen } from '../../shell/screens.ts';

/** What people take the phone out for, as far as the user may do that. */
export function quickActions(): Piece {
  const all: [label: string, icon: string, use?: Data | false][] = [
    ['Согласовать', 'check2', can('approval', 'edit') && toScreen('approvals')],
    ['Задача', 'listtodo', can('task', 'create') && { a: 'mNewTask' }],
    ['Сделка', 'contact', toScreen('crm')],
    ['Платёж', 'send', can('payment', 'create') && { a: 'xlNew', t: 'payment' }],
    ['Скан чека', 'scan', toScreen('scan')],
    ['Серверы', 'server', toScreen('servers')],
    ['Mirel', '', toScreen('ai')],
    ['Отчёт', 'chart', !xModDenied('bi') && { a: 'mReport' }],
  ];
  const open = all.flatMap(([label, icon, use]) =>
    use
      ? html`<button type="button"${data(use)}><i class="${!icon && 'own'}">${icon ? ic(icon, 24) : logoSVG(24)}</i>${label}</button>`
      : [],
  );
  // Two rows are as long as each other.
  const columns = open.length > 4 ? Math.ceil(open.length / 2) : open.length;
  return (
    open.length > 1 && mCard('Быстрые действия', html`<div class="m-do" style="--columns:${columns}">${open}</div>`)
  );
}

/** The assistant sends the summary of the day, and has it in the talk at once. */
A.mReport = () =>
  toast('Mirel готовит сводку, пришлёт в Telegram через минуту', 'info', {
    label: 'Показать',
    fn: () => askMirel('Сводка дня'),
  });
