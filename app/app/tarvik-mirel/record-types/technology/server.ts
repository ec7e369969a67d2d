/*
 * Registers servers as a record type, with their form, list, actions and panel. A new server
 * begins as 'mute' with no load. `prep` gives it a price and an address, and the delayed step
 * `start` then switches it to 'ok', sets its first load and the day it came up, and sends a
 * notification. From that day `now` derives the uptime. Reboot, resize, switching off and the
 * terminal are passed to handlers in `A`, while a snapshot is only logged and announced here.
 */
import { INCIDENTS, isRunning, SERVERS, type Server, serverIp } from '#data';
import { A, dateStr, dDiff, fmx, html, named, runFor, ST_PILL, tile, toast } from '#kit';
import { ent, type Later, xLog, xNotify, xOpen, xUpdate } from '#records';
import { liveMetric, srvMetric } from '#shell';
import { serverLogs, serverNet, serverOverview, serverProcesses } from './server-panel.ts';

/**
 * A letter and 2 to 39 more characters, so 3 to 40 in all, in step with the field's `max`. Hyphens
 * are allowed where flag keys have underscores.
 */
const HOST_NAME = /^[a-z][a-z\d-]{2,39}$/;

const REGIONS = ['Москва', 'ЦОД Москва', 'eu-central-1 (Франкфурт)', 'ap-northeast-1 (Токио)', 'ru-central1', 'Фалькенштайн', 'Хельсинки'];

/** What a meter shows, as it stands in a table. */
const percent = (value: number): string => fmx(value, 0);

/** The provider has set the server up. */
const start: Later<Server> = {
  ms: 4500,
  // The step applies only to a server that is still 'mute'. One that has left this state in the
  // meantime keeps its status and load.
  when: ({ st }) => st === 'mute',
  run({ id, role, prov }) {
    xUpdate('server', id, { st: 'ok', cpu: 6, ram: 18, since: dateStr(0) });
    xNotify({ ic: 'server', sev: 'ok', t: `Сервер ${id} готов`, d: `${role}, ${prov}`, route: 'infra' });
  },
};

ent<Server>({
  type: 'server',
  one: 'Сервер',
  many: 'Серверы',
  forms: ['сервер', 'сервера', 'серверов'],
  g: 'm',
  icon: 'server',
  route: 'infra',
  tab: 'servers',
  hardDelete: 'Сервер будет удалён у провайдера вместе с дисками. Резервные копии сохранятся 7 дней.',

  rows: () => SERVERS,
  sub: (r) => `${r.role} · ${r.prov}, ${r.region}`,
  // The status serves directly as the tone of the tile, so a new status has to be a tone that
  // `tile` knows.
  lead: (r, size) => tile('server', r.st, size),
  blank: { cpu: 0, ram: 0, disk: 2, st: 'mute', up: 0 },

  fields: [
    {
      k: 'id',
      l: 'Имя хоста',
      req: true,
      uniq: true,
      max: 40,
      createOnly: true,
      ph: 'api-prod-04',
      check: (id) => (HOST_NAME.test(id) ? '' : 'Латиница в нижнем регистре, цифры и дефисы'),
    },
    { k: 'role', l: 'Назначение', req: true, max: 60 },
    {
      k: 'prov',
      l: 'Провайдер',
      t: 'select',
      opts: ['AWS', 'Selectel', 'Yandex Cloud', 'Hetzner', 'On-prem', 'Cloudflare + Hetzner'],
      req: true,
      def: 'Selectel',
    },
    { k: 'region', l: 'Регион', t: 'select', opts: REGIONS, def: 'Москва' },
    {
      k: 'os',
      l: 'ОС',
      t: 'select',
      opts: ['Ubuntu 24.04', 'Ubuntu 22.04', 'Debian 12', 'Amazon Linux 2023'],
      def: 'Ubuntu 24.04',
    },
    { k: 'cores', l: 'vCPU', t: 'select', opts: [4, 8, 16, 32, 64], req: true, def: 8 },
    { k: 'mem', l: 'Память, ГБ', t: 'select', opts: [16, 32, 64, 128, 256, 512], req: true, def: 32 },
    { k: 'tags', l: 'Теги', t: 'tags', sugg: ['prod', 'api', 'db', 'jobs', 'ai', 'gpu', 'web', 'ru'] },
    { k: 'st', l: 'Состояние', t: 'select', opts: Object.values(ST_PILL), ro: true },
    { k: 'cpu', l: 'CPU, %', t: 'number', calc: true, nolog: true, fmt: (_, r) => liveMetric(r, 'cpu'), csv: percent },
    { k: 'ram', l: 'Память, %', t: 'number', calc: true, nolog: true, fmt: (_, r) => liveMetric(r, 'ram'), csv: percent },
    { k: 'cost', l: 'Стоимость, $ в месяц', t: 'number', ro: true },
    { k: 'ip', l: 'Внутренний IP', ro: true },
  ],

  searchPh: 'Имя, роль, провайдер или тег',
  cols: [
    { k: 'id', l: 'Сервер', w: 240, r: (r) => named(tile('server', r.st, 28), html`<code>${r.id}</code>`, r.role) },
    'prov',
    { k: 'cpu', l: 'CPU', w: 112, r: (r) => liveMetric(r, 'cpu') },
    { k: 'ram', l: 'Память', w: 112, r: (r) => liveMetric(r, 'ram') },
    { k: 'disk', l: 'Диск', num: true, w: 112, r: (r) => srvMetric(r, 'disk') },
    'st',
    { k: 'cost', l: '$ в месяц', num: true },
    { k: 'tags', hide: true },
  ],
  sort: { k: 'st', dir: 'desc' },
  views: [
    { id: 'prob', l: 'Проблемы', icon: 'alert', f: (r) => r.st === 'warn' || r.st === 'err' },
    { id: 'prod', l: 'prod', f: (r) => r.tags.includes('prod') },
    { id: 'gpu', l: 'GPU', f: (r) => r.tags.includes('gpu') },
  ],

  acts: [
    {
      l: 'SSH-терминал',
      icon: 'terminal',
      primary: true,
      desktop: true,
      // The handler is looked up each time, so the button can appear after another module has
      // registered it. A terminal also needs a running server.
      when: (r) => !!A.srvSsh && isRunning(r),
      run: runFor('srvSsh'),
    },
    {
      l: 'Перезагрузить',
      icon: 'refresh',
      primary: true,
      // Unlike the terminal, this stays on offer for a server in 'err', which is when a reboot is
      // likely to be wanted. Only 'mute' rules it out.
      when: (r) => !!A.srvReboot && r.st !== 'mute',
      run: runFor('srvReboot'),
    },
    {
      l: 'Изменить размер',
      icon: 'max',
      cls: 'pri',
      primary: true,
      when: () => !!A.srvResize,
      run: runFor('srvResize'),
    },
    { l: 'Снапшот', icon: 'layers', run: takeSnapshot },
    {
      l: 'Выключить',
      icon: 'power',
      danger: true,
      when: (r) => !!A.srvOff && r.st !== 'mute',
      run: runFor('srvOff'),
    },
  ],

  // The price and the address are set once, on creation, so later edits of the record leave both
  // alone.
  prep(r, mode) {
    if (mode !== 'create') return;
    // 28 a month for each core and 1.6 for each gigabyte: 8 cores and 32 GB make 224 + 51.2,
    // rounded to 275.
    r.cost = Math.round(r.cores * 28 + r.mem * 1.6);
    // The address is derived from the host name, which can't be edited after creation.
    r.ip = serverIp(r.id);
  },
  onCreate({ id, prov }, { quiet }) {
    if (!quiet) toast(`Сервер ${id} создаётся у ${prov}. Будет готов примерно через 2 минуты`, 'info');
  },
  // `dDiff` is negative for past days, so a server that came up three days ago has -3 and an
  // uptime of 3. Without `since` nothing is returned, and the stored `up` stands.
  now: ({ since }) => (since ? { up: -dDiff(since)! } : {}),
  later: { start },
  moving: ['cpu', 'ram'],

  overview: serverOverview,
  dtabs: [
    { id: 'proc', l: 'Процессы', r: serverProcesses },
    { id: 'logs', l: 'Логи', r: serverLogs },
    { id: 'net', l: 'Сеть', r: serverNet },
  ],
  // An incident belongs here if it is linked to the server or mentions its name in the title. A
  // new one starts with a title such as "api-prod-04: ", which the incident's own check refuses
  // until something is written after the colon.
  related: ({ id }) => [
    {
      t: 'incident',
      rows: INCIDENTS.filter(({ t, srv }) => srv === id || t.includes(id)),
      add: { srv: id, t: `${id}: ` },
    },
  ],

  ev: 'infra',
  file: 'серверы',
});

// Lets markup elsewhere open a server: the element that triggers the action carries the id in
// `data-id`.
A.openServer = ({ dataset: { id } }) => xOpen('server', id);

function takeSnapshot({ id }: Server): void {
  // The snapshot leaves its trace in the server's log; no field of the record changes.
  xLog('server', id, 'Создан снапшот диска');
  toast(`Снапшот ${id} создаётся, займёт около 3 минут`, 'info');
}
