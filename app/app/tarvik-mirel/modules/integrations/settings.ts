import { HOST, type Integ } from '#data';
import {
  $,
  A,
  btn,
  chart,
  closeDrawer,
  confirmBox,
  fcomp,
  hashStr,
  html,
  type Markup,
  note,
  openDrawer,
  panel,
  patch,
  sel,
  setting,
  stats,
  stp,
  sw,
  tableHTML,
  toast,
  walk,
} from '#kit';
import { silence } from '#record-types/technology/server-panel.ts';
import { can, xGet, xRedraw } from '#records';
import { link } from '#shell';
import { integTile, service } from './service.ts';

const LIMITED =
  'Wildberries ограничил число запросов. Mirel снизил частоту до 1 раза в 5 минут и повторит через 40 минут.';

/** What is wrong with a service, unless the server to blame is gone. */
function trouble(id: string): string | null {
  if (id === 'wb') return LIMITED;
  const server = xGet('server', id === 'hetzner' ? HOST.backup : HOST.gpu2);
  if (server?.st === 'err') return silence(server);
  return server && `${server.id} перегружен, запросы к локальным моделям идут медленнее.`;
}

function state({ id, st = 'ok', sync, rec }: Integ): Markup {
  const why = st !== 'ok' && trouble(id);
  return html`
    ${stats([
      ['Статус', stp(st)],
      ['Синхронизация', sync],
      ['Записей', rec ? fcomp(rec) : '—'],
    ])}
    ${why && note('alert', why, st)}`;
}

const FIELDS = [
  ['orderId', 'Заказ: номер'],
  ['totalPrice', 'Заказ: сумма'],
  ['customer.phone', 'Клиент: телефон'],
  ['status', 'Заказ: статус'],
];

const mapping = ({ n }: Integ): Markup =>
  tableHTML(
    [
      { l: `Поле в ${n}`, r: ([theirs]) => html`<code>${theirs}</code>` },
      {
        l: 'Поле в Mirel',
        r: ([theirs, ours]) =>
          sel(`map-${theirs}`, [ours, 'Не загружать'], ours, html`aria-label="Поле в Mirel: ${theirs}"`),
      },
    ],
    FIELDS,
    { cls: 'dense' },
  );

const option = (title: string, on: boolean): Markup =>
  setting(title, '', sw(on, 'sw', { t1: 'Включено', t0: 'Выключено' }, title));

/** Shows how a connected service is doing, and what can be set. */
export function integConfig(x: Integ): void {
  const { id, n, d, c } = x;
  const mayChange = can('apikey', 'edit');
  openDrawer({
    title: n,
    sub: d,
    head: integTile(x, 44),
    body: html`<div class="stack">
      <div class="stack" id="igState">${state(x)}</div>
      ${panel('Запросов в минуту', chart('spark', walk(40, 120, 0.25, 0, hashStr(id)), { h: 60 }))}
      ${
        mayChange &&
        html`<h3>Сопоставление полей</h3>${mapping(x)}
        <div>
          ${option('Синхронизация включена', true)}
          ${option('Уведомлять об ошибках', true)}
          ${option('Писать изменения обратно в сервис', c === 'erp' || c === 'mkt')}
        </div>`
      }
    </div>`,
    foot: html`
      ${mayChange && btn('Синхронизировать сейчас', { cls: 'pri', icon: 'refresh', a: 'igSync', data: { id } })}
      ${btn('Журнал', { icon: 'list', data: link('integrations', 'logs') })}
      <span class="grow"></span>
      ${mayChange && btn('Отключить', { cls: 'danger', a: 'igOff', data: { id } })}`,
  });
}

A.igSync = ({ dataset: { id } }) => {
  const x = service(id)!;
  // Its server stays down, for as long as there is one.
  Object.assign(x, { sync: 'только что', st: id === 'hetzner' && xGet('server', HOST.backup) ? 'err' : 'ok' });
  patch($('#igState')!, state(x));
  xRedraw();
  toast(`${x.n}: синхронизация запущена`);
};

A.igOff = ({ dataset: { id } }) => {
  const x = service(id)!;
  confirmBox({
    title: `Отключить ${x.n}?`,
    text: 'Данные перестанут обновляться. Уже загруженные записи останутся в Tarvik Mirel.',
    ok: 'Отключить',
    danger: true,
    onOk() {
      x.on = false;
      closeDrawer();
      xRedraw();
      toast(`${x.n} отключён`, 'info');
    },
  });
};
