import { type Approval, KS2, lineSum, ME, SMETA, type WorkAct } from '#data';
import {
  A,
  btn,
  closeModal,
  dateStr,
  empty,
  fmx,
  html,
  type Markup,
  money,
  note,
  openModal,
  tableHTML,
  toast,
} from '#kit';
import { can, guard, xAsk, xCreate, xGet, xUpdate } from '#records';
import { attempt } from '#records/engine/attempt.ts';
import { refresh } from '#shell';
import { acceptedBefore, OWN_FORCES, objectName, setAct } from './acts.ts';
import { overrun } from './money.ts';

/** The work of an act beside the estimate of its object. */
function volumes(act: WorkAct): Markup {
  const rows = (SMETA[act.obj] ?? []).map((planned, i) => {
    const line = act.lines[i] ?? { ...planned, q: 0 };
    const before = acceptedBefore(act, planned.n);
    return { planned, line, before, left: planned.q - before - line.q };
  });
  if (!rows.length) return empty('file', 'Сметы нет', 'В акте нет работ: принимать и оплачивать нечего');
  return tableHTML(
    [
      { l: 'Работа', r: ({ planned }) => planned.n },
      { l: 'По смете', r: ({ planned }) => fmx(planned.q), num: true },
      { l: 'Принято ранее', r: ({ before }) => fmx(before), num: true },
      { l: 'В этом акте', r: ({ line }) => html`<b>${fmx(line.q)}</b>`, num: true },
      { l: 'Остаток', r: ({ left }) => html`<span class="${left < 0 && 'toned err'}">${fmx(left)}</span>`, num: true },
      { l: 'Сумма', r: ({ line }) => money(lineSum(line), { full: true }), num: true },
    ],
    rows,
  );
}

A.ks2Open = ({ dataset: { id } }) => {
  const act = KS2.find((one) => one.id === id);
  if (!act) return;
  const object = xGet('cobj', act.obj);
  const isOpen = act.st === 'check' && object && can('cobj', 'edit', object);
  openModal({
    title: `Акт ${act.id} · ${act.per}`,
    sub: `${objectName(act)} · ${act.by}`,
    size: 'lg',
    body: html`<div class="stack">
      ${volumes(act)}
      <div class="row"><span class="grow">Итого по акту</span><b class="num">${money(act.sum, { full: true })}</b></div>
      ${act.why && note('alert', act.why, 'err')}
    </div>`,
    foot: isOpen
      ? html`${btn('Вернуть на доработку', { a: 'ks2Rej', data: { id } })}
        ${btn('Подписать и передать в оплату', { cls: 'pri', icon: 'check', a: 'ks2Sign', data: { id }, disabled: !act.sum })}`
      : btn('Закрыть', { a: 'closeModal' }),
  });
};

/** The act with its object, as long as the user may decide on it. Whoever comes too late hears so. */
function undecided(id?: string) {
  const act = KS2.find((one) => one.id === id);
  const object = xGet('cobj', act?.obj);
  if (act?.st === 'check' && object) return guard('cobj', 'edit', object) && { act, object };
  toast('Этот акт уже не на проверке', 'warn');
}

/** Asks for the payment of an act. Returns nothing when that went wrong. */
function askPayment({ id, by, sum }: WorkAct): Approval | undefined {
  const request: Omit<Approval, 'id'> = {
    t: `Оплата ${id}, ${by}`,
    type: 'Платёж',
    sum,
    biz: 'logistics',
    due: dateStr(3),
    who: ME.name,
    why: 'Акт КС-2 подписан технадзором',
  };
  return attempt(() => xCreate('approval', request, { silent: true, norefresh: true }));
}

A.ks2Sign = ({ dataset }) => {
  const found = undecided(dataset.id);
  if (!found) return;
  const { act, object } = found;
  const spent = object.spent + act.sum;
  const wrong = overrun({ ...object, spent });
  if (wrong) return toast(wrong.spent, 'warn');
  // The request comes first: what nobody will pay isn't signed.
  if (!askPayment(act)) return toast(`Запрос на оплату не создан, поэтому акт ${act.id} не подписан`, 'err');
  xUpdate('cobj', object.id, { spent }, { entry: ['Подписал акт КС-2', act.id, 'info'], norefresh: true });
  setAct(act.id, { ...act, st: 'signed', at: Date.now() });
  closeModal();
  refresh();
  toast(`Акт ${act.id} подписан: ${money(act.sum)} ушло на согласование оплаты`);
};

A.ks2Rej = ({ dataset: { id } }) => {
  const found = undecided(id);
  if (!found) return;
  const whither = found.act.by === OWN_FORCES ? 'на доработку' : 'подрядчику';
  closeModal();
  xAsk({
    title: `Вернуть акт ${id}?`,
    fields: [
      {
        k: 'why',
        l: 'Что исправить',
        t: 'textarea',
        req: true,
        w: 2,
        def: 'Объём бетонирования превышает фактический по исполнительной съёмке',
      },
    ],
    ok: `Вернуть ${whither}`,
    danger: true,
    onOk({ why }) {
      const found = undecided(id);
      if (!found) return;
      setAct(found.act.id, { ...found.act, st: 'rej', why });
      refresh();
      toast(`Акт возвращён ${whither} с замечаниями`, 'info');
    },
  });
};
