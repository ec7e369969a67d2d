/*
 * Registers in DO the deeds that the assistant offers as buttons. Most are built by deed(), which
 * checks the right named by may, then asks idle whether there is still something to do, and only
 * then calls run; the same two checks tell whether a button can be used. Reminders and tasks come
 * from reminding() and giving(), which take just what differs. State lives in the records and in
 * stores such as replicas, and idle reads it anew at each call. Importing offer.ts is for its
 * effect alone.
 */
import { BIZ_BY, BOTS, HOST, type Incident, inBiz, isIdleDeal, isOpenIncident, isOverdue, ME } from '#data';
import { money, run, sum, toast } from '#kit';
import { INFERENCE, overloaded } from '#modules/infra/inference.ts';
import { replicas } from '#modules/infra/kubernetes.ts';
import { move, transfer } from '#modules/marketing/transfer.ts';
import { REMINDED } from '#record-types/finance/invoice.ts';
import { ENT, undoToast, xAudit, xCreate, xDefaults, xEvent, xGet, xOpen, xRedraw, xRows } from '#records';
import { DO, go } from '#shell';
import { giving } from './assign.ts';
import { deed, toRecord } from './deed.ts';
import { reminding } from './note.ts';
import './offer.ts';
import { planned } from './plan.ts';
import { buyMissing, runningOut } from './purchase.ts';

/** The incident that is open since there are no backups. */
const noBackups = (): Incident | undefined => xRows('incident').find((r) => r.srv === HOST.backup && isOpenIncident(r));

DO.scaleGpu = deed({
  may: () => ['server', 'edit'],
  // While the queue is overloaded this gives false, which means that there is work; otherwise it
  // gives the message for the user. The other deeds use the same pattern.
  idle: () => !overloaded() && ['Инференс справляется с очередью, вторая реплика уже не нужна'],
  run() {
    // Sets the number to 2 instead of adding one, so repeating it starts no third replica. The
    // spread keeps the numbers of the other services.
    replicas.set({ ...replicas.get(), [INFERENCE]: 2 });
    xAudit('Запустил вторую реплику', INFERENCE);
    xRedraw();
    toast(`Запускаю вторую реплику инференса на ${HOST.gpu1}. DevOps-агент сообщит о результате`);
    // The object after the delay is handed to xEvent as its argument, 2.6 seconds later.
    setTimeout(xEvent, 2600, {
      ic: 'server',
      sev: 'ok',
      ch: 'infra',
      route: 'infra',
      t: 'Реплика инференса запущена',
      d: `Очередь ${HOST.gpu2} сокращается`,
    });
  },
});

DO.incident = deed({
  may: () => ['incident', 'create'],
  idle() {
    const known = noBackups();
    if (known) return [`Инцидент ${known.id} уже открыт, дежурный ${known.who}`, toRecord('incident', known.id)];
    // Without an open incident, one is needed only while the server is in the state "err". A
    // server that isn't found counts as having no error.
    return xGet('server', HOST.backup)?.st !== 'err' && [`${HOST.backup} снова отвечает`];
  },
  run() {
    const t = `${HOST.backup} не отвечает, резервных копий нет`;
    const { id } = xCreate('incident', xDefaults(ENT.incident!, { t, sev: 'err', srv: HOST.backup }), { src: 'mirel' });
    toast(`Инцидент ${id} создан`, 'warn', toRecord('incident', id));
  },
});

DO.openIncident = deed({
  may: () => ['incident', 'view'],
  idle: () => !noBackups() && ['Инцидент уже решён'],
  // The incident is there, because deed() calls run right after idle has found it.
  run: () => xOpen('incident', noBackups()!.id),
});

DO.killBots = deed({
  idle: () => !BOTS.some(({ on }) => on) && ['Все боты уже остановлены'],
  // The inner run is the function imported from the kit, not this property, so the deed doesn't
  // call itself.
  run: () => run('killAll'),
});

DO.statusReport = deed({ run: () => toast('Статус по проектам отправлен в Slack, канал #management') });

DO.remindDeals = reminding({
  type: 'deal',
  rows: (biz) => xRows('deal').filter((r) => isIdleDeal(r) && inBiz(r.biz, biz)),
  text: 'Менеджеру отправлено напоминание: сделка давно без движения',
  who: ({ owner }) => owner,
  whom: ['менеджеру', 'менеджерам'],
  none: 'Все сделки движутся, напоминать не о чем',
});

// Like the reminder for deals, but it goes to the client of each overdue invoice and not to an
// owner among the staff.
DO.dunning = reminding({
  type: 'invoice',
  rows: (biz) => xRows('invoice').filter((r) => isOverdue(r) && inBiz(r.biz, biz)),
  text: REMINDED,
  who: ({ cl }) => cl,
  whom: ['клиенту', 'клиентам'],
  none: 'Просроченных счетов нет',
});

DO.createPO = deed({
  may: () => ['po', 'create'],
  idle: () => !runningOut().length && ['Всё, что заканчивается, уже заказано'],
  run() {
    const orders = buyMissing();
    const amount = money(sum(orders.map((order) => order.sum)));
    // Both forms end so that the word added in the message below fits one order as well as
    // several.
    const made =
      orders.length > 1
        ? `Заказы поставщикам на ${amount} созданы и ждут`
        : `Заказ поставщику на ${amount} создан и ждёт`;
    toast(`${made} согласования`, 'ok', { label: 'Открыть', fn: () => go('procurement', 'po') });
  },
});

DO.rebalance = deed({
  may: () => ['campaign', 'edit'],
  idle: () => !transfer() && ['Переносить больше нечего: остаток бюджета уже распределён'],
  run() {
    // Taken once and before move(), which changes the budgets that transfer() reckons with.
    // Undoing needs these same campaigns and this sum: 50 000 from A to B goes back as 50 000 from
    // B to A.
    const better = transfer()!;
    const { from, to, sum } = better;
    move(better);
    undoToast(`Бюджет перераспределён: ${money(sum)} из «${from.n}» в «${to.n}»`, () =>
      move({ from: to, to: from, sum }),
    );
  },
});

// The title and the person are also how giving() recognises a task that is still open. Changing
// the wording would let a second one be created beside it.
DO.taskToLogistics = giving(() => ({
  t: 'Вернуть маржу Tarvik Logistics: топливо, простои и возвраты',
  who: BIZ_BY.logistics?.lead ?? ME.name,
}));

DO.runPlan = giving(planned);
