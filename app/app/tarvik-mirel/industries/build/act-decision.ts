/*
 * Lets a user sign an act of completed work or send it back. Both actions begin with undecided,
 * which requires the act to be in 'check', its object to exist and the user to have the right to
 * edit that object. Signing requests the payment, adds the sum to the object's spending and then
 * marks the act; rejecting asks for a reason first and stores it with the act.
 */
import { ME, type WorkAct } from '#data';
import { A, closeModal, dateStr, money, toast } from '#kit';
import { guard, xAsk, xCreate, xGet, xUpdate } from '#records';
import { attempt } from '#records/engine/attempt.ts';
import { refresh } from '#shell';
import { actSeen, keepAct, OWN_FORCES } from './acts.ts';
import { overrun } from './money.ts';

/** The act with its object, as long as the user may decide on it. Whoever comes too late hears so. */
function undecided(id?: string) {
  // The result is false when guard refuses and undefined after the toast. Callers test for both at
  // once and stop.
  const act = actSeen(id);
  const object = xGet('cobj', act?.obj);
  if (act?.st === 'check' && object) return guard('cobj', 'edit', object) && { act, object };
  toast('Этот акт уже не на проверке', 'warn');
}

/** Asks for the payment of an act. Returns nothing when that went wrong. */
const askPayment = ({ id, by, sum }: WorkAct) =>
  attempt(() =>
    xCreate(
      'approval',
      {
        t: `Оплата ${id}, ${by}`,
        type: 'Платёж',
        sum,
        biz: 'logistics',
        due: dateStr(3),
        who: ME.name,
        why: 'Акт КС-2 подписан технадзором',
      },
      { quiet: true },
    ),
  );

A.ks2Sign = ({ dataset: { id } }) => {
  const found = undecided(id);
  if (!found) return;
  const { act, object } = found;
  const spent = object.spent + act.sum;
  // The budget is tested with the act already added: 40 million spent and an act of 5 million are
  // checked as 45. This precedes the payment request, so an act that fails here leaves no request
  // behind.
  const wrong = overrun({ ...object, spent });
  if (wrong) return toast(wrong.spent, 'warn');
  // The request comes first: what nobody will pay isn't signed.
  if (!askPayment(act)) return toast(`Запрос на оплату не создан, поэтому акт ${id} не подписан`, 'err');
  // Reached only once the request exists. Spending and act change together from here on; the act
  // leaves 'check', so a second click can't add its sum again.
  xUpdate('cobj', object.id, { spent }, { entry: ['Подписал акт КС-2', act.id, 'info'] });
  keepAct({ ...act, st: 'signed', at: Date.now() });
  closeModal();
  toast(`Акт ${id} подписан: ${money(act.sum)} ушло на согласование оплаты`);
};

A.ks2Rej = ({ dataset: { id } }) => {
  const found = undecided(id);
  if (!found) return;
  // Acts of the own workforce go back for rework, the others to the contractor. The button and the
  // final toast share this wording.
  const whereTo = found.act.by === OWN_FORCES ? 'на доработку' : 'подрядчику';
  closeModal();
  xAsk({
    title: `Вернуть акт ${id}?`,
    fields: [
      {
        k: 'why',
        l: 'Что исправить',
        t: 'textarea',
        req: true,
        def: 'Объём бетонирования превышает фактический по исполнительной съёмке',
      },
    ],
    ok: `Вернуть ${whereTo}`,
    danger: true,
    onOk({ why }) {
      // Checked once more, since somebody may have signed or returned the act while the reason was
      // being typed. The fresh act is the one that gets stored.
      const found = undecided(id);
      if (!found) return;
      keepAct({ ...found.act, st: 'rej', why });
      refresh();
      toast(`Акт возвращён ${whereTo} с замечаниями`, 'info');
    },
  });
};
