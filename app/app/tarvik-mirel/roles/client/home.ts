/*
 * Builds the client's start page as one piece of markup: key figures, the next delivery and the
 * last orders in the wide column, credit, manager and quick actions in the narrow one. No state is
 * kept here: home calls the section functions anew each time, and they read orders, debt and
 * invoices at that moment. A section or button that doesn't apply turns into a false or undefined
 * value in the template instead of markup. Buttons carry only links or action names such as
 * clTicket and clRepeat. The credit ring is exported, so its size and line width are left to the
 * caller.
 */
import { B2B_ST, CL, type ClientOrder, clDebt, clInvoices, creditLeft, isOpenB2b, isOverdue } from '#data';
import {
  av,
  btn,
  count,
  empty,
  fmtD,
  html,
  item,
  type KeyFigure,
  kpi,
  type Markup,
  money,
  named,
  panel,
  pillOf,
  ring,
  says,
  sum,
  tile,
} from '#kit';
import { can, changeButton, createButton, mayChange, opens, xLead, xRows } from '#records';
import { chatLink, link } from '#shell';
import { comes, coming } from './deliveries/deliveries.ts';

/** What the client had bought this year before the first order that is known here. */
const BOUGHT_BEFORE = 212_000_000;

/**
 * The one gate for debt and credit on this page: the debt figure, the credit panel and two of the
 * quick actions depend on it. Yearly purchases and the sums of orders are shown without it.
 */
const seesMoney = (): boolean => can('invoice', 'view');

/** How the client's dealings with the holding stand. */
function dealings(): Markup[] {
  const orders = xRows('b2b');
  // Orders in every state but 'cancel' count, also those not yet delivered or paid. With one order
  // of 3,000,000 and a cancelled one of 1,000,000 the figure is 215,000,000.
  const bought = BOUGHT_BEFORE + sum(orders.filter(({ st }) => st !== 'cancel').map((r) => r.sum));
  // Without the right to see invoices the second entry is false instead of a figure, which is why
  // the type allows it.
  const all: (KeyFigure | false)[] = [
    {
      label: 'Заказов в работе',
      value: orders.filter(isOpenB2b).length,
      icon: 'cart',
      data: link('client', 'orders'),
    },
    seesMoney() && {
      label: 'К оплате',
      value: money(clDebt()),
      dl: clInvoices().some(isOverdue) ? 'есть просроченные' : 'в срок',
      icon: 'wallet',
      data: link('client', 'invoices'),
    },
    { label: 'Ваша скидка', value: `${CL.disc}%`, dl: `по договору ${CL.contract}`, icon: 'percent' },
    { label: 'Закупки за год', value: money(bought), d: 18, dl: 'к прошлому году', icon: 'chart' },
  ];
  // The false entry has to go before kpi is called, because kpi draws figures only.
  return all.filter((figure) => figure !== false).map(kpi);
}

/** What the warehouse or a driver has in hand and comes first. */
function nextDelivery(): Markup | undefined {
  // Deliveries that are still in 'conf' are passed over, and the first of the others is taken, so
  // the order in which coming() lists them decides which one is the nearest. If there is none, the
  // whole panel is left out.
  const next = coming().find(({ st }) => st !== 'conf');
  if (!next) return;
  const { id, addr, st } = next;
  return panel(
    'Ближайшая доставка',
    html`<div class="row">
      ${named(tile('truck', 'acc', 40), `${id} · ${comes(next)}`, addr)}
      ${pillOf(B2B_ST, st)}
      ${btn('Отследить', { icon: 'mappin', data: link('client', 'track') })}
    </div>`,
  );
}

const line = (r: ClientOrder): Markup =>
  item(
    html`${named(
      xLead('b2b', r, 32),
      `${r.id} · ${count(r.lines.length, 'позиция', 'позиции', 'позиций')}`,
      `${fmtD(r.date)} · ${r.addr}`,
    )}${pillOf(B2B_ST, r.st)}<b class="num">${money(r.sum)}</b>`,
    opens('b2b', r.id),
  );

function lastOrders(): Markup {
  const orders = xRows('b2b');
  // The search goes through all orders, not just the four that are listed: if only the sixth is
  // done, that one is offered for repeating though it isn't on the page. With no done order there
  // is no button.
  const done = orders.find(({ st }) => st === 'done');
  return panel(
    'Последние заказы',
    orders.length
      ? orders.slice(0, 4).map(line)
      : empty(
          'cart',
          'Заказов пока нет',
          'Выберите товары в каталоге',
          btn('Каталог', { data: link('client', 'catalog') }),
        ),
    {
      flush: true,
      acts:
        done &&
        createButton('b2b', 'Повторить последний', { icon: 'repeat', cls: 'sm', a: 'clRepeat', data: { id: done.id } }),
    },
  );
}

/** How much of the credit limit the debt takes, in the colour of how near that is. */
export function creditRing(size: number, width: number): Markup {
  // The share isn't capped here, so a debt above the limit gives more than 1; only the arc is held
  // at 100. A debt of 7 million against a limit of 10 million gives 0.7, a warning colour and an
  // arc of 70. Both bounds are exclusive: exactly 0.85 is still a warning, exactly 0.6 still the
  // accent colour. The limit must not be zero.
  const share = clDebt() / CL.limit;
  const color = share > 0.85 ? 'var(--bad-mark)' : share > 0.6 ? 'var(--warn-mark)' : 'var(--accent)';
  return ring(Math.min(100, share * 100), size, width, color);
}

const left = (limit: number): Markup => html`<div class="row">
  ${creditRing(64, 7)}
  <div class="grow"><b class="value num">${money(creditLeft())}</b><p class="muted">доступно из ${money(limit)}</p></div>
</div>`;

function credit(): Markup {
  // A limit of zero, or none, is shown as a sentence, which also keeps creditRing from dividing by
  // zero.
  const { limit, terms, contract } = CL;
  return panel('Кредитный лимит', limit ? left(limit) : html`<p>Лимит не установлен</p>`, {
    foot: html`<span class="muted">${terms} по договору ${contract}</span>`,
  });
}

function manager(): Markup {
  // When there is no chat to link to, only the button for writing disappears; the one for calling
  // stays.
  const write = chatLink(CL.chat);
  const { mgr, mgrPh } = CL;
  return panel(
    'Ваш менеджер',
    html`<div class="stack">
      ${named(av(mgr, 44), mgr, 'Директор по продажам Tarvik Retail')}
      <span class="dotted ok">в сети, отвечает за 15 минут</span>
    </div>`,
    {
      foot: html`${write && changeButton('client', 'Написать', { icon: 'msg', cls: 'pri', data: write })}${btn('Позвонить', { icon: 'call', data: says(`Звонок менеджеру: ${mgr} ${mgrPh}`, 'info') })}`,
    },
  );
}

/**
 * The third element of each entry is what a press does, or a falsy value when the user lacks the
 * right. Such an entry passes through the map as that value and no item is made for it. The price
 * list has no condition.
 */
const quickActions = (): Markup =>
  panel(
    'Быстрые действия',
    (
      [
        ['wallet', 'Оплатить счета', seesMoney() && link('client', 'invoices')],
        ['scale', 'Акт сверки', seesMoney() && { a: 'clRecon' }],
        ['tag', 'Прайс-лист', { a: 'clPrice' }],
        ['lifebuoy', 'Сообщить о проблеме', mayChange('client') && { a: 'clTicket' }],
      ] as const
    ).map(([icon, label, use]) => use && item(named(tile(icon, 'mute'), label), use)),
    { flush: true },
  );

export const home = (): Markup => html`<div class="grid">
  <div class="stack c8"><div class="kpis">${dealings()}</div>${nextDelivery()}${lastOrders()}</div>
  <div class="stack c4">${seesMoney() && credit()}${manager()}${quickActions()}</div>
</div>`;
