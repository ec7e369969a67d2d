/*
 * Sets up the work orders of a car service: form, list, status steps, figures and a tab with the
 * posts. An order goes from new through approval to work and done, and may skip the approval. The
 * posts are kept apart from the orders, in plan.ts, and two hooks tie them together: endStay runs
 * on an update and backToBay on a restore. plan.ts is imported statically for that reason, so the
 * hooks are there even if the tab, which comes through a dynamic import, hasn't been opened.
 */
import { AWO, AWO_ST, MECHANICS, type WorkOrder } from '#data';
import { html, inStatus, late, money, named, plural, sum, toast } from '#kit';
import { lic, xSetStatus } from '#records';
import { vmod } from '../engine/vmod.ts';
import { backToBay, endStay } from './plan.ts';

const { autoBays } = late(() => import('./bays.ts'));

declare module '#records/descriptor/field.ts' {
  interface Rows {
    awo: WorkOrder;
  }
}

/**
 * An order that is neither done nor in work, so a new one or one awaiting approval, gets 'warn'.
 */
const lead = lic<WorkOrder>(({ st }) => (st === 'done' ? 'ok' : st === 'work' ? 'acc' : 'warn'), 'car');

vmod<WorkOrder>({
  id: 'auto',
  about: 'Заказ-наряды, мастера, запчасти и согласование работ',
  n: 'Заказ-наряды СТО',
  icon: 'car',
  createL: 'Заказ-наряд',
  kw: 'автосервис сто заказ-наряд мастер запчасти диагностика ремонт',
  listL: 'Заказ-наряды',
  sub: 'Заказ-наряды, мастера, запчасти со склада и согласование работ с клиентом',
  help: 'Приём автомобиля, заказ-наряды, согласование работ с клиентом в WhatsApp, запчасти со склада, выдача и оплата.',

  ent: {
    type: 'awo',
    one: 'Заказ-наряд',
    many: 'Заказ-наряды',
    forms: ['заказ-наряд', 'заказ-наряда', 'заказ-нарядов'],
    nw: 'Новый заказ-наряд',
    g: 'm',
    icon: 'car',
    personal: true,
    rows: () => AWO,
    newId: 'ЗН-',
    title: ({ car, plate }) => `${car}, ${plate}`,
    sub: ({ works, master }) => `${works} · ${master}`,
    lead,
    // The owner is given by name, exactly as it is chosen from MECHANICS in the form.
    owner: ({ master }) => master,
    fields: [
      { k: 'car', l: 'Автомобиль', req: true, max: 60 },
      { k: 'plate', l: 'Госномер', req: true, max: 12, ph: 'А777ВС 77' },
      { k: 'cl', l: 'Клиент', req: true, max: 60 },
      { k: 'works', l: 'Работы', t: 'textarea', rows: 2, w: 2, req: true, max: 300 },
      { k: 'master', l: 'Мастер', t: 'select', opts: MECHANICS, def: MECHANICS[0] },
      { k: 'sum', l: 'Сумма', t: 'money', min: 0, def: 0 },
      { k: 'st', l: 'Статус', t: 'select', opts: AWO_ST, def: 'new', ro: true },
    ],
    cols: [
      { k: 'car', w: 240, r: (r) => named(lead(r, 28), r.car, html`<code>${r.plate}</code>`) },
      'cl',
      'master',
      'sum',
      'st',
    ],
    status: { k: 'st', hideField: true, next: { new: ['agree', 'work'], agree: ['work'], work: ['done'], done: [] } },
    acts: [
      {
        l: 'Отправить смету клиенту',
        icon: 'send',
        // Also offered while approval is pending, so that an estimate can be sent once more. From
        // 'work' on there is nothing left to approve.
        when: ({ st }) => st === 'new' || st === 'agree',
        run: sendEstimate,
      },
    ],
    onUpdate: endStay,
    onRestore: backToBay,
  },

  kpis: (rows) => {
    // Whatever isn't done counts as being in the service, including orders that are new or await
    // approval. With 8 orders of which 3 are done, that is 5.
    const there = rows.length - inStatus(rows, 'done');
    return [
      ['В работе', there, plural(there, 'автомобиль', 'автомобиля', 'автомобилей'), 'car'],
      ['Выручка за неделю', money(2_840_000), '+7% к прошлой', 'coins'],
      ['Средний чек', money(sum(rows.map((r) => r.sum)) / (rows.length || 1)), 'по заказ-нарядам', 'receipt'],
      ['Загрузка постов', '82%', '4 поста', 'gauge'],
    ];
  },
  mirel: () =>
    'колодки Brembo для Camry 70 заканчиваются: осталось 2 комплекта при расходе 5 в неделю. Заявка поставщику готова.',
  statT: 'Суммы заказ-нарядов',
  statF: money,
  // One bar per order, not per car: two orders for the same car give two bars with the same label.
  stats: (rows) => rows.map((r) => ({ l: r.car, v: r.sum })),

  work: [['bays', 'Подъёмники', autoBays]],
});

/**
 * Declared as a function, so it can be handed to vmod further up. The parameter sum is the amount
 * of this order and hides the imported sum() here.
 */
function sendEstimate({ id, sum }: WorkOrder): void {
  xSetStatus('awo', id, 'agree');
  toast(`Смета на ${money(sum, { full: true })} отправлена клиенту в WhatsApp`);
}
