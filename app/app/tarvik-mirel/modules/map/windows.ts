import { INTEG, WORKFLOW_RUNS } from '#data';
import { $, A, element, html, run, runFor, S } from '#kit';
import { signDoc } from '#record-types/documents/signing.ts';
import { can, ENT, idOf, mayChange, xForm, xModDenied, xOpen, xRows } from '#records';
import { go } from '#shell';
import { lacks } from '../trading/terminal/order.ts';
import { newOrder, typedOrder } from '../trading/terminal/order-form.ts';

/** What opens a window; nothing while there is no such window, nothing to show in it, or no right to use it. */
type Opener = () => (() => unknown) | false | undefined;

/** The form of a new record. */
const form =
  (type: string): Opener =>
  () =>
    !!ENT[type] && can(type, 'create') && (() => xForm(type));

/** A certain record or, once that has been deleted, the first there is. */
const card =
  (type: string, known?: string, show = ({ id }: { id: string }): unknown => xOpen(type, id)): Opener =>
  () => {
    const ids = xRows(type).map((r) => idOf(type, r));
    const id = ids.find((one) => one === known) ?? ids[0];
    return id !== undefined && (() => show({ id }));
  };

/** What an action opens, for those who may do that. */
const act =
  (name: string, allowed = () => true, open: () => unknown = () => run(name)): Opener =>
  () =>
    !!A[name] && allowed() && open;

const creates = (type: string) => () => can(type, 'create');
const enters = (module: string) => () => !xModDenied(module);

/** A record over the screen that it belongs to. */
const inPlace =
  (type: string, route: string, tab?: string) =>
  ({ id }: { id: string }) => {
    go(route, tab);
    xOpen(type, id);
  };

/** The first document that waits to be signed. */
const signing: Opener = () => {
  const doc = can('doc', 'edit') && xRows('doc').find(({ st }) => st === 'sign');
  return (
    doc &&
    (() => {
      go('finance', 'docs');
      signDoc(doc);
    })
  );
};

/** The settings of a connected service, or the wizard that connects another one. */
const service =
  (on: boolean): Opener =>
  () => {
    const found = can('apikey', on ? 'view' : 'create') && INTEG.find((x) => !!x.on === on);
    return found && (() => runFor('openInteg')(found));
  };

const lastRun = () => run('runDetail', element(html`<i data-n="${WORKFLOW_RUNS[0].n}"></i>`));

/** Asks to confirm the order in the terminal's form; where that can't be placed, the form begins afresh. */
function placeOrder(): void {
  go('trading', 'terminal');
  const submit = $('#view [data-a=ordSubmit]');
  if (submit && lacks(typedOrder())) newOrder();
  submit?.click();
}

/** All windows of the program. */
export const MAP_WIN: [title: string, opener: Opener][] = [
  ['Карточка сделки', card('deal', 'D-1042', inPlace('deal', 'crm'))],
  ['Новая сделка', form('deal')],
  ['Импорт данных', act('importData', creates('deal'))],
  ['Новая кампания', act('newCampaign', creates('campaign'))],
  ['Новый сегмент', act('newSegment', () => mayChange('marketing'))],
  ['Карточка заказа', card('order')],
  ['Заказ поставщику', form('po')],
  ['Инвентаризация', act('stockTake', creates('invent'))],
  ['Новый счёт с НДС', form('invoice')],
  ['Платёжное поручение', form('payment')],
  ['Подписание КЭП', signing],
  ['Согласование с документами', card('approval', undefined, runFor('apprInfo'))],
  ['Карточка сотрудника', card('employee', 'u2')],
  ['Новая вакансия', form('vacancy')],
  ['Пригласить сотрудника', form('employee')],
  ['Отпуск', form('leave')],
  ['Карточка задачи', card('task', 'LM-214')],
  ['Новая задача', form('task')],
  ['Новый проект', form('project')],
  ['Карточка приложения', card('app', 'retail', runFor('openApp'))],
  ['Новый релиз', act('newRelease', creates('app'))],
  ['Push-уведомление', act('sendPush', creates('app'))],
  ['Карточка сервера', card('server', undefined, inPlace('server', 'infra', 'servers'))],
  ['Новый сервер', form('server')],
  ['Деплой', form('deploy')],
  ['Подключение сервиса', service(false)],
  ['Настройки интеграции', service(true)],
  ['Новый API-ключ', form('apikey')],
  ['Новый вебхук', form('webhook')],
  ['Новый сценарий', act('newWorkflow', creates('workflow'))],
  ['Детали запуска сценария', act('runDetail', enters('automation'), lastRun)],
  ['Новый AI-агент', act('newAgent', () => mayChange('ai'))],
  ['Настройки агента', act('openAgent', enters('ai'), () => runFor('openAgent')({ id: 'ag-sales' }))],
  ['Подтверждение ордера', act('ordSubmit', () => mayChange('trading'), placeOrder)],
  ['Новый торговый бот', act('newBot', () => mayChange('trading'))],
  ['Новый виджет BI', act('newWidget', enters('bi'))],
  ['Карточка бизнеса', card('biz', 'retail', runFor('openBiz'))],
  ['Добавить бизнес', act('addBiz', creates('biz'))],
  ['Новая встреча', act('newMeeting', enters('dashboard'))],
  ['Виджеты командного центра', act('dashCfg', enters('dashboard'))],
  ['Горячие клавиши', act('shortcuts')],
  ['Подтверждение действия', act('killAll', () => !S.kill && !xModDenied('trading'))],
];

A.mapWin = ({ dataset: { i } }) => {
  const open = MAP_WIN[Number(i)]?.[1]();
  if (open) open();
};
