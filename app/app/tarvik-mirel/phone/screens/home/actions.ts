import { A, type Piece, toast } from '#kit';
import { can, xModDenied } from '#records';
import { askMirel } from '#shell';
import { mDo } from '../../shell/parts.ts';
import { toScreen } from '../../shell/screens.ts';

/** What the owner and the heads take the phone out for, as far as the user may do that. */
export const quickActions = (): Piece =>
  mDo([
    ['Согласовать', 'check2', can('approval', 'edit') && toScreen('approvals')],
    ['Задача', 'listtodo', can('task', 'create') && { a: 'mNewTask' }],
    ['Сделка', 'contact', toScreen('crm')],
    ['Платёж', 'send', can('payment', 'create') && { a: 'xlNew', t: 'payment' }],
    ['Скан чека', 'scan', toScreen('scan')],
    ['Серверы', 'server', toScreen('servers')],
    ['Mirel', '', toScreen('ai')],
    ['Отчёт', 'chart', !xModDenied('bi') && { a: 'mReport' }],
  ]);

/** The assistant sends the summary of the day, and has it in the talk at once. */
A.mReport = () =>
  toast('Mirel готовит сводку, пришлёт в Telegram через минуту', 'info', {
    label: 'Показать',
    fn: () => askMirel('Сводка дня'),
  });
