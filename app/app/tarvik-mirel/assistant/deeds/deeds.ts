import { BIZ_BY, HOST, isIdleDeal, isLate, ME, WORKFLOW_RUNS } from '#data';
import { money, run, sum, type ToastAction, toast } from '#kit';
import { replicas } from '#modules/infra/kubernetes.ts';
import { move, transfer } from '#modules/marketing/transfer.ts';
import { REMINDED } from '#record-types/finance/invoice.ts';
import { demoTable, ENT, guard, undoToast, xCreate, xDefaults, xEvent, xOpen, xRedraw, xRows, xShown } from '#records';
import { go } from '#shell';
import { dealToOffer, OFFERED } from '../answers/deals.ts';
import { INFERENCE } from '../answers/trouble.ts';
import { assign } from './assign.ts';
import { noteOnce, remind } from './note.ts';
import { buyMissing } from './purchase.ts';

const MARGIN = 'Вернуть маржу Tarvik Logistics: топливо, простои и возвраты';
const PLAN = 'План Mirel';

demoTable(WORKFLOW_RUNS);

/** Leads from a message to the record that it speaks of. */
const toRecord = (type: string, id: string): ToastAction => ({ label: 'Открыть', fn: () => xOpen(type, id) });

/** What the buttons below an answer do, by the names that follow "do:". Where it has been done already, they say so. */
export const DO: Record<string, (() => void) | undefined> = Object.assign(Object.create(null), {
  scaleGpu() {
    if (!guard('server', 'edit')) return;
    const now = replicas.get();
    if (now[INFERENCE] > 1) return void toast('Вторая реплика инференса уже работает', 'info');
    replicas.set({ ...now, [INFERENCE]: 2 });
    xRedraw();
    toast(`Запускаю вторую реплику инференса на ${HOST.gpu1}. DevOps-агент сообщит о результате`);
    setTimeout(xEvent, 2600, {
      ic: 'server',
      sev: 'ok',
      ch: 'infra',
      route: 'infra',
      t: 'Реплика инференса запущена',
      d: `Очередь ${HOST.gpu2} сокращается`,
    });
  },

  incident() {
    const known = xRows('incident').find(({ srv, st }) => srv === HOST.backup && st !== 'Решён');
    if (known) {
      const { id, who } = known;
      toast(`Инцидент ${id} уже открыт, дежурный ${who}`, 'info', toRecord('incident', id));
    } else if (guard('incident', 'create')) {
      const t = `${HOST.backup} не отвечает, резервных копий нет`;
      const { id } = xCreate('incident', xDefaults(ENT.incident!, { t, sev: 'err', srv: HOST.backup }), {
        src: 'mirel',
      });
      toast(`Инцидент ${id} создан`, 'warn', toRecord('incident', id));
    }
  },

  killBots: () => run('killAll'),

  statusReport: () => toast('Статус по проектам отправлен в Slack, канал #management'),

  remindDeals: () =>
    remind({
      type: 'deal',
      rows: () => xShown('deal').filter(isIdleDeal),
      text: 'Менеджеру отправлено напоминание: сделка давно без движения',
      who: ({ owner }) => owner,
      whom: ['менеджеру', 'менеджерам'],
      none: 'Все сделки движутся, напоминать не о чем',
    }),

  dunning: () =>
    remind({
      type: 'invoice',
      rows: () => xShown('invoice').filter(isLate),
      text: REMINDED,
      who: ({ cl }) => cl,
      whom: ['клиенту', 'клиентам'],
      none: 'Просроченных счетов нет',
    }),

  createPO() {
    if (!guard('po', 'create')) return;
    const orders = buyMissing();
    if (!orders.length) return void toast('Всё, что заканчивается, уже заказано', 'info');
    const amount = money(sum(orders.map((order) => order.sum)));
    const made =
      orders.length > 1
        ? `Заказы поставщикам на ${amount} созданы и ждут`
        : `Заказ поставщику на ${amount} создан и ждёт`;
    toast(`${made} согласования`, 'ok', { label: 'Открыть', fn: () => go('erp', 'purchase') });
  },

  rebalance() {
    if (!guard('campaign', 'edit')) return;
    const better = transfer();
    if (!better) return void toast('Переносить больше нечего: остаток бюджета уже распределён', 'info');
    const { from, to, sum } = better;
    move(better);
    undoToast(`Бюджет перераспределён: ${money(sum)} из ${from.ch} в ${to.ch}`, () =>
      move({ from: to, to: from, sum }),
    );
  },

  taskToLogistics() {
    const known = xRows('task').find(({ t, st }) => t === MARGIN && st !== 'done');
    const { id } = known ?? assign(MARGIN, BIZ_BY.logistics?.lead ?? ME.name);
    toast(
      `Задача ${id} ${known ? 'уже поставлена' : 'создана и назначена'}`,
      known ? 'info' : 'ok',
      toRecord('task', id),
    );
  },

  runPlan() {
    if (!WORKFLOW_RUNS.some(({ n }) => n === PLAN))
      WORKFLOW_RUNS.unshift({
        n: PLAN,
        what: 'Сбор данных из CRM, ERP и финансов',
        st: 'wait',
        steps: 3,
        took: '—',
        at: 'только что',
      });
    toast('План выполняется, прогресс видно в разделе «Автоматизации»', 'info');
  },

  sendKp() {
    const deal = dealToOffer();
    if (!deal) return void toast('Все клиенты уже получили предложения', 'info');
    if (!guard('deal', 'edit', deal)) return;
    const isNew = noteOnce('deal', [deal], OFFERED).length > 0;
    const to = `${deal.contact}, ${deal.co}`;
    toast(isNew ? `КП отправлено: ${to}` : `КП уже отправлено: ${to}`, isNew ? 'ok' : 'info');
  },
});
