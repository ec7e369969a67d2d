/*
 * Builds the settings drawer of a service and applies what is changed in it. integConfig draws the
 * drawer, whose controls carry the id of the service in their data attributes; the handlers put
 * into FN and A read it back from there. Switches, field choices and a manual sync go through
 * change, which stores the new values and redraws the state block and the views behind, so the
 * drawer stays open. Disconnecting bypasses it, because it closes the drawer. The handlers check
 * the right to edit themselves, besides the controls being left out for those who lack it.
 */
import { HOST, type Integ } from '#data';
import {
  $,
  A,
  btn,
  chart,
  closeDrawer,
  confirmBox,
  FN,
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
import { can, guard, xGet, xRedraw } from '#records';
import { link } from '#shell';
import { freshness, integTile, service, setService } from './service.ts';

const LIMITED =
  'Wildberries ограничил число запросов. Mirel снизил частоту до 1 раза в 5 минут и повторит через 40 минут.';

/** What is wrong with a service, unless the server to blame is gone. */
function trouble(id: string): string | null {
  if (id === 'wb') return LIMITED;
  // An id other than wb and hetzner is put down to HOST.gpu2, so a service new to this list gets
  // the text about local models.
  const server = xGet('server', id === 'hetzner' ? HOST.backup : HOST.gpu2);
  // A server that is down has its own explanation; with another status it counts as overloaded.
  // Without a server the result is falsy, and state shows no note.
  if (server?.st === 'err') return silence(server);
  return server && `${server.id} перегружен, запросы к локальным моделям идут медленнее.`;
}

function state(x: Integ): Markup {
  const { id, st = 'ok', rec } = x;
  const why = st !== 'ok' && trouble(id);
  return html`
    ${stats([
      ['Статус', stp(st)],
      ['Синхронизация', freshness(x)],
      ['Записей', rec ? fcomp(rec) : '—'],
    ])}
    ${why && note('alert', why, st)}`;
}

/**
 * The first entry is the key under which a choice is kept in `set`, the second the label and the
 * choice until another is made.
 */
const FIELDS = [
  ['orderId', 'Заказ: номер'],
  ['totalPrice', 'Заказ: сумма'],
  ['customer.phone', 'Клиент: телефон'],
  ['status', 'Заказ: статус'],
];

const mapping = ({ id, n, set }: Integ): Markup =>
  tableHTML(
    [
      { l: `Поле в ${n}`, r: ([theirs]) => html`<code>${theirs}</code>` },
      {
        l: 'Поле в Mirel',
        // The name of the foreign field goes in first because igMap reads it back as the id of the
        // select. Choosing 'Не загружать' for status thus stores it as set.status.
        r: ([theirs, ours]) =>
          sel(
            theirs,
            [ours, 'Не загружать'],
            String(set?.[theirs] ?? ours),
            html`aria-label="Поле в Mirel: ${theirs}" data-ch="igMap" data-id="${id}"`,
          ),
      },
    ],
    FIELDS,
    { cls: 'dense' },
  );

/** A switch, which is on from the start or not. */
const option = ({ id, set }: Integ, key: string, title: string, first = true): Markup =>
  setting(title, '', sw(Boolean(set?.[key] ?? first), 'sw', { fn: 'igSet', id, v: key }, title));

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
          ${option(x, 'sync', 'Синхронизация включена')}
          ${option(x, 'tell', 'Уведомлять об ошибках')}
          ${option(x, 'back', 'Писать изменения обратно в сервис', c === 'erp' || c === 'mkt')}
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

/** Changes a service while its settings are open. */
function change(id: string, changes: Partial<Integ>): Integ {
  // Storing comes first, since the state block is drawn from what service then finds. The drawer
  // has to be open, or there is no #igState to patch.
  setService(id, changes);
  const x = service(id)!;
  patch($('#igState')!, state(x));
  xRedraw();
  return x;
}

/**
 * The former settings are spread into the new object, or changing one would drop the others. A
 * service without any works too, as spreading undefined adds nothing.
 */
const keepSetting = (id: string, key: string, value: boolean | string) =>
  change(id, { set: { ...service(id)!.set, [key]: value } });

FN.igSet = (on: boolean, { dataset: { id = '', v = '' } }) => {
  if (!guard('apikey', 'edit')) return xRedraw();
  keepSetting(id, v, on);
  toast(on ? 'Включено' : 'Выключено', on ? 'ok' : 'info');
};

A.igMap = ({ id: theirs, value, dataset: { id = '' } }: HTMLSelectElement) => {
  if (guard('apikey', 'edit')) keepSetting(id, theirs, value);
};

A.igSync = ({ dataset: { id = '' } }) => {
  if (!guard('apikey', 'edit')) return;
  // Its server stays down, for as long as there is one.
  const st = id === 'hetzner' && xGet('server', HOST.backup) ? 'err' : 'ok';
  // The new time restarts the count in freshness, which takes the age modulo 15 minutes: 20
  // minutes after a sync it works with 5.
  const x = change(id, { at: Date.now(), st });
  toast(`${x.n}: синхронизация запущена`);
};

A.igOff = ({ dataset: { id = '' } }) => {
  if (!guard('apikey', 'edit')) return;
  const x = service(id)!;
  confirmBox({
    title: `Отключить ${x.n}?`,
    text: 'Данные перестанут обновляться. Уже загруженные записи останутся в Tarvik Mirel.',
    ok: 'Отключить',
    danger: true,
    onOk() {
      setService(id, { on: false });
      closeDrawer();
      xRedraw();
      toast(`${x.n} отключён`, 'info');
    },
  });
};
