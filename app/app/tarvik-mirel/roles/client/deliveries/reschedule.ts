import { B2B_SLOTS, CL, type ClientOrder, isOpenB2b } from '#data';
import { A, dDiff, fmtD, toast } from '#kit';
import { pastDayMsg } from '#record-types/today.ts';
import { cmPush, guardChange, xAsk, xGet, xNotify, xRedraw } from '#records';

/** The order of that id while it is still to come. */
function coming(id?: string): ClientOrder | undefined {
  const r = xGet('b2b', id);
  if (r && isOpenB2b(r)) return r;
  toast(`Заказ ${id} уже доставлен или отменён`, 'warn');
}

/** The client asks for another time of delivery. The manager decides, so the order stays as it is. */
A.clResched = ({ dataset: { id } }) => {
  const r = guardChange('client') && coming(id);
  if (!r) return;
  xAsk({
    title: 'Изменить время доставки',
    sub: r.id,
    ok: 'Отправить запрос',
    fields: [
      { k: 'date', l: 'Дата', t: 'date', req: true, def: r.date, check: pastDayMsg },
      {
        k: 'slot',
        l: 'Время',
        t: 'select',
        opts: B2B_SLOTS,
        seg: true,
        def: r.slot,
        check: (slot, { date }) =>
          slot === r.slot && dDiff(date) === dDiff(r.date) ? 'Доставка и так назначена на это время' : undefined,
      },
    ],
    onOk({ date, slot }) {
      if (!coming(id)) return;
      const time = `${fmtD(date)}, ${slot}`;
      cmPush('b2b', r.id, `Клиент просит перенести доставку на ${time}`, CL.contact);
      const t = `${CL.co} просит перенести доставку ${r.id}`;
      xNotify({ ic: 'truck', sev: 'warn', t, d: `На ${time}`, route: 'crm', rec: ['b2b', r.id] });
      xRedraw('b2b', r.id);
      toast('Запрос отправлен менеджеру. Подтверждение придёт в чат заказа');
    },
  });
};
