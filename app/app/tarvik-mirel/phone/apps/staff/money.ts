/*
 * Shows a self-employed worker's earnings and lets them withdraw what is payable. The screen puts
 * together the available sum, the tax note, shifts awaiting the client's confirmation and earlier
 * payouts. The foot button starts sPayout, which asks for a sum, checks it against the current
 * balance and passes it to payOut.
 */
import { type StaffShift, TAX } from '#data';
import { A, dStore, fmtD, fmx, fnum, html, inFull, type Markup, MONTHS_N, monthDay, note, toast, today0 } from '#kit';
import { isToConfirm } from '#record-types/outstaffing/hours.ts';
import { payable, payOut } from '#record-types/outstaffing/payout.ts';
import { xAsk } from '#records';
import { mBtn, mCard, mHead, mRow, mSec } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';
import { OWN_CARD, S_CARD, sMine, sWorker } from './own.ts';

/** By which day of the next month the tax office tells self-employed people what to pay, and by which they do. */
const [NOTICE, PAY] = [12, 28];

function taxes(): string {
  // Rates and the yearly limit come from TAX, so the text follows that table. The limit is shown
  // in millions: 2 400 000 becomes 2.4.
  const { npdCo, npdFl, npdLim } = TAX.ru();
  return `Вы работаете как самозанятый. Чек на каждую выплату Tarvik Staff формируется в «Мой налог» автоматически. Налог на профессиональный доход начисляет ФНС: ${fmx(npdCo)}% с выплат от компаний и ИП (с оплат от физлиц — ${fmx(npdFl)}%). Уведомление о сумме придёт в «Мой налог» до ${NOTICE}-го числа, заплатить нужно до ${PAY}-го числа следующего месяца (с выходного — на ближайший рабочий день). Доход самозанятого — не больше ${fnum(npdLim / 1e6, 1)} млн ₽ в год.`;
}

const waiting = ({ date, cl, hrs, earned }: StaffShift): Markup =>
  mRow({ icon: 'clock', tone: 'warn', title: inFull(earned), sub: `${fmtD(date)} · ${cl} · ${fmx(hrs)} ч` });

/** What was paid before, by the day of the month. */
const PAID = [
  [15, 96_800],
  [8, 112_300],
  [1, 88_400],
] as const;

function paid(): Markup[] {
  // On the 14th of May all three payouts are dated in April; from the 15th on, all are in May.
  // This relies on PAID beginning with its latest day.
  const today = today0();
  // All of one month, which the first of these days closes.
  const month = today.getDate() < PAID[0][0] ? -1 : 0;
  return PAID.map(([day, sum]) =>
    mRow({
      icon: 'check',
      tone: 'ok',
      title: inFull(sum),
      sub: `${dStore(monthDay(today, month, day))} · ${S_CARD} · чек в «Мой налог»`,
    }),
  );
}

function money(): Markup {
  const worker = sWorker();
  const head = mHead('Деньги', MONTHS_N[today0().getMonth()]);
  // The sections below need the worker's record, so without one the screen ends at a zero balance.
  if (!worker) return html`${head}${mCard('Доступно к выводу', html`<p class="value">${inFull(0)}</p>`)}`;
  return html`${head}
    ${mCard(
      'Доступно к выводу',
      html`<p class="value">${inFull(payable(worker))}</p><p class="muted">${fmx(worker.hrs)} ч за месяц · выплата: ${S_CARD}</p>`,
    )}
    ${note('info', taxes())}
    ${mSec('Ждут подтверждения клиента', sMine().filter(isToConfirm).map(waiting))}
    ${mSec('Выплаты', paid())}`;
}

MS.s_money = {
  title: 'Деньги',
  app: 'staff',
  tab: 's_money',
  desc: 'Заработок исполнителя-самозанятого: доступно к выводу, ждёт подтверждения клиента, история выплат с чеками «Мой налог» и вывод на карту по СБП.',
  hints: ['Доступно к выводу', 'Вывод на карту', 'Чеки «Мой налог»'],
  type: 'osshift',
  render: money,
  foot: () => !!sWorker() && mBtn('Вывести на карту', { a: 'sPayout' }),
};

A.sPayout = () => {
  // Only whole roubles are paid out.
  const owed = () => {
    // A function rather than a value, because the balance can change while the dialog is open; the
    // check then compares with the balance of that moment. A payable 1234.80 gives 1234, and no
    // worker gives 0.
    const worker = sWorker();
    return worker ? Math.floor(payable(worker)) : 0;
  };
  if (owed() <= 0) return toast('Пока нечего выводить', 'info');
  xAsk({
    title: 'Вывод на карту',
    sub: `${OWN_CARD}, по СБП\u00a0— деньги придут за минуту`,
    ok: 'Вывести',
    fields: [
      {
        k: 'sum',
        l: 'Сумма',
        t: 'money',
        req: 'Введите сумму',
        def: owed(),
        hint: `Доступно ${inFull(owed())}, комиссии нет`,
        check(typed: number) {
          // Rounds just as onOk does, so the sum checked is the sum paid. With 1000 owed, 1000.4
          // passes as 1000, while 1000.5 becomes 1001 and is refused; 0.4 becomes 0 and is refused
          // too.
          const sum = Math.round(typed);
          if (sum <= 0) return 'Введите сумму';
          if (sum > owed()) return 'Сумма больше доступной';
        },
      },
    ],
    onOk({ sum }) {
      const whole = Math.round(sum);
      // The worker can be taken for granted here: without one owed gives 0, and the check refuses
      // every sum above that.
      payOut(sWorker()!, whole, 'По СБП');
      toast(`${inFull(whole)} отправлено на карту. Чек сформирован в «Мой налог»`);
    },
  });
};
